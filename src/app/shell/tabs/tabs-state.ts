import { DailyCoupon, HomeCouponAds } from '../../core/records/offers';
import { ClientInfo } from '../../core/session/client-info';

/** State of the tab bar, the sign-in bar and the pop-ups above the tabs. */
export class TabsState {
  currentTab = '';
  /** True while the tab bar is hidden, despite its name. */
  showTabBottom = false;

  /** Whether the sign-in bar may be shown. */
  isShow = false;
  showCouponAds = false;
  homeAds?: HomeCouponAds;
  /** Whether no customer has ever signed in on this phone. */
  showFirstLogin = false;
  /** False once the welcome gift was dismissed. */
  showNotLogin = true;
  /** Whether the pop-up with the coupons for the first sign-in on this phone is open. */
  showLoginCoupon = false;
  /** Whether the daily offer may be shown. The coupons for the first sign-in replace it. */
  showPopover = false;
  /** False once the daily offer was dismissed. */
  showDisplayPopover = true;
  /** Coupons of the daily offer. An empty list also prevents the coupon ads. */
  coupons?: DailyCoupon[];
  private dailyOfferCustomerId?: number;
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
    const isForCustomer = !!this.info.loginInfo && this.dailyOfferCustomerId === this.info.customerId;
    return isForCustomer && this.showPopover && !!this.coupons?.length && this.showDisplayPopover;
  }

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

  /** Shows the coupon ads, if there are any and no other pop-up has priority. Otherwise lets the sign-in bar appear. */
  offerCouponAds(ads?: HomeCouponAds): void {
    const hasPriorityPopUp = this.info.loginInfo ? this.showVipPopup || !!this.coupons : this.showFirstLogin;
    if (!hasPriorityPopUp) {
      this.showCouponAds = !!ads?.coupons?.length;
      this.showPopover = true;
      this.homeAds = ads;
    }
    if (hasPriorityPopUp || !this.showCouponAds) this.isShow = true;
  }

  openDailyOffer(coupons: DailyCoupon[]): void {
    this.coupons = coupons;
    this.dailyOfferCustomerId = this.info.customerId;
    this.showDisplayPopover = true;
    this.showPopover = true;
  }

  /** Shows the coupons that the customer got for the first sign-in on this phone, and hides the daily offer. */
  openLoginCoupons(): void {
    this.showLoginCoupon = true;
    this.showPopover = false;
  }

  /** Closes the coupon ads, after which the sign-in bar may appear. */
  clickDismissPage(): void {
    this.showCouponAds = false;
    if (!this.info.loginInfo && this.showPopover && !this.showFirstLogin && this.showNotLogin) this.isShow = true;
  }

  /** Closes the coupons for the first sign-in, and the coupon ads. */
  clickShowLoginCoupon(): void {
    this.showLoginCoupon = false;
    this.showCouponAds = false;
  }

  /** Closes the welcome gift, and shows the sign-in bar to visitors. */
  closeWelcomeGift(): void {
    this.showNotLogin = false;
    this.isShow = true;
  }

  /** Closes the daily offer. After a later sign-out, the sign-in bar appears, and no welcome gift. */
  closeDailyOffer(): void {
    this.showDisplayPopover = false;
    this.closeWelcomeGift();
  }

  closeCoupons(): void {
    this.closeDailyOffer();
    this.clickShowLoginCoupon();
  }
}
