import { Directive, ElementRef, EventEmitter, inject, NgZone, Output } from '@angular/core';
import { onLongPress } from './long-press';

/**
 * Emits after a long press: <img (appLongPress)="…" />. Product cards and rows use `SimilarOverlays` instead, with one
 * listener for all.
 */
@Directive({
  selector: '[appLongPress]',
  // turns off the phone's own menu for a long press on a picture
  host: { style: '-webkit-touch-callout: none; -webkit-user-select: none; user-select: none' },
})
export class LongPressDirective {
  @Output() readonly appLongPress = new EventEmitter<void>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    onLongPress(element, inject(NgZone), () => this.appLongPress.emit());
  }
}
