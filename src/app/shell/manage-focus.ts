const OVERLAYS = 'ion-modal, ion-popover, ion-alert, ion-action-sheet, ion-loading, ion-menu, [role=dialog]';
const CLOSED_OVERLAYS = '.overlay-hidden, ion-menu:not(.show-menu)';
const PAGE = 'ion-router-outlet > .ion-page';

/** Fields that open the on-screen keyboard or, for a `select`, a picker. */
const KEYBOARD_FIELDS = 'input:not([type=checkbox], [type=radio]), textarea, select';
/** Elements that can get the focus in place of a removed one. */
const FOCUSABLE = ':is(button, a[href], [tabindex="0"], [type=checkbox], [type=radio]):not([tabindex="-1"], :disabled)';

/** A focused element and its position in the document, to find a neighbour after its removal. */
class FocusPosition {
  /** Whether the element was removed or disabled while it had the focus. */
  isLost = false;
  private readonly ancestors: { parent: Element; index: number }[] = [];

  constructor(readonly element: HTMLElement) {
    for (let child: Element = element; child.parentElement; child = child.parentElement) {
      this.ancestors.push({ parent: child.parentElement, index: [...child.parentElement.children].indexOf(child) });
    }
  }

  get isDisabled(): boolean {
    return this.element.isConnected && this.element.matches(':disabled');
  }

  /** Makes the observer watch only this element, for its removal and for being disabled or enabled. */
  watch(observer: MutationObserver): void {
    observer.disconnect();
    observer.observe(this.element, { attributeFilter: ['disabled'] });
    for (const { parent } of this.ancestors) observer.observe(parent, { childList: true });
  }

  /**
   * Focuses the element again, or else one near it in the container. Skips a text field if that would open the on-screen
   * keyboard. Returns whether an element has got the focus.
   */
  restoreIn(container: Element): boolean {
    // the attribute is set while a hardware keyboard is in use
    const opensKeyboard = this.element.matches(KEYBOARD_FIELDS) && !document.documentElement.matches('[data-keys]');
    if (!opensKeyboard && tryToFocus(this.element)) return true;
    const ancestorsInside = this.ancestors.filter(({ parent }) => parent !== container && container.contains(parent));
    return ancestorsInside.some(({ parent, index }) => {
      const siblings = [...parent.children];
      const candidates = [...siblings.slice(index), ...siblings.slice(0, index).reverse()];
      return candidates.some(
        (sibling) =>
          (sibling.matches(FOCUSABLE) && tryToFocus(sibling)) ||
          [...sibling.querySelectorAll(FOCUSABLE)].some(tryToFocus),
      );
    });
  }
}

/** Returns false if the element can't have the focus. */
function tryToFocus(element: Element): boolean {
  (element as HTMLElement).focus({ preventScroll: true });
  return document.activeElement === element;
}

/**
 * From now on, focuses the heading of each new page. After going back or closing a dialog, or if the focused element was
 * removed, focuses the last element again, or one near it. Also sets the document's title to the heading of the page.
 */
export function manageFocus(): void {
  const lastFocus = new WeakMap<Element, FocusPosition>();
  let page = visiblePageIn(document.querySelector('#main')!);
  let openOverlays: Element[] = [];
  /** Page or overlay that had the focus last. */
  let container: Element = page;

  /** Restores the focus when the last focused element was removed, or was disabled and is enabled again. */
  const focusLossObserver = new MutationObserver((records) => {
    const position = lastFocus.get(container);
    if (!position) return;
    const hasRemoved = ({ removedNodes }: MutationRecord) =>
      [...removedNodes].some((node) => node.contains(position.element));
    position.isLost ||= position.isDisabled || records.some(hasRemoved);
    if (position.isLost) ensureFocus();
  });

  /** Stores the focused element for its page or overlay, and watches it. */
  const rememberFocus = (element: HTMLElement) => {
    const ownPage = element.closest(PAGE);
    const dialog = element.closest(OVERLAYS);
    // elements around the visible page, such as the tab bar, count as parts of it
    container = dialog ?? (ownPage?.contains(page) ? page : ownPage) ?? page;
    if (dialog) openOverlays = [...openOverlays.filter((other) => other !== dialog), dialog];
    const position = new FocusPosition(element);
    lastFocus.set(container, position);
    position.watch(focusLossObserver);
  };

  /**
   * If no element has the focus, restores it in the topmost overlay or the page. Does nothing if the customer has only left a
   * field, for example by a tap beside it.
   */
  const ensureFocus = () => {
    openOverlays = openOverlays.filter((overlay) => overlay.isConnected && !overlay.matches(CLOSED_OVERLAYS));
    const previousContainer = container;
    container = openOverlays.at(-1) ?? page;
    const focused = document.activeElement as HTMLElement;
    const ownPage = focused.closest(PAGE);
    // the focus is in a page that is being left
    if (container === page && ownPage && !ownPage.contains(page)) focused.blur();
    if (document.activeElement !== document.body) return;
    const position = lastFocus.get(container);
    if (container === previousContainer && !position?.isLost) return;
    if (position?.isDisabled) {
      // the observer restores the focus when the element is enabled
      position.isLost = true;
      position.watch(focusLossObserver);
    } else if (!position?.restoreIn(container) && container === page) focusHeadingIfIdle();
  };

  /** Waits for a heading that is rendered later than its page. */
  const headingObserver = new MutationObserver(() => focusHeadingIfIdle());

  /** Returns the heading of the page, if there is one. */
  const updateDocumentTitle = () => {
    const title = [...page.querySelectorAll('h1')].find(textOf);
    if (title) headingObserver.disconnect();
    document.title = title ? `${textOf(title)} – Zorvani` : 'Zorvani';
    return title;
  };

  /** Focuses the heading, or else the page, unless another element has the focus. Also updates the document's title. */
  const focusHeadingIfIdle = () => {
    const headingOrPage = updateDocumentTitle() ?? page;
    if (document.activeElement !== document.body && document.activeElement !== page) return;
    headingOrPage.tabIndex = -1;
    tryToFocus(headingOrPage);
  };

  const onPageEnter = ({ target }: Event) => {
    // dialogs send this event, too
    const entered = (target as Element).matches(PAGE) ? visiblePageIn(target as HTMLElement) : page;
    if (entered === page) return;
    page = entered;
    // first let the page focus one of its fields
    setTimeout(() => {
      ensureFocus();
      headingObserver.disconnect();
      headingObserver.observe(page, { childList: true, characterData: true, subtree: true });
      focusHeadingIfIdle();
    });
  };

  // the first page gets no focus: screen readers read it from its top
  updateDocumentTitle();
  if (document.activeElement !== document.body) rememberFocus(document.activeElement as HTMLElement);
  document.addEventListener('focusin', ({ target }) => rememberFocus(target as HTMLElement));
  document.addEventListener('ionViewDidEnter', onPageEnter, true);
  // after the framework has tried to restore the focus
  for (const event of ['didDismiss', 'ionDidClose'])
    document.addEventListener(event, () => setTimeout(ensureFocus), true);
}

/** Returns the text of an element, with spaces between its child nodes. */
function textOf({ childNodes }: Element): string {
  const texts = [...childNodes].map((part) => (part as HTMLElement).innerText ?? (part as Text).wholeText);
  return texts.join(' ').replace(/\s+/g, ' ').trim();
}

/** Returns the visible page inside of an outlet or the tab shell, or else the element itself. */
function visiblePageIn(frame: HTMLElement): HTMLElement {
  return [...frame.querySelectorAll<HTMLElement>(`${PAGE}:not(.ion-page-hidden)`)].at(-1) ?? frame;
}
