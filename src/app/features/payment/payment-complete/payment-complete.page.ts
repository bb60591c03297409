import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonContent } from '@ionic/angular/ion-content';
import { IndexRest } from '../../../core/rest/index-rest';
import { StorageService } from '../../../core/storage/storage.service';
import { BrowserOpener } from '../../../core/util/browser-opener';
import { CommonUtils } from '../../../core/util/common-utils';
import { openHelpPage } from '../../../core/util/help-page';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { Loaded } from '../../../shared/loaded';
import { NotificationComponent } from '../../../shared/notification/notification.component';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';
import { completionTexts } from './completion-texts';

const [RATE_TIP, RATE_NOW, LATER, NEVER] = ['rateTip', 'rateNow', 'later', 'close'].map(
  (key) => `payCompleteMsg.${key}`,
);

/** The end of every payment. */
@Component({
  selector: 'app-payment-complete',
  imports: [AppSharedModule, IonContent, NotificationComponent],
  templateUrl: './payment-complete.page.html',
  styleUrl: './payment-complete.page.css',
})
export class PaymentCompletePage extends BasePage {
  readonly query = inject(ActivatedRoute).snapshot.queryParams;
  readonly texts = completionTexts(Number(this.query['payMethod']), this.query['pageForm']);

  private readonly storage = inject(StorageService);
  private readonly indexRest = inject(IndexRest);
  private readonly iosRateUrl = new Loaded(() => this.indexRest.getIosRateUrl());

  constructor() {
    super();
    this.analytics.setScreenName('Payment Successfully');
  }

  ionViewWillEnter(): void {
    if (this.texts.isPaid) void this.askForRating();
  }

  get payCompleteContent(): string {
    const { content, argument } = this.texts;
    const value = argument?.zvtranslate() ?? this.query['orderId'];
    return content.map((key) => key.zvtranslate(value)).join(' ');
  }

  toHome(): void {
    void this.navCtrl.navigateRoot('tabs/home');
  }

  toOrderDetail(): void {
    openPage(this.navCtrl, '/order-detail', { orderId: this.query['orderId'] });
  }

  toHelp(): void {
    openHelpPage('articleId=11&categoryId=4');
  }

  /** Until the customer has rated the app, or never wants to. */
  private async askForRating(): Promise<void> {
    if (CommonUtils.isNotBlank(await this.storage.getAppRate())) return;
    this.iosRateUrl.load();
    const rows = { dataList: [RATE_TIP, RATE_NOW, LATER, NEVER], headerText: RATE_TIP };
    const answer = await openPickerSheet(this.modalCtrl, rows, 0.4);
    if (answer === RATE_NOW) BrowserOpener.open(this.iosRateUrl.value);
    if (answer === RATE_NOW || answer === NEVER) this.storage.setAppRate('1');
  }
}

export const PaymentCompletePageModule: Routes = [{ path: '', component: PaymentCompletePage }];
