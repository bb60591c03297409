import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ModalController } from '../../../core/overlay-controllers';
import { ClientInfo } from '../../../core/session/client-info';
import { openGlobalModal } from '../../../shared/global-modal/global-modal.component';
import { showBadgeInfo } from '../../catalogue/shared/purchase/badge-info';

const TEST_REPORTS_TEXT =
  'For environmental and efficiency reasons, some products are provided with category-wide test reports covering products made of the same material series. If you require a test report for an individual item (additional fees apply), please contact';
/** Japanese text: before the link, the link itself, and after it. */
const JAPANESE_TEST_REPORTS_TEXT = [
  '環境配慮および効率化のため、同一素材シリーズの商品はカテゴリ単位の検査報告書をご提供しております。個別商品の報告書をご希望の場合（別途費用が発生します）は、',
  'カスタマーサービス',
  'までお問い合わせください。',
];

const link = (text: string) => `<span class="more-details">${text}</span>`;

@Injectable({ providedIn: 'root' })
export class OrderDialogs {
  private readonly modals = inject(ModalController);
  private readonly navCtrl = inject(NavController);

  explainOnTimeService(): void {
    void showBadgeInfo(this.modals, 'preOrder');
  }

  explainShippingDiscounts(): void {
    void showBadgeInfo(this.modals, 'freight');
  }

  /** Opens a dialog that explains what test reports cover, with a link to customer service. */
  async explainTestReports(): Promise<void> {
    const [before, service, after] =
      ClientInfo.instance.lang === 'jp'
        ? JAPANESE_TEST_REPORTS_TEXT
        : [`${TEST_REPORTS_TEXT.zvtranslate()} `, 'customer service.'.zvtranslate(), ''];
    const callback = () => {
      void this.navCtrl.navigateForward('/contact-us');
      void modal.dismiss();
    };
    const actions = [{ selector: '.more-details', callback }];
    const modal = await openGlobalModal(this.modals, { content: before + link(service) + after, actions });
  }
}
