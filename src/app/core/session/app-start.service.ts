import { inject, Injectable } from '@angular/core';
import { map, tap } from 'rxjs';
import { appVersion, platformName } from '../../platform/device';
import { HttpService } from '../http/http-service';
import { builtInDictionaries } from '../i18n/built-in-dictionaries';
import { replaceDictionary } from '../i18n/server-dictionary';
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

/** Both promises always resolve. */
export interface AppStartProgress {
  /** Resolves when language, currency and visitor id are known. */
  localeReady: Promise<unknown>;
  /**
   * Resolves after `localeReady`, when it is known whether a customer is signed in. If the storage lacks the customer or the
   * currency, waits for the server, but only for a limited time.
   */
  customerReady: Promise<unknown>;
}

/**
 * Loads the session and the texts. Errors don't stop the start. Requests run at the same time where possible: on a slow
 * network, each request that has to wait adds half a second of an empty screen.
 */
@Injectable({ providedIn: 'root' })
export class AppStart {
  current?: AppStartProgress;

  private readonly info = ClientInfo.instance;
  private readonly sessionWatcher = inject(SessionWatcher);
  private readonly identity = inject(Identity);
  private readonly storage = inject(StorageService);
  private readonly http = inject(HttpService);
  private readonly indexRest = inject(IndexRest);
  /** Language whose texts and notices were requested last. */
  private textsLang = '';
  /** Customer at the last call of `loadChangedLanguage()`. */
  private textsCustomerId?: number;

  constructor() {
    this.sessionWatcher.changed$.subscribe(() => this.loadChangedLanguage());
  }

  /** Starts to load the session and the texts, and returns the progress. If there is an update of the app, shows a prompt. */
  begin(): AppStartProgress {
    const startedAt = Date.now();
    this.identity.hasResponse = false;
    const localeReady = this.initLocale();
    const customerReady = localeReady.then(async (isCurrencyComplete) => {
      this.loadTexts();
      const update = this.checkForUpdate();
      const identified = this.identity.identify().then(() => {
        if (this.identity.hasResponse) void this.reportLoad(Date.now() - startedAt);
        void this.reportForcedUpdate(update);
      });
      if ((this.info.loginInfo && !this.info.isLogin()) || !isCurrencyComplete) await resultInTime(identified);
    });
    // pages reload once, not after each change of customer, language and currency
    void this.sessionWatcher.notifyAfter(customerReady);
    return (this.current = { localeReady, customerReady });
  }

  /**
   * Called before the home tab reloads. Repeats failed parts of the start, loads the texts of a new language, and checks for
   * an update of the app. Returns false if the app must be updated first. Otherwise waits until it is known whether a
   * customer is signed in, but only for a limited time, and returns true.
   */
  async prepareReload(): Promise<boolean> {
    // an app link can call this before the start has finished
    await this.current?.customerReady;
    // this can run before `changed$` reports a new language
    if (this.info.lang === this.textsLang) this.loadTexts();
    else this.loadChangedLanguage();
    void this.identity.identify();
    if ((await this.checkForUpdate())?.forcedUpdate) return false;
    await this.identity.waitUntilKnown();
    return true;
  }

  /**
   * Restores the language, the currency, the list layout and the customer from storage. If no language is stored, the server
   * guesses language and currency from the IP address. The language of an app link takes precedence. Returns whether the data
   * of the currency are complete.
   */
  private async initLocale(): Promise<boolean> {
    const { info, storage } = this;
    const { lang, currency } = info;
    void resultInTime(storage.getListMode()).then((mode) => (info.listMode = mode ?? 1));
    const [storedLang, storedCurrency] = await Promise.all([
      resultInTime(storage.getLang()),
      resultInTime(storage.getCurrency()),
      this.identity.restoreCustomer(),
      // a header of all requests, which follow
      resultInTime(appVersion()).then((version) => (info.appVersion = version ?? info.appVersion)),
    ]);
    const applyLocale = (guess?: SiteByIpResult | null): boolean => {
      // an app link, a sign-in or the customer may have set another language meanwhile
      const isLangUnchanged = info.lang === lang;
      // the language of an app link isn't stored, so store the guess
      if (isLanguage(guess?.site) && (isLangUnchanged || info.linkLang)) storage.setLang(guess.site);
      const chosenLang = info.linkLang ?? [storedLang, guess?.site].find(isLanguage);
      if (chosenLang && isLangUnchanged) info.language = chosenLang;

      const chosenCurrency = guess?.appCurrency ?? storedCurrency;
      if (!isCurrency(chosenCurrency)) {
        // the server may send only the id here, and the whole currency with the customer
        if (chosenCurrency?.id && info.currency === currency) storage.setCurrencyId(chosenCurrency.id);
        return false;
      }
      if (info.currency === currency) setAndStoreCurrency(storage, chosenCurrency);
      return true;
    };
    if (isLanguage(storedLang)) return applyLocale();
    // a late guess is applied, too
    const request = this.indexRest.getSiteByIp().pipe(map(applyLocale));
    return (await resultInTime(request)) ?? applyLocale();
  }

  /** Loads the server's texts for the current language, unless it has not changed and they are already loaded. */
  private loadTexts(): void {
    const { lang, langMap } = this.info;
    if (lang !== this.textsLang || langMap[lang] === builtInDictionaries[lang]) replaceDictionary(this.http);
    this.textsLang = lang;
  }

  /** If the language has changed, loads its texts and notices. */
  private loadChangedLanguage(): void {
    const { info } = this;
    const isSignIn = info.customerId !== this.textsCustomerId;
    this.textsCustomerId = info.customerId;
    if (info.lang === this.textsLang) return;
    // after a sign-in, the server's texts are added to the dictionary, otherwise they replace it
    if (isSignIn) this.http.loadLanguageDictionary();
    else replaceDictionary(this.http);
    this.textsLang = info.lang;
    void resultInTime(this.indexRest.getNotification()).then((notices) => {
      if (notices && info.lang === this.textsLang) info.globalNotification = notices;
    });
  }

  /**
   * Except in a browser, asks the server whether there is an update of the app, and shows a prompt if so. Returns the
   * prompt, or undefined after 5 seconds. A late prompt is still shown.
   */
  private async checkForUpdate(): Promise<UpdatePrompt | undefined> {
    const version = await resultInTime(appVersion());
    // a browser has no app version
    if (!version) return undefined;
    const showPrompt = (update?: UpdatePrompt) => update && this.info.zvEvent.call(AppEvent.Version_Upgrade, update);
    return resultInTime(this.indexRest.checkUpdate(version).pipe(map(parseUpdatePrompt), tap(showPrompt)));
  }

  private async reportLoad(loadTime: number): Promise<void> {
    const version = await resultInTime(appVersion());
    if (version) reportLoadTime(PageType.HomePage, loadTime, { version });
  }

  /** If a signed-in customer has to update the app, reports that to the server. */
  private async reportForcedUpdate(update: Promise<UpdatePrompt | undefined>): Promise<void> {
    const { customerId, appVersion: version } = this.info;
    if (!(await update)?.forcedUpdate || !customerId) return;
    const platform = platformName() === 'web' ? '' : platformName();
    sendReport(this.indexRest.recordForcedUpdateInfo(version, customerId, platform));
  }
}
