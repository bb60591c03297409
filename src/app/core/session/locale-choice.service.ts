import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { tap } from 'rxjs';
import type { Language } from '../languages';
import { Currency } from '../records/session';
import { CustomerRest } from '../rest/customer-rest';
import { IndexRest } from '../rest/index-rest';
import { StorageService } from '../storage/storage.service';
import { sendReport } from '../tracking/send-report';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { setAndStoreCurrency } from './store-session-values';

/**
 * The language and the currency that somebody chooses for the whole app. It goes on at the home tab: no page in the old
 * language is left to go back to, and those that stay alive follow by themselves.
 */
@Injectable({ providedIn: 'root' })
export class LocaleChoice {
  private readonly info = ClientInfo.instance;
  private readonly storage = inject(StorageService);
  private readonly customerRest = inject(CustomerRest);
  private readonly indexRest = inject(IndexRest);
  private readonly navCtrl = inject(NavController);
  /** A second tap on the way home chooses nothing. */
  private isLeaving = false;

  async setLanguage(lang: Language): Promise<void> {
    if (this.isLeaving) return;
    const { info } = this;
    info.language = lang;
    // it was good until somebody chose
    info.linkLang = undefined;
    this.storage.setLang(lang);
    if (info.customerId) {
      sendReport(this.indexRest.appLoginDataRecording(info.customerId, info.appVersion, info.deviceModel));
    }
    await this.goHome(AppEvent.Home_Reload_1);
  }

  async setCurrency(currency: Currency): Promise<void> {
    if (this.isLeaving) return;
    setAndStoreCurrency(this.storage, currency);
    await this.goHome(AppEvent.Home_Reload);
  }

  /** The account keeps the choice for the next sign-in, on whatever phone. Until it knows, this phone does. */
  saveToAccount(): void {
    const { customerId, currency: appCurrency, lang: site } = this.info;
    if (!customerId) return;
    this.storage.setPendingLocale({ customerId, appCurrency, site });
    const told = () => {
      const { currency, lang } = this.info;
      // it may have been followed by another one
      if (currency === appCurrency && lang === site) this.storage.removePendingLocale();
    };
    sendReport(this.customerRest.updateCustomerCurrencyLang().pipe(tap(told)));
  }

  private async goHome(event: AppEvent): Promise<void> {
    this.isLeaving = true;
    this.saveToAccount();
    this.info.zvEvent.call(event);
    await this.navCtrl.navigateRoot('tabs/home').finally(() => (this.isLeaving = false));
  }
}
