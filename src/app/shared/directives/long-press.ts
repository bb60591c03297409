import { NgZone } from '@angular/core';

const LONG_PRESS_MS = 500;

/**
 * Calls `onHeld` in `zone` with the first event of a press that lasts `LONG_PRESS_MS`, and ignores the click at its end. A
 * moving finger cancels the press.
 */
export function onLongPress(element: HTMLElement, zone: NgZone, onHeld: (press: Event) => void): void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const release = () => clearTimeout(timer);
  const press = (event: Event) => {
    release();
    timer = setTimeout(() => {
      ignoreNextClick();
      zone.run(() => onHeld(event));
    }, LONG_PRESS_MS);
  };
  const listen = (events: string[], handler: (event: Event) => void) =>
    events.forEach((event) => element.addEventListener(event, handler, { passive: true }));
  // no change detection for each move of a scrolling finger
  zone.runOutsideAngular(() => {
    listen(['touchstart', 'mousedown'], press);
    listen(['touchend', 'mouseup', 'touchmove'], release);
  });
}

/** Ignores the click at the end of a long press. Some phones don't send that click, so the next press ends this. */
function ignoreNextClick(): void {
  const ignore = (click: Event) => {
    click.preventDefault();
    click.stopPropagation();
  };
  addEventListener('click', ignore, { capture: true, once: true });
  addEventListener('pointerdown', () => removeEventListener('click', ignore, true), { capture: true, once: true });
}
