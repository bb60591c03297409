import type { Type } from '@angular/core';
import type { ModalController } from '../core/overlay-controllers';
import { openModal } from '../core/overlays';

/**
 * Opens a component in a bottom sheet that is as high as its content. Returns the value with which it was dismissed. The
 * component has to scroll in a `.ion-content-scroll-host`, otherwise scrolling also moves the sheet.
 * @param label translated name for screen readers, if the component has no heading when it opens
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
