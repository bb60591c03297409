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
import { settings } from '../core/settings';
import { StorageService } from '../core/storage/storage.service';
import { sendReport } from '../core/tracking/send-report';
import { openPage } from '../core/util/open-page';
import { createSamePageCheck } from '../core/util/same-page-check';
import { isSignInCallbackUrl } from '../platform/app-events';
import { appVersion } from '../platform/device';

/** Opens what links into the app lead to: links of the web site or the app's own scheme, and one followed before the install. */
@Injectable({ providedIn: 'root' })
export class AppLinks {
  private readonly info = ClientInfo.instance;
  private readonly indexRest = inject(IndexRest);
  private readonly storage = inject(StorageService);
  readonly navCtrl = inject(NavController);
  private readonly modalCtrl = inject(ModalController);
  private readonly overlays = inject(Overlays);

  /** A link that the system opened in the app. A pending update comes first and drops it. */
  async open(link: string): Promise<void> {
    if (isSignInCallbackUrl(link)) return;
    const isHere = createSamePageCheck();
    let version: string | undefined;
    let address: URL;
    try {
      address = new URL(link);
      if (link.includes('appfilter')) this.info.appfilter = 'open';
      this.speak(languageOf(address));
      version = await appVersion();
    } catch {
      return this.goHome();
    }
    const update = parseUpdatePrompt(await resultInTime(this.indexRest.checkUpdate(version ?? this.info.appVersion)));
    if (update) void this.goHome().then(() => this.info.zvEvent.call(AppEvent.Version_Upgrade, update));
    else this.resolve(currencyOf(address), link, isHere);
  }

  /** The link that the customer followed before the app was installed, if any. Fails when the server can't say. */
  async openDeferred(): Promise<void> {
    const target = await lastValueFrom(this.indexRest.getDeepLinkUrl());
    if (!target) return;
    if (target.lang) this.speak(repairLang(target.lang));
    void this.follow(target);
    sendReport(this.indexRest.updateDeepLinkUrlIsOpen());
  }

  private speak(lang: Language): void {
    this.info.language = lang;
    this.info.linkLang = lang;
  }

  private resolve(currencyCode: string, link: string, isHere: () => boolean): void {
    this.indexRest.getDeepLinkToPage(currencyCode, link).subscribe({
      // the start itself has led home meanwhile
      next: (target) => target && (isHere() || location.pathname === '/tabs/home') && this.follow(target),
      error: () => undefined,
    });
  }

  private async follow({ ac, type, cond, param, paramMap, appUrl }: DeepLinkTarget): Promise<void> {
    if (ac) setAndStoreCurrency(this.storage, ac);
    await this.goHome();
    switch (type) {
      case 0:
        this.reload();
        return SearchCond.toCondPage(this, cond);
      case 1:
        this.reload();
        return openPage(this.navCtrl, 'product/detail', { productId: param, rePid: paramMap?.['repeatProductId'] });
      case 2:
        return void openSignIn(this.modalCtrl, {
          isLogin: param !== 'jsregister',
          callback: () => this.info.zvEvent.call(AppEvent.Home_Reload),
        });
      case 3:
        return openPage(this.navCtrl, appUrl ?? '/tabs/home', paramMap ?? {});
      default:
        this.reload();
    }
  }

  /** Nothing may lie over what the link leads to. */
  private async goHome(): Promise<void> {
    await this.overlays.closeAll();
    await this.navCtrl.navigateRoot('/tabs/home');
  }

  private reload(): void {
    this.info.zvEvent.call(AppEvent.Home_Reload);
    this.info.zvEvent.call(AppEvent.Search_Reload);
  }
}

/** On the shop's domain the part of the host in front of it names the language, elsewhere the parameter `lang` does. */
function languageOf({ hostname, searchParams }: URL): Language {
  const host = hostname.toLowerCase();
  const domain = settings.webDomain;
  const given =
    host === domain || host.endsWith(`.${domain}`) ? host.slice(0, -domain.length - 1) : searchParams.get('lang');
  return repairLang(given);
}

function repairLang(lang: string | null | undefined): Language {
  return LANGUAGES.find((known) => known === lang) ?? 'en';
}

function currencyOf({ searchParams }: URL): string {
  const code = searchParams.getAll('currency').at(-1) ?? '';
  return /^[A-Za-z]{3}$/.test(code) ? code : 'USD';
}
