import { UsdAmount } from '../../../core/money/amount-types';
import { formatMoney } from '../../../core/money/format-money';
import type { ModalController } from '../../../core/overlay-controllers';
import { openHelpPage } from '../../../core/util/help-page';
import { GlobalModalProps, openGlobalModal } from '../../../shared/global-modal/global-modal.component';

/** Opens a dialog with a button for each choice. Returns the choice, or undefined if the customer closed the dialog. */
async function openChoiceDialog<Choice>(
  modalCtrl: ModalController,
  props: GlobalModalProps,
  choices: [text: string, cssClass: string, choice: Choice][],
): Promise<Choice | undefined> {
  let chosen: Choice | undefined;
  const buttons = choices.map(([text, cssClass, choice]) => ({
    text: text.zvtranslate(),
    cssClass,
    handler: () => void (chosen = choice),
  }));
  const modal = await openGlobalModal(modalCtrl, { ...props, title: props.title?.zvtranslate(), buttons });
  await modal.onDidDismiss();
  return chosen;
}

/**
 * Asks the customer to accept the duty of the United States. Returns false if they want another shipping method, undefined if
 * they closed the dialog.
 */
export function confirmDuty(modalCtrl: ModalController, estimate: UsdAmount): Promise<boolean | undefined> {
  const texts = [
    'According to the latest U.S. customs regulations, your order may be subject to additional import duties.'.zvtranslate(),
    // converted to the customer's currency, without a line break after its sign
    `<b>${'Estimated Duties >= '.zvtranslate()}${formatMoney(estimate, false, true).replace(' ', '\u00a0')}</b>`,
    'Buyers are responsible for any customs duties incurred. If the package is refused or abandoned due to customs issues, Zorvani reserves the right to take appropriate action in response.'.zvtranslate(),
    `<span class="more">${"Please <span style='color: #390;'>click here</span> for more information.".zvtranslate()}</span>`,
  ];
  const props: GlobalModalProps = {
    title: 'Customs Duty Notice',
    closeIconPosition: 'inner',
    content: texts.map((text) => `<p>${text}</p>`).join(''),
    actions: [{ selector: '.more', callback: () => openHelpPage('duties') }],
  };
  return openChoiceDialog(modalCtrl, props, [
    ['Agree & Continue', 'zvorange-btn', true],
    ['Disagree, Change Shipping', 'cancel-btn', false],
  ]);
}

/** Asks whether the customer wants to place the same order again. Returns undefined if they closed the dialog. */
export function confirmDuplicateOrder(modalCtrl: ModalController): Promise<boolean | undefined> {
  const text =
    "You've already placed an identical order (same products and shipping address).Would you like to continue?";
  return openChoiceDialog(modalCtrl, { title: 'Duplicate Order Warning', content: text.zvtranslate() }, [
    ['Yes: Continue the order', 'confirm-btn', true],
    ['No: Go back and edit', 'cancel-btn', false],
  ]);
}
