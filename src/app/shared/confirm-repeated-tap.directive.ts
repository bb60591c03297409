import { booleanAttribute, Directive, ElementRef, inject, Input } from '@angular/core';
import { isWhereLastTapWas } from '../core/double-taps';
import { ModalController } from '../core/overlay-controllers';
import { openGlobalModal } from './global-modal/global-modal.component';

/**
 * On a button that spends, deletes or cancels at once. Where the tap before led to it, the finger still lies on its place:
 * then it asks first.
 */
@Directive({ selector: '[zvConfirmRepeatedTap]' })
export class ConfirmRepeatedTapDirective {
  /** False where the button asks in any case. */
  @Input({ alias: 'zvConfirmRepeatedTap', transform: booleanAttribute }) isEnabled = true;

  private readonly modals = inject(ModalController);

  constructor() {
    const button = inject<ElementRef<HTMLButtonElement>>(ElementRef).nativeElement;
    const hear = (tap: Event) => {
      if (!this.isEnabled || !isWhereLastTapWas(tap, button)) return;
      tap.preventDefault();
      tap.stopImmediatePropagation();
      void openGlobalModal(this.modals, {
        title: button.ariaLabel ?? button.textContent.trim(),
        closeIconPosition: 'inner',
        buttons: [
          { text: 'No'.zvtranslate(), cssClass: 'buttongrey-btn', handler: () => undefined },
          { text: 'Yes'.zvtranslate(), cssClass: 'zvorange-btn', handler: () => button.click() },
        ],
      });
    };
    // before the page hears it
    button.addEventListener('click', hear, { capture: true });
  }
}
