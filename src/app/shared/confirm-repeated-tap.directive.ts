import { booleanAttribute, Directive, ElementRef, inject, Input } from '@angular/core';
import { isWhereLastTapWas } from '../core/double-taps';
import { ModalController } from '../core/overlay-controllers';
import { openGlobalModal } from './global-modal/global-modal.component';

/**
 * For buttons that spend, delete or cancel without a confirmation. If the previous tap was on the same spot, this one may be
 * a double tap by mistake, so a confirmation appears first.
 */
@Directive({ selector: '[zvConfirmRepeatedTap]' })
export class ConfirmRepeatedTapDirective {
  /** Set it to false if the button shows a confirmation anyway. */
  @Input({ alias: 'zvConfirmRepeatedTap', transform: booleanAttribute }) isEnabled = true;

  private readonly modals = inject(ModalController);

  constructor() {
    const button = inject<ElementRef<HTMLButtonElement>>(ElementRef).nativeElement;
    const onClick = (tap: Event) => {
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
    // runs before the click handler of the page
    button.addEventListener('click', onClick, { capture: true });
  }
}
