import type { ModalController } from '@ionic/angular/modal-controller';

/** Opens a modal and answers what it was closed with. */
export async function openModal<Result>(
  modals: ModalController,
  options: Parameters<ModalController['create']>[0],
): Promise<Result | undefined> {
  const modal = await modals.create(options);
  const closing = modal.onWillDismiss<Result>();
  await modal.present();
  return (await closing).data;
}
