import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import type { Language } from '../languages';
import { Currency } from '../records/session';
import { CustomerRest } from '../rest/customer-rest';
import { IndexRest } from '../rest/index-rest';
import { StorageService } from '../storage/storage.service';
import { sendReport } from '../tracking/send-report';
import { ClientInfo } from './client-info';
import { AppEvent } from './event-bus';
import { setAndStoreCurrency } from './store-session-values';

/** Each choice opens the home tab, so that there is no page in the old language to go back to. */
@Injectable({ providedIn: 'root' })
export class LocaleChoice {
  private readonly info = ClientInfo.instance;
  private readonly storage = inject(StorageService);
  private readonly customerRest = inject(CustomerRest);
  private readonly indexRest = inject(IndexRest);
  private readonly navCtrl = inject(NavController);
  /** True until the home tab has opened. Further choices are ignored meanwhile. */
  private isLeaving = false;

  /**
   * Sets the language, saves it on the phone and in the customer's account (if any), then opens and reloads the home tab,
   * where the coupon ads open again.
   */
  async setLanguage(lang: Language): Promise<void> {
    if (this.isLeaving) return;
    const { info } = this;
    info.language = lang;
    info.linkLang = undefined;
    this.storage.setLang(lang);
    if (info.customerId) {
      sendReport(this.indexRest.appLoginDataRecording(info.customerId, info.appVersion, info.deviceModel));
    }
    await this.saveAndGoHome(AppEvent.Home_Reload_1);
  }

  /** Sets the currency, saves it on the phone and in the customer's account (if any), then opens and reloads the home tab. */
  async setCurrency(currency: Currency): Promise<void> {
    if (this.isLeaving) return;
    setAndStoreCurrency(this.storage, currency);
    await this.saveAndGoHome(AppEvent.Home_Reload);
  }

  /** Starts to save the choice in the customer's account, if any, sends `reloadEvent` to the home tab and opens it. */
  private async saveAndGoHome(reloadEvent: AppEvent): Promise<void> {
    this.isLeaving = true;
    if (this.info.customerId) sendReport(this.customerRest.updateCustomerCurrencyLang());
    this.info.zvEvent.call(reloadEvent);
    await this.navCtrl.navigateRoot('tabs/home').finally(() => (this.isLeaving = false));
  }
}
