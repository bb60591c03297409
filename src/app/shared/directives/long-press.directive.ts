import { Directive, ElementRef, EventEmitter, inject, NgZone, OnDestroy, Output } from '@angular/core';

const HOLD = 500;

/**
 * Calls back with the press when it was held for half a second without moving the finger, also for all that lies in the
 * element. Answers how to give up a press that has begun.
 */
export function onLongPress(element: HTMLElement, zone: NgZone, held: (press: Event) => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const release = () => clearTimeout(timer);
  const press = (event: Event) => {
    release();
    timer = setTimeout(() => {
      ignoreNextClick();
      zone.run(() => held(event));
    }, HOLD);
  };
  const listen = (events: string[], handler: (event: Event) => void) =>
    events.forEach((event) => element.addEventListener(event, handler, { passive: true }));
  // a finger that scrolls a list must not refresh the screen with every move
  zone.runOutsideAngular(() => {
    listen(['touchstart', 'mousedown'], press);
    listen(['touchend', 'mouseup', 'touchmove'], release);
  });
  return release;
}

/** Tells of a press that was held for half a second without moving the finger. */
@Directive({
  selector: '[appLongPress]',
  // the phone has its own answer to a long press on a picture
  host: { style: '-webkit-touch-callout: none; -webkit-user-select: none; user-select: none' },
})
export class LongPressDirective implements OnDestroy {
  @Output() readonly appLongPress = new EventEmitter<void>();

  private readonly release = onLongPress(
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement,
    inject(NgZone),
    () => this.appLongPress.emit(),
  );

  ngOnDestroy(): void {
    this.release();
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
