import { inject, Injectable, Injector, OnDestroy } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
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

/** The session as it was when the shop was asked. What has changed since then counts more than the answer. */
type Asked = Pick<ClientInfo, 'loginInfo' | 'lang' | 'currencyId'>;

/** Milliseconds until the shop is asked again after a failure. Each next time it is twice as long, up to a minute or so. */
const FIRST_RETRY_DELAY_MS = 5000;
const MAX_RETRY_DELAY_MS = 80_000;

/** Asks the shop who holds this phone, until it has answered: nobody who has signed in is taken for a visitor. */
@Injectable({ providedIn: 'root' })
export class Identity implements OnDestroy {
  /** The shop has said what it knows. */
  hasResponse = false;
  /** Whether the page in sight has let the customer in because the phone remembers her. */
  isPageOpenedUnverified = () => false;
  /** It has by itself, some time after a failure: the line is back. */
  readonly lateResponse$ = new Subject<void>();

  private readonly info = ClientInfo.instance;
  private readonly asker = inject(SessionWatcher);
  private readonly storage = inject(StorageService);
  private readonly customerRest = inject(CustomerRest);
  private readonly cartRest = inject(ShoppingCartRest);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly navCtrl = inject(NavController);
  private readonly modalCtrl = inject(ModalController);
  private readonly overlays = inject(Overlays);
  private readonly injector = inject(Injector);
  private readonly analytics = new AnalyticsAdapter();
  private asking?: Promise<void>;
  /** The sign-in whose customer only the phone knows so far. */
  private remembered?: string;
  private wait = FIRST_RETRY_DELAY_MS;
  private next?: ReturnType<typeof setTimeout>;

  ngOnDestroy(): void {
    clearTimeout(this.next);
  }

  /** Ends with the answer or without one, as long as that may take. */
  async identify(): Promise<void> {
    if (!this.hasResponse) await (this.asking ??= this.send().finally(() => this.asked()));
  }

  private asked(): void {
    this.asking = undefined;
    clearTimeout(this.next);
    if (this.hasResponse) return void (this.wait = FIRST_RETRY_DELAY_MS);
    this.next = setTimeout(() => void this.askAgain(), this.wait);
    this.wait = Math.min(this.wait * 2, MAX_RETRY_DELAY_MS);
  }

  private async askAgain(): Promise<void> {
    await this.identify();
    if (this.hasResponse) this.lateResponse$.next();
  }

  /** For who needs to know at once whether somebody is signed in. False when the shop can't say it now. */
  async waitUntilKnown(): Promise<boolean> {
    await this.restoreCustomer();
    if (this.isCustomerUnknown) await resultInTime(this.identify());
    return !this.isCustomerUnknown;
  }

  /** Somebody is signed in, and only the shop can say who. Who that has not said it has to sign in again. */
  get isCustomerUnknown(): boolean {
    return !this.hasResponse && !!this.info.loginInfo && !this.info.isLogin();
  }

  /** After the shop has refused something: whether it still knows this sign-in. */
  async recheckLogin(loginInfo: string): Promise<boolean> {
    if (this.info.loginInfo === loginInfo) {
      this.hasResponse = false;
      await resultInTime(this.identify());
    }
    return this.info.loginInfo === loginInfo;
  }

  /** Who held the phone last, and still does until the shop says otherwise. */
  async restoreCustomer(): Promise<void> {
    const { info, storage } = this;
    const [loginInfo, visitor, customer] = await Promise.all([
      resultInTime(storage.getLoginInfo()),
      resultInTime(storage.getCookieCustomerId()),
      resultInTime(storage.getCustomer()),
    ]);
    info.loginInfo ??= loginInfo;
    info.cookieCustomerId ??= visitor;
    if (!customer || info.isLogin() || !loginInfo || info.loginInfo !== loginInfo) return;
    info.customer = customer;
    this.remembered = loginInfo;
  }

  private async send(): Promise<void> {
    await this.restoreCustomer();
    const { loginInfo, cookieCustomerId, lang, currencyId } = this.info;
    const [storedCurrencyId, version, model] = await Promise.all([
      resultInTime(this.storage.getCurrencyId()),
      resultInTime(appVersion()),
      resultInTime(deviceModel()),
    ]);
    const answer = await lastValueFrom(
      this.customerRest.customerInitInfo(storedCurrencyId, loginInfo, cookieCustomerId, !!loginInfo, version, model),
    ).catch(() => undefined);
    if (answer === undefined) return;
    this.hasResponse = true;
    // the shop has nothing to tell, and all stays as it is
    if (!answer) return;
    this.take(answer, { loginInfo, lang, currencyId });
    if (cookieCustomerId && !this.info.loginInfo) this.countCart(cookieCustomerId);
  }

  private take(answer: CustomerInitInfo, asked: Asked): void {
    const { info, storage } = this;
    info.payPalNoSupportCurr = answer.payPalNoSupportCurr;
    info.isOvertimePaymentSwitch = !!answer.isOvertimePaymentSwitch;
    info.isNewImgSearch = !!answer.isNewImgSearch;
    info.maxSendPictureNum = answer.maxSendPictureNum ?? info.maxSendPictureNum;
    if (info.lang === asked.lang) info.globalNotification = answer.notifications;
    if (info.currencyId === asked.currencyId && isCurrency(answer.appCurrency))
      setAndStoreCurrency(storage, answer.appCurrency);
    if (!info.cookieCustomerId && answer.cookieCustomerId) setAndStoreVisitorId(storage, answer.cookieCustomerId);
    if (asked.loginInfo && info.loginInfo === asked.loginInfo) this.recognise(answer);
    // a browser gets no messages
    if (isNative()) void this.startPush();
  }

  private recognise({ customerResponse: known, googleAds }: CustomerInitInfo): void {
    const { info } = this;
    const { customerId } = info;
    const wasSignedIn = info.isLogin() && info.loginInfo !== this.remembered;
    this.remembered = undefined;
    if (known?.customer) {
      const { customer, cartNum, hadBuyJbac } = known;
      Object.assign(info, { customer, cartNum, hadBuyJbac });
      if (!wasSignedIn) this.welcome(customer, googleAds);
      return;
    }
    // the shop doesn't know this sign-in any more, and never will
    // at the start a visitor goes on; in the middle of a visit the customer does, and on a page that is hers
    const goesOn = (wasSignedIn || this.isPageOpenedUnverified()) && !this.sessionEnd.isEndExpected;
    this.sessionEnd.clearSession(goesOn ? 'expired' : 'rejected');
    if (!goesOn) return;
    info.expiredCustomerId = customerId;
    // without her the page in sight would say that there is nothing
    void this.asker.notifyAfter(openSignIn(this.modalCtrl, {}, () => this.leave()));
  }

  /** Whoever closes the sign-in has signed out. */
  private async leave(): Promise<void> {
    await this.overlays.closeAllExceptWebPage();
    await this.sessionEnd.end('rejected');
  }

  /** With a customer the shop tells how many lines the cart has; a visitor who comes back has a cart, too. */
  private countCart(customerId: number): void {
    const { info } = this;
    this.cartRest.getCartStatistic({ customerId, currencyId: info.currencyId, strProductType: 'All' }).subscribe({
      next: ({ checkedProductQtyMap: lines }) => {
        // whoever has signed in or filled the cart meanwhile has a newer number
        if (!info.isLogin()) info.cartNum ||= lines?.All ?? 0;
      },
      error: suppressErrorToast,
    });
  }

  private welcome(customer: Customer, measure?: boolean): void {
    const { id, email, rating } = customer;
    this.storage.setCustomer(customer);
    void resultInTime(this.customerRest.vipPopUp()).then((answer) => {
      if (answer?.state === 0) this.info.zvEvent.call(AppEvent.Vip_Popup, true);
    });
    this.analytics.setUserId(String(id));
    if (rating) this.analytics.setUserProperty('vip_level', rating.name);
    if (measure && platformName() === 'ios') {
      this.analytics.initiateOnDeviceConversionMeasurement({ emailAddress: email });
    }
  }

  private async startPush(): Promise<void> {
    const { PushService } = await import('../push/push.service');
    await this.injector.get(PushService).init({ navCtrl: this.navCtrl });
  }
}
