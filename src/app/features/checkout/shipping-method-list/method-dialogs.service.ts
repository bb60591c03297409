import { inject, Injectable } from '@angular/core';
import { ModalController } from '../../../core/overlay-controllers';
import { FreightRebate } from '../../../core/records/shipping';
import { openGlobalModal } from '../../../shared/global-modal/global-modal.component';
import { showBadgeInfo } from '../../catalogue/shared/purchase/badge-info';
import { openFreightActivity } from '../../programmes/freight-activity/zv-freight-activity.page';
import { ShippingMethodNeedInfo } from '../need-info';

@Injectable({ providedIn: 'root' })
export class MethodDialogs {
  private readonly modalCtrl = inject(ModalController);

  /** Explains that the shop pays customs duty. */
  clickShowFreeDuty(): void {
    const text = "Select this shipping method and we'll handle customs issues and cover the tariffs.".zvtranslate();
    void openGlobalModal(this.modalCtrl, { title: 'FREE DUTY'.zvtranslate(), content: `<span>${text}</span>` });
  }

  /** Shows the best discount on a shipping method, and the customer's VIP discount. */
  clickShowShipping(
    minFreightRebate: FreightRebate,
    { vipRatingId, vipRebate }: Pick<ShippingMethodNeedInfo, 'vipRatingId' | 'vipRebate'>,
  ): void {
    void openFreightActivity(this.modalCtrl, { minFreightRebate, vipRatingId, vipRebate });
  }

  explainNoShippingDiscount(): void {
    void showBadgeInfo(this.modalCtrl, 'freight');
  }
}
