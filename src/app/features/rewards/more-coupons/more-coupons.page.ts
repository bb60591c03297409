import { Component, Input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import type { ModalController } from '@ionic/angular/modal-controller';
import { openModal } from '../../../core/overlays';
import { CouponOption } from '../../../core/records/coupon';
import { AppSharedModule } from '../../../shared/app-shared';
import { ModalHeadComponent } from '../../../shared/modal-head/modal-head.component';
import { CouponOptionComponent } from '../pieces/coupon-option.component';
import { tick } from '../pieces/coupon-ticks';

/** Lets the customer tick coupons in the records themselves, so what is ticked counts however the list is closed. */
export const chooseCoupons = (modals: ModalController, coupons: CouponOption[], onlyOne: boolean) =>
  openModal(modals, { component: MoreCouponsPage, componentProps: { coupons, onlyOne } });

/** All coupons and gift cards that could pay for an order. */
@Component({
  selector: 'app-more-coupons',
  imports: [AppSharedModule, CouponOptionComponent, IonContent, ModalHeadComponent],
  template: `
    <zv-modal-head iconName="chevron-back-outline" (closeEvent)="useIt()">{{ 'Coupons' | zvtranslate }}</zv-modal-head>
    <ion-content>
      <div>
        @for (option of coupons; track option.couponCode) {
          <app-coupon-option [option]="option" [checked]="option.checked" (tapped)="checkCoupon(option)" />
        }
      </div>
    </ion-content>
    <footer class="zv-foot">
      <button type="button" class="zv-btn main" (click)="useIt()">{{ 'Use It' | zvtranslate }}</button>
    </footer>
  `,
  styleUrl: './more-coupons.page.css',
})
export class MoreCouponsPage {
  @Input() coupons: CouponOption[] = [];
  /** The order takes a single one. */
  @Input() onlyOne = false;

  /** Set by the framework. */
  modal!: HTMLIonModalElement;

  checkCoupon(option: CouponOption): void {
    tick(this.coupons, option, this.onlyOne);
  }

  useIt(): void {
    void this.modal.dismiss();
  }
}
