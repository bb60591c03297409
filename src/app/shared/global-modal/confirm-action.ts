import type { ModalController } from '../../core/overlay-controllers';
import { openGlobalModal } from './global-modal.component';

/** What settles an order can't be taken back. */
export function confirmAction(modals: ModalController, question: string, confirm: () => void): void {
  void openGlobalModal(modals, {
    title: 'Confirm'.zvtranslate(),
    content: question.zvtranslate(),
    closeIconPosition: 'inner',
    buttons: [
      { text: 'Confirm'.zvtranslate(), cssClass: 'zvorange-btn', handler: confirm },
      { text: 'Cancel'.zvtranslate(), cssClass: 'buttongrey-btn', handler: () => undefined },
    ],
  });
}
