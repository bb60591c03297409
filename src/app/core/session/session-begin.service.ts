import { inject, Injectable } from '@angular/core';
import { lastValueFrom, Observable } from 'rxjs';
import { platformName } from '../../platform/device';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { HttpService } from '../http/http-service';
import { LoginResult } from '../records/sign-in';
import { CustomerRest } from '../rest/customer-rest';
import { IndexRest } from '../rest/index-rest';
import { StorageService } from '../storage/storage.service';
import { AnalyticsAdapter } from '../tracking/analytics-adapter';

/** What belongs to a sign-in besides the session itself, said by the place where it happens. */
export interface SessionStart {
  /** The customer hears of welcome coupons and VIP news. */
  greets?: boolean;
  /** The cart stays as it is, since the customer is on the way to paying. */
  isCheckOut?: boolean;
  /** Runs as soon as the app knows the customer, before the rest of the shop follows. */
  signedIn: () => void;
  /** Runs at the end, with the customer's currency and language there. */
  done: () => Promise<unknown>;
}

/** The one place that begins a customer's session, with what the shop answered to a sign-in of any kind. */
@Injectable({ providedIn: 'root' })
export class SessionBegin {
  private readonly info = ClientInfo.instance;
  private readonly storage = inject(StorageService);
  private readonly customerRest = inject(CustomerRest);
  private readonly indexRest = inject(IndexRest);
  private readonly http = inject(HttpService);
  private readonly analytics = new AnalyticsAdapter();

  async begin(answer: LoginResult, { greets, isCheckOut, signedIn, done }: SessionStart): Promise<void> {
    const { info, storage, customerRest } = this;
    const customer = answer.customer ?? undefined;
    Object.assign(info, {
      loginInfo: answer.loginInfo,
      customer,
      // the shop decides which lines of the customer's cart are ticked; these come from the visitor's
      checkedItemIds: undefined,
      visitorCheckedCartIds: answer.checkedCartIds,
      cartNum: answer.cartNum ?? 0,
      hadBuyJbac: !!answer.hadBuyJbac,
    });
    storage.setLoginInfo(answer.loginInfo!);
    if (!customer) return;

    void this.giveWelcomeCoupons(customer.id, greets);
    if (greets) this.getvipPopUp();
    storage.setFirstLoginApp();
    storage.setCustomerId(customer.id);
    storage.setEmail(customer.email);

    signedIn();
    send(customerRest.mergeToCustomerRecently());
    if (!isCheckOut) info.zvEvent.call(AppEvent.Cart_Reload);
    send(this.indexRest.appLoginDataRecording(customer.id, info.appVersion, info.deviceModel));
    this.tellAnalytics(customer.email, answer.googleAds);
    await this.takeOverCurrencyAndLanguage();
    await done();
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

  /** As the customer's account keeps them. When the shop can't say, they stay. */
  private async takeOverCurrencyAndLanguage(): Promise<void> {
    const kept = await lastValueFrom(this.customerRest.modifyCurrencyLang()).catch(() => null);
    if (!kept) return;
    const { appCurrency, site } = kept;
    this.storage.setCurrencyId(appCurrency.id);
    this.info.currency = appCurrency;
    this.info.language = site;
    this.storage.setLang(site);
    this.http.loadLanguageDictionary();
  }
}

/** For requests that nobody waits for. */
function send<T>(request: Observable<T>, answered?: (answer: T) => void): void {
  request.subscribe({ next: answered, error: () => undefined });
}
