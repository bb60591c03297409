/** Ignore a second tap on the same spot for this long. */
const DOUBLE_TAP_MS = 500;
/** Replaces `DOUBLE_TAP_MS` after a tap on a disabled button, or on an element that has moved under the finger. */
const LONGER_DOUBLE_TAP_MS = 800;
/** Shortest time in which a customer can react to a new screen. Earlier taps were meant for the previous screen. */
const MIN_REACTION_MS = 400;
export const SAME_PLACE_PX = 40;

/** Elements that may be tapped in quick succession. `data-quick` includes everything inside, such as a stepper's buttons. */
const QUICK_TAP_ELEMENTS =
  'input, textarea, select, label, [aria-pressed], [role=checkbox], [role=radio], [data-quick]';

/** Events of the framework after which other elements may lie under the finger. */
const SCREEN_CHANGE_EVENTS = [
  'ionViewWillEnter',
  'ionViewDidEnter',
  'willPresent',
  'didPresent',
  'didDismiss',
  'ionDidClose',
];

type Point = Pick<MouseEvent, 'x' | 'y'>;

const isNear = (tap: Point, last: Point) => Math.hypot(tap.x - last.x, tap.y - last.y) <= SAME_PLACE_PX;

interface Tap extends Point {
  /** In milliseconds since the start of the app. */
  at: number;
  target: Element;
  ignoreRepeatsMs: number;
}

let currentClick: Event | undefined;
/** The last two taps by finger that were not ignored, the newer one first. */
let lastTaps: [MouseEvent?, MouseEvent?] = [];

/** Returns the click that is being handled right now, or undefined if the app acts by itself. */
export function currentTap(): Event | undefined {
  return currentClick;
}

/** Returns the position of the last tap by finger that was not ignored, or undefined after scrolling. */
export function lastTapPosition(): Point | undefined {
  return lastTaps[0];
}

/**
 * Whether the tap before `tap` was on the same spot, but not on `button`. The time between the taps doesn't matter. False
 * after scrolling, and for clicks by mouse or keyboard.
 */
export function isWhereLastTapWas(tap: Event, button: Element): boolean {
  const [current, previous] = lastTaps;
  return current === tap && !!previous && isNear(current, previous) && !button.contains(previous.target as Node | null);
}

/**
 * Ignores a second tap on the same spot shortly after the first, in the whole app, except on `QUICK_TAP_ELEMENTS`. The second
 * tap would open or send something twice, or hit an element that has only just appeared. Clicks by mouse, keyboard and screen
 * reader always count.
 *
 * Also updates `currentTap()` and `lastTapPosition()`, focuses tapped buttons, and shows focus rings only to keyboard users.
 */
export function ignoreDoubleTaps(): void {
  let last: Tap | undefined;
  let screenChangedAt = -Infinity;
  /** Time of the last `pointerdown` by finger whose `click` has not arrived yet. */
  let pressedAt: number | undefined;

  /** Whether the tap is near the last one in place and time, or hits an element that has only just appeared there. */
  const isRepeated = (tap: Tap) => {
    if (!last || !isNear(tap, last)) return false;
    // the field of a stepper may be tapped right after its buttons
    const quick = tap.target.closest('[data-quick]') ?? tap.target.closest(QUICK_TAP_ELEMENTS);
    if (quick?.contains(last.target)) return false;
    return (
      tap.at < last.at + last.ignoreRepeatsMs ||
      (tap.target !== last.target && tap.at < screenChangedAt + MIN_REACTION_MS)
    );
  };

  /** Returns whether the tap must be ignored. */
  const recordTap = ({ clientX: x, clientY: y, target }: MouseEvent, at: number, isDisabled = false) => {
    const tap: Tap = {
      x,
      y,
      at,
      target: target as Element,
      ignoreRepeatsMs: isDisabled ? LONGER_DOUBLE_TAP_MS : DOUBLE_TAP_MS,
    };
    if (!isRepeated(tap)) {
      last = tap;
      return false;
    }
    const needsLongerPause = isDisabled || tap.target !== last!.target;
    // each further tap extends the time in which taps are ignored
    last = { ...last!, at, ignoreRepeatsMs: needsLongerPause ? LONGER_DOUBLE_TAP_MS : last!.ignoreRepeatsMs };
    return true;
  };

  const onPointerDown = (event: PointerEvent) => {
    pressedAt = event.pointerType === 'mouse' ? undefined : event.timeStamp;
    if (pressedAt) showFocusRings(false);
    // a disabled button sends no click
    if (pressedAt && (event.target as Element).closest?.(':disabled')) recordTap(event, pressedAt, true);
  };

  const onClick = (click: MouseEvent) => {
    if (pressedAt && click.detail) {
      const isIgnored = recordTap(click, pressedAt);
      pressedAt = undefined;
      if (isIgnored) {
        click.preventDefault();
        return click.stopImmediatePropagation();
      }
      lastTaps = [click, lastTaps[0]];
    }
    focusTappedButton(click);
    currentClick = click;
    setTimeout(() => currentClick === click && (currentClick = undefined));
  };

  const passiveCapture = { capture: true, passive: true };
  addEventListener('pointerdown', onPointerDown, passiveCapture);
  // sent when scrolling begins: after that, even a tap on the same spot is deliberate
  addEventListener('pointercancel', () => (lastTaps = []), passiveCapture);
  addEventListener('click', onClick, { capture: true });
  const onKeyDown = ({ key, target }: KeyboardEvent) => {
    // keys pressed in a field may come from the on-screen keyboard, which has no Tab key
    if (key === 'Tab' || !(target as Element).matches?.('input, textarea')) showFocusRings(true);
  };
  addEventListener('keydown', onKeyDown, passiveCapture);
  const onScreenChange = ({ target }: Event) => {
    // toasts come and go by themselves and are not tapped
    if ((target as Node).nodeName !== 'ION-TOAST') screenChangedAt = performance.now();
  };
  for (const change of SCREEN_CHANGE_EVENTS) addEventListener(change, onScreenChange, passiveCapture);
}

/**
 * Focuses a tapped button or link, which iOS doesn't do, so that a closed overlay can return the focus to it. Leaves the
 * focus in a text field, for example after its Enter key has sent the form, so that the customer can type on.
 */
function focusTappedButton(tap: Event): void {
  if (document.activeElement?.matches('input, textarea')) return;
  const [inner] = tap.composedPath() as Element[];
  const button = inner.closest?.<HTMLElement>('button, a[href]');
  if (button && !button.matches(':focus')) button.focus({ preventScroll: true });
}

function showFocusRings(isShown: boolean): void {
  document.documentElement.toggleAttribute('data-keys', isShown);
}
