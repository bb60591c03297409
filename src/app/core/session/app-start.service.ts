import { inject, Injectable } from '@angular/core';
import { map, tap } from 'rxjs';
import { appVersion, platformName } from '../../platform/device';
import { HttpService } from '../http/http-service';
import { builtInDictionaries } from '../i18n/built-in-dictionaries';
import { loadOwnTexts } from '../i18n/own-texts';
import { markLanguage, replaceDictionary } from '../i18n/server-dictionary';
import { isLanguage } from '../languages';
import { isCurrency } from '../money/is-currency';
import { SiteByIpResult } from '../records/start';
import { IndexRest } from '../rest/index-rest';
import { StorageService } from '../storage/storage.service';
import { PageType } from '../tracking/codes';
import { reportLoad } from '../tracking/report-load';
import { sendReport } from '../tracking/send-report';
import { Asker } from './asker.service';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { Identity } from './identity.service';
import { keepCurrency } from './keep';
import { soon } from './soon';
import { readUpdate, UpdatePrompt } from './update-prompt';

/** A start under way. Both promises always resolve. */
export interface Start {
  /** The language, the currency and the visitor's id are there. */
  spoken: Promise<unknown>;
  /**
   * So is the customer, unless the shop lets us wait too long. Nobody waits for a visitor, nor for a customer whom the phone
   * remembers.
   */
  known: Promise<unknown>;
}

/**
 * Brings the session up: language, currency, texts, updates, and who the customer is. No step can end the start, and none
 * waits for another that it doesn't need: on a slow line each answer in a row is half a second of an empty screen.
 */
@Injectable({ providedIn: 'root' })
export class AppStart {
  /** The last start, for pages that need to know how far it is. */
  current?: Start;

  private readonly info = ClientInfo.instance;
  private readonly asker = inject(Asker);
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

  begin(): Start {
    const began = Date.now();
    this.identity.isAnswered = false;
    const spoken = this.speak();
    const known = spoken.then(async (hasPrices) => {
      void this.loadTexts();
      const update = this.checkForUpdate();
      const asked = this.identity.ask().then(() => {
        if (this.identity.isAnswered) void this.reportLoad(Date.now() - began);
        void this.reportForcedUpdate(update);
      });
      if ((this.info.loginInfo && !this.info.isLogin()) || !hasPrices) await soon(asked);
    });
    // pages that open meanwhile load anew only once
    void this.asker.settle(known);
    return (this.current = { spoken, known });
  }

  /** Makes up for what is missing before a page loads its data anew. False when the app must be updated first. */
  async renew(): Promise<boolean> {
    // a link into the app can ask for this before the start has ended
    await this.current?.known;
    // a page can be faster than the news of another language
    if (this.info.lang === this.textsIn) void this.loadTexts();
    else this.followLanguage();
    void this.identity.ask();
    if ((await this.checkForUpdate())?.forcedUpdate) return false;
    await this.identity.settle();
    return true;
  }

  /** Takes language and currency from the phone, or on a new one from the shop's guess. Answers whether prices can show. */
  private async speak(): Promise<boolean> {
    const { info, storage } = this;
    const { lang, currency } = info;
    void soon(storage.getListMode()).then((mode) => (info.listMode = mode ?? 1));
    const [storedLang, storedCurrency] = await Promise.all([
      soon(storage.getLang()),
      soon(storage.getCurrency()),
      this.identity.recall(),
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
      if (info.currency === currency) keepCurrency(storage, chosenCurrency);
      return true;
    };
    if (isLanguage(storedLang)) return choose();
    // a guess that comes late still counts
    const guess = this.indexRest.getSiteByIp().pipe(map(choose));
    return (await soon(guess)) ?? choose();
  }

  /** The built-in texts are enough for the first screens; the shop's come when they come. */
  private async loadTexts(isChosen = false): Promise<void> {
    const { lang, langMap } = this.info;
    this.textsIn = lang;
    markLanguage(lang);
    loadOwnTexts();
    if (isChosen || langMap[lang] === builtInDictionaries[lang]) await soon(replaceDictionary(this.http));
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
    void soon(this.indexRest.getNotification()).then((notices) => {
      if (notices && info.lang === this.textsIn) info.globalNotification = notices;
    });
  }

  /** A browser has no version that could be old. */
  private async checkForUpdate(): Promise<UpdatePrompt | undefined> {
    const version = await soon(appVersion());
    if (!version) return undefined;
    // an answer that nobody waits for any more is shown all the same
    const tell = (update?: UpdatePrompt) => update && this.info.zvEvent.call(AppEvent.Version_Upgrade, update);
    return soon(this.indexRest.checkUpdate(version).pipe(map(readUpdate), tap(tell)));
  }

  private async reportLoad(loadTime: number): Promise<void> {
    const version = await soon(appVersion());
    if (version) reportLoad(PageType.HomePage, loadTime, { version });
  }

  private async reportForcedUpdate(update: Promise<UpdatePrompt | undefined>): Promise<void> {
    const { customerId, appVersion: version } = this.info;
    if (!(await update)?.forcedUpdate || !customerId) return;
    const platform = platformName() === 'web' ? '' : platformName();
    sendReport(this.indexRest.recordForcedUpdateInfo(version, customerId, platform));
  }
}
