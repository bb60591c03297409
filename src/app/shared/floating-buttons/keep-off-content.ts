import {
  asyncScheduler,
  debounceTime,
  fromEvent,
  map,
  merge,
  Observable,
  scheduled,
  Subscription,
  switchMap,
  takeUntil,
  tap,
  toArray,
} from 'rxjs';
import { type Box, findFreeOffset, MAX_DOWN_PX, MAX_UP_PX } from '../../core/find-free-offset';

/** Delay after the last scroll event until the buttons appear again. */
const SCROLL_END_DELAY_MS = 150;
/** Distance between the points where the page is searched. Icons and lines of text are not smaller. */
const GRID_PX = 14;
/** Space above and below the letters in a line box. */
const LEADING_PX = 3;
/** Larger pictures may be covered. */
const SMALL_PICTURE_PX = 90;

/**
 * Moves floating buttons up or down so that they cover no icon, field or text of their page, and hides them while the page
 * scrolls or if there is no room.
 * @param scrolled$ emits while the content of the page scrolls
 */
export function keepOffContent(host: HTMLElement, scrolled$: Observable<void>): Subscription {
  const page = host.parentElement!;
  const capture = { capture: true, passive: true };
  const mutated$ = new Observable<void>((observer) => {
    const mutations = new MutationObserver(() => observer.next());
    mutations.observe(page, { childList: true, subtree: true });
    return () => mutations.disconnect();
  });
  // the event is that of a part of the page
  const moving$ = merge(scrolled$, fromEvent(page, 'scroll', capture)).pipe(tap(() => host.classList.add('moving')));
  return merge(moving$, mutated$, fromEvent(page, 'ionViewDidEnter', capture), fromEvent(window, 'resize'))
    .pipe(
      debounceTime(SCROLL_END_DELAY_MS),
      switchMap(() => findElements([...host.querySelectorAll('button')].map(getDefaultBox)).pipe(takeUntil(moving$))),
    )
    .subscribe((elements) => {
      const content = elements.filter((element) => page.contains(element) && !host.contains(element));
      moveButtons(host.querySelectorAll('.shown'), content.flatMap(getContentBoxes));
      host.classList.remove('moving');
    });
}

function getDefaultBox({ offsetLeft, offsetTop, offsetWidth, offsetHeight }: HTMLElement): DOMRect {
  return new DOMRect(offsetLeft, offsetTop, offsetWidth, offsetHeight);
}

/** Emits all elements where the buttons can move, which are in one column. */
function findElements(buttons: DOMRect[]): Observable<Element[]> {
  const { left, right } = buttons[0];
  const top = Math.min(...buttons.map((box) => box.top)) - MAX_UP_PX;
  const bottom = Math.max(...buttons.map((box) => box.bottom)) + MAX_DOWN_PX;
  const gridLines = (start: number, end: number) =>
    Array.from({ length: (end - start) / GRID_PX + 1 }, (_, i) => start + i * GRID_PX);
  // each row in a task of its own: a slow phone needs 100 ms for all, and must still react to touches
  return scheduled(gridLines(top, bottom), asyncScheduler).pipe(
    map((y) => gridLines(left, right).flatMap((x) => document.elementsFromPoint(x, y))),
    toArray(),
    map((elements) => [...new Set(elements.flat())]),
  );
}

/** Returns the boxes of an icon, a small picture or a field, or of the lines of text directly in another element. */
function getContentBoxes(element: Element): Box[] {
  const isSmallPicture = element instanceof HTMLImageElement && element.width < SMALL_PICTURE_PX;
  if (isSmallPicture || element.matches('zv-icon, input, select, textarea')) return [element.getBoundingClientRect()];
  const range = document.createRange();
  const texts = [...element.childNodes].filter(({ nodeType }) => nodeType === Node.TEXT_NODE);
  return texts.flatMap((text) => {
    range.selectNodeContents(text);
    return [...range.getClientRects()].map(
      ({ x, y, width, height }) => new DOMRect(x, y + LEADING_PX, width, height - 2 * LEADING_PX),
    );
  });
}

/** Moves each button to the nearest free place, or hides it if there is none. */
function moveButtons(buttons: NodeListOf<HTMLElement>, occupied: Box[]): void {
  for (const button of buttons) {
    const box = getDefaultBox(button);
    const offset = findFreeOffset(box, occupied);
    button.classList.toggle('crowded-out', offset === undefined);
    button.style.translate = `0 ${offset ?? 0}px`;
    if (offset !== undefined) occupied.push(new DOMRect(box.x, box.y + offset, box.width, box.height));
  }
}
