import type { Type } from '@angular/core';
import type { ModalController } from '@ionic/angular/modal-controller';

/**
 * Shows a component in a sheet that rises from the bottom edge, as high as what it holds, and answers what the sheet was
 * closed with. The component scrolls in an element of the class `ion-content-scroll-host`, so that a finger moves either
 * the text or the sheet.
 */
export async function openSheet<Result>(
  modals: ModalController,
  component: Type<unknown>,
  componentProps: Record<string, unknown>,
): Promise<Result | undefined> {
  const modal = await modals.create({
    component,
    componentProps,
    cssClass: 'custom-sheet-modal auto-height-sheet',
    initialBreakpoint: 1,
    breakpoints: [0, 1],
  });
  const closing = modal.onWillDismiss<Result>();
  await modal.present();
  return (await closing).data;
}
