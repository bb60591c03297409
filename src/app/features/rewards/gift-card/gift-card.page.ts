import { Component, inject } from '@angular/core';
import { Routes } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { map, Observable, tap } from 'rxjs';
import { AppConfig } from '../../../core/app-config';
import { Language } from '../../../core/languages';
import { OrderStatus } from '../../../core/records/order-status';
import { CHECKOUT } from '../../../core/records/payment';
import { CheckOutRest } from '../../../core/rest/check-out-rest';
import { OrderRest } from '../../../core/rest/order-rest';
import { Id } from '../../../core/rest/session-values';
import { BrowserOpener } from '../../../core/util/browser-opener';
import { CommonUtils } from '../../../core/util/common-utils';
import { openPage } from '../../../core/util/open-page';
import { ZvCarouselComponent } from '../../../shared/carousel/carousel.component';
import { compared, whenDone } from '../../../shared/change';
import { chooseDay } from '../../../shared/date-sheet/choose-day';
import { FieldComponent } from '../../../shared/form/field.component';
import { Check, FormPage } from '../../../shared/form/form-page';
import { PAGE } from '../../../shared/page';
import { amountIn, amountsLike, dayText, DESIGNS, productFor } from './gift-card';
import { RuleListComponent } from './rule-list.component';
import { RULES } from './rules';

/** A tap that ends in another field must land there before the amounts fold up. */
const TAP = 200;

/** A gift card for somebody: its picture, what it is worth, and whom it goes to. */
@Component({
  selector: 'app-gift-card',
  imports: [...PAGE, FieldComponent, RuleListComponent, ZvCarouselComponent],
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

  private readonly checkOutRest = inject(CheckOutRest);
  private readonly orderRest = inject(OrderRest);
  private readonly loadingCtrl = inject(LoadingController);

  get filteredAmounts(): number[] {
    return amountsLike(this.amount);
  }

  get dayText(): string {
    return dayText(this.day);
  }

  get rules() {
    return RULES[this.clientInfo.lang as Language];
  }

  pictureOf(file: string): string {
    return `${AppConfig.serverUrl}image/giftCard/${this.clientInfo.lang}/${file}`;
  }

  onInputChange(field: HTMLInputElement): void {
    field.value = this.amount = amountIn(field.value);
  }

  selectAmount(amount: number): void {
    this.amount = String(amount);
    this.showDropdown = false;
  }

  hideDropdown(): void {
    setTimeout(() => (this.showDropdown = false), TAP);
  }

  async openDateModal(): Promise<void> {
    this.day = (await chooseDay(this.modalCtrl, 'Schedule Send Date', this.day.slice(0, 10))) ?? this.day;
  }

  /** A field that was left says what is wrong with it. */
  verify(field: string): void {
    const wrong = this.checks().find(([name, isWrong]) => name === field && isWrong);
    if (wrong) this.mistakes.set(field, wrong[2]);
    else this.mistakes.delete(field);
  }

  toBuy(): void {
    this.checkLogin(() => {
      if (!this.passes(this.checks())) return;
      let newest: Id | null;
      const { request, isDone } = compared(
        this.newestOrder().pipe(tap((id) => (newest = id))),
        this.checkOutRest.createCouponOrder(this.request()),
        (now, before) => now !== before,
      );
      this.sending.run(request, {
        isDone: (answer) => answer?.state === 0,
        done: ({ data }) => this.toPayment(data!),
        refused: ({ message }) => void this.toasts.show(`${(message || 'System Error').zvtranslate()}!`),
        unclear: () => whenDone(isDone, () => this.toPayment(newest!)),
        cover: this.loadingCtrl,
      });
    });
  }

  toCoupon(): void {
    void this.navCtrl.navigateForward('/coupon');
  }

  toHelp(): void {
    BrowserOpener.open(`${CommonUtils.getSiteWeb()}/HelpCenter/HelpAsk`);
  }

  private checks(): Check[] {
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

  /** Null when the customer has never ordered anything. */
  private newestOrder(): Observable<Id | null> {
    const { customerId, currencyId } = this.clientInfo;
    return this.orderRest
      .getAllOrder(customerId, OrderStatus.All, 1, currencyId)
      .pipe(map((answer) => answer.orderBeanList?.[0]?.orderId ?? null));
  }

  /** The card is ordered: the way back leads past this page. */
  private toPayment(orderId: Id): void {
    openPage(this.navCtrl, '/payment', { orderId, payType: 0, pageForm: CHECKOUT }, { replaceUrl: true });
  }
}

export const GiftCardPageModule: Routes = [{ path: '', component: GiftCardPage }];
