import type { ModalController } from '../../../../core/overlay-controllers';
import { openHelpPage } from '../../../../core/util/help-page';
import { openGlobalModal } from '../../../../shared/global-modal/global-modal.component';

/** Explanations of badges, to be translated. */
const BADGE_TEXTS = {
  freight: [
    'NO SHIPPING DISCOUNT',
    'This item is not eligible for shipping discounts,you will need to pay the original price for shipping',
  ],
  limited: ['LIMITED QUANTITY', 'This item is limited in stock，Please place order ASAP', '.'],
  lowest: ['LOWEST PRICE EVER', 'Based on the lowest original price in the past 180 days', '.'],
  preciosa: [
    'LEAD-FREE BRILLIANCE',
    'Preciosa® products that carry the Lead-Free Brilliance symbol contain less than 0.009% lead (< 90 ppm) and are made according to the highest environmental and sustainable manufacturing practices. These premium products meet the most stringent industry standards and international safety certifications.',
  ],
  ni: [
    'Nickel Free',
    'The products comply with the authoritative standards for nickel release content as specified by the REACH regulation.',
  ],
  pb: [
    'Lead Free',
    'The total lead (Pb) content of the product complies with the authoritative standards for lead content outlined in the REACH regulation.',
  ],
  rohs: [
    'Cadmium Free & Lead Free',
    'The total cadmium (Cd) and lead (Pb) content of the product complies with the authoritative standards for cadmium and lead content set by the REACH regulation.',
  ],
  reachTag: [
    'REACH Compliant',
    'This product has been tested in accordance with the relevant requirements of the REACH regulation. The test results confirm that the product complies with the authoritative standards of the REACH regulation.',
  ],
  preOrder: ['ZORVA ON-TIME SERVICE', 'preTips'],
} satisfies Record<string, [title: string, text: string, fullStop?: string]>;

export type BadgeInfoKey = keyof typeof BADGE_TEXTS;

/** Opens a pop-up that explains a badge. For pre-orders, it has a link to a help page. */
export async function showBadgeInfo(modals: ModalController, badge: BadgeInfoKey): Promise<void> {
  const [title, text, fullStop = ''] = BADGE_TEXTS[badge];
  const isPreOrder = badge === 'preOrder';
  const moreButton = `<button type="button" class="more-details">${'More details >>'.zvtranslate()}</button>`;
  await openGlobalModal(modals, {
    title: title.zvtranslate(),
    content: `<span>${text.zvtranslate()}${fullStop}${isPreOrder ? moreButton : ''}</span>`,
    actions: isPreOrder ? [{ selector: '.more-details', callback: () => openHelpPage('onTimeService') }] : [],
  });
}
