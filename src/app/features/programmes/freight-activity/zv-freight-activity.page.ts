import { Component, inject, Input } from '@angular/core';
import { Routes } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { toPercent } from '../../../core/money/multiply';
import type { ModalController } from '../../../core/overlay-controllers';
import { openModal } from '../../../core/overlays';
import { FreightRebate } from '../../../core/records/shipping';
import { openHelpPage } from '../../../core/util/help-page';
import { AppSharedModule } from '../../../shared/app-shared';

export interface FreightActivityProps {
  /** The discount and its conditions. */
  minFreightRebate?: FreightRebate;
  vipRatingId?: number;
  /** Extra shipping discount for the VIP level `vipRatingId`, in percent. */
  vipRebate?: number;
}

/** Opens the details of a shipping discount. Resolves when they are closed. */
export async function openFreightActivity(modals: ModalController, props: FreightActivityProps): Promise<void> {
  await openModal(modals, {
    component: ZvFreightActivityPage,
    componentProps: { ...props },
    cssClass: 'custom-modal',
  });
}

/** Details of a shipping discount. Opens as a modal, or as a page of its own. */
@Component({
  selector: 'zv-freight-activity',
  imports: [AppSharedModule],
  templateUrl: './zv-freight-activity.page.html',
  styleUrl: './zv-freight-activity.page.css',
  host: { '[attr.role]': "modal ? null : 'main'" },
})
export class ZvFreightActivityPage implements FreightActivityProps {
  @Input() minFreightRebate?: FreightRebate;
  @Input() vipRatingId?: number;
  @Input() vipRebate?: number;

  /** Set by Ionic if the page is a modal. */
  modal?: HTMLIonModalElement;
  private readonly navCtrl = inject(NavController);

  get percent(): number {
    return toPercent(this.minFreightRebate?.reBate);
  }

  /** Whether the discount depends on the number of packages, not on the amount. */
  get isByQuantity(): boolean {
    return this.minFreightRebate?.freightType === 'BatchWholeOff';
  }

  close(): void {
    void this.modal?.dismiss({ close: true });
  }

  /** Closes the modal and opens the page with the shipping costs. */
  toShippingFee(): void {
    this.close();
    // the modal has to close first
    setTimeout(() => void this.navCtrl.navigateForward('/delivery-fee'), 100);
  }

  toHelpCenter(): void {
    openHelpPage('shippingOffers');
  }
}

/** Routes of the page. */
export const ZvFreightActivityPageModule: Routes = [{ path: '', component: ZvFreightActivityPage }];
