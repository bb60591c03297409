import { inject, Injectable } from '@angular/core';
import { from, Observable, switchMap, tap } from 'rxjs';
import { firstProductShown } from '../../core/first-product-shown';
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
import { SessionWatcher } from '../../core/session/session-watcher.service';
import { setAndStoreCurrency, setAndStoreVisitorId } from '../../core/session/store-session-values';
import { StorageService } from '../../core/storage/storage.service';
import { onViewedProductsDeleted } from '../../shared/on-viewed-products-deleted';
import { LoadReason } from '../../shared/stale-data-policy';
import { HomePart } from './home-part';
import { HomePopUps } from './home-pop-ups.service';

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

/** A navigation tab. If the server sends no id, its index is the id. */
export type NavigationTab = HomeNavigation & { id: number };

/** Younger content is not reloaded when the customer returns. */
const MAX_AGE_MS = 30_000;

/** Loads the content of the home tab in four independent parts. */
@Injectable({ providedIn: 'root' })
export class HomeContent {
  /** Tabs of the navigation bar. They stay during a reload, so that the bar doesn't move. */
  navigation: NavigationTab[] = [{ id: 0, title: 'Home', navigationType: 0 }];
  /** Time at which the flash deals end, by the phone's clock. 0 if there are none. */
  flashEnd = 0;

  private readonly info = ClientInfo.instance;
  private readonly sessionWatcher = inject(SessionWatcher);
  private readonly indexRest = inject(IndexRest);
  private readonly customerOffers = inject(CustomerOffers);
  private readonly popUps = inject(HomePopUps);
  private readonly storage = inject(StorageService);
  private readonly sessionKey = () => this.sessionWatcher.key;
  private requestedAt = 0;
  private shownBanners: HomeAd[] = [];

  readonly parts = {
    guest: new HomePart(
      () => this.requestGuestData(),
      // `appfilter` is a header of all requests
      () => `${this.info.lang},${this.info.appfilter}`,
    ),
    main: new HomePart(
      () => this.indexRest.newHomeData(),
      this.sessionKey,
      (data) => this.onMainResponse(data),
    ),
    customer: new HomePart(() => from(this.customerOffers.get()), this.sessionKey),
    other: new HomePart(() => this.requestOtherData(), this.sessionKey),
  };

  constructor() {
    onViewedProductsDeleted((withoutDeleted) => {
      const { value } = this.parts.other;
      if (value) value.historyList = withoutDeleted(value.historyList);
    });
  }

  get responses(): HomeResponses {
    const { guest, main, customer, other } = this.parts;
    return { guest: guest.value, main: main.value, customer: customer.value, other: other.value };
  }

  /** The banners, those for special bargains only for customers who have any. */
  get banners(): HomeAd[] {
    const { main, customer } = this.responses;
    const hasBargains = this.info.isLogin() && !!customer && customer.specialBargainsMaxDiscount > 0;
    const banners = (main?.adses ?? []).filter(
      ({ url }) => hasBargains || !url?.toLowerCase().includes('special-bargains-for-you'),
    );
    // the carousel starts again for each new list
    const isSame = banners.length === this.shownBanners.length && banners.every((ad, i) => ad === this.shownBanners[i]);
    return isSame ? this.shownBanners : (this.shownBanners = banners);
  }

  /** Whether the content is too old to be shown again. False before the first request. */
  get isStale(): boolean {
    return this.requestedAt > 0 && Date.now() - this.requestedAt > MAX_AGE_MS;
  }

  /** Makes the failed parts pending, so that `loadMissing()` requests them again. */
  clearErrors(): void {
    for (const part of Object.values(this.parts)) part.clearError();
  }

  /**
   * Loads the parts that were not yet requested in this session, each as soon as the session data that it needs is known.
   * Resolves when those at the top of the page have loaded or failed.
   */
  async loadMissing({ localeReady, customerReady }: AppStartProgress): Promise<void> {
    this.requestedAt = Date.now();
    await localeReady;
    this.parts.guest.load();
    await customerReady;
    await this.loadCustomerParts();
  }

  /** Reloads all parts. Resolves when those at the top of the page have loaded or failed. */
  async reload(reason: LoadReason): Promise<void> {
    this.requestedAt = Date.now();
    this.customerOffers.markOutdated();
    this.parts.guest.load(reason);
    await this.loadCustomerParts(reason);
  }

  private async loadCustomerParts(reason?: LoadReason): Promise<void> {
    const { main, customer, other } = this.parts;
    for (const part of [main, customer, other]) part.load(reason);
    await Promise.all([main.finished, customer.finished]);
  }

  /** Requests the ad tiles, and stores the visitor id that the response may contain. */
  private requestGuestData(): Observable<HomeGuestData | null> {
    const { info } = this;
    const visitorId = info.cookieCustomerId;
    return this.indexRest.newHomeDataNoCustomer().pipe(
      tap((data) => {
        // the visitor's cart belongs to the id, so don't replace an id that has changed meanwhile
        if (!data?.cookieCustomerId || info.cookieCustomerId !== visitorId) return;
        setAndStoreVisitorId(this.storage, data.cookieCustomerId);
      }),
    );
  }

  /** Requests the data for the bottom of the page, after those for its top. */
  private requestOtherData(): Observable<HomeOtherData | null> {
    const topLoaded = Promise.all([this.parts.customer.finished, firstProductShown]);
    return from(topLoaded).pipe(switchMap(() => this.indexRest.otherHomeData()));
  }

  /** Updates the navigation, the currency and settings of the app, and opens the coupon pop-ups. */
  private onMainResponse(data: HomeData): void {
    const { appCurrency, totalSecond: secondsOfDeals, openShippingGroup, navigationLists } = data;
    if (isCurrency(appCurrency)) setAndStoreCurrency(this.storage, appCurrency);
    this.info.openShippingGroup = !!openShippingGroup;
    this.navigation = (navigationLists ?? []).map((tab, id) => ({ id, ...tab }));
    this.flashEnd = secondsOfDeals > 0 ? Date.now() + secondsOfDeals * 1000 : 0;
    void this.popUps.open(data);
  }
}
