import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { Config } from '@ionic/angular/common';
import { NavController, NavigationOptions } from '@ionic/angular/nav-controller';
import { currentTap } from '../core/double-taps';
import { isNavigating, queueNavigation } from '../core/util/navigation-queue';
import { withoutVisitNumber } from '../core/util/open-page';
import { refreshVisiblePage } from './refresh-visible-page';

type Address = Parameters<NavController['navigateForward']>[0];
type Outlet = Parameters<NavController['setTopOutlet']>[0];

/** What a guard can tell a step back by; after a swipe the page below is in sight already. */
export const STEP_BACK = 'step back';
export const SWIPE_BACK = 'swipe back';

/** A cancelled navigation shows no page, so nobody says that it has ended. */
const PAGE_ENTER_TIMEOUT_MS = 2000;

/**
 * The framework's navigation ends before its page transition does, and a step back or forward in between leaves a blank
 * screen. Here a step ends when its page has been entered, and the next one waits for its turn.
 *
 * Going forward always leads to a page of its own. The framework knows pages by their path alone: it would change the query
 * of the page that is there, or go back to it and forget all that was opened since.
 */
@Injectable()
export class QueuedNavController extends NavController {
  /** The last step forward, until its page is there, and the tap that asked for it. */
  private onItsWay?: { tap?: Event };
  /** How the framework moves back by itself: by a pop or a swipe, which have their turn already. */
  private ownStep?: typeof STEP_BACK | typeof SWIPE_BACK;
  /** The page below has come into sight by a swipe, and the address follows. */
  private following?: Promise<boolean>;
  private swipes?: HTMLIonRouterOutletElement['swipeHandler'];
  /** The page below has let the customer in. */
  private isPopped = false;
  /** What each path last showed, which may have gone. */
  private readonly pages = new Map<string, HTMLElement>();
  private visits = 0;
  private readonly routes = inject(Router);
  private readonly isMoving = inject(Config).getBoolean('animated', true);

  override async navigateForward(url: Address, options?: NavigationOptions): Promise<boolean> {
    const tap = currentTap();
    // whoever taps again meanwhile gets the page that was tapped first
    if (tap && this.onItsWay && this.onItsWay.tap !== tap) return false;
    const step = (this.onItsWay = { tap });
    return this.inTurn(() => this.open(url, options, !tap)).finally(() => {
      if (this.onItsWay === step) this.onItsWay = undefined;
    });
  }

  override async navigateBack(url: Address, options?: NavigationOptions): Promise<boolean> {
    const { ownStep: info } = this;
    if (!info) return this.inTurn(() => super.navigateBack(url, options));
    this.ownStep = undefined;
    this.following = super.navigateBack(url, { ...options, info });
    return (this.isPopped = await this.following);
  }

  override navigateRoot(url: Address, options?: NavigationOptions): Promise<boolean> {
    return this.inTurn(() => super.navigateRoot(url, options));
  }

  /** The framework says that it has gone back also when the page below is for customers, and nobody is signed in. */
  override pop(): Promise<boolean> {
    return this.inTurn(async () => {
      this.ownStep = STEP_BACK;
      this.isPopped = false;
      await super.pop().finally(() => (this.ownStep = undefined));
      return this.isPopped;
    });
  }

  /** Pages inside of the tab shell are not stacked. */
  override setTopOutlet(outlet: Outlet): void {
    super.setTopOutlet(outlet);
    const page = outlet.activatedView;
    if (!page || outlet.parentOutlet) return;
    for (const [path, { isConnected }] of this.pages) if (!isConnected) this.pages.delete(path);
    this.pages.set(page.url, page.element);
    this.takeSwipes(page.element.closest('ion-router-outlet'));
  }

  /**
   * The framework moves back only when the page above has gone. A swipe has its turn from the finger's first move, or another
   * page would come in between; and it waits for none: while a page is on its way the finger moves nothing.
   */
  private takeSwipes(outlet: HTMLIonRouterOutletElement | null): void {
    const handler = outlet?.swipeHandler;
    if (!handler || handler === this.swipes) return;
    let end: (back?: Promise<boolean>) => void;
    outlet.swipeHandler = this.swipes = {
      canStart: () => !isNavigating() && handler.canStart(),
      onStart: () => {
        if (!this.isMoving) return this.popWhenLifted();
        const swipe = new Promise<boolean>((resolve) => (end = (back) => resolve(back ?? false)));
        void this.inTurn(() => swipe, true);
        handler.onStart();
      },
      onEnd: (isBack) => {
        this.following = undefined;
        this.ownStep = isBack ? SWIPE_BACK : undefined;
        handler.onEnd(isBack);
        this.ownStep = undefined;
        end(this.following);
      },
    };
  }

  /** For whom movement troubles nothing slides: the page goes when the finger has come far enough. */
  private popWhenLifted(): void {
    const lifting = new AbortController();
    const end = ({ type, changedTouches }: TouchEvent) => {
      lifting.abort();
      if (type === 'touchend' && changedTouches[0].clientX > innerWidth / 3) void this.pop();
    };
    for (const event of ['touchend', 'touchcancel'] as const) addEventListener(event, end, { signal: lifting.signal });
  }

  private async open(
    url: Address,
    { queryParams, fragment, ...options }: NavigationOptions = {},
    isFromOutside: boolean,
  ): Promise<boolean> {
    const target = Array.isArray(url) ? this.routes.createUrlTree(url) : this.routes.parseUrl(String(url));
    const given = Object.entries(queryParams ?? target.queryParams).filter(([, value]) => value != null);
    target.queryParams = Object.fromEntries(given);
    target.fragment = fragment ?? target.fragment;
    const address = withoutVisitNumber(this.routes.serializeUrl(target));
    if (address === withoutVisitNumber(this.routes.url)) {
      // a message tells of something new on the page that is there; a tap has only been one too many
      if (isFromOutside) refreshVisiblePage();
      return true;
    }
    const [path] = address.split(/[?#]/);
    const visit = this.pages.get(path)?.isConnected ? `;visit=${++this.visits}` : '';
    return super.navigateForward(path + visit + address.slice(path.length), options);
  }

  /** @param isThere the page has been entered already, and nobody will say so */
  private inTurn(step: () => Promise<boolean>, isThere = false): Promise<boolean> {
    return queueNavigation(() => (isThere ? step() : this.move(step)));
  }

  private async move(step: () => Promise<boolean>): Promise<boolean> {
    const page = new PageEntered();
    try {
      const moved = await step();
      if (moved) await page.soon();
      return moved;
    } finally {
      page.stop();
    }
  }
}

/** Pages that have come and not gone. */
const shown = new Set<Node>();
const on = (event: string, heard: (page: Node) => void) =>
  document.addEventListener(event, ({ target }) => heard(target as Node), true);
on('ionViewWillEnter', (page) => shown.add(page));
on('ionViewWillLeave', (page) => shown.forEach((other) => page.contains(other) && shown.delete(other)));

/** Hears the next page say that it has been entered, which can be before the navigation's own promise. */
class PageEntered {
  private readonly before = [...shown];
  private heard!: () => void;
  private readonly entered = new Promise<void>((resolve) => (this.heard = resolve));
  // the frame around the page before this one says so after that page
  private readonly hear = ({ target }: Event) => {
    if (!this.before.some((page) => (target as Node).contains(page))) this.heard();
  };

  constructor() {
    document.addEventListener('ionViewDidEnter', this.hear, true);
  }

  soon(): Promise<unknown> {
    return Promise.race([this.entered, new Promise((resolve) => setTimeout(resolve, PAGE_ENTER_TIMEOUT_MS))]);
  }

  stop(): void {
    document.removeEventListener('ionViewDidEnter', this.hear, true);
  }
}
