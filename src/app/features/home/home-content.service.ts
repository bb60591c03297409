import { inject, Injectable } from '@angular/core';
import { from, ObservableInput } from 'rxjs';
import { firstProductShown } from '../../core/first-product-shown';
import { HttpError } from '../../core/http/http-error';
import { isCurrency } from '../../core/money/is-currency';
import {
  HomeAd,
  HomeCustomerData,
  HomeData,
  HomeGuestData,
  HomeNavigation,
  HomeOtherData,
} from '../../core/records/home';
import { IndexRest } from '../../core/rest/index-rest';
import type { AppStartProgress } from '../../core/session/app-start.service';
import { ClientInfo } from '../../core/session/client-info';
import { CustomerOffers } from '../../core/session/customer-offers.service';
import { AppEvent } from '../../core/session/event-bus';
import { SessionWatcher } from '../../core/session/session-watcher.service';
import { setAndStoreCurrency, setAndStoreVisitorId } from '../../core/session/store-session-values';
import { StorageService } from '../../core/storage/storage.service';
import { onHistoryDeleted } from '../../shared/on-history-deleted';

/** The four answers that fill the home tab. */
export interface HomeResponses {
  /** Tiles, the same for everybody. */
  guest?: HomeGuestData;
  /** Banners, navigation and flash deals. */
  main?: HomeData;
  /** Products chosen for the customer. */
  customer?: HomeCustomerData;
  /** Products seen last, and categories to go on with. */
  other?: HomeOtherData;
}

export type HomePart = keyof HomeResponses;

const SOURCES: HomePart[] = ['guest', 'main', 'customer', 'other'];

interface Request {
  /** For whom it is. */
  key: string;
  /** While it is under way. */
  ended?: Promise<void>;
}

/** One that the shop has not numbered goes by its place. */
export type NavigationTab = HomeNavigation & { id: number };

/** The pop-up of advertised coupons leaves the screen a moment to appear. */
const ADS_DELAY_MS = 300;

const MAX_AGE_MS = 30_000;

/** Between two questions for new deals, while there is no line. */
const DEALS_RETRY_MS = 10_000;

/** Neither another page nor another app covers the home tab. */
const isInSight = () =>
  !document.hidden && !!document.querySelector('app-home:not(.ion-page-hidden, .ion-page-hidden *)');

/**
 * What the home tab shows, each answer as soon as it is there. One that fails leaves what was there before. An answer for
 * somebody else, or in another language or currency, counts as none.
 */
@Injectable({ providedIn: 'root' })
export class HomeContent {
  responses: HomeResponses = {};
  banners: HomeAd[] = [];
  /** Stays while everything else is loaded anew, so that the bar above it doesn't move. */
  navigation: NavigationTab[] = [{ id: 0, title: 'Home', navigationType: 0 }];
  /** When the flash deals end, by this phone's clock. */
  flashEnd = 0;
  /** The next main answer brings up the advertised coupons: at the start, and after a change of language. */
  isAdsPopupDue = true;

  private loadedAt = 0;
  /** The customer has heard that this load failed: its other parts need not say so, too. */
  private hasTold = false;
  private nextDeals?: ReturnType<typeof setInterval>;
  private pageShows!: () => void;
  private readonly page = new Promise<void>((resolve) => (this.pageShows = resolve));
  private readonly info = ClientInfo.instance;
  private readonly asker = inject(SessionWatcher);
  private readonly indexRest = inject(IndexRest);
  private readonly offer = inject(CustomerOffers);
  private readonly storage = inject(StorageService);
  private readonly awaited = new Set<HomePart>(SOURCES);
  /** The last request for each part, and for whom it was. */
  private readonly asked = new Map<HomePart, Request>();

  constructor() {
    onHistoryDeleted((left) => {
      const { other } = this.responses;
      if (other) other.historyList = left(other.historyList);
    });
  }

  isPending(source: HomePart): boolean {
    return this.awaited.has(source) && !this.responses[source];
  }

  /** Without banners, deals and navigation it is no home page. */
  get hasFailed(): boolean {
    return this.isMissing('main');
  }

  /** It is missing, and not on its way. */
  isMissing(source: HomePart): boolean {
    return !this.responses[source] && !this.awaited.has(source);
  }

  /** Takes away what belongs to somebody else, and has the page wait for that and for what failed. */
  dropOutdatedParts(): void {
    for (const source of SOURCES) {
      if (this.asked.get(source)?.key !== this.keyOf(source)) delete this.responses[source];
      if (!this.responses[source]) this.awaited.add(source);
    }
    if (!this.responses.main) this.banners = [];
  }

  /** Not from a moment ago. */
  get isStale(): boolean {
    return this.loadedAt > 0 && Date.now() - this.loadedAt > MAX_AGE_MS;
  }

  /** The screen is there, and with it who listens to offers. The first answers may have been faster. */
  onPageReady(): void {
    this.pageShows();
  }

  /** Loads what a start shows first. Ends when it is there, or can't be had. */
  async loadForStart(start: AppStartProgress): Promise<void> {
    await this.loadMissingParts(start);
    await Promise.all([this.asked.get('main')?.ended, this.asked.get('customer')?.ended]);
  }

  /** Loads what is missing, each part as soon as the session is that far. */
  async loadMissingParts({ localeReady: spoken, customerReady: known }: AppStartProgress): Promise<void> {
    this.loadedAt = Date.now();
    await spoken;
    void this.loadGuest();
    await known;
    void this.loadCustomerParts();
  }

  /** Loads all of it anew. */
  async load(): Promise<void> {
    this.hasTold = false;
    this.loadedAt = Date.now();
    await Promise.all([this.loadGuest(true), this.loadCustomerParts(true)]);
  }

  loadGuest(anew = false): Promise<void> {
    const { info } = this;
    const visitor = info.cookieCustomerId;
    const ask = () => this.indexRest.newHomeDataNoCustomer();
    return this.take('guest', anew, ask, ({ cookieCustomerId }) => {
      // the visitor's cart hangs on the id: an answer without one, or one that came too late, must not cost it
      if (!cookieCustomerId || info.cookieCustomerId !== visitor) return;
      setAndStoreVisitorId(this.storage, cookieCustomerId);
    });
  }

  /** Banners, navigation and flash deals. */
  loadMain(anew = false): Promise<void> {
    const ask = () => this.indexRest.newHomeData();
    return this.take('main', anew, ask, (data) => this.takeMain(data));
  }

  /** The flash deals are over: others follow, at other prices, as soon as the shop can be asked. */
  async reloadExpiredDeals(): Promise<void> {
    await this.loadMain(true);
    clearInterval(this.nextDeals);
    if (!this.flashEnd || this.flashEnd > Date.now()) return;
    this.nextDeals = setInterval(() => isInSight() && void this.reloadExpiredDeals(), DEALS_RETRY_MS);
  }

  /** What depends on the customer. */
  async loadCustomerParts(anew = false): Promise<void> {
    const main = this.loadMain(anew);
    const customer = this.take(
      'customer',
      anew,
      () => this.offer.get(anew),
      () => this.chooseBanners(),
    );
    // it fills the lower end of the page
    const other = Promise.all([customer, firstProductShown]).then(() =>
      this.take('other', anew, () => this.indexRest.otherHomeData()),
    );
    await Promise.all([main, other]);
  }

  /** The tiles are the same for all customers. */
  private keyOf(source: HomePart): string {
    return source === 'guest' ? `${this.info.lang},${this.info.appfilter}` : this.asker.key;
  }

  /** One request at a time for the same thing: the start, a link and a sign-in may all ask for it. Ends with it. */
  private take<K extends HomePart>(
    source: K,
    anew: boolean,
    ask: () => ObservableInput<HomeResponses[K] | null>,
    taken?: (data: NonNullable<HomeResponses[K]>) => void,
  ): Promise<void> {
    const key = this.keyOf(source);
    const last = this.asked.get(source);
    // what was answered with nothing is missing, and the page has a button for it
    if (last?.key === key && (last.ended || (!anew && !this.awaited.has(source)))) return Promise.resolve(last.ended);

    const request: Request = { key };
    const ifCurrent = (then: () => void) => {
      if (this.asked.get(source) !== request || this.keyOf(source) !== key) return;
      this.awaited.delete(source);
      then();
    };
    this.asked.set(source, request);
    this.awaited.add(source);
    const ended = new Promise<void>((resolve) => {
      const answer = from(ask()).subscribe({
        next: (data) =>
          ifCurrent(() => {
            if (!data) return;
            this.responses[source] = data;
            taken?.(data);
          }),
        error: (failure: HttpError) =>
          ifCurrent(() => {
            // the page says so where something is missing
            failure.isHandled = this.hasTold || !this.responses[source];
            this.hasTold = true;
          }),
      });
      answer.add(resolve);
    });
    request.ended = ended.then(() => (request.ended = undefined));
    return request.ended;
  }

  private takeMain({ appCurrency, totalSecond, coupons, nowTime, homeAds, ...answer }: HomeData): void {
    const { info } = this;
    if (isCurrency(appCurrency)) setAndStoreCurrency(this.storage, appCurrency);
    info.openShippingGroup = !!answer.openShippingGroup;
    this.navigation = (answer.navigationLists ?? []).map((tab, id) => ({ id, ...tab }));
    this.flashEnd = totalSecond > 0 ? Date.now() + totalSecond * 1000 : 0;
    this.chooseBanners();
    void this.page.then(() => {
      if (coupons) info.zvEvent.call(AppEvent.Customer_Coupon, { coupons, nowTime });
      if (!this.isAdsPopupDue) return;
      this.isAdsPopupDue = false;
      setTimeout(() => info.zvEvent.call(AppEvent.App_ShowCoupon, homeAds), ADS_DELAY_MS);
    });
  }

  /** The special bargains are for customers who have some. A carousel starts anew with each list, so the same one stays. */
  private chooseBanners(): void {
    const { main, customer } = this.responses;
    const bargains = this.info.isLogin() && !!customer && customer.specialBargainsMaxDiscount > 0;
    const banners = (main?.adses ?? []).filter(
      ({ url }) => bargains || !url?.toLowerCase().includes('special-bargains-for-you'),
    );
    if (JSON.stringify(banners) !== JSON.stringify(this.banners)) this.banners = banners;
  }
}
