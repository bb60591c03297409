import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { lastValueFrom } from 'rxjs';
import { Language, LANGUAGES } from '../core/languages';
import { ModalController } from '../core/overlay-controllers';
import { Overlays } from '../core/overlays';
import { DeepLinkTarget } from '../core/records/start';
import { IndexRest } from '../core/rest/index-rest';
import { SearchCond } from '../core/search/search-cond';
import { ClientInfo } from '../core/session/client-info';
import { AppEvent } from '../core/session/event-bus';
import { resultInTime } from '../core/session/result-in-time';
import { openSignIn } from '../core/session/sign-in-opener';
import { setAndStoreCurrency } from '../core/session/store-session-values';
import { parseUpdatePrompt } from '../core/session/update-prompt';
import { isWebSiteHost, settings } from '../core/settings';
import { StorageService } from '../core/storage/storage.service';
import { sendReport } from '../core/tracking/send-report';
import { openPage } from '../core/util/open-page';
import { createSamePageCheck } from '../core/util/same-page-check';
import { isSignInCallbackUrl } from '../platform/app-events';
import { appVersion } from '../platform/device';

/** Opens the pages of app links, also of a link that led to the installation. */
@Injectable({ providedIn: 'root' })
export class AppLinks {
  private readonly info = ClientInfo.instance;
  private readonly indexRest = inject(IndexRest);
  private readonly storage = inject(StorageService);
  readonly navCtrl = inject(NavController);
  private readonly modalCtrl = inject(ModalController);
  private readonly overlays = inject(Overlays);

  /**
   * Switches to the link's language, and opens its page in its currency. If an app update is available, opens the home tab
   * and offers the update instead. An invalid link only opens the home tab.
   */
  async open(link: string): Promise<void> {
    // handled by the pending sign-in
    if (isSignInCallbackUrl(link)) return;
    const isSamePage = createSamePageCheck();
    let version: string | undefined;
    let url: URL;
    try {
      url = new URL(link);
      // all later requests have this value in a header
      if (link.includes('appfilter')) this.info.appfilter = 'open';
      this.setLanguage(languageOf(url));
      version = await appVersion();
    } catch {
      return this.goHome();
    }
    const update = parseUpdatePrompt(await resultInTime(this.indexRest.checkUpdate(version ?? this.info.appVersion)));
    if (update) void this.goHome().then(() => this.info.zvEvent.call(AppEvent.Version_Upgrade, update));
    else this.openLinkTarget(currencyOf(url), link, isSamePage);
  }

  /** Opens the page of the link that led to the installation, if any, in its language, and reports that to the server. */
  async openDeferred(): Promise<void> {
    const target = await lastValueFrom(this.indexRest.getDeepLinkUrl());
    if (!target) return;
    if (target.lang) this.setLanguage(repairLang(target.lang));
    void this.openTarget(target);
    sendReport(this.indexRest.updateDeepLinkUrlIsOpen());
  }

  private setLanguage(lang: Language): void {
    this.info.language = lang;
    this.info.linkLang = lang;
  }

  /** Requests the target of a link and opens it, unless the customer has opened another page meanwhile. */
  private openLinkTarget(currencyCode: string, link: string, isSamePage: () => boolean): void {
    this.indexRest.getDeepLinkToPage(currencyCode, link).subscribe({
      // the start-up page goes to the home tab by itself, so that doesn't count as another page
      next: (target) => target && (isSamePage() || location.pathname === '/tabs/home') && this.openTarget(target),
      error: () => undefined,
    });
  }

  /**
   * Switches to the link's currency, closes all overlays and opens the home tab. Then opens the target of the link: a product
   * list, a product, the sign-in or another page. Most links also reload the home tab.
   */
  private async openTarget({ ac: currency, type, cond, param, paramMap, appUrl }: DeepLinkTarget): Promise<void> {
    if (currency) setAndStoreCurrency(this.storage, currency);
    await this.goHome();
    switch (type) {
      // a product list
      case 0:
        this.reloadHomeAndSearch();
        return SearchCond.toCondPage(this, cond);
      // a product, perhaps in place of the discontinued product `rePid`
      case 1:
        this.reloadHomeAndSearch();
        return openPage(this.navCtrl, 'product/detail', { productId: param, rePid: paramMap?.['repeatProductId'] });
      // sign-in or registration
      case 2:
        return void openSignIn(this.modalCtrl, {
          isLogin: param !== 'jsregister',
          callback: () => this.info.zvEvent.call(AppEvent.Home_Reload),
        });
      case 3:
        return openPage(this.navCtrl, appUrl ?? '/tabs/home', paramMap ?? {});
      default:
        this.reloadHomeAndSearch();
    }
  }

  /** Also closes all overlays, which would cover the link's page. */
  private async goHome(): Promise<void> {
    await this.overlays.closeAll();
    await this.navCtrl.navigateRoot('/tabs/home');
  }

  private reloadHomeAndSearch(): void {
    this.info.zvEvent.call(AppEvent.Home_Reload);
    this.info.zvEvent.call(AppEvent.Search_Reload);
  }
}

/** Returns the language of a link: on the shop's domain the subdomain, elsewhere the parameter `lang`. English by default. */
function languageOf({ hostname, searchParams }: URL): Language {
  const host = hostname.toLowerCase();
  const lang = isWebSiteHost(host) ? host.slice(0, -settings.webDomain.length - 1) : searchParams.get('lang');
  return repairLang(lang);
}

function repairLang(lang: string | null | undefined): Language {
  return LANGUAGES.find((language) => language === lang) ?? 'en';
}

/** Returns the currency code in a link, or USD if there is no valid one. */
function currencyOf({ searchParams }: URL): string {
  const code = searchParams.getAll('currency').at(-1) ?? '';
  return /^[A-Za-z]{3}$/.test(code) ? code : 'USD';
}
