import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { concatMap, of } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { markErrorsUnsent } from '../../../core/http/http-error';
import { Language } from '../../../core/languages';
import { UsdAmount } from '../../../core/money/amount-types';
import { MoneyUtils } from '../../../core/money/money-utils';
import { OrderSummary } from '../../../core/records/order';
import { CHECKOUT } from '../../../core/records/payment';
import { CheckOutRest } from '../../../core/rest/check-out-rest';
import { Id } from '../../../core/rest/session-params';
import { CommonUtils } from '../../../core/util/common-utils';
import { openHelpPage } from '../../../core/util/help-page';
import { openPage } from '../../../core/util/open-page';
import { ZvCarouselComponent } from '../../../shared/carousel/carousel.component';
import { openDateSheet } from '../../../shared/date-sheet/open-date-sheet';
import { FieldComponent } from '../../../shared/form/field.component';
import { FieldCheck, FormPage } from '../../../shared/form/form-page';
import { isAwaitingPayment, LostOrderSearch } from '../../../shared/lost-order-search';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { DESIGNS, parseAmount, priceOf, productFor, suggestedAmounts, toDateText } from './gift-card';
import { RuleListComponent } from './rule-list.component';
import { RULES } from './rules';

/** A tap that ends in another field must land there before the amounts fold up. */
const DROPDOWN_CLOSE_DELAY_MS = 200;

/** A gift card for somebody: its picture, what it is worth, and whom it goes to. */
@Component({
  selector: 'app-gift-card',
  imports: [...PAGE_IMPORTS, FieldComponent, RuleListComponent, ZvCarouselComponent],
  templateUrl: './gift-card.page.html',
  styleUrl: './gift-card.page.css',
})
export class GiftCardPage extends FormPage {
  readonly giftCardImages = DESIGNS;
  imageString = DESIGNS[0];
  /** US dollars, as typed. */
  amount = '';
  showDropdown = false;
  recipientsName = '';
  fromName = '';
  /** Absent until something was typed. */
  messageArea?: string;
  email = '';
  confirmEmail = '';
  /** The present moment until a day was chosen. */
  day = new Date().toISOString();

  readonly lost = new LostOrderSearch(
    ({ orderId }) => this.sending.navigate(() => this.toPayment(orderId)),
    (order) => isAwaitingPayment(order) && this.costsAsMuch(order),
  );
  /** Of the card that was ordered: another amount may stand in the field by now. */
  private price: UsdAmount = 0;

  private readonly checkOutRest = inject(CheckOutRest);
  private readonly loadingCtrl = inject(LoadingController);

  get filteredAmounts(): number[] {
    return suggestedAmounts(this.amount);
  }

  get dayText(): string {
    return toDateText(this.day).replaceAll('-', '/');
  }

  get rules() {
    return RULES[this.clientInfo.lang as Language];
  }

  pictureOf(file: string): string {
    return `${AppConfig.serverUrl}image/giftCard/${this.clientInfo.lang}/${file}`;
  }

  onInputChange(field: HTMLInputElement): void {
    field.value = this.amount = parseAmount(field.value);
  }

  selectAmount(amount: number): void {
    this.amount = String(amount);
    this.showDropdown = false;
  }

  hideDropdown(): void {
    setTimeout(() => {
      this.showDropdown = false;
      // all below moves up, the field that is tapped next too
      setTimeout(() => document.querySelector('app-gift-card :focus')?.scrollIntoView({ block: 'nearest' }));
    }, DROPDOWN_CLOSE_DELAY_MS);
  }

  async openDateModal(): Promise<void> {
    this.day = (await openDateSheet(this.modalCtrl, 'Schedule Send Date', toDateText(this.day))) ?? this.day;
  }

  /** A field that was left says what is wrong with it. What was wrong with another one may be right by now. */
  verify(left: string): void {
    for (const field of [...this.errors.keys(), left]) {
      const wrong = this.checks().find(([name, isWrong]) => name === field && isWrong);
      if (wrong) this.errors.set(field, wrong[2]);
      else this.errors.delete(field);
    }
  }

  toBuy(): void {
    this.checkLogin(() => {
      if (!this.validate(this.checks())) return;
      this.price = priceOf(this.amount);
      const order = this.checkOutRest.createCouponOrder(this.request());
      // nothing goes out before it is known which orders there are: a lost one could not be told from them
      const request = this.lost.rememberExistingOrders().pipe(
        markErrorsUnsent(),
        concatMap(() => this.lost.trackRequest(order)),
      );
      this.sending.run(request, {
        isSuccess: (answer) => answer?.state === 0,
        onSuccess: ({ data }) => this.toPayment(data!),
        onRefused: ({ message }) => void this.toasts.show(`${(message || 'System Error').zvtranslate()}!`),
        onUnknownOutcome: () => of(() => this.lost.search()),
        loading: this.loadingCtrl,
      });
    });
  }

  toCoupon(): void {
    void this.navCtrl.navigateForward('/coupon');
  }

  toHelp(): void {
    openHelpPage('ask');
  }

  private checks(): FieldCheck[] {
    const { recipientsName, fromName, email, confirmEmail } = this;
    return [
      ['recipientsName', !recipientsName, 'Please enter the gift card entitles.'],
      ['fromName', !fromName, 'Please enter the gift card giver.'],
      ['sendToEmail', !email, 'Please enter recipient email address.'],
      ['sendToEmail', !CommonUtils.isEmail(email), 'Please enter a correct email address.'],
      ['confirmEmail', !confirmEmail, 'Please enter confirmemail address.'],
      ['confirmEmail', confirmEmail !== email, 'Email address does not match.'],
    ];
  }

  private request() {
    const { customerId, currencyId } = this.clientInfo;
    return {
      customerId,
      currencyId,
      ...productFor(this.amount),
      sendToUser: this.recipientsName,
      fromUser: this.fromName,
      sendToEmail: this.email,
      sendDate: this.day,
      cardContent: this.messageArea,
      imageName: this.imageString,
    };
  }

  /** Whether an order is worth what the card costs. The shop may round another way, and know a newer rate. */
  private costsAsMuch({ orderTotal }: OrderSummary): boolean {
    const price = MoneyUtils.getMoneyOfCurrencyNoSingle(this.clientInfo.currency, this.price);
    return Math.abs(orderTotal - price) < price / 100;
  }

  /** The card is ordered: the way back leads past this page. */
  private toPayment(orderId: Id): void {
    openPage(this.navCtrl, '/payment', { orderId, payType: 0, pageForm: CHECKOUT }, { replaceUrl: true });
  }
}

export const GiftCardPageModule: Routes = [{ path: '', component: GiftCardPage }];
