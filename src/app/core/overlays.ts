import type { ModalController } from '@ionic/angular/modal-controller';

type ModalOptions = Parameters<ModalController['create']>[0] & { label?: string };

export async function openModal<Result>(modals: ModalController, options: ModalOptions): Promise<Result | undefined> {
  const modal = await modals.create(options);
  const closing = modal.onWillDismiss<Result>();
  await modal.present();
  return (await closing).data;
}
