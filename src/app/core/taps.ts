/** Two taps on one place within so many milliseconds are one. */
const MOMENT = 500;
/** Whoever goes on tapping through a grey button or onto a new page does so no slower than this, and does not look. */
const IMPATIENCE = 800;
/** Nobody sees what has just come up, and taps on it, sooner. */
const REACTION = 400;
/** Fingers hit a place again no closer, in pixels. */
export const FINGER = 40;

/** What may be tapped in quick succession: fields, switches, and what carries the mark, such as buttons that count. */
const QUICK = 'input, textarea, select, label, [aria-pressed], [role=checkbox], [role=radio], [data-quick]';

/** What tells that something came up or went away, and with it what lies under the finger. */
const CHANGES = ['ionViewWillEnter', 'ionViewDidEnter', 'willPresent', 'didPresent', 'didDismiss', 'ionDidClose'];

type Point = Pick<MouseEvent, 'x' | 'y'>;

const isNear = (tap: Point, last: Point) => Math.hypot(tap.x - last.x, tap.y - last.y) <= FINGER;

interface Tap extends Point {
  at: number;
  target: Element;
  /** Milliseconds until the next one on that place means something. */
  lasts: number;
}

let inHand: Event | undefined;
/** The last two taps of a finger that were heard, the newer one first. */
let tapped: [MouseEvent?, MouseEvent?] = [];

/** The tap that the app is answering right now. Nothing when it does something by itself. */
export function tapInHand(): Event | undefined {
  return inHand;
}

/** Where a finger was last. */
export function lastPlace(): Point | undefined {
  return tapped[0];
}

/** This tap on a button lies where the one before hit something else, however long ago, and the finger moved nothing since. */
export function isOnLastPlace(tap: Event, button: Element): boolean {
  const [now, before] = tapped;
  return now === tap && !!before && isNear(now, before) && !button.contains(before.target as Node | null);
}

/**
 * Drops the second tap of a double tap, which would open, leave or send something twice, or land on what the first one has
 * brought up. Only fingers tap like that: mouse, keyboard and screen reader are heard every time.
 */
export function guardTaps(): void {
  let last: Tap | undefined;
  let changed = -Infinity;
  /** When the finger went down whose click is still to come. */
  let pressed: number | undefined;

  const isSecond = (tap: Tap) => {
    if (!last || !isNear(tap, last)) return false;
    const quick = tap.target.closest(QUICK);
    if (quick?.contains(last.target)) return false;
    return tap.at < last.at + last.lasts || (tap.target !== last.target && tap.at < changed + REACTION);
  };

  const isTooMany = ({ clientX: x, clientY: y, target }: MouseEvent, at: number, isGrey = false) => {
    const tap: Tap = { x, y, at, target: target as Element, lasts: isGrey ? IMPATIENCE : MOMENT };
    if (!isSecond(tap)) {
      last = tap;
      return false;
    }
    const goesOn = isGrey || tap.target !== last!.target;
    // of many taps in a row each one counts from the one before
    last = { ...last!, at, lasts: goesOn ? IMPATIENCE : last!.lasts };
    return true;
  };

  const press = (finger: PointerEvent) => {
    pressed = finger.pointerType === 'mouse' ? undefined : finger.timeStamp;
    if (pressed) showFocus(false);
    // a grey button gives no click
    if (pressed && (finger.target as Element).closest?.(':disabled')) isTooMany(finger, pressed, true);
  };

  const hear = (click: MouseEvent) => {
    if (pressed && click.detail) {
      const isDropped = isTooMany(click, pressed);
      pressed = undefined;
      if (isDropped) {
        click.preventDefault();
        return click.stopImmediatePropagation();
      }
      tapped = [click, tapped[0]];
    }
    takeFocus(click);
    inHand = click;
    setTimeout(() => inHand === click && (inHand = undefined));
  };

  const capture = { capture: true, passive: true };
  addEventListener('pointerdown', press, capture);
  // whoever has moved the page has looked at it
  addEventListener('pointercancel', () => (tapped = []), capture);
  addEventListener('click', hear, { capture: true });
  const write = ({ key, target }: KeyboardEvent) => {
    // the keyboard on the screen has no such key, and only writes
    if (key === 'Tab' || !(target as Element).matches?.('input, textarea')) showFocus(true);
  };
  addEventListener('keydown', write, capture);
  const see = ({ target }: Event) => {
    // toasts come and go by themselves, and nobody taps on them
    if ((target as Node).nodeName !== 'ION-TOAST') changed = performance.now();
  };
  for (const change of CHANGES) addEventListener(change, see, capture);
}

/**
 * An iPhone gives the focus only to what can be typed into: then nobody knows what a customer has left by. A field that still
 * has it keeps it: its page wants that, or its own Enter has sent the form.
 */
function takeFocus(tap: Event): void {
  if (document.activeElement?.matches('input, textarea')) return;
  const [inner] = tap.composedPath() as Element[];
  const button = inner.closest?.<HTMLElement>('button, a[href]');
  if (button && !button.matches(':focus')) button.focus({ preventScroll: true });
}

/** A ring is for who goes by keys. */
function showFocus(isShown: boolean): void {
  document.documentElement.toggleAttribute('data-keys', isShown);
}
