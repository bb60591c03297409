import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Observable } from 'rxjs';
import { platformName } from '../../platform/device';
import { rejectEmpty } from '../http/http-error';
import { isLanguage } from '../languages';
import { isCurrency } from '../money/is-currency';
import { Overlays } from '../overlays';
import { LoginResult } from '../records/sign-in';
import { CustomerRest } from '../rest/customer-rest';
import { IndexRest } from '../rest/index-rest';
import { StorageService } from '../storage/storage.service';
import { AnalyticsAdapter } from '../tracking/analytics-adapter';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { LocaleChoice } from './locale-choice.service';
import { resultInTime } from './result-in-time';
import { SessionEnd } from './session-end.service';
import { SessionWatcher } from './session-watcher.service';
import { setAndStoreCurrency } from './store-session-values';

/** What belongs to a sign-in besides the session itself, said by the place where it happens. */
export interface SessionBeginOptions {
  /** The customer hears of welcome coupons and VIP news. */
  showsWelcome?: boolean;
  /** The page in sight stays as it is, since the customer leaves it for paying. */
  isCheckOut?: boolean;
  /** Goes on with what needed a customer, whose currency and language are there. The page in sight is still the visitor's. */
  onSignedIn: () => void;
  /** Runs at the end. */
  onFinished: () => Promise<unknown>;
}

/** The one place that begins a customer's session, with what the shop answered to a sign-in of any kind. */
@Injectable({ providedIn: 'root' })
export class SessionBegin {
  private readonly info = ClientInfo.instance;
  private readonly asker = inject(SessionWatcher);
  private readonly storage = inject(StorageService);
  private readonly customerRest = inject(CustomerRest);
  private readonly indexRest = inject(IndexRest);
  private readonly sessionEnd = inject(SessionEnd);
  private readonly choice = inject(LocaleChoice);
  private readonly navCtrl = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly analytics = new AnalyticsAdapter();

  async begin(
    answer: LoginResult,
    { showsWelcome: greets, isCheckOut, onSignedIn: signedIn, onFinished: done }: SessionBeginOptions,
  ): Promise<void> {
    const { info, storage, customerRest } = this;
    const customer = answer.customer ?? undefined;
    const isOther = (info.lastCustomerId ?? customer?.id) !== customer?.id;
    const isBack = info.expiredCustomerId !== undefined && !isOther;
    // a link can open the sign-in while somebody is signed in, and another one's may have expired
    if (isOther) this.sessionEnd.clearSession('rejected');
    Object.assign(info, {
      loginInfo: answer.loginInfo,
      customer,
      expiredCustomerId: undefined,
      // the shop decides which lines of the customer's cart are ticked, unless she has said so; these come from the visitor's
      checkedItemIds: isBack ? info.checkedItemIds : undefined,
      visitorCheckedCartIds: isBack ? undefined : answer.checkedCartIds,
      cartNum: answer.cartNum ?? 0,
      hadBuyJbac: !!answer.hadBuyJbac,
    });
    storage.setLoginInfo(answer.loginInfo!);
    if (!customer) return;

    void this.giveWelcomeCoupons(customer.id, greets);
    if (greets) this.getvipPopUp();
    storage.setFirstLoginApp();
    void this.forgetOther(customer.id);
    storage.setCustomer(customer);
    storage.setEmail(customer.email);

    send(customerRest.mergeToCustomerRecently());
    send(this.indexRest.appLoginDataRecording(customer.id, info.appVersion, info.deviceModel));
    this.tellAnalytics(customer.email, answer.googleAds);
    const session = this.takeOverCurrencyAndLanguage()
      .then(() => (isOther ? this.leavePages() : undefined))
      .then(signedIn);
    await this.asker.notifyAfter(isCheckOut ? session.then(done) : session);
    if (!isCheckOut) await done();
  }

  /** What is open was filled in by somebody else, and would be saved in this customer's name. */
  private async leavePages(): Promise<void> {
    await this.overlays.closeAllExceptWebPage();
    await this.navCtrl.navigateRoot('/tabs/home');
  }

  /** What somebody else looked for, however their session ended. The id is written right after this call, as below. */
  private async forgetOther(customerId: number): Promise<void> {
    const last = await this.storage.getCustomerId();
    if (last !== undefined && last !== customerId) this.storage.remove('searchHistory');
  }

  /** Only for the first sign-in on this phone. It is marked right after this call, which has to read before. */
  private async giveWelcomeCoupons(customerId: number, greets?: boolean): Promise<void> {
    if (await this.storage.isFirstLoginApp()) return;
    send(this.customerRest.firstLoginAppToCoupon(customerId, true), ({ state }) => {
      if (greets && state === 0) this.info.zvEvent.call(AppEvent.Login_Coupon, true);
    });
  }

  private getvipPopUp(): void {
    send(this.customerRest.vipPopUp(), ({ state }) => {
      if (state === 0) this.info.zvEvent.call(AppEvent.Vip_Popup, true);
    });
  }

  private tellAnalytics(emailAddress: string, measure?: boolean): void {
    this.analytics.setAnalyticsConsentMode({
      ANALYTICS_STORAGE: 'GRANTED',
      AD_STORAGE: 'GRANTED',
      AD_PERSONALIZATION: 'GRANTED',
      AD_USER_DATA: 'GRANTED',
    });
    if (measure && platformName() === 'ios') this.analytics.initiateOnDeviceConversionMeasurement({ emailAddress });
  }

  /** As the customer's account keeps them. What the shop can't say soon, or says in a way that nobody understands, stays. */
  private async takeOverCurrencyAndLanguage(): Promise<void> {
    const { info, storage } = this;
    const { currencyId, lang } = info;
    const untold = storage.getPendingLocale(info.customerId!);
    const kept = untold ?? (await resultInTime(this.customerRest.modifyCurrencyLang()));
    if (isCurrency(kept?.appCurrency) && info.currencyId === currencyId) setAndStoreCurrency(storage, kept.appCurrency);
    if (isLanguage(kept?.site) && info.lang === lang) {
      info.language = kept.site;
      storage.setLang(kept.site);
    }
    if (untold) this.choice.saveToAccount();
  }
}

/** For requests that nobody waits for. */
function send<T>(request: Observable<T>, answered?: (answer: T) => void): void {
  request.pipe(rejectEmpty()).subscribe({ next: answered, error: () => undefined });
}
