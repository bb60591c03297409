import type { Observable } from 'rxjs';
import { type Box, findFreeOffset, MAX_DOWN_PX, MAX_UP_PX } from '../../core/find-free-offset';

const TAPPABLE = 'a, button, input, select, textarea, ion-tab-button, [role=button], [role=checkbox], [role=radio]';
/** Delay after the last scroll event until the buttons appear again. */
const SCROLL_END_DELAY_MS = 150;
/** The search for content can take 250 ms. It pauses after each part of this length, so that the page still reacts. */
const MAX_BLOCKING_MS = 8;
/** Space above and below the letters in a line box. */
const LEADING_PX = 3;

/** Returns the topmost element of the page at a point of the screen, even if something outside the page covers it. */
function elementAt(page: Element, x: number, y: number): Element | undefined {
  // ten times faster than `elementsFromPoint()`, and nearly always sufficient
  const first = document.elementFromPoint(x, y);
  if (!first || page.contains(first)) return first ?? undefined;
  return document.elementsFromPoint(x, y).find((each) => page.contains(each));
}

/**
 * Returns what the customer sees at a point where the button is tappable: the button itself, or the element below its
 * invisible tap area, which may be as large as a card.
 */
function visibleElementAt(button: Element | undefined, x: number, y: number): Element | undefined {
  if (!button) return undefined;
  const { left, top, right, bottom } = button.getBoundingClientRect();
  const isOnButton = x >= left && x <= right && y >= top && y <= bottom;
  return isOnButton ? button : document.elementsFromPoint(x, y).find((each) => each !== button);
}

interface Content {
  targets: Box[];
  /** Lines of text, and icons. */
  texts: Box[];
}

/**
 * Finds what there is to tap or read in this box, and as far above and below it as floating buttons can move. Yields after
 * each step of the search.
 */
function* findContent(page: Element, { left, top, right, bottom }: Box): Generator<void, Content> {
  const [targets, textNodes, icons] = [new Set<Element>(), new Set<Node>(), new Set<Element>()];
  for (let y = top - MAX_UP_PX; y < bottom + MAX_DOWN_PX; y += 12) {
    for (const x of [left + 2, (left + right) / 2, right - 2]) {
      const topmost = elementAt(page, x, y);
      const target = topmost?.closest(TAPPABLE);
      if (target) targets.add(target);
      const icon = topmost?.closest('zv-icon');
      if (icon) icons.add(icon);
      const visible = target === topmost ? visibleElementAt(topmost, x, y) : topmost;
      // the text of a button may be in its child elements
      const textParents = visible && visible === target ? [visible, ...visible.querySelectorAll('*')] : [visible];
      for (const node of textParents.flatMap((parent) => [...(parent?.childNodes ?? [])]))
        if (node.nodeType === Node.TEXT_NODE) textNodes.add(node);
    }
    yield;
  }
  const boxes = (elements: Set<Element>) => [...elements].map((element) => element.getBoundingClientRect());
  return { targets: boxes(targets), texts: [...boxes(icons), ...[...textNodes].flatMap(lineBoxes)] };
}

/** Returns the place of each line of a text on the screen, without the space above and below the letters. */
function lineBoxes(text: Node): Box[] {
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
 * Moves floating buttons up or down so that they cover nothing to tap or read on their page, and hides them while the page
 * scrolls or if there is no room. Returns a function that ends this.
 */
export function keepOffContent(host: HTMLElement, scrolled$: Observable<void>): () => void {
  const page = host.parentElement!;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const updatePositions = () => {
    const buttons = [...host.querySelectorAll<HTMLElement>('.shown')];
    const defaultBoxes = buttons.map(
      ({ offsetLeft: left, offsetTop: top, offsetWidth: width, offsetHeight: height }) => ({
        left,
        top,
        right: left + width,
        bottom: top + height,
      }),
    );
    if (!defaultBoxes.length) return host.classList.remove('moving');
    // the buttons are in one column, so the first one has the left and right edge of all
    const [first] = defaultBoxes;
    const [top, bottom] = [
      Math.min(...defaultBoxes.map((box) => box.top)),
      Math.max(...defaultBoxes.map((box) => box.bottom)),
    ];
    searchInSteps(findContent(page, { ...first, top, bottom }), (found) => moveButtons(buttons, defaultBoxes, found));
  };
  const searchInSteps = (steps: Generator<void, Content>, onFound: (found: Content) => void) => {
    const start = performance.now();
    // so that the search finds the content below the buttons
    host.style.pointerEvents = 'none';
    let step = steps.next();
    while (!step.done && performance.now() - start < MAX_BLOCKING_MS) step = steps.next();
    host.style.pointerEvents = '';
    if (step.done) onFound(step.value);
    else timer = setTimeout(() => searchInSteps(steps, onFound));
  };
  const moveButtons = (buttons: HTMLElement[], defaultBoxes: Box[], { targets, texts }: Content) => {
    const occupied: Box[] = [];
    defaultBoxes.forEach((box, i) => {
      const offset = findFreeOffset(box, targets, [...occupied, ...texts]);
      buttons[i].classList.toggle('crowded-out', offset === undefined);
      buttons[i].style.translate = `0 ${offset ?? 0}px`;
      if (offset !== undefined) occupied.push({ ...box, top: box.top + offset, bottom: box.bottom + offset });
    });
    host.classList.remove('moving');
  };
  const schedule = () => {
    clearTimeout(timer);
    timer = setTimeout(updatePositions, SCROLL_END_DELAY_MS);
  };
  const hideWhileMoving = () => {
    host.classList.add('moving');
    schedule();
  };

  const changes = new MutationObserver(schedule);
  changes.observe(page, { childList: true, subtree: true });
  const capture = { capture: true, passive: true };
  const scrolling = scrolled$.subscribe(hideWhileMoving);
  // also when a part of the page scrolls
  page.addEventListener('scroll', hideWhileMoving, capture);
  page.addEventListener('ionViewDidEnter', schedule, capture);
  addEventListener('resize', schedule);
  return () => {
    clearTimeout(timer);
    changes.disconnect();
    scrolling.unsubscribe();
    page.removeEventListener('scroll', hideWhileMoving, capture);
    page.removeEventListener('ionViewDidEnter', schedule, capture);
    removeEventListener('resize', schedule);
  };
}
