import { formatDate } from '@angular/common';
import { Component, inject } from '@angular/core';
import { Router, Routes } from '@angular/router';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { IonTabs } from '@ionic/angular/ion-tabs';
import { Platform } from '@ionic/angular/platform';
import { DailyCouponOffer } from '../../core/records/offers';
import { AppEvent } from '../../core/session/event-bus';
import { StorageService } from '../../core/storage/storage.service';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';
import { AppSharedModule } from '../../shared/app-shared';
import { BasePage } from '../../shared/base/base-page';
import { FloatingButtonsComponent } from '../../shared/floating-buttons/floating-buttons.component';
import { loadCart, loadMyAccount } from '../app.routes';
import { LoginGuard } from '../login-guard';
import { CouponAdsComponent } from './pop-ups/coupon-ads.component';
import { DailyCouponsComponent } from './pop-ups/daily-coupons.component';
import { PopUpComponent } from './pop-ups/pop-up.component';
import { UpdateComponent } from './pop-ups/update.component';
import { WelcomeCouponsComponent } from './pop-ups/welcome-coupons.component';
import { TabsState } from './tabs-state';

export const TABS = [
  { name: 'categories', label: 'tabtitle.Categories', icon: 'grid' },
  { name: 'discovery', label: 'tabtitle.Discovery', icon: 'compass' },
  { name: 'home', label: 'tabtitle.Home', icon: 'home' },
  { name: 'cart', label: 'tabtitle.Cart', icon: 'cart' },
  { name: 'myaccount', label: 'tabtitle.My Account', icon: 'person' },
];

/** Number of days after today on which the welcome coupons are valid. */
const WELCOME_DAYS = 29;

/** The tab bar with the five main screens, and the pop-ups above them. */
@Component({
  selector: 'app-tabs',
  imports: [
    AppSharedModule,
    CouponAdsComponent,
    DailyCouponsComponent,
    FloatingButtonsComponent,
    IonTabBar,
    IonTabButton,
    IonTabs,
    PopUpComponent,
    UpdateComponent,
    WelcomeCouponsComponent,
  ],
  templateUrl: './tabs.page.html',
  styleUrl: './tabs.page.css',
  host: { '(keydown.escape)': 'closePopUp()' },
})
export class TabsPage extends BasePage {
  readonly tabs = TABS;
  readonly position = TrackPosition;
  readonly state = new TabsState();
  /** Last day of the welcome coupons. */
  readonly date = getDate();

  private readonly storage = inject(StorageService);

  constructor() {
    super();
    const { state } = this;
    this.listen(AppEvent.Product_InfoModal, (isModalOpen: boolean) => (state.showTabBottom = isModalOpen));
    // a sign-out in the side menu shows the sign-in bar
    this.listen(AppEvent.LogOut_Show, () => (state.isShow = true));
    this.listen(AppEvent.Vip_Popup, (show?: boolean) => (state.showVipPopup ||= !!show));
    this.listen(AppEvent.Login_Coupon, (granted?: boolean) => granted && state.openLoginCoupons());
    this.listen(AppEvent.App_ShowCoupon, (ads) => state.offerCouponAds(ads));
    this.listen(AppEvent.Customer_Coupon, (offer) => void this.offerDailyCoupons(offer));
    this.listen(AppEvent.Version_Upgrade, (update) => (this.clientInfo.update = update));
    void this.readFirstLogin();
    this.closePopUpOnBackButton();
  }

  get cartBadge(): string {
    const { cartNum } = this.clientInfo;
    // "99+" only replaces numbers from 1000 on
    return cartNum < 1000 ? String(cartNum) : '99+';
  }

  onTabChange({ tab }: { tab: string }): void {
    this.state.currentTab = tab;
  }

  signIn(): void {
    this.track(TrackPosition.ClickTabsSignIn);
    this.checkLogin(() => undefined);
  }

  /** Closes the welcome gift, and opens the sign-in that is needed to get it. */
  claimWelcomeGift(): void {
    this.track(TrackPosition.NotLoginGetALLCoupons);
    this.state.closeWelcomeGift();
    this.checkLogin(() => undefined);
  }

  closeWelcomeGift(): void {
    this.track(TrackPosition.NotLoginCloseCoupons);
    this.state.closeWelcomeGift();
  }

  closeDailyOffer(position: TrackPosition): void {
    this.track(position);
    this.state.closeDailyOffer();
  }

  /** Tracks the tap, closes the coupon pop-ups and opens the customer's list of coupons. */
  toCoupon(): void {
    this.track(TrackPosition.LoginCheckCoupons);
    this.state.closeCoupons();
    void this.navCtrl.navigateForward('coupon');
  }

  viewVipDetails(): void {
    this.state.showVipPopup = false;
    void this.navCtrl.navigateForward('vip-user-info');
  }

  /** Closes the pop-up about a new version. */
  clickNoUpdate(): void {
    this.clientInfo.update = undefined;
  }

  /** Closes the topmost pop-up of this page, unless it is a required update. Returns whether it has closed one. */
  closePopUp(): boolean {
    const { state } = this;
    const { update } = this.clientInfo;
    if (update?.forcedUpdate) return false;
    if (update) this.clickNoUpdate();
    else if (state.showVipPopup) state.showVipPopup = false;
    else if (state.isDailyOfferShown) this.closeDailyOffer(TrackPosition.LoginCloseCoupons);
    else if (state.showLoginCoupon) state.clickShowLoginCoupon();
    else if (state.isWelcomeGiftShown) this.closeWelcomeGift();
    else if (state.areCouponAdsShown) state.showCouponAds = false;
    else return false;
    return true;
  }

  /** Makes the back button close this page's topmost pop-up, such as the coupon ads, unless a page covers the tabs. */
  private closePopUpOnBackButton(): void {
    const router = inject(Router);
    const subscription = inject(Platform).backButton.subscribeWithPriority(2, (callNextHandler) => {
      if (!router.url.startsWith('/tabs/') || !this.closePopUp()) callNextHandler();
    });
    this.destroy$.subscribe(() => subscription.unsubscribe());
  }

  private async readFirstLogin(): Promise<void> {
    this.state.showFirstLogin = (await this.storage.isFirstLoginApp()) === undefined;
  }

  /**
   * Shows the daily offer, but only once to each customer, and not with the VIP pop-up or the coupons for the first sign-in.
   * Without an offer, lets the sign-in bar appear after a later sign-out.
   */
  private async offerDailyCoupons(offer?: DailyCouponOffer): Promise<void> {
    const { state, storage, clientInfo } = this;
    if (!offer || state.showLoginCoupon) {
      if (clientInfo.loginInfo) state.isShow = true;
      return;
    }
    // `nowTime` is the day of the offer
    const wasShown = await storage.getFirstShow(offer.nowTime, clientInfo.customerId ?? null);
    if (wasShown || state.showVipPopup) return;
    state.openDailyOffer(offer.coupons);
    const customerId = clientInfo.customerId ?? null;
    // forget the customer's earlier offers, whose keys end with that id
    storage.clearKeysBetween('firstShow', `-${customerId}`);
    storage.setFirstShow(offer.nowTime, customerId);
  }

  private track(position: TrackPosition): void {
    AppTracker.uploadTrackInfo({ customerId: this.clientInfo.getCartCustomerId(), position, type: TrackType.Click });
  }
}

/** Returns the last day of welcome coupons that are granted today, in the form 2024-05-01. */
function getDate(): string {
  const date = new Date();
  date.setDate(date.getDate() + WELCOME_DAYS);
  return formatDate(date, 'yyyy-MM-dd', 'en-US');
}

/** Routes of the page. */
export const TabsPageModule: Routes = [
  {
    path: '',
    component: TabsPage,
    // `tab` hides the back button of pages that can also open outside the tabs
    children: [
      { path: 'home', loadChildren: () => import('../../features/home/home.page').then((m) => m.HomeModule) },
      {
        path: 'discovery',
        loadChildren: () => import('../../features/discovery/discovery/discovery.page').then((m) => m.DiscoveryModule),
      },
      {
        path: 'categories',
        loadChildren: () =>
          import('../../features/catalogue/categories/new-category.page').then((m) => m.NewCategoryPageModule),
        data: { tab: true },
      },
      {
        path: 'cart',
        loadChildren: loadCart,
        data: { tab: true },
      },
      { path: 'myaccount', loadChildren: loadMyAccount, canActivate: [LoginGuard], data: { tab: true } },
    ],
  },
];
