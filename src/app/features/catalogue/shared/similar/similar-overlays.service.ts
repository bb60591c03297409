import { inject, Injectable, NgZone } from '@angular/core';
import { onLongPress } from '../../../../shared/directives/long-press';

const OVERLAY = 'app-find-similar';

/** Opens the overlay of the picture that was pressed. It listens once for all cards, since a list may show a thousand. */
@Injectable({ providedIn: 'root' })
export class SimilarOverlays {
  private readonly overlays = new WeakMap<Element, { open(): void }>();

  constructor() {
    const zone = inject(NgZone);
    onLongPress(document.body, zone, (press) => this.open(overlayUnder(press)));
    zone.runOutsideAngular(() =>
      document.body.addEventListener('click', ({ target }) => {
        const corner = target as Element;
        if (corner.matches(OVERLAY)) zone.run(() => this.open(corner));
      }),
    );
  }

  register(place: Element, overlay: { open(): void }): void {
    this.overlays.set(place, overlay);
  }

  private open(place: Element | undefined): void {
    if (place) this.overlays.get(place)?.open();
  }
}

/** A link covers the whole card, so the press hits that and not the picture: the place decides. */
function overlayUnder(press: Event): Element | undefined {
  const { clientX, clientY } = 'touches' in press ? (press as TouchEvent).touches[0] : (press as MouseEvent);
  for (let box = press.target as Element | null; box; box = box.parentElement) {
    const overlay = box.querySelector(OVERLAY);
    if (!overlay) continue;
    const { left, right, top, bottom } = overlay.getBoundingClientRect();
    const isHit = clientX >= left && clientX <= right && clientY >= top && clientY <= bottom;
    return isHit ? overlay : undefined;
  }
  return undefined;
}
