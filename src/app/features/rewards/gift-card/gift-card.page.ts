import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { of } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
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
import { withBaseline } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RuleListComponent } from '../shared/rule-list.component';
import { DESIGNS, parseAmount, priceOf, productFor, suggestedAmounts, toDateText } from './gift-card';
import { RULES } from './rules';

/** Without this delay, the fields below would move before a tap on one of them ends. */
const DROPDOWN_CLOSE_DELAY_MS = 200;

/** Page to order a gift card. */
@Component({
  selector: 'app-gift-card',
  imports: [...PAGE_IMPORTS, FieldComponent, RuleListComponent, ZvCarouselComponent],
  templateUrl: './gift-card.page.html',
  styleUrl: './gift-card.page.css',
})
export class GiftCardPage extends FormPage {
  readonly giftCardImages = DESIGNS;
  imageString = DESIGNS[0];
  /** In US dollars. */
  amount = '';
  showDropdown = false;
  recipientsName = '';
  fromName = '';
  messageArea?: string;
  email = '';
  confirmEmail = '';
  /** Date on which the card is sent. */
  day = new Date().toISOString();

  readonly lostOrderSearch = new LostOrderSearch(
    ({ orderId }) => this.sending.navigate(() => this.toPayment(orderId)),
    (order) => isAwaitingPayment(order) && this.hasOrderedPrice(order),
  );
  /** Price of the ordered card. The amount in the field may have changed since. */
  private orderedPrice: UsdAmount = 0;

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

  pictureUrl(file: string): string {
    return `${AppConfig.serverUrl}image/giftCard/${this.clientInfo.lang}/${file}`;
  }

  /**
   * Keeps only a valid amount in the field. Cents stay until it is left: without their point, 25.00 would become 2500. A text
   * that a Japanese keyboard is composing stays, too: if it were changed, the keyboard would insert it twice.
   */
  onInputChange(field: HTMLInputElement, event?: Event): void {
    const typed = field.value.normalize('NFKC');
    const cents = /[.,]\d{0,2}$/.exec(typed)?.[0] ?? '';
    this.amount = parseAmount(typed);
    if (!(event as InputEvent | undefined)?.isComposing) field.value = this.amount && this.amount + cents;
  }

  selectAmount(amount: number): void {
    this.amount = String(amount);
    this.showDropdown = false;
  }

  /** Hides the amounts to choose from, after a short delay, and keeps the focused field on the screen. */
  hideDropdown(): void {
    setTimeout(() => {
      this.showDropdown = false;
      // the fields below have moved up
      setTimeout(() => document.querySelector('app-gift-card :focus')?.scrollIntoView({ block: 'nearest' }));
    }, DROPDOWN_CLOSE_DELAY_MS);
  }

  /** Lets the customer choose the day on which the card is sent. */
  async openDateModal(): Promise<void> {
    this.day = (await openDateSheet(this.modalCtrl, 'Schedule Send Date', toDateText(this.day))) ?? this.day;
  }

  /** Checks the field that has lost the focus, and again all fields that have an error. Updates their messages. */
  verify(leftField: string): void {
    for (const field of [...this.errors.keys(), leftField]) {
      const failedCheck = this.fieldChecks().find(([name, isWrong]) => name === field && isWrong);
      if (failedCheck) this.errors.set(field, failedCheck[2]);
      else this.errors.delete(field);
    }
  }

  /** Lets visitors sign in first. Then orders the gift card and opens its payment, or shows what is wrong in the form. */
  toBuy(): void {
    this.checkLogin(() => {
      if (!this.validate(this.fieldChecks())) return;
      this.orderedPrice = priceOf(this.amount);
      const order = this.lostOrderSearch.trackRequest(this.checkOutRest.createCouponOrder(this.orderRequestBody()));
      // also sends the order if the existing ones can't be loaded, but not after an expired sign-in
      const { request } = withBaseline(this.lostOrderSearch.rememberExistingOrders(), order, () => undefined);
      this.sending.run(request, {
        isSuccess: (response) => response?.state === 0,
        onSuccess: ({ data: orderId }) => this.toPayment(orderId!),
        onRefused: ({ message }) => void this.toasts.show(`${(message || 'System Error').zvtranslate()}!`),
        onUnknownOutcome: () => of(() => this.lostOrderSearch.search()),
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

  /** Returns each possible error of the form: the field, whether it has the error, and the message. */
  private fieldChecks(): FieldCheck[] {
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

  private orderRequestBody() {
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

  /** Whether an order costs about as much as the card. The server may round differently and use a newer exchange rate. */
  private hasOrderedPrice({ orderTotal }: OrderSummary): boolean {
    const orderedPrice = MoneyUtils.getMoneyOfCurrencyNoSingle(this.clientInfo.currency, this.orderedPrice);
    return Math.abs(orderTotal - orderedPrice) < orderedPrice / 100;
  }

  /** Opens the payment in place of this page, so that "Back" doesn't return to an order that was already placed. */
  private toPayment(orderId: Id): void {
    openPage(this.navCtrl, '/payment', { orderId, payType: 0, pageForm: CHECKOUT }, { replaceUrl: true });
  }
}

/** Routes of the page. */
export const GiftCardPageModule: Routes = [{ path: '', component: GiftCardPage }];
