import type { ModalController } from '../../core/overlay-controllers';
import { openGlobalModal } from './global-modal.component';

/** Asks the question, which must be untranslated, and calls `onConfirm` if the customer agrees. */
export function confirmAction(modals: ModalController, question: string, onConfirm: () => void): void {
  void openGlobalModal(modals, {
    title: 'Confirm'.zvtranslate(),
    content: question.zvtranslate(),
    closeIconPosition: 'inner',
    buttons: [
      { text: 'Confirm'.zvtranslate(), cssClass: 'zvorange-btn', handler: onConfirm },
      { text: 'Cancel'.zvtranslate(), cssClass: 'buttongrey-btn', handler: () => undefined },
    ],
  });
}
