import { inject, Injectable, Injector, OnDestroy } from '@angular/core';
import { lastValueFrom, Subject } from 'rxjs';
import { appVersion, deviceModel, isNative, platformName } from '../../platform/device';
import { suppressErrorToast } from '../http/http-error';
import { isCurrency } from '../money/is-currency';
import { ModalController } from '../overlay-controllers';
import { Overlays } from '../overlays';
import { Customer } from '../records/session';
import { CustomerInitInfo } from '../records/start';
import { CustomerRest } from '../rest/customer-rest';
import { ShoppingCartRest } from '../rest/shopping-cart-rest';
import { StorageService } from '../storage/storage.service';
import { AnalyticsAdapter } from '../tracking/analytics-adapter';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { resultInTime } from './result-in-time';
import { SessionEnd } from './session-end.service';
import { SessionWatcher } from './session-watcher.service';
import { openSignIn } from './sign-in-opener';
import { setAndStoreCurrency, setAndStoreVisitorId } from './store-session-values';

/** Session at the time of a request. */
type SentSession = Pick<ClientInfo, 'loginInfo' | 'lang' | 'currencyId'>;

const FIRST_RETRY_DELAY_MS = 5000;
const MAX_RETRY_DELAY_MS = 80_000;

/** Loads the customer of the stored login, who may appear as a visitor until the server responds. Retries after errors. */
@Injectable({ providedIn: 'root' })
export class Identity implements OnDestroy {
  /** Whether `identify()` has got a response. Set it to false to ask the server again. */
  hasResponse = false;
  /** Returns whether the current page needs a customer. Set by the login guard. */
  isProtectedPageOpen = () => false;
  /** Emits when a retry has succeeded. */
  readonly lateResponse$ = new Subject<void>();

  private readonly info = ClientInfo.instance;
  private readonly sessionWatcher = inject(SessionWatcher);
  private readonly storage = inject(StorageService);
  private readonly customerRest = inject(CustomerRest);
  private readonly cartRest = inject(ShoppingCartRest);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly modalCtrl = inject(ModalController);
  private readonly overlays = inject(Overlays);
  private readonly injector = inject(Injector);
  private readonly analytics = new AnalyticsAdapter();
  private pending?: Promise<void>;
  /** Login token whose customer is only known from storage so far. */
  private unverifiedLogin?: string;
  private retryDelayMs = FIRST_RETRY_DELAY_MS;
  private retryTimer?: ReturnType<typeof setTimeout>;

  ngOnDestroy(): void {
    clearTimeout(this.retryTimer);
  }

  /**
   * Loads the customer and the settings into `ClientInfo`, unless the server has already responded. Ends the session if the
   * login is invalid. Resolves after the response or an error, without a time limit. Retries later after an error.
   */
  async identify(): Promise<void> {
    if (!this.hasResponse) await (this.pending ??= this.request().finally(() => this.onIdentityRequestEnd()));
  }

  /** Schedules a retry, unless the server has responded. The delay grows each time. */
  private onIdentityRequestEnd(): void {
    this.pending = undefined;
    clearTimeout(this.retryTimer);
    if (this.hasResponse) return void (this.retryDelayMs = FIRST_RETRY_DELAY_MS);
    this.retryTimer = setTimeout(() => void this.retry(), this.retryDelayMs);
    this.retryDelayMs = Math.min(this.retryDelayMs * 2, MAX_RETRY_DELAY_MS);
  }

  private async retry(): Promise<void> {
    await this.identify();
    if (this.hasResponse) this.lateResponse$.next();
  }

  /** Waits until it is known whether a customer is signed in, but only for a limited time. Returns whether it is known. */
  async waitUntilKnown(): Promise<boolean> {
    await this.restoreCustomer();
    if (this.isCustomerUnknown) await resultInTime(this.identify());
    return !this.isCustomerUnknown;
  }

  /** Whether there is a login token, but neither a stored customer nor a response of the server yet. */
  get isCustomerUnknown(): boolean {
    return !this.hasResponse && !!this.info.loginInfo && !this.info.isLogin();
  }

  /**
   * Checks a login with which the server has refused a request. If the login is invalid, ends the session and may open the
   * sign-in. Returns whether the login is still in use, which is also true if the server doesn't respond.
   */
  async recheckLogin(loginInfo: string): Promise<boolean> {
    if (this.info.loginInfo === loginInfo) {
      this.hasResponse = false;
      await resultInTime(this.identify());
    }
    return this.info.loginInfo === loginInfo;
  }

  /**
   * Restores login and visitor id from storage, unless they are known, and the customer if the stored login is in use. The
   * customer counts as signed in until a response rejects the login.
   */
  async restoreCustomer(): Promise<void> {
    const { info, storage } = this;
    const [loginInfo, visitorId, customer] = await Promise.all([
      resultInTime(storage.getLoginInfo()),
      resultInTime(storage.getCookieCustomerId()),
      resultInTime(storage.getCustomer()),
    ]);
    info.loginInfo ??= loginInfo;
    info.cookieCustomerId ??= visitorId;
    if (!customer || info.isLogin() || !loginInfo || info.loginInfo !== loginInfo) return;
    info.customer = customer;
    this.unverifiedLogin = loginInfo;
  }

  /**
   * Restores the stored customer, then loads the customer, the settings, and a visitor's number of cart lines. If the login
   * is invalid, ends the session and may open the sign-in. On a phone, also sets up push messages. After an error, only
   * leaves `hasResponse` false.
   */
  private async request(): Promise<void> {
    await this.restoreCustomer();
    const { loginInfo, cookieCustomerId: visitorId, lang, currencyId } = this.info;
    const [storedCurrencyId, version, model] = await Promise.all([
      resultInTime(this.storage.getCurrencyId()),
      resultInTime(appVersion()),
      resultInTime(deviceModel()),
    ]);
    const response = await lastValueFrom(
      this.customerRest.customerInitInfo(storedCurrencyId, loginInfo, visitorId, !!loginInfo, version, model),
    ).catch(() => undefined);
    // some servers report an error as a record with a `state`, which says nothing about the login
    if (response === undefined || (response && 'state' in response && !response.appCurrency)) return;
    this.hasResponse = true;
    // empty: the customer and the settings stay as they are
    if (!response) return;
    this.applyResponse(response, { loginInfo, lang, currencyId });
    if (visitorId && !this.info.loginInfo) this.loadCartCount(visitorId);
  }

  /**
   * Copies the response to the session, except values that have changed there since the request. If the login is
   * invalid, ends the session and may open the sign-in. On a phone, also sets up push messages.
   */
  private applyResponse(response: CustomerInitInfo, sent: SentSession): void {
    const { info, storage } = this;
    info.payPalNoSupportCurr = response.payPalNoSupportCurr;
    info.isOvertimePaymentSwitch = !!response.isOvertimePaymentSwitch;
    info.isNewImgSearch = !!response.isNewImgSearch;
    info.maxSendPictureNum = response.maxSendPictureNum ?? info.maxSendPictureNum;
    if (info.lang === sent.lang) info.globalNotification = response.notifications;
    if (info.currencyId === sent.currencyId && isCurrency(response.appCurrency))
      setAndStoreCurrency(storage, response.appCurrency);
    if (!info.cookieCustomerId && response.cookieCustomerId) setAndStoreVisitorId(storage, response.cookieCustomerId);
    if (sent.loginInfo && info.loginInfo === sent.loginInfo) this.verifyCustomer(response);
    if (isNative()) void this.startPush();
  }

  /**
   * Sets the customer of the response. The first time for a login, also calls `onCustomerConfirmed()`. Without a
   * customer, the login is invalid: ends the session, and opens the sign-in if the login was valid earlier in this visit
   * or if the current page needs a customer. If the customer then cancels the sign-in, opens the home tab.
   */
  private verifyCustomer({ customerResponse, googleAds: measuresConversions }: CustomerInitInfo): void {
    const { info } = this;
    const { customerId } = info;
    const wasVerified = info.isLogin() && info.loginInfo !== this.unverifiedLogin;
    this.unverifiedLogin = undefined;
    if (customerResponse?.customer) {
      const { customer, cartNum, hadBuyJbac } = customerResponse;
      Object.assign(info, { customer, cartNum, hadBuyJbac });
      if (!wasVerified) this.onCustomerConfirmed(customer, measuresConversions);
      return;
    }
    const needsSignIn = (wasVerified || this.isProtectedPageOpen()) && !this.sessionEnd.isEndExpected;
    this.sessionEnd.clearSession(needsSignIn ? 'expired' : 'rejected');
    if (!needsSignIn) return;
    info.expiredCustomerId = customerId;
    // until the sign-in closes, the page must not reload: without a customer it would be empty
    void this.sessionWatcher.notifyAfter(openSignIn(this.modalCtrl, {}, () => this.onSignInCancelled()));
  }

  private async onSignInCancelled(): Promise<void> {
    await this.overlays.closeAllExceptInAppBrowser();
    await this.sessionEnd.end('rejected');
  }

  /** Loads the number of the visitor's cart lines, unless a sign-in or a change of the cart has set it meanwhile. */
  private loadCartCount(visitorId: number): void {
    const { info } = this;
    this.cartRest
      .getCartStatistic({ customerId: visitorId, currencyId: info.currencyId, strProductType: 'All' })
      .subscribe({
        next: ({ checkedProductQtyMap: lineCounts }) => {
          if (!info.isLogin()) info.cartNum ||= lineCounts?.All ?? 0;
        },
        error: suppressErrorToast,
      });
  }

  /**
   * Stores the customer on the phone, shows the VIP pop-up if it is due, and sets up analytics. `measuresConversions` only
   * has an effect on iOS.
   */
  private onCustomerConfirmed(customer: Customer, measuresConversions?: boolean): void {
    const { id, email, rating } = customer;
    this.storage.setCustomer(customer);
    void resultInTime(this.customerRest.vipPopUp()).then((response) => {
      if (response?.state === 0) this.info.zvEvent.call(AppEvent.Vip_Popup, true);
    });
    this.analytics.setUserId(String(id));
    if (rating) this.analytics.setUserProperty('vip_level', rating.name);
    if (measuresConversions && platformName() === 'ios') {
      this.analytics.initiateOnDeviceConversionMeasurement({ emailAddress: email });
    }
  }

  private async startPush(): Promise<void> {
    const { PushService } = await import('../push/push.service');
    await this.injector.get(PushService).init();
  }
}
