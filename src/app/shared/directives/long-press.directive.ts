import { Directive, ElementRef, EventEmitter, inject, NgZone, OnDestroy, Output } from '@angular/core';

const HOLD = 500;

/** Tells of a press that was held for half a second without moving the finger. */
@Directive({
  selector: '[appLongPress]',
  // the phone has its own answer to a long press on a picture
  host: { style: '-webkit-touch-callout: none; -webkit-user-select: none; user-select: none' },
})
export class LongPressDirective implements OnDestroy {
  @Output() readonly appLongPress = new EventEmitter<void>();

  private readonly zone = inject(NgZone);
  private timer?: ReturnType<typeof setTimeout>;

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const listen = (events: string[], handler: () => void) =>
      events.forEach((event) => element.addEventListener(event, handler, { passive: true }));
    // a finger that scrolls a list must not refresh the screen with every move
    this.zone.runOutsideAngular(() => {
      listen(['touchstart', 'mousedown'], () => this.press());
      listen(['touchend', 'mouseup', 'touchmove'], () => this.release());
    });
  }

  ngOnDestroy(): void {
    this.release();
  }

  private press(): void {
    this.release();
    this.timer = setTimeout(() => {
      ignoreNextClick();
      this.zone.run(() => this.appLongPress.emit());
    }, HOLD);
  }

  private release(): void {
    clearTimeout(this.timer);
  }
}

/** Letting go after a long press is no tap. Not every phone sends one, so the next press ends the wait for it. */
function ignoreNextClick(): void {
  const ignore = (click: Event) => {
    click.preventDefault();
    click.stopPropagation();
  };
  addEventListener('click', ignore, { capture: true, once: true });
  addEventListener('pointerdown', () => removeEventListener('click', ignore, true), { capture: true, once: true });
}
