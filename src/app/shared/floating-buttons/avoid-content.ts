import type { Observable } from 'rxjs';
import { type Box, findFreeOffset, MAX_DOWN_PX, MAX_UP_PX } from '../../core/find-free-offset';

/** What a customer may want to tap. */
const TAPPABLE = 'a, button, input, select, textarea, ion-tab-button, [role=button], [role=checkbox], [role=radio]';
/** So long after the last movement a page stands still, in milliseconds. */
const SCROLL_END_DELAY_MS = 150;
/** Looking takes a slow phone a quarter of a second. It may do so for so long before a finger would notice, in milliseconds. */
const MAX_BLOCKING_MS = 8;
/** Line boxes are a little higher than their letters, in pixels. */
const LEADING_PX = 3;

/** What of this page shows at a point, under the buttons themselves. */
function seenAt(page: Element, x: number, y: number): Element | undefined {
  // the uppermost costs a tenth of all that lie there, and is nearly always the one
  const first = document.elementFromPoint(x, y);
  if (!first || page.contains(first)) return first ?? undefined;
  return document.elementsFromPoint(x, y).find((each) => page.contains(each));
}

/** A button may spread over its whole card. What is read then lies under it. */
function under(button: Element | undefined, x: number, y: number): Element | undefined {
  if (!button) return undefined;
  const { left, top, right, bottom } = button.getBoundingClientRect();
  const isOnIt = x >= left && x <= right && y >= top && y <= bottom;
  return isOnIt ? button : document.elementsFromPoint(x, y).find((each) => each !== button);
}

interface Found {
  targets: Box[];
  words: Box[];
}

/** What the customer can tap or read on this page where the buttons may stand. Looks row by row. */
function* foundBehind(page: Element, { left, top, right, bottom }: Box): Generator<void, Found> {
  const [targets, texts, icons] = [new Set<Element>(), new Set<Node>(), new Set<Element>()];
  for (let y = top - MAX_UP_PX; y < bottom + MAX_DOWN_PX; y += 12) {
    for (const x of [left + 2, (left + right) / 2, right - 2]) {
      const seen = seenAt(page, x, y);
      const target = seen?.closest(TAPPABLE);
      if (target) targets.add(target);
      const icon = seen?.closest('zv-icon');
      if (icon) icons.add(icon);
      const read = target === seen ? under(seen, x, y) : seen;
      // the words of a button may stand in parts of it
      const parts = read && read === target ? [read, ...read.querySelectorAll('*')] : [read];
      for (const node of parts.flatMap((part) => [...(part?.childNodes ?? [])]))
        if (node.nodeType === Node.TEXT_NODE) texts.add(node);
    }
    yield;
  }
  const boxes = (elements: Set<Element>) => [...elements].map((element) => element.getBoundingClientRect());
  return { targets: boxes(targets), words: [...boxes(icons), ...[...texts].flatMap(linesOf)] };
}

function linesOf(text: Node): Box[] {
  const range = document.createRange();
  range.selectNodeContents(text);
  return [...range.getClientRects()].map(({ left, top, right, bottom }) => ({
    left,
    top: top + LEADING_PX,
    right,
    bottom: bottom - LEADING_PX,
  }));
}

/**
 * Floating buttons step aside for what can be tapped or read on their page. They are gone while it moves, and then stand as
 * near to their own place as there is room. Ends by the answer.
 */
export function avoidContent(host: HTMLElement, scrolled$: Observable<void>): () => void {
  const page = host.parentElement!;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const place = () => {
    const buttons = [...host.querySelectorAll<HTMLElement>('.shown')];
    const homes = buttons.map(({ offsetLeft: left, offsetTop: top, offsetWidth: width, offsetHeight: height }) => ({
      left,
      top,
      right: left + width,
      bottom: top + height,
    }));
    if (!homes.length) return host.classList.remove('moving');
    // they stand above one another
    const [first] = homes;
    const [top, bottom] = [Math.min(...homes.map((home) => home.top)), Math.max(...homes.map((home) => home.bottom))];
    look(foundBehind(page, { ...first, top, bottom }), (found) => stand(buttons, homes, found));
  };
  const look = (rows: Generator<void, Found>, then: (found: Found) => void) => {
    const start = performance.now();
    host.style.pointerEvents = 'none';
    let row = rows.next();
    while (!row.done && performance.now() - start < MAX_BLOCKING_MS) row = rows.next();
    host.style.pointerEvents = '';
    if (row.done) then(row.value);
    else timer = setTimeout(() => look(rows, then));
  };
  const stand = (buttons: HTMLElement[], homes: Box[], { targets, words }: Found) => {
    const taken: Box[] = [];
    homes.forEach((home, i) => {
      const way = findFreeOffset(home, targets, [...taken, ...words]);
      buttons[i].classList.toggle('crowded-out', way === undefined);
      buttons[i].style.translate = `0 ${way ?? 0}px`;
      if (way !== undefined) taken.push({ ...home, top: home.top + way, bottom: home.bottom + way });
    });
    host.classList.remove('moving');
  };
  const settle = () => {
    clearTimeout(timer);
    timer = setTimeout(place, SCROLL_END_DELAY_MS);
  };
  const move = () => {
    host.classList.add('moving');
    settle();
  };

  const changes = new MutationObserver(settle);
  changes.observe(page, { childList: true, subtree: true });
  const capture = { capture: true, passive: true };
  const scrolling = scrolled$.subscribe(move);
  // a row within it
  page.addEventListener('scroll', move, capture);
  page.addEventListener('ionViewDidEnter', settle, capture);
  addEventListener('resize', settle);
  return () => {
    clearTimeout(timer);
    changes.disconnect();
    scrolling.unsubscribe();
    page.removeEventListener('scroll', move, capture);
    page.removeEventListener('ionViewDidEnter', settle, capture);
    removeEventListener('resize', settle);
  };
}
