import { inject, Injectable, NgZone } from '@angular/core';
import { onLongPress } from '../../../../shared/directives/long-press';

const OVERLAY = 'app-find-similar';

/** Opens the overlay "Find Similar" of a card. One listener serves all cards, since a list may have a thousand. */
@Injectable({ providedIn: 'root' })
export class SimilarOverlays {
  private readonly overlays = new WeakMap<Element, { open(): void }>();

  constructor() {
    const zone = inject(NgZone);
    onLongPress(document.body, zone, (press) => this.open(findOverlayAt(press)));
    zone.runOutsideAngular(() =>
      document.body.addEventListener('click', ({ target }) => {
        const element = target as Element;
        if (element.matches(OVERLAY)) zone.run(() => this.open(element));
      }),
    );
  }

  register(element: Element, overlay: { open(): void }): void {
    this.overlays.set(element, overlay);
  }

  private open(element: Element | undefined): void {
    if (element) this.overlays.get(element)?.open();
  }
}

/**
 * Returns the overlay at the pressed position, if there is one. The target of the event is the button
 * that covers the card.
 */
function findOverlayAt(press: Event): Element | undefined {
  const { clientX, clientY } = 'touches' in press ? (press as TouchEvent).touches[0] : (press as MouseEvent);
  for (let ancestor = press.target as Element | null; ancestor; ancestor = ancestor.parentElement) {
    const overlay = ancestor.querySelector(OVERLAY);
    if (!overlay) continue;
    const { left, right, top, bottom } = overlay.getBoundingClientRect();
    const isHit = clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;
    return isHit ? overlay : undefined;
  }
  return undefined;
}
