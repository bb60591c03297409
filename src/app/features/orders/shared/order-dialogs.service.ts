import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalController } from '../../../core/overlay-controllers';
import { ClientInfo } from '../../../core/session/client-info';
import { openGlobalModal } from '../../../shared/global-modal/global-modal.component';
import { showBadgeInfo } from '../../catalogue/shared/purchase/badge-info';

const TEST_REPORTS =
  'For environmental and efficiency reasons, some products are provided with category-wide test reports covering products made of the same material series. If you require a test report for an individual item (additional fees apply), please contact';
const JAPANESE_TEST_REPORTS = [
  '環境配慮および効率化のため、同一素材シリーズの商品はカテゴリ単位の検査報告書をご提供しております。個別商品の報告書をご希望の場合（別途費用が発生します）は、',
  'カスタマーサービス',
  'までお問い合わせください。',
];

const link = (text: string) => `<span class="more-details">${text}</span>`;

/** What the screens of orders explain. */
@Injectable({ providedIn: 'root' })
export class OrderDialogs {
  private readonly modals = inject(ModalController);
  private readonly navCtrl = inject(NavController);

  /** What the shop promises of goods that are not in stock. */
  aboutOnTimeService(): void {
    void showBadgeInfo(this.modals, 'preOrder');
  }

  aboutShippingDiscounts(): void {
    void showBadgeInfo(this.modals, 'freight');
  }

  async aboutTestReports(): Promise<void> {
    const [before, service, after] =
      ClientInfo.instance.lang === 'jp'
        ? JAPANESE_TEST_REPORTS
        : [`${TEST_REPORTS.zvtranslate()} `, 'customer service.'.zvtranslate(), ''];
    const callback = () => {
      void this.navCtrl.navigateForward('/contact-us');
      void modal.dismiss();
    };
    const actions = [{ selector: '.more-details', callback }];
    const modal = await openGlobalModal(this.modals, { content: before + link(service) + after, actions });
  }
}
