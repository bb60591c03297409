import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { tap } from 'rxjs';
import { platformName } from '../../platform/device';
import { isLanguage } from '../languages';
import { isCurrency } from '../money/is-currency';
import { Overlays } from '../overlays';
import { LoginResult } from '../records/sign-in';
import { ApiResult } from '../response-state';
import { CustomerRest } from '../rest/customer-rest';
import { IndexRest } from '../rest/index-rest';
import { StorageService } from '../storage/storage.service';
import { AnalyticsAdapter } from '../tracking/analytics-adapter';
import { sendReport } from '../tracking/send-report';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { resultInTime } from './result-in-time';
import { SessionEnd } from './session-end.service';
import { SessionWatcher } from './session-watcher.service';
import { setAndStoreCurrency } from './store-session-values';

export interface SessionBeginOptions {
  /** Whether to show welcome coupons and the VIP pop-up. */
  showsWelcome?: boolean;
  /** Whether the customer continues to the checkout. Then the current page doesn't reload. */
  isCheckOut?: boolean;
  /** Continues the action that needed a customer. Called before pages reload. */
  onSignedIn: () => void;
  /** Called last, if the response contains a customer. */
  onFinished: () => Promise<unknown>;
}

@Injectable({ providedIn: 'root' })
export class SessionBegin {
  private readonly info = ClientInfo.instance;
  private readonly sessionWatcher = inject(SessionWatcher);
  private readonly storage = inject(StorageService);
  private readonly customerRest = inject(CustomerRest);
  private readonly indexRest = inject(IndexRest);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly navCtrl = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly analytics = new AnalyticsAdapter();

  /**
   * Starts the session after a sign-in or registration: stores the customer, may show welcome pop-ups, and applies the
   * language and currency of the account. After another customer's session, also removes their data and opens the home tab.
   * Then calls the callbacks. If the response contains no customer, only stores the login token.
   */
  async begin(
    response: LoginResult,
    { showsWelcome, isCheckOut, onSignedIn, onFinished }: SessionBeginOptions,
  ): Promise<void> {
    const { info, storage, customerRest } = this;
    const customer = response.customer ?? undefined;
    const isOtherCustomer = (info.lastCustomerId ?? customer?.id) !== customer?.id;
    const isReturning = info.expiredCustomerId !== undefined && !isOtherCustomer;
    // another customer may still be signed in, if an app link opened the sign-in, or have an expired session
    if (isOtherCustomer) this.sessionEnd.clearSession('rejected');
    Object.assign(info, {
      loginInfo: response.loginInfo,
      customer,
      expiredCustomerId: undefined,
      // After an expired session, keep the selected cart lines. Otherwise the server decides, from the visitor's selection.
      checkedItemIds: isReturning ? info.checkedItemIds : undefined,
      visitorCheckedCartIds: isReturning ? undefined : response.checkedCartIds,
      cartNum: response.cartNum ?? 0,
      hadBuyJbac: !!response.hadBuyJbac,
    });
    storage.setLoginInfo(response.loginInfo!);
    if (!customer) return;

    void this.requestWelcomeCoupons(customer.id, showsWelcome);
    if (showsWelcome) this.getvipPopUp();
    storage.setFirstLoginApp();
    void this.clearOtherSearchHistory(customer.id);
    storage.setCustomer(customer);
    storage.setEmail(customer.email);

    sendReport(customerRest.mergeToCustomerRecently());
    sendReport(this.indexRest.appLoginDataRecording(customer.id, info.appVersion, info.deviceModel));
    if (response.googleAds && platformName() === 'ios')
      this.analytics.initiateOnDeviceConversionMeasurement({ emailAddress: customer.email });
    const session = this.applyAccountLocale()
      .then(() => (isOtherCustomer ? this.closePages() : undefined))
      .then(onSignedIn);
    // on the way to the checkout, pages reload only after `onFinished`
    await this.sessionWatcher.notifyAfter(isCheckOut ? session.then(onFinished) : session);
    if (!isCheckOut) await onFinished();
  }

  /** Closes the previous customer's pages, since their input must not be saved for this one, and opens the home tab. */
  private async closePages(): Promise<void> {
    await this.overlays.closeAllExceptInAppBrowser();
    await this.navCtrl.navigateRoot('/tabs/home');
  }

  /** Removes the search history of another customer. Call it before the new customer is stored. */
  private async clearOtherSearchHistory(customerId: number): Promise<void> {
    const lastCustomerId = await this.storage.getCustomerId();
    if (lastCustomerId !== undefined && lastCustomerId !== customerId) this.storage.remove('searchHistory');
  }

  /**
   * If this is the first sign-in on this phone, or since a sign-out in the side menu, requests coupons for it, and shows them
   * if `showsWelcome` is true. Call it before `setFirstLoginApp()`.
   */
  private async requestWelcomeCoupons(customerId: number, showsWelcome?: boolean): Promise<void> {
    // in spite of the name, true if there was a sign-in before
    if (await this.storage.isFirstLoginApp()) return;
    const coupons = this.customerRest.firstLoginAppToCoupon(customerId, true);
    sendReport(coupons.pipe(tap((response) => showsWelcome && this.openIfDue(AppEvent.Login_Coupon, response))));
  }

  /** Opens the pop-up about the VIP programme if the server says that it is due. */
  private getvipPopUp(): void {
    sendReport(this.customerRest.vipPopUp().pipe(tap((response) => this.openIfDue(AppEvent.Vip_Popup, response))));
  }

  /** Opens a pop-up if the server says that it is due. */
  private openIfDue(popUp: AppEvent.Login_Coupon | AppEvent.Vip_Popup, response: ApiResult | null): void {
    if (response?.state === 0) this.info.zvEvent.call(popUp, true);
  }

  /** Applies the currency and language of the customer's account to the app. */
  private async applyAccountLocale(): Promise<void> {
    const { info, storage } = this;
    const { currencyId, lang } = info;
    const locale = await resultInTime(this.customerRest.modifyCurrencyLang());
    if (isCurrency(locale?.appCurrency) && info.currencyId === currencyId)
      setAndStoreCurrency(storage, locale.appCurrency);
    if (isLanguage(locale?.site) && info.lang === lang) {
      info.language = locale.site;
      info.linkLang = undefined;
      storage.setLang(locale.site);
    }
  }
}
