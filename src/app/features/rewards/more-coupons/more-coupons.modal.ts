import { Component, Input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import { CouponOption } from '../../../core/records/coupon';
import { AppSharedModule } from '../../../shared/app-shared';
import { ModalHeadComponent } from '../../../shared/modal-head/modal-head.component';
import { CouponOptionComponent } from '../shared/coupon-option.component';
import { toggleCoupon } from '../shared/coupon-selection';

/** Lets the customer select coupons. Changes their `checked` directly, so it doesn't matter how the modal is closed. */
export const chooseCoupons = (modals: ModalController, coupons: CouponOption[], allowsOnlyOne: boolean) =>
  openModal(modals, { component: MoreCouponsPage, componentProps: { coupons, allowsOnlyOne } });

/** Modal with all coupons and gift cards for an order. */
@Component({
  selector: 'app-more-coupons',
  imports: [AppSharedModule, CouponOptionComponent, IonContent, ModalHeadComponent],
  templateUrl: './more-coupons.modal.html',
  styleUrl: './more-coupons.modal.css',
})
export class MoreCouponsPage {
  @Input() coupons: CouponOption[] = [];
  /** Whether the order takes only one coupon or gift card. */
  @Input() allowsOnlyOne = false;

  /** Set by Ionic. */
  modal!: HTMLIonModalElement;

  /** Selects or deselects a coupon. */
  checkCoupon(option: CouponOption): void {
    toggleCoupon(this.coupons, option, this.allowsOnlyOne);
  }

  /** Closes the modal. The selection is already stored in `coupons`. */
  useIt(): void {
    void this.modal.dismiss();
  }
}
