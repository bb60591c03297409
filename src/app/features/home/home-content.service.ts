import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { ClientInfo } from '../../core/session/client-info';
import { AppEvent } from '../../core/session/event-bus';
import {
  HomeAd,
  HomeCustomerData,
  HomeData,
  HomeGuestData,
  HomeNavigation,
  HomeOtherData,
} from '../../core/records/home';
import { IndexRest } from '../../core/rest/index-rest';
import { StorageService } from '../../core/storage/storage.service';
import { Latest } from '../../shared/latest';

/** The four answers that fill the home tab. */
export interface HomeAnswers {
  /** Tiles, the same for everybody. */
  guest?: HomeGuestData;
  /** Banners, navigation and flash deals. */
  main?: HomeData;
  /** Products chosen for the customer. */
  customer?: HomeCustomerData;
  /** Products seen last, and categories to go on with. */
  other?: HomeOtherData;
}

export type Source = keyof HomeAnswers;

/** The pop-up of advertised coupons leaves the screen a moment to appear. */
const ADS_DELAY = 300;

/** What the home tab shows, each answer as soon as it is there. One that fails leaves what was there before. */
@Injectable()
export class HomeContent {
  answers: HomeAnswers = {};
  banners: HomeAd[] = [];
  /** Stays while everything else is loaded anew, so that the bar above it doesn't move. */
  navigation: HomeNavigation[] = [{ title: 'Home', navigationType: 0 }];
  /** When the flash deals end, by this phone's clock. */
  flashEnd = 0;
  /** The next main answer brings up the advertised coupons: at the start, and after a change of language. */
  adsDue = true;

  private readonly info = ClientInfo.instance;
  private readonly indexRest = inject(IndexRest);
  private readonly storage = inject(StorageService);
  private readonly latest = { guest: new Latest(), main: new Latest(), customer: new Latest(), other: new Latest() };
  private readonly awaited = new Set<Source>(['guest', 'main', 'customer', 'other']);

  waitsFor(source: Source): boolean {
    return this.awaited.has(source) && !this.answers[source];
  }

  /** Without banners, deals and navigation it is no home page. */
  get failed(): boolean {
    return !this.answers.main && !this.awaited.has('main');
  }

  /** Goods and prices of somebody else, or in another language or currency, must not stay until new ones are there. */
  forget(): void {
    this.answers = {};
    this.banners = [];
    for (const source of Object.keys(this.latest) as Source[]) {
      this.latest[source].drop();
      this.awaited.add(source);
    }
  }

  async load(): Promise<void> {
    await Promise.all([this.loadGuest(), this.loadRest()]);
  }

  loadGuest(): Promise<void> {
    const { info } = this;
    const visitor = info.cookieCustomerId;
    return this.take('guest', this.indexRest.newHomeDataNoCustomer(), ({ cookieCustomerId }) => {
      // the visitor's cart hangs on the id: an answer without one, or one that came too late, must not cost it
      if (!cookieCustomerId || info.cookieCustomerId !== visitor) return;
      info.cookieCustomerId = cookieCustomerId;
      this.storage.setCookieCustomerId(cookieCustomerId);
    });
  }

  /** What depends on the customer. */
  async loadRest(): Promise<void> {
    const { info, indexRest } = this;
    const main = this.take('main', indexRest.newHomeData(), (data) => this.takeMain(data));
    const customer = this.take('customer', indexRest.newHomeDataHavCustomer(), ({ batchDiscount }) => {
      info.batchDiscount = batchDiscount ?? 0;
      this.chooseBanners();
    });
    const other = customer.then(() => this.take('other', indexRest.otherHomeData()));
    await Promise.all([main, other]);
  }

  /** Ends with the request, also when a newer one has overtaken it. */
  private take<K extends Source>(
    source: K,
    request: Observable<HomeAnswers[K] | null>,
    taken?: (data: NonNullable<HomeAnswers[K]>) => void,
  ): Promise<void> {
    this.awaited.add(source);
    return new Promise((resolve) => {
      const asked = this.latest[source].of(request).subscribe({
        next: (data) => {
          this.awaited.delete(source);
          if (!data) return;
          this.answers[source] = data;
          taken?.(data);
        },
        error: () => this.awaited.delete(source),
      });
      asked.add(resolve);
    });
  }

  private takeMain({ appCurrency, navigationLists, totalSecond, coupons, nowTime, homeAds }: HomeData): void {
    const { info } = this;
    info.currency = appCurrency ?? info.currency;
    this.navigation = navigationLists ?? [];
    this.flashEnd = Date.now() + (totalSecond ?? 0) * 1000;
    this.chooseBanners();
    if (coupons) info.zvEvent.call(AppEvent.Customer_Coupon, { coupons, nowTime });
    if (!this.adsDue) return;
    this.adsDue = false;
    setTimeout(() => info.zvEvent.call(AppEvent.App_ShowCoupon, homeAds), ADS_DELAY);
  }

  /** The special bargains are for customers who have some. A carousel starts anew with each list, so the same one stays. */
  private chooseBanners(): void {
    const { main, customer } = this.answers;
    const bargains = this.info.isLogin() && !!customer && customer.specialBargainsMaxDiscount > 0;
    const banners = (main?.adses ?? []).filter(
      ({ url }) => bargains || !url?.toLowerCase().includes('special-bargains-for-you'),
    );
    if (JSON.stringify(banners) !== JSON.stringify(this.banners)) this.banners = banners;
  }
}
