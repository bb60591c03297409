import { DailyCoupon, HomeCouponAds } from '../../core/records/offers';
import { ClientInfo } from '../../core/session/client-info';

/**
 * What the tab shell shows around its pages. Events and taps set the fields; whether an element shows follows from them
 * and from the session at each look, so that a sign-in takes the welcome gift away and a sign-out the daily offer.
 */
export class TabsState {
  /** Name of the tab on screen. */
  currentTab = '';
  /** True while the tab bar is hidden. */
  showTabBottom = false;

  /** The sign-in bar may show. */
  isShow = false;
  showCouponAds = false;
  homeAds?: HomeCouponAds;
  /** Nobody has ever signed in on this phone. */
  showFirstLogin = false;
  /** False once the welcome gift was dismissed. */
  showNotLogin = true;
  showLoginCoupon = false;
  /** A coupon offer has begun. */
  showPopover = false;
  /** False once the daily offer was dismissed. */
  showDisplayPopover = true;
  /** The daily offer that was taken; an empty one keeps the coupon ads away too. */
  coupons?: DailyCoupon[];
  /** The customer for whom it is. */
  private offeredTo?: number;
  showVipPopup = false;

  private readonly info = ClientInfo.instance;

  get isSignInBarShown(): boolean {
    return this.isShow && !this.info.loginInfo && this.currentTab !== 'cart' && !this.showTabBottom;
  }

  get areCouponAdsShown(): boolean {
    return this.showCouponAds && !this.showLoginCoupon;
  }

  get isWelcomeGiftShown(): boolean {
    return !this.info.loginInfo && this.showFirstLogin && this.showNotLogin;
  }

  get isDailyOfferShown(): boolean {
    const isTheirs = !!this.info.loginInfo && this.offeredTo === this.info.customerId;
    return isTheirs && this.showPopover && !!this.coupons?.length && this.showDisplayPopover;
  }

  /** A pop-up lies over the tabs. */
  get isCovered(): boolean {
    return (
      this.areCouponAdsShown ||
      this.isWelcomeGiftShown ||
      this.showLoginCoupon ||
      this.isDailyOfferShown ||
      this.showVipPopup ||
      !!this.info.update
    );
  }

  /** The home page advertises coupons, or has none to advertise. */
  offerCouponAds(ads?: HomeCouponAds): void {
    const othersGoFirst = this.info.loginInfo ? this.showVipPopup || !!this.coupons : this.showFirstLogin;
    if (!othersGoFirst) {
      this.showCouponAds = !!ads?.coupons?.length;
      this.showPopover = true;
      this.homeAds = ads;
    }
    if (othersGoFirst || !this.showCouponAds) this.isShow = true;
  }

  openDailyOffer(coupons: DailyCoupon[]): void {
    this.coupons = coupons;
    this.offeredTo = this.info.customerId;
    this.showDisplayPopover = true;
    this.showPopover = true;
  }

  /** The first sign-in on this phone has earned coupons; the daily offer waits. */
  openLoginCoupons(): void {
    this.showLoginCoupon = true;
    this.showPopover = false;
  }

  /** A tap beside the coupon ads. */
  clickDismissPage(): void {
    this.showCouponAds = false;
    if (!this.info.loginInfo && this.showPopover && !this.showFirstLogin && this.showNotLogin) this.isShow = true;
  }

  clickShowLoginCoupon(): void {
    this.showLoginCoupon = false;
    this.showCouponAds = false;
  }

  closeWelcomeGift(): void {
    this.showNotLogin = false;
    this.isShow = true;
  }

  /** Whoever has seen the daily offer needs no welcome gift after signing out. */
  closeDailyOffer(): void {
    this.showDisplayPopover = false;
    this.closeWelcomeGift();
  }

  /** The customer leaves for the coupon list. */
  closeCoupons(): void {
    this.closeDailyOffer();
    this.clickShowLoginCoupon();
  }
}
