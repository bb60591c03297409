import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { PageArguments } from '../../../core/page-arguments';
import { PAYMENTCENTER } from '../../../core/records/payment';
import { IndexRest } from '../../../core/rest/index-rest';
import { PaymentRest } from '../../../core/rest/payment-rest';
import { AppEvent } from '../../../core/session/event-bus';
import { StorageService } from '../../../core/storage/storage.service';
import { BrowserOpener } from '../../../core/util/browser-opener';
import { CommonUtils } from '../../../core/util/common-utils';
import { openHelpPage } from '../../../core/util/help-page';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { openPickerSheet } from '../../../shared/picker-sheet/picker-sheet.modal';
import { RecordLoader } from '../../../shared/record-loader';
import { completionTexts } from './completion-texts';

const [RATE_TIP, RATE_NOW, LATER, NEVER] = ['rateTip', 'rateNow', 'later', 'close'].map(
  (key) => `payCompleteMsg.${key}`,
);

/** The last page of every payment. First checks that the order is paid, if necessary. */
@Component({
  selector: 'app-payment-complete',
  imports: PAGE_IMPORTS,
  templateUrl: './payment-complete.page.html',
  styleUrl: './payment-complete.page.css',
})
export class PaymentCompletePage extends BasePage {
  /**
   * `pageForm` tells which page opened the payment. `isPart` is set if a part is left to pay, `known` if the payment is
   * confirmed.
   */
  readonly query = inject(ActivatedRoute).snapshot.queryParams;
  readonly texts = completionTexts(Number(this.query['payMethod']), this.query['pageForm'], !!this.query['isPart']);

  /** Whether the texts can be shown: if they thank for a payment, it must be confirmed first. */
  isConfirmed = !this.texts.isPaid || !!inject(PageArguments).find(this.query['known']);
  /** Checks the payment. If something is left to pay, opens the payment page. */
  readonly order = new RecordLoader(
    () => this.fetchAmountDue(),
    ({ needToPayAmount }) => (needToPayAmount > 0 ? this.toPayment() : this.showTexts()),
  );

  private hasAskedForRating = false;
  private readonly paymentRest = inject(PaymentRest);
  private readonly storage = inject(StorageService);
  private readonly indexRest = inject(IndexRest);
  private readonly iosRateUrl = new RecordLoader(() => this.indexRest.getIosRateUrl());

  constructor() {
    super();
    this.clientInfo.zvEvent.call(AppEvent.Order_Changed, this.query['orderId']);
  }

  ionViewWillEnter(): void {
    if (this.isConfirmed) this.showTexts();
    else this.order.load('first-load');
  }

  /** A late response must not open the payment page from another page. */
  ionViewWillLeave(): void {
    this.order.cancel();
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
    openHelpPage('afterPaying');
  }

  /** Shows the texts of the page. After a payment, may also ask the customer to rate the app. */
  private showTexts(): void {
    this.isConfirmed = true;
    this.analytics.setScreenName('Payment Successfully');
    if (this.texts.isPaid && !this.hasAskedForRating) void this.askForRating();
  }

  private fetchAmountDue() {
    const { customerId, currencyId, defaultCurrency } = this.clientInfo;
    return this.paymentRest.center(customerId, currencyId, this.query['orderId'], defaultCurrency.id);
  }

  /** Opens the payment page, without a selected method. */
  private toPayment(): void {
    const query = { orderId: this.query['orderId'], payType: 0, pageForm: PAYMENTCENTER };
    openPage(this.navCtrl, '/payment', query, { replaceUrl: true });
  }

  /**
   * Asks the customer to rate the app, and opens the rating page if they agree. Does nothing if they have agreed before or
   * never want to.
   */
  private async askForRating(): Promise<void> {
    this.hasAskedForRating = true;
    if (CommonUtils.isNotBlank(await this.storage.getAppRate())) return;
    this.iosRateUrl.load('first-load');
    const rows = { dataList: [RATE_TIP, RATE_NOW, LATER, NEVER], headerText: RATE_TIP };
    const choice = await openPickerSheet(this.modalCtrl, rows, 0.4);
    if (choice === RATE_NOW) BrowserOpener.open(this.iosRateUrl.value);
    if (choice === RATE_NOW || choice === NEVER) this.storage.setAppRate('1');
  }
}

/** Routes of the page. */
export const PaymentCompletePageModule: Routes = [{ path: '', component: PaymentCompletePage }];
