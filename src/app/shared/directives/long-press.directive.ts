import { Directive, ElementRef, EventEmitter, inject, NgZone, Output } from '@angular/core';
import { onLongPress } from './long-press';

/** A long press for a template: <img (appLongPress)="…" />. Our cards and rows are heard together, by `SimilarPress`. */
@Directive({
  selector: '[appLongPress]',
  // the phone has its own answer to a long press on a picture
  host: { style: '-webkit-touch-callout: none; -webkit-user-select: none; user-select: none' },
})
export class LongPressDirective {
  @Output() readonly appLongPress = new EventEmitter<void>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    onLongPress(element, inject(NgZone), () => this.appLongPress.emit());
  }
}
