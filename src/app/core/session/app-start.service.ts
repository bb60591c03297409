import { inject, Injectable } from '@angular/core';
import { map, tap } from 'rxjs';
import { appVersion, platformName } from '../../platform/device';
import { HttpService } from '../http/http-service';
import { loadAppDictionary } from '../i18n/app-dictionary';
import { builtInDictionaries } from '../i18n/built-in-dictionaries';
import { replaceDictionary, setDocumentLanguage } from '../i18n/server-dictionary';
import { isLanguage } from '../languages';
import { isCurrency } from '../money/is-currency';
import { SiteByIpResult } from '../records/start';
import { IndexRest } from '../rest/index-rest';
import { StorageService } from '../storage/storage.service';
import { PageType } from '../tracking/codes';
import { reportLoadTime } from '../tracking/report-load-time';
import { sendReport } from '../tracking/send-report';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { Identity } from './identity.service';
import { resultInTime } from './result-in-time';
import { SessionWatcher } from './session-watcher.service';
import { setAndStoreCurrency } from './store-session-values';
import { parseUpdatePrompt, UpdatePrompt } from './update-prompt';

/** A start under way. Both promises always resolve. */
export interface AppStartProgress {
  /** The language, the currency and the visitor's id are there. */
  localeReady: Promise<unknown>;
  /**
   * So is the customer, unless the shop lets us wait too long. Nobody waits for a visitor, nor for a customer whom the phone
   * remembers.
   */
  customerReady: Promise<unknown>;
}

/**
 * Brings the session up: language, currency, texts, updates, and who the customer is. No step can end the start, and none
 * waits for another that it doesn't need: on a slow line each answer in a row is half a second of an empty screen.
 */
@Injectable({ providedIn: 'root' })
export class AppStart {
  /** The last start, for pages that need to know how far it is. */
  current?: AppStartProgress;

  private readonly info = ClientInfo.instance;
  private readonly asker = inject(SessionWatcher);
  private readonly identity = inject(Identity);
  private readonly storage = inject(StorageService);
  private readonly http = inject(HttpService);
  private readonly indexRest = inject(IndexRest);
  /** Language of the texts and notices that are there or on their way. */
  private textsIn = '';
  /** The customer who was there when the language was looked at last. */
  private textsFor?: number;

  constructor() {
    this.asker.changed$.subscribe(() => this.followLanguage());
  }

  begin(): AppStartProgress {
    const began = Date.now();
    this.identity.hasResponse = false;
    const spoken = this.speak();
    const known = spoken.then(async (hasPrices) => {
      void this.loadTexts();
      const update = this.checkForUpdate();
      const asked = this.identity.identify().then(() => {
        if (this.identity.hasResponse) void this.reportLoad(Date.now() - began);
        void this.reportForcedUpdate(update);
      });
      if ((this.info.loginInfo && !this.info.isLogin()) || !hasPrices) await resultInTime(asked);
    });
    // pages that open meanwhile load anew only once
    void this.asker.notifyAfter(known);
    return (this.current = { localeReady: spoken, customerReady: known });
  }

  /** Makes up for what is missing before a page loads its data anew. False when the app must be updated first. */
  async prepareReload(): Promise<boolean> {
    // a link into the app can ask for this before the start has ended
    await this.current?.customerReady;
    // a page can be faster than the news of another language
    if (this.info.lang === this.textsIn) void this.loadTexts();
    else this.followLanguage();
    void this.identity.identify();
    if ((await this.checkForUpdate())?.forcedUpdate) return false;
    await this.identity.waitUntilKnown();
    return true;
  }

  /** Takes language and currency from the phone, or on a new one from the shop's guess. Answers whether prices can show. */
  private async speak(): Promise<boolean> {
    const { info, storage } = this;
    const { lang, currency } = info;
    void resultInTime(storage.getListMode()).then((mode) => (info.listMode = mode ?? 1));
    const [storedLang, storedCurrency] = await Promise.all([
      resultInTime(storage.getLang()),
      resultInTime(storage.getCurrency()),
      this.identity.restoreCustomer(),
    ]);
    const choose = (site?: SiteByIpResult | null): boolean => {
      // a link, a sign-in or the customer may have been faster, and know better
      const isOpen = info.lang === lang;
      if (isLanguage(site?.site) && (isOpen || info.linkLang)) storage.setLang(site.site);
      const chosenLang = info.linkLang ?? [storedLang, site?.site].find(isLanguage);
      if (chosenLang && isOpen) info.language = chosenLang;

      const chosenCurrency = site?.appCurrency ?? storedCurrency;
      if (!isCurrency(chosenCurrency)) {
        // the shop may name no more than its id, and tells the rest of it with the customer
        if (chosenCurrency?.id && info.currency === currency) storage.setCurrencyId(chosenCurrency.id);
        return false;
      }
      if (info.currency === currency) setAndStoreCurrency(storage, chosenCurrency);
      return true;
    };
    if (isLanguage(storedLang)) return choose();
    // a guess that comes late still counts
    const guess = this.indexRest.getSiteByIp().pipe(map(choose));
    return (await resultInTime(guess)) ?? choose();
  }

  /** The built-in texts are enough for the first screens; the shop's come when they come. */
  private async loadTexts(isChosen = false): Promise<void> {
    const { lang, langMap } = this.info;
    this.textsIn = lang;
    setDocumentLanguage(lang);
    loadAppDictionary();
    if (isChosen || langMap[lang] === builtInDictionaries[lang]) await resultInTime(replaceDictionary(this.http));
  }

  /** A language that comes later brings its texts and notices along, whatever page is in sight. */
  private followLanguage(): void {
    const { info } = this;
    const isSignIn = info.customerId !== this.textsFor;
    this.textsFor = info.customerId;
    if (info.lang === this.textsIn) return;
    // a chosen language comes whole; what an account brings along is added to what is there
    if (isSignIn) this.http.loadLanguageDictionary();
    else void this.loadTexts(true);
    this.textsIn = info.lang;
    void resultInTime(this.indexRest.getNotification()).then((notices) => {
      if (notices && info.lang === this.textsIn) info.globalNotification = notices;
    });
  }

  /** A browser has no version that could be old. */
  private async checkForUpdate(): Promise<UpdatePrompt | undefined> {
    const version = await resultInTime(appVersion());
    if (!version) return undefined;
    // an answer that nobody waits for any more is shown all the same
    const tell = (update?: UpdatePrompt) => update && this.info.zvEvent.call(AppEvent.Version_Upgrade, update);
    return resultInTime(this.indexRest.checkUpdate(version).pipe(map(parseUpdatePrompt), tap(tell)));
  }

  private async reportLoad(loadTime: number): Promise<void> {
    const version = await resultInTime(appVersion());
    if (version) reportLoadTime(PageType.HomePage, loadTime, { version });
  }

  private async reportForcedUpdate(update: Promise<UpdatePrompt | undefined>): Promise<void> {
    const { customerId, appVersion: version } = this.info;
    if (!(await update)?.forcedUpdate || !customerId) return;
    const platform = platformName() === 'web' ? '' : platformName();
    sendReport(this.indexRest.recordForcedUpdateInfo(version, customerId, platform));
  }
}
