import type { Type } from '@angular/core';
import type { ModalController } from '../core/overlay-controllers';
import { openModal } from '../core/overlays';

/**
 * Shows a component in a sheet that rises from the bottom edge, as high as what it holds, and answers what the sheet was
 * closed with. The component scrolls in an element of the class `ion-content-scroll-host`, so that a finger moves either
 * the text or the sheet.
 * @param label its name for screen readers, translated, when its heading comes later or there is none
 */
export function openSheet<Result>(
  modals: ModalController,
  component: Type<unknown>,
  componentProps: Record<string, unknown>,
  label?: string,
): Promise<Result | undefined> {
  return openModal(modals, {
    component,
    componentProps,
    label,
    cssClass: 'custom-sheet-modal auto-height-sheet',
    initialBreakpoint: 1,
    breakpoints: [0, 1],
  });
}
