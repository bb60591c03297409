import type { Observable } from 'rxjs';

/** What a customer may want to tap. */
const TAPPED = 'a, button, input, select, textarea, ion-tab-button, [role=button], [role=checkbox], [role=radio]';
/** So long after the last movement a page stands still, in milliseconds. */
const REST = 150;
/** How far from its own place a button may stand, in pixels. Not much lower: there are bars. */
const [UP, DOWN, STEP] = [250, 60, 3];
/** Longer than this on both sides, a target is a picture or a tile. */
const LARGE = 90;

export type Box = Pick<DOMRect, 'left' | 'top' | 'right' | 'bottom'>;

/** How much they share, in square pixels. */
function shared(one: Box, other: Box): number {
  const width = Math.min(one.right, other.right) - Math.max(one.left, other.left);
  const height = Math.min(one.bottom, other.bottom) - Math.max(one.top, other.top);
  return Math.max(0, width) * Math.max(0, height);
}

/** Whether the button lies on its middle, or on more than this part of it. Of a picture or a tile enough is left. */
function hides(button: Box, target: Box, part: number): boolean {
  const { left, top, right, bottom } = target;
  const [x, y] = [(left + right) / 2, (top + bottom) / 2];
  const middle = { left: x - 1, top: y - 1, right: x + 1, bottom: y + 1 };
  const most = right - left > LARGE && bottom - top > LARGE ? 1 / 4 : part;
  return shared(button, middle) > 0 || shared(button, target) > (right - left) * (bottom - top) * most;
}

/**
 * The shortest way, up (below 0) or down, to where the button lies on nothing to tap and touches no other. Where all is
 * full, it may lie on a margin. There may be no room at all.
 */
export function wayOut(button: Box, targets: Box[], others: Box[] = []): number | undefined {
  const ways = Array.from({ length: UP / STEP }, (_, step) => [step * STEP, -step * STEP]).flat();
  for (const part of [0, 1 / 6]) {
    for (const way of ways.filter((each) => each <= DOWN)) {
      const there = { ...button, top: button.top + way, bottom: button.bottom + way };
      const isFree = !targets.some((target) => hides(there, target, part));
      if (isFree && !others.some((other) => shared(there, other))) return way;
    }
  }
  return undefined;
}

/** What the customer can tap on this page where the button may stand. Of a card that is a link as a whole, only its words. */
function targetsBehind(page: Element, buttons: Element, { left, top, right, bottom }: Box): Box[] {
  const found = new Set<Element>();
  for (let y = top - UP; y < bottom + DOWN; y += 12) {
    for (const x of [left + 2, (left + right) / 2, right - 2]) {
      const seen = document.elementsFromPoint(x, y).find((each) => page.contains(each) && !buttons.contains(each));
      const target = seen?.closest(TAPPED);
      if (target) found.add(target);
    }
  }
  return [...found].map((target) => target.getBoundingClientRect());
}

/**
 * Floating buttons step aside for what can be tapped on their page. They are gone while it moves, and then stand as near to
 * their own place as there is room. Ends by the answer.
 */
export function standClear(host: HTMLElement, scrolled$: Observable<void>): () => void {
  const page = host.parentElement!;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const place = () => {
    const taken: Box[] = [];
    for (const button of host.querySelectorAll<HTMLElement>('.shown')) {
      const { offsetLeft: left, offsetTop: top, offsetWidth: width, offsetHeight: height } = button;
      const home = { left, top, right: left + width, bottom: top + height };
      const way = wayOut(home, targetsBehind(page, host, home), taken);
      button.classList.toggle('crowded-out', way === undefined);
      button.style.translate = `0 ${way ?? 0}px`;
      if (way !== undefined) taken.push({ ...home, top: top + way, bottom: top + way + height });
    }
    host.classList.remove('moving');
  };
  const settle = () => {
    clearTimeout(timer);
    timer = setTimeout(place, REST);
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
