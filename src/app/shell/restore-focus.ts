/** What lies over the pages, and has the focus while it is there. */
const OVER = 'ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading, ion-menu, [role=dialog]';
const CLOSED = '.overlay-hidden, ion-menu:not(.show-menu)';
const PAGE = 'ion-router-outlet > .ion-page';

/** Whoever has no other keyboard gets that of the phone with them, which covers the screen. */
const TYPED = 'input:not([type=checkbox], [type=radio]), textarea, select';
/** What can take the place of something that has gone. */
const GOALS = ':is(button, a[href], [tabindex="0"], [type=checkbox], [type=radio]):not([tabindex="-1"], :disabled)';

/** Something that has the focus, and where it stands: that can be found when it has gone. */
class Place {
  /** It went, or became grey, while it had the focus. */
  isLost = false;
  private readonly way: { parent: Element; index: number }[] = [];

  constructor(readonly element: HTMLElement) {
    for (let child: Element = element; child.parentElement; child = child.parentElement) {
      this.way.push({ parent: child.parentElement, index: [...child.parentElement.children].indexOf(child) });
    }
  }

  get isGrey(): boolean {
    return this.element.isConnected && this.element.matches(':disabled');
  }

  /** Hears when it turns grey or back, and when it goes, alone or with what is around it. */
  watch(observer: MutationObserver): void {
    observer.disconnect();
    observer.observe(this.element, { attributeFilter: ['disabled'] });
    for (const { parent } of this.way) observer.observe(parent, { childList: true });
  }

  /** Gives the focus back, or to what is nearest: what has moved up, else what stands before it. */
  take(room: Element): boolean {
    const isTyped = this.element.matches(TYPED) && !document.documentElement.matches('[data-keys]');
    if (!isTyped && focus(this.element)) return true;
    const around = this.way.filter(({ parent }) => parent !== room && room.contains(parent));
    return around.some(({ parent, index }) => {
      const others = [...parent.children];
      const near = [...others.slice(index), ...others.slice(0, index).reverse()];
      return near.some((each) => (each.matches(GOALS) && focus(each)) || [...each.querySelectorAll(GOALS)].some(focus));
    });
  }
}

function focus(element: Element): boolean {
  (element as HTMLElement).focus({ preventScroll: true });
  return document.activeElement === element;
}

/**
 * Whoever hears the app, or uses it with keys, is where the focus is. From now on a page that opens takes it with its heading,
 * and one that comes back gives it to what she left by. What loses it by turning grey gets it back, and of what goes away the
 * nearest thing takes it over. Who has the focus already keeps it: a field that took it, a dialog, the chosen tab.
 */
export function restoreFocus(): void {
  /** Where the focus was last on each page, and in what lies over them. */
  const places = new WeakMap<Element, Place>();
  let page = shownIn(document.querySelector('#main')!);
  let over: Element[] = [];
  /** Page or overlay that had the focus last. */
  let room: Element = page;

  const changes = new MutationObserver((records) => {
    const place = places.get(room);
    if (!place) return;
    const hasGone = ({ removedNodes }: MutationRecord) =>
      [...removedNodes].some((node) => node.contains(place.element));
    place.isLost ||= place.isGrey || records.some(hasGone);
    if (place.isLost) settle();
  });

  const note = (element: HTMLElement) => {
    const own = element.closest(PAGE);
    const dialog = element.closest(OVER);
    // the tab bar and its like belong to the page that they stand around
    room = dialog ?? (own?.contains(page) ? page : own) ?? page;
    if (dialog) over = [...over.filter((other) => other !== dialog), dialog];
    const place = new Place(element);
    places.set(room, place);
    place.watch(changes);
  };

  /** Sees to it that something has the focus. */
  const settle = () => {
    over = over.filter((each) => each.isConnected && !each.matches(CLOSED));
    const before = room;
    room = over.at(-1) ?? page;
    const now = document.activeElement as HTMLElement;
    const own = now.closest(PAGE);
    // a page that is being left
    if (room === page && own && !own.contains(page)) now.blur();
    if (document.activeElement !== document.body) return;
    const place = places.get(room);
    if (room === before && !place?.isLost) return;
    if (place?.isGrey) {
      // until it can have the focus again
      place.isLost = true;
      place.watch(changes);
    } else if (!place?.take(room) && room === page) greet();
  };

  /** The heading may come later than its page. */
  const heading = new MutationObserver(() => greet());

  /** Names the document after the page. */
  const nameIt = () => {
    const title = [...page.querySelectorAll('h1')].find(textOf);
    if (title) heading.disconnect();
    document.title = title ? `${textOf(title)} – Zorvani` : 'Zorvani';
    return title;
  };

  /** The heading takes the focus if nothing else on the page has it. */
  const greet = () => {
    const goal = nameIt() ?? page;
    if (document.activeElement !== document.body && document.activeElement !== page) return;
    goal.tabIndex = -1;
    focus(goal);
  };

  const enter = ({ target }: Event) => {
    // dialogs say so, too
    const entered = (target as Element).matches(PAGE) ? shownIn(target as HTMLElement) : page;
    if (entered === page) return;
    page = entered;
    // it may give the focus to a field of its own
    setTimeout(() => {
      settle();
      heading.disconnect();
      heading.observe(page, { childList: true, characterData: true, subtree: true });
      greet();
    });
  };

  // the first page is read from its top, as every document
  nameIt();
  if (document.activeElement !== document.body) note(document.activeElement as HTMLElement);
  document.addEventListener('focusin', ({ target }) => note(target as HTMLElement));
  document.addEventListener('ionViewDidEnter', enter, true);
  // the framework gives the focus back itself where it can
  for (const end of ['didDismiss', 'ionDidClose']) document.addEventListener(end, () => setTimeout(settle), true);
}

/** Its parts as words of their own, without the framework's comments. */
function textOf({ childNodes }: Element): string {
  const words = [...childNodes].map((part) => (part as HTMLElement).innerText ?? (part as Text).wholeText);
  return words.join(' ').replace(/\s+/g, ' ').trim();
}

/** The page itself, or the one inside of a frame such as that of the tabs. */
function shownIn(frame: HTMLElement): HTMLElement {
  return [...frame.querySelectorAll<HTMLElement>(`${PAGE}:not(.ion-page-hidden)`)].at(-1) ?? frame;
}
