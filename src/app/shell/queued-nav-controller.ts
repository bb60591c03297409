import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { Config } from '@ionic/angular/common';
import { NavController, NavigationOptions } from '@ionic/angular/nav-controller';
import { currentTap } from '../core/double-taps';
import { isNavigating, queueNavigation } from '../core/util/navigation-queue';
import { withoutVisitNumber } from '../core/util/open-page';
import { refreshVisiblePage } from './refresh-visible-page';

type Url = Parameters<NavController['navigateForward']>[0];
type Outlet = Parameters<NavController['setTopOutlet']>[0];

/** Values of a navigation's `info` that mark a step back. After a swipe, the page below is already visible. */
export const STEP_BACK = 'step back';
export const SWIPE_BACK = 'swipe back';

/** Maximum time to wait for the event of the new page, which may be missing. */
const PAGE_ENTER_TIMEOUT_MS = 2000;

/**
 * Runs navigations one after the other, each until its page has been entered. The framework resolves a navigation before the
 * page transition ends, and another navigation in between leaves a blank screen.
 */
@Injectable()
export class QueuedNavController extends NavController {
  /** The last unfinished `navigateForward()`, and the tap that caused it. */
  private pendingForward?: { tap?: Event };
  /** Set while the framework itself calls `navigateBack()`, for a pop or a swipe. */
  private frameworkStep?: typeof STEP_BACK | typeof SWIPE_BACK;
  /** The navigation that updates the URL after a pop or a swipe. */
  private backNavigation?: Promise<boolean>;
  private ownSwipeHandler?: HTMLIonRouterOutletElement['swipeHandler'];
  /** Whether the last pop has changed the page. A guard may refuse the page below. */
  private isPopped = false;
  /** The last page element of each path, which may have been removed from the document. */
  private readonly shownPages = new Map<string, HTMLElement>();
  /** Makes the URL of a page unique if its path is open already. */
  private lastVisitNumber = 0;
  private readonly angularRouter = inject(Router);
  private readonly isAnimated = inject(Config).getBoolean('animated', true);

  /**
   * Opens a new page. If the current page has this URL already, at most refreshes it. Returns whether the URL is open
   * afterwards. Until then, calls from other taps return false.
   */
  override async navigateForward(url: Url, options?: NavigationOptions): Promise<boolean> {
    const tap = currentTap();
    if (tap && this.pendingForward && this.pendingForward.tap !== tap) return false;
    const step = (this.pendingForward = { tap });
    return this.enqueue(() => this.openNewPage(url, options, !tap)).finally(() => {
      if (this.pendingForward === step) this.pendingForward = undefined;
    });
  }

  /**
   * Goes back to a URL, and returns whether that has succeeded. Runs at once if the framework calls it for a pop or a swipe,
   * which are in the queue already.
   */
  override async navigateBack(url: Url, options?: NavigationOptions): Promise<boolean> {
    const { frameworkStep: info } = this;
    if (!info) return this.enqueue(() => super.navigateBack(url, options));
    this.frameworkStep = undefined;
    this.backNavigation = super.navigateBack(url, { ...options, info });
    return (this.isPopped = await this.backNavigation);
  }

  override navigateRoot(url: Url, options?: NavigationOptions): Promise<boolean> {
    return this.enqueue(() => super.navigateRoot(url, options));
  }

  /** Goes back. Returns false if a guard has refused that: the framework would return true. */
  override pop(): Promise<boolean> {
    return this.enqueue(async () => {
      this.frameworkStep = STEP_BACK;
      this.isPopped = false;
      await super.pop().finally(() => (this.frameworkStep = undefined));
      return this.isPopped;
    });
  }

  /**
   * Called by the framework when an outlet has shown a page. Stores the page for its path, and prevents back swipes from
   * overlapping with other navigations. Ignores pages in the tabs, which are not stacked.
   */
  override setTopOutlet(outlet: Outlet): void {
    super.setTopOutlet(outlet);
    const page = outlet.activatedView;
    if (!page || outlet.parentOutlet) return;
    for (const [path, { isConnected }] of this.shownPages) if (!isConnected) this.shownPages.delete(path);
    this.shownPages.set(page.url, page.element);
    this.interceptSwipes(page.element.closest('ion-router-outlet'));
  }

  /** Prevents back swipes in the outlet during a navigation, and delays all navigations during a swipe. */
  private interceptSwipes(outlet: HTMLIonRouterOutletElement | null): void {
    const handler = outlet?.swipeHandler;
    if (!handler || handler === this.ownSwipeHandler) return;
    let endSwipe: (back?: Promise<boolean>) => void;
    outlet.swipeHandler = this.ownSwipeHandler = {
      canStart: () => !isNavigating() && handler.canStart(),
      onStart: () => {
        if (!this.isAnimated) return this.waitForTouchEndAndPop();
        const swipe = new Promise<boolean>((resolve) => (endSwipe = (back) => resolve(back ?? false)));
        // blocks the queue from the first movement, although the framework only navigates at the end
        void this.enqueue(() => swipe, true);
        handler.onStart();
      },
      onEnd: (isBack) => {
        this.backNavigation = undefined;
        this.frameworkStep = isBack ? SWIPE_BACK : undefined;
        handler.onEnd(isBack);
        this.frameworkStep = undefined;
        endSwipe(this.backNavigation);
      },
    };
  }

  /** For reduced motion: waits until the finger is lifted, and goes back if that is in the right two thirds of the screen. */
  private waitForTouchEndAndPop(): void {
    const listeners = new AbortController();
    const onTouchEnd = ({ type, changedTouches }: TouchEvent) => {
      listeners.abort();
      if (type === 'touchend' && changedTouches[0].clientX > innerWidth / 3) void this.pop();
    };
    for (const event of ['touchend', 'touchcancel'] as const)
      addEventListener(event, onTouchEnd, { signal: listeners.signal });
  }

  /**
   * Opens a URL as a new page. If the current page has this very URL, refreshes it instead, but only if `isWithoutTap`.
   * Returns whether the URL is open afterwards.
   */
  private async openNewPage(
    url: Url,
    { queryParams, fragment, ...options }: NavigationOptions = {},
    isWithoutTap: boolean,
  ): Promise<boolean> {
    const target = Array.isArray(url)
      ? this.angularRouter.createUrlTree(url)
      : this.angularRouter.parseUrl(String(url));
    const definedParams = Object.entries(queryParams ?? target.queryParams).filter(([, value]) => value != null);
    target.queryParams = Object.fromEntries(definedParams);
    target.fragment = fragment ?? target.fragment;
    const targetUrl = withoutVisitNumber(this.angularRouter.serializeUrl(target));
    if (targetUrl === withoutVisitNumber(this.angularRouter.url)) {
      // a push message may announce something new on this page, while a tap was only repeated
      if (isWithoutTap) refreshVisiblePage();
      return true;
    }
    const [path] = targetUrl.split(/[?#]/);
    // without this number, the framework would change the query of an open page with this path, or go back to it
    const visit = this.shownPages.get(path)?.isConnected ? `;visit=${++this.lastVisitNumber}` : '';
    return super.navigateForward(path + visit + targetUrl.slice(path.length), options);
  }

  /**
   * Runs a navigation when all earlier ones have ended.
   * @param isEntered whether the page has been entered when `step` ends, so that no event will follow
   */
  private enqueue(step: () => Promise<boolean>, isEntered = false): Promise<boolean> {
    return queueNavigation(() => (isEntered ? step() : this.navigateAndWait(step)));
  }

  /** Runs a navigation and waits until its page has been entered. Returns whether it has succeeded. */
  private async navigateAndWait(step: () => Promise<boolean>): Promise<boolean> {
    const pagesBefore = [...enteredPages];
    const listener = new AbortController();
    // listens from now on, since the navigation may resolve after this event
    const entered = new Promise<void>((resolve) => {
      const onPageEnter = ({ target }: Event) => {
        // ignores a late event of the tab shell: it contains a tab that was entered before this navigation
        if (!pagesBefore.some((page) => (target as Node).contains(page))) resolve();
      };
      document.addEventListener('ionViewDidEnter', onPageEnter, { capture: true, signal: listener.signal });
    });
    try {
      const hasNavigated = await step();
      if (hasNavigated) await Promise.race([entered, new Promise((end) => setTimeout(end, PAGE_ENTER_TIMEOUT_MS))]);
      return hasNavigated;
    } finally {
      listener.abort();
    }
  }
}

/** Pages on the screen, including the tab shell around a tab. */
const enteredPages = new Set<Node>();
const onPageEvent = (event: string, handler: (page: Node) => void) =>
  document.addEventListener(event, ({ target }) => handler(target as Node), true);
onPageEvent('ionViewWillEnter', (page) => enteredPages.add(page));
onPageEvent('ionViewWillLeave', (page) =>
  enteredPages.forEach((other) => page.contains(other) && enteredPages.delete(other)),
);
