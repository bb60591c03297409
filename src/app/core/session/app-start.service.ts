import { inject, Injectable } from '@angular/core';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { from, lastValueFrom, ObservableInput } from 'rxjs';
import { appVersion, deviceModel, platformName } from '../../platform/device';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { HttpService } from '../http/http-service';
import { builtInDictionaries } from '../i18n/built-in-dictionaries';
import { markLanguage, replaceDictionary } from '../i18n/server-dictionary';
import { PushService } from '../push/push.service';
import { Customer } from '../records/session';
import { CustomerInitInfo } from '../records/start';
import { CustomerRest } from '../rest/customer-rest';
import { IndexRest } from '../rest/index-rest';
import { StorageService } from '../storage/storage.service';
import { AnalyticsAdapter } from '../tracking/analytics-adapter';
import { PageType } from '../tracking/codes';
import { PageLoadTracker } from '../tracking/page-load-tracker';
import { sendReport } from '../tracking/send-report';
import { readUpdate, UpdatePrompt } from './update-prompt';

/** Nobody waits longer than this for what the start can do without. */
const PATIENCE = 5000;

/** A start under way. Both promises always come true. */
export interface Start {
  /** The language, its texts and the visitor's id are there. */
  spoken: Promise<void>;
  /** The shop has said who the customer is, or could not. */
  known: Promise<void>;
}

/**
 * Brings the session up: language, texts, updates, and who the customer is. No step can end the start: what the shop
 * doesn't say stays as it is, and the customer of a stored sign-in is asked for until the shop has answered.
 */
@Injectable({ providedIn: 'root' })
export class AppStart {
  /** The last start, for pages that need to know how far it is. */
  current?: Start;

  private readonly info = ClientInfo.instance;
  private readonly storage = inject(StorageService);
  private readonly http = inject(HttpService);
  private readonly indexRest = inject(IndexRest);
  private readonly customerRest = inject(CustomerRest);
  private readonly push = inject(PushService);
  private readonly menuCtrl = inject(MenuController);
  private readonly navCtrl = inject(NavController);
  private readonly analytics = new AnalyticsAdapter();

  /** The shop has said what it knows of whoever holds this phone. */
  private answered = false;
  private asking?: Promise<void>;

  begin(): Start {
    const began = Date.now();
    this.answered = false;
    const spoken = this.speak();
    const known = spoken.then(async () => {
      const update = this.checkForUpdate();
      await this.identify();
      if (this.answered) void this.reportLoad(Date.now() - began);
      void this.reportForcedUpdate(update);
    });
    return (this.current = { spoken, known });
  }

  /** Makes up for what is missing before a page loads its data anew. False when the app must be updated first. */
  async renew(): Promise<boolean> {
    // a link into the app can ask for this before the start has ended
    await this.current?.known;
    const [update] = await Promise.all([this.checkForUpdate(), this.loadTexts()]);
    if (update?.forcedUpdate) return false;
    await this.identify();
    return true;
  }

  /** For who needs to know at once whether somebody is signed in: a visitor has no sign-in to wait for. */
  async settle(): Promise<void> {
    if (!this.info.isLogin() && (await soon(this.storage.getLoginInfo()))) await soon(this.identify());
  }

  private async speak(): Promise<void> {
    await this.chooseLanguage();
    await this.loadTexts();
    await this.recall();
  }

  private async chooseLanguage(): Promise<void> {
    const { info, storage } = this;
    void soon(storage.getListMode()).then((mode) => (info.listMode = mode ?? 1));
    const stored = await soon(storage.getLang());
    const site = stored ? undefined : await soon(this.indexRest.getSiteByIp());
    if (site?.appCurrency) storage.setCurrencyId(site.appCurrency.id);
    if (site?.site) storage.setLang(site.site);
    info.language = info.linkLang ?? stored ?? site?.site ?? info.lang;
  }

  /** The built-in texts are enough for the first screens; the shop's may come later. */
  private async loadTexts(): Promise<void> {
    const { lang, langMap } = this.info;
    markLanguage(lang);
    if (langMap[lang] === builtInDictionaries[lang]) await soon(replaceDictionary(this.http));
  }

  /** Who held the phone last. */
  private async recall(): Promise<void> {
    const { info, storage } = this;
    info.loginInfo ??= await soon(storage.getLoginInfo());
    info.cookieCustomerId ??= await soon(storage.getCookieCustomerId());
  }

  /** A browser has no version that could be old. */
  private async checkForUpdate(): Promise<UpdatePrompt | undefined> {
    const version = await soon(appVersion());
    const answer = version ? await soon(this.indexRest.checkUpdate(version)) : undefined;
    const update = readUpdate(answer ?? null);
    if (update) this.info.zvEvent.call(AppEvent.Version_Upgrade, update);
    else if (answer !== undefined) void this.menuCtrl.enable(true, 'leftMenu');
    return update;
  }

  /** Asks who the customer is, as long as that is open. */
  private async identify(): Promise<void> {
    const { loginInfo } = this.info;
    if (this.answered && (!loginInfo || this.info.isLogin())) return;
    await (this.asking ??= this.ask().finally(() => (this.asking = undefined)));
  }

  private async ask(): Promise<void> {
    await this.recall();
    const { loginInfo, cookieCustomerId, currency } = this.info;
    const [currencyId, version, model] = await Promise.all([
      soon(this.storage.getCurrencyId()),
      soon(appVersion()),
      soon(deviceModel()),
    ]);
    const answer = await lastValueFrom(
      this.customerRest.customerInitInfo(currencyId, loginInfo, cookieCustomerId, !!loginInfo, version, model),
    ).catch(() => null);
    if (!answer) return;
    this.answered = true;
    this.take(answer, { loginInfo, currency });
  }

  /** Whoever has signed in or out and which currency was chosen since the question was `asked` counts more. */
  private take(answer: CustomerInitInfo, asked: Pick<ClientInfo, 'loginInfo' | 'currency'>): void {
    const { info, storage } = this;
    info.payPalNoSupportCurr = answer.payPalNoSupportCurr;
    info.isOvertimePaymentSwitch = !!answer.isOvertimePaymentSwitch;
    info.isNewImgSearch = !!answer.isNewImgSearch;
    info.maxSendPictureNum = answer.maxSendPictureNum ?? info.maxSendPictureNum;
    info.globalNotification = answer.notifications;
    if (info.currency === asked.currency) info.currency = answer.appCurrency ?? info.currency;
    if (!info.cookieCustomerId && answer.cookieCustomerId) {
      info.cookieCustomerId = answer.cookieCustomerId;
      storage.setCookieCustomerId(answer.cookieCustomerId);
    }
    const known = answer.customerResponse;
    if (known && asked.loginInfo && info.loginInfo === asked.loginInfo) {
      info.customer = known.customer;
      info.cartNum = known.cartNum;
      info.hadBuyJbac = known.hadBuyJbac;
      if (known.customer) this.welcome(known.customer, answer.googleAds);
    }
    void this.push.init({ navCtrl: this.navCtrl });
  }

  private welcome({ id, email, rating }: Customer, measure?: boolean): void {
    this.storage.setCustomerId(id);
    void soon(this.customerRest.vipPopUp()).then((answer) => {
      if (answer?.state === 0) this.info.zvEvent.call(AppEvent.Vip_Popup, true);
    });
    this.analytics.setUserId(String(id));
    if (rating) this.analytics.setUserProperty('vip_level', rating.name);
    if (measure && platformName() === 'ios') {
      this.analytics.initiateOnDeviceConversionMeasurement({ emailAddress: email });
    }
  }

  private async reportLoad(loadTime: number): Promise<void> {
    const version = await soon(appVersion());
    if (!version) return;
    PageLoadTracker.pageLoadTracking({
      customerId: this.info.getCartCustomerId(),
      loadTime,
      pageType: PageType.HomePage,
      currencyId: this.info.currencyId,
      version,
      model: this.info.deviceModel,
    });
  }

  private async reportForcedUpdate(update: Promise<UpdatePrompt | undefined>): Promise<void> {
    const { customerId, appVersion: version } = this.info;
    if (!(await update)?.forcedUpdate || !customerId) return;
    const platform = platformName() === 'web' ? '' : platformName();
    sendReport(this.indexRest.recordForcedUpdateInfo(version, customerId, platform));
  }
}

/** The answer; nothing when it fails or lets us wait. A late one still does what it does by itself. */
function soon<T>(asked: ObservableInput<T>): Promise<T | undefined> {
  const answer = lastValueFrom(from(asked)).catch(() => undefined);
  return Promise.race([answer, new Promise<undefined>((resolve) => setTimeout(resolve, PATIENCE))]);
}
