import type { ModalController } from '../../core/overlay-controllers';
import { openModal } from '../../core/overlays';

export async function openHelpCentre(modals: ModalController): Promise<void> {
  const { HelpArticlePage } = await import('./help-centre.modal');
  await openModal(modals, { component: HelpArticlePage });
}
