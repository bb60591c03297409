import { NgZone } from '@angular/core';

const LONG_PRESS_MS = 500;

/** Calls back with the press when it was held for half a second without moving the finger, also for all in the element. */
export function onLongPress(element: HTMLElement, zone: NgZone, held: (press: Event) => void): void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const release = () => clearTimeout(timer);
  const press = (event: Event) => {
    release();
    timer = setTimeout(() => {
      ignoreNextClick();
      zone.run(() => held(event));
    }, LONG_PRESS_MS);
  };
  const listen = (events: string[], handler: (event: Event) => void) =>
    events.forEach((event) => element.addEventListener(event, handler, { passive: true }));
  // a finger that scrolls a list must not refresh the screen with every move
  zone.runOutsideAngular(() => {
    listen(['touchstart', 'mousedown'], press);
    listen(['touchend', 'mouseup', 'touchmove'], release);
  });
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
