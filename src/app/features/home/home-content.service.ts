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
import { onViewedProductsDeleted } from '../../shared/on-viewed-products-deleted';

export interface HomeResponses {
  /** Ad tiles, the same for all customers. */
  guest?: HomeGuestData;
  /** Banners, navigation and flash deals. */
  main?: HomeData;
  /** Products chosen for the customer. */
  customer?: HomeCustomerData;
  /** Recently viewed products, and categories of recommendations. */
  other?: HomeOtherData;
}

export type HomePart = keyof HomeResponses;

const HOME_PARTS: HomePart[] = ['guest', 'main', 'customer', 'other'];

interface PartRequest {
  sessionKey: string;
  /** Resolves when the request has ended, and is then removed. */
  finished?: Promise<void>;
}

/** A navigation tab. If the server sends no id, its index is the id. */
export type NavigationTab = HomeNavigation & { id: number };

/** Lets the page appear before the pop-up with coupon ads. */
const ADS_DELAY_MS = 300;

/** Younger content is not reloaded when the customer returns. */
const MAX_AGE_MS = 30_000;

const DEALS_RETRY_MS = 10_000;

const isHomeVisible = () =>
  !document.hidden && !!document.querySelector('app-home:not(.ion-page-hidden, .ion-page-hidden *)');

/** Loads the content of the home tab in four independent parts. If a part fails to reload, its old data stays. */
@Injectable({ providedIn: 'root' })
export class HomeContent {
  responses: HomeResponses = {};
  banners: HomeAd[] = [];
  /** Tabs of the navigation bar. They stay during a reload, so that the bar doesn't move. */
  navigation: NavigationTab[] = [{ id: 0, title: 'Home', navigationType: 0 }];
  /** Time at which the flash deals end, by the phone's clock. 0 if there are none. */
  flashEnd = 0;
  /** Whether the next main response opens the pop-up with coupon ads: after the start, and after a change of language. */
  isAdsPopupDue = true;

  private loadStartedAt = 0;
  /** Whether a part has failed since the last `reloadAll()`. Further errors show no toast. */
  private hasPartFailed = false;
  private dealsTimer?: ReturnType<typeof setInterval>;
  private resolvePageReady!: () => void;
  private readonly pageReady = new Promise<void>((resolve) => (this.resolvePageReady = resolve));
  private readonly info = ClientInfo.instance;
  private readonly sessionWatcher = inject(SessionWatcher);
  private readonly indexRest = inject(IndexRest);
  private readonly customerOffers = inject(CustomerOffers);
  private readonly storage = inject(StorageService);
  /** Parts that are being loaded, or will be when the session is ready. */
  private readonly expectedParts = new Set<HomePart>(HOME_PARTS);
  private readonly requests = new Map<HomePart, PartRequest>();

  constructor() {
    onViewedProductsDeleted((withoutDeleted) => {
      const { other } = this.responses;
      if (other) other.historyList = withoutDeleted(other.historyList);
    });
  }

  /** Whether the part has no data yet, but is being loaded or will be. */
  isPending(part: HomePart): boolean {
    return this.expectedParts.has(part) && !this.responses[part];
  }

  /** Whether the main part has failed and has no old data. */
  get hasFailed(): boolean {
    return this.isMissing('main');
  }

  /** Whether the part has no data and is not being loaded. */
  isMissing(part: HomePart): boolean {
    return !this.responses[part] && !this.expectedParts.has(part);
  }

  /** Removes the data of an earlier session. Marks all parts without data as pending, also those whose request has failed. */
  dropOutdatedParts(): void {
    for (const part of HOME_PARTS) {
      if (this.requests.get(part)?.sessionKey !== this.sessionKeyOf(part)) delete this.responses[part];
      if (!this.responses[part]) this.expectedParts.add(part);
    }
    if (!this.responses.main) this.banners = [];
  }

  /** Whether the content is too old to be shown again. False before the first request. */
  get isStale(): boolean {
    return this.loadStartedAt > 0 && Date.now() - this.loadStartedAt > MAX_AGE_MS;
  }

  /** Call it when the home tab is rendered. The coupon pop-ups wait for that, because their component is missing before. */
  onPageReady(): void {
    this.resolvePageReady();
  }

  /** Loads the pending parts. Resolves when those at the top of the page have loaded or failed. */
  async loadForStart(start: AppStartProgress): Promise<void> {
    await this.loadPendingParts(start);
    await Promise.all([this.requests.get('main')?.finished, this.requests.get('customer')?.finished]);
  }

  /**
   * Begins to load the pending parts, each as soon as the session data that it needs is known. To repeat failed requests,
   * first call `dropOutdatedParts()`.
   */
  async loadPendingParts({ localeReady, customerReady }: AppStartProgress): Promise<void> {
    this.loadStartedAt = Date.now();
    await localeReady;
    void this.loadGuest();
    await customerReady;
    void this.loadCustomerParts();
  }

  /** Reloads all parts. Resolves when all have loaded or failed. */
  async reloadAll(): Promise<void> {
    this.hasPartFailed = false;
    this.loadStartedAt = Date.now();
    await Promise.all([this.loadGuest(true), this.loadCustomerParts(true)]);
  }

  /** Loads the guest part: the ad tiles. Also stores the visitor id that the response may contain. */
  loadGuest(evenIfLoaded = false): Promise<void> {
    const { info } = this;
    const visitorId = info.cookieCustomerId;
    const sendRequest = () => this.indexRest.newHomeDataNoCustomer();
    return this.loadPart('guest', evenIfLoaded, sendRequest, ({ cookieCustomerId }) => {
      // the visitor's cart belongs to the id, so don't replace an id that has changed meanwhile
      if (!cookieCustomerId || info.cookieCustomerId !== visitorId) return;
      setAndStoreVisitorId(this.storage, cookieCustomerId);
    });
  }

  /** Loads the main part: banners, navigation and flash deals. Resolves when it has loaded or failed. */
  loadMain(evenIfLoaded = false): Promise<void> {
    const sendRequest = () => this.indexRest.newHomeData();
    return this.loadPart('main', evenIfLoaded, sendRequest, (data) => this.onMainResponse(data));
  }

  /**
   * Reloads the main part after the flash deals have ended. While the home tab is visible, repeats that until the server
   * sends new deals or none.
   */
  async reloadExpiredDeals(): Promise<void> {
    await this.loadMain(true);
    clearInterval(this.dealsTimer);
    if (!this.flashEnd || this.flashEnd > Date.now()) return;
    this.dealsTimer = setInterval(() => isHomeVisible() && void this.reloadExpiredDeals(), DEALS_RETRY_MS);
  }

  /** Loads the parts that depend on the customer: all except the guest part. Resolves when they have loaded or failed. */
  async loadCustomerParts(evenIfLoaded = false): Promise<void> {
    const main = this.loadMain(evenIfLoaded);
    const customer = this.loadPart(
      'customer',
      evenIfLoaded,
      () => this.customerOffers.get(evenIfLoaded),
      () => this.updateBanners(),
    );
    // this part is at the bottom of the page
    const other = Promise.all([customer, firstProductShown]).then(() =>
      this.loadPart('other', evenIfLoaded, () => this.indexRest.otherHomeData()),
    );
    await Promise.all([main, other]);
  }

  /** Returns the session values on which a part depends. `appfilter` is a header of all requests. */
  private sessionKeyOf(part: HomePart): string {
    return part === 'guest' ? `${this.info.lang},${this.info.appfilter}` : this.sessionWatcher.key;
  }

  /**
   * Loads and stores a part, unless it is being loaded or, without `evenIfLoaded`, has already loaded or failed in this
   * session. Resolves when it has loaded or failed.
   * @param onResponse not called for an empty or outdated response
   */
  private loadPart<K extends HomePart>(
    part: K,
    evenIfLoaded: boolean,
    sendRequest: () => ObservableInput<HomeResponses[K] | null>,
    onResponse?: (data: NonNullable<HomeResponses[K]>) => void,
  ): Promise<void> {
    const sessionKey = this.sessionKeyOf(part);
    const last = this.requests.get(part);
    // without `evenIfLoaded`, a part that has failed is only requested again after `dropOutdatedParts()`
    if (last?.sessionKey === sessionKey && (last.finished || (!evenIfLoaded && !this.expectedParts.has(part))))
      return Promise.resolve(last.finished);

    const request: PartRequest = { sessionKey };
    const ifCurrent = (then: () => void) => {
      if (this.requests.get(part) !== request || this.sessionKeyOf(part) !== sessionKey) return;
      this.expectedParts.delete(part);
      then();
    };
    this.requests.set(part, request);
    this.expectedParts.add(part);
    const finished = new Promise<void>((resolve) => {
      const subscription = from(sendRequest()).subscribe({
        next: (data) =>
          ifCurrent(() => {
            if (!data) return;
            this.responses[part] = data;
            onResponse?.(data);
          }),
        error: (error: HttpError) =>
          ifCurrent(() => {
            // without old data, the page shows the error in place of the part, so no toast is needed
            error.isHandled = this.hasPartFailed || !this.responses[part];
            this.hasPartFailed = true;
          }),
      });
      subscription.add(resolve);
    });
    request.finished = finished.then(() => (request.finished = undefined));
    return request.finished;
  }

  /**
   * Updates the home content, and the currency and settings of the app. When the page is ready, opens the
   * pop-up for coupons in the response and, if `isAdsPopupDue`, the one with coupon ads.
   */
  private onMainResponse({
    appCurrency,
    totalSecond: secondsOfDeals,
    coupons,
    nowTime,
    homeAds: couponAds,
    ...data
  }: HomeData): void {
    const { info } = this;
    if (isCurrency(appCurrency)) setAndStoreCurrency(this.storage, appCurrency);
    info.openShippingGroup = !!data.openShippingGroup;
    this.navigation = (data.navigationLists ?? []).map((tab, id) => ({ id, ...tab }));
    this.flashEnd = secondsOfDeals > 0 ? Date.now() + secondsOfDeals * 1000 : 0;
    this.updateBanners();
    void this.pageReady.then(() => {
      if (coupons) info.zvEvent.call(AppEvent.Customer_Coupon, { coupons, nowTime });
      if (!this.isAdsPopupDue) return;
      this.isAdsPopupDue = false;
      setTimeout(() => info.zvEvent.call(AppEvent.App_ShowCoupon, couponAds), ADS_DELAY_MS);
    });
  }

  /**
   * Shows the banners, those for special bargains only to customers who have any. An equal list is not replaced, because the
   * carousel would start again.
   */
  private updateBanners(): void {
    const { main, customer } = this.responses;
    const hasBargains = this.info.isLogin() && !!customer && customer.specialBargainsMaxDiscount > 0;
    const banners = (main?.adses ?? []).filter(
      ({ url }) => hasBargains || !url?.toLowerCase().includes('special-bargains-for-you'),
    );
    if (JSON.stringify(banners) !== JSON.stringify(this.banners)) this.banners = banners;
  }
}
