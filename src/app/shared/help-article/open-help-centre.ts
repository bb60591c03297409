import type { ModalController } from '@ionic/angular/modal-controller';

let opening: Promise<void> | undefined;

/** A second tap while the page still loads is the same tap twice. */
export function openHelpCentre(modals: ModalController): Promise<void> {
  opening ??= open(modals).finally(() => (opening = undefined));
  return opening;
}

async function open(modals: ModalController): Promise<void> {
  const { HelpArticlePage } = await import('./help-article.page');
  const modal = await modals.create({ component: HelpArticlePage });
  await modal.present();
}
