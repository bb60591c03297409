import { inject, Injectable } from '@angular/core';
import { ModalController } from '../../../core/overlay-controllers';
import { FreightRebate } from '../../../core/records/shipping';
import { openGlobalModal } from '../../../shared/global-modal/global-modal.component';
import { showBadgeInfo } from '../../catalogue/shared/purchase/badge-info';
import { openFreightActivity } from '../../programmes/freight-activity/zv-freight-activity.page';
import { ShippingMethodNeedInfo } from '../need-info';

/** Opens the pop-ups that explain shipping methods. */
@Injectable({ providedIn: 'root' })
export class MethodDialogs {
  private readonly modalCtrl = inject(ModalController);

  clickShowFreeDuty(): void {
    const text = "Select this shipping method and we'll handle customs issues and cover the tariffs.".zvtranslate();
    void openGlobalModal(this.modalCtrl, { title: 'FREE DUTY'.zvtranslate(), content: `<span>${text}</span>` });
  }

  clickShowShipping(
    minFreightRebate: FreightRebate,
    { vipRatingId, vipRebate }: Pick<ShippingMethodNeedInfo, 'vipRatingId' | 'vipRebate'>,
  ): void {
    void openFreightActivity(this.modalCtrl, { minFreightRebate, vipRatingId, vipRebate });
  }

  noShippingDiscount(): void {
    void showBadgeInfo(this.modalCtrl, 'freight');
  }
}
