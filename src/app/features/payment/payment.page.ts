import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, OnDestroy, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { map } from 'rxjs';
import { HandOver } from '../../core/hand-over';
import { moneyText } from '../../core/money/money-text';
import { round } from '../../core/money/round';
import { CouponSelection } from '../../core/records/coupon';
import { CHECKOUT, PaymentType } from '../../core/records/payment';
import { ApiResult, isRefusal, ResponseState } from '../../core/response-state';
import { PaymentRest } from '../../core/rest/payment-rest';
import { Asker } from '../../core/session/asker.service';
import { openPage } from '../../core/util/open-page';
import { BasePage } from '../../shared/base/base-page';
import { SayDirective } from '../../shared/directives/say.directive';
import { FinalDirective } from '../../shared/final.directive';
import { PAGE } from '../../shared/page';
import { PriceComponent } from '../../shared/price/price.component';
import { SignInFirstComponent } from '../../shared/sign-in-first/sign-in-first.component';
import { RewardsChoice, ZvCashCouponPage } from '../cart/coupon-cash/zv-cash-coupon.component';
import { CreditPage } from './cards/credit.component';
import { PacyPage } from './cards/pacy.component';
import { PcardPage } from './cards/pcard.component';
import { PaymentDesk } from './payment-desk.service';
import { PaymentRun } from './payment-run.service';
import { PaypalPage } from './paypal/paypal.component';
import { PaypalCreditPage } from './paypal/paypal-credit.component';
import { PayClockComponent } from './pieces/pay-clock.component';
import { PayMethodsComponent } from './pieces/pay-methods.component';
import { Word } from './pieces/payment-notes.service';
import { PaymentSummaryComponent } from './pieces/payment-summary.component';
import { PostalCodeNoticeComponent } from './pieces/postal-code-notice.component';
import { BankTransferPage } from './transfer/bank-transfer.component';
import { CheckPage } from './transfer/check.component';

/** No word is agreed for this payment, so only a clear one counts. */
function wordOf(answer: unknown): Word {
  const { state } = (answer ?? {}) as Partial<ApiResult>;
  if (state === ResponseState.OrderPaid) return 'paid';
  if (isRefusal(state)) return 'refused';
  return state === 0 || state === ResponseState.Success ? 'paid' : 'unsaid';
}

/** Where an order is paid: right after it was placed, or whenever the customer comes back to it. */
@Component({
  selector: 'app-payment',
  imports: [
    ...PAGE,
    BankTransferPage,
    CheckPage,
    CreditPage,
    FinalDirective,
    IonRefresher,
    IonRefresherContent,
    NgTemplateOutlet,
    PacyPage,
    PayClockComponent,
    PayMethodsComponent,
    PaymentSummaryComponent,
    PaypalCreditPage,
    PaypalPage,
    PcardPage,
    PostalCodeNoticeComponent,
    PriceComponent,
    SayDirective,
    SignInFirstComponent,
    ZvCashCouponPage,
  ],
  providers: [PaymentDesk, PaymentRun],
  templateUrl: './payment.page.html',
  styleUrl: './payment.page.css',
})
export class PaymentPage extends BasePage implements OnDestroy {
  @ViewChild(ZvCashCouponPage) set coupons(selector: ZvCashCouponPage | undefined) {
    this.desk.coupons = selector?.options;
  }

  readonly desk = inject(PaymentDesk);
  readonly run = inject(PaymentRun);
  readonly paymentType = PaymentType;
  readonly noMethods = 'Payment options are unavailable. Please contact customer service for payment processing.';

  private readonly rest = inject(PaymentRest);
  private readonly asker = inject(Asker);

  constructor() {
    super();
    const { snapshot } = inject(ActivatedRoute);
    const { orderId = '', payType, pageForm = '', rewards: chosen } = snapshot.queryParams;
    // an address may name the method itself
    Object.assign(this.desk, { orderId, pageForm, payType: Number(snapshot.data['payType'] ?? payType ?? 0) });
    // what the customer kept at the checkout is hers here as well
    const rewards = inject(HandOver).take<RewardsChoice>(chosen) ?? {};
    this.desk.rewards = rewards;
    this.desk.extras.isUseCash = rewards.isUseCash ?? true;
    if (this.isNewOrder) this.analytics.setScreenName('Order Complete');
    this.followAsker(() => this.run.load('somebody else'));
  }

  ionViewWillEnter(): void {
    this.run.enter();
  }

  ionViewDidLeave(): void {
    this.run.leave();
  }

  /** Whoever has to sign in again finds what she typed: until then it stays below the sheet for it. */
  get isVisitor(): boolean {
    return !this.clientInfo.isLogin() && !this.asker.isSettling;
  }

  /** The customer comes from the checkout. */
  get isNewOrder(): boolean {
    return this.desk.pageForm === CHECKOUT;
  }

  /** While a payment is unclear, that comes first, once there is something to show. */
  get isFailed(): boolean {
    return !!this.desk.center.failure && !(this.run.isUnclear && this.desk.due);
  }

  /** In the currency of the customer, as the coupons beside it are. */
  get balance(): number {
    return this.desk.inCurrency(this.clientInfo.currency, this.desk.info.cashAccount?.balance ?? 0);
  }

  /** What a Chinese bank charges for it. */
  get cnyAmount(): string | undefined {
    const { isRuShipping, bankCNYCurrency, cnyRate } = this.desk.info;
    if (!isRuShipping || !bankCNYCurrency || !cnyRate) return undefined;
    return `￥${round(this.desk.inCurrency(bankCNYCurrency, this.desk.due!.usd) / cnyRate, 2)}`;
  }

  get usdAmount(): string | undefined {
    const { info, currency, due } = this.desk;
    return info.isUsShipping && currency.code !== 'USD'
      ? moneyText(due!.usd, false, false, this.clientInfo.defaultCurrency)
      : undefined;
  }

  get dueText(): string {
    return moneyText(this.desk.due!.local, false, false, this.desk.currency);
  }

  reload(refresher: HTMLIonRefresherElement): void {
    this.run.load('pulled');
    void refresher.complete();
  }

  /** An order takes a single coupon. */
  selectCoupon({ data: [coupon] }: CouponSelection): void {
    this.desk.useExtras({ coupon });
  }

  /** Coupon and cash balance pay for everything. */
  async toPaymentCompletePage(): Promise<void> {
    const { orderId, extras, info } = this.desk;
    if (!(await this.run.begin({ method: PaymentType.CASHCOUPON, isWhole: true }))) return;
    const isUseCash = extras.isUseCash && (info.cashAccount?.balance ?? 0) > 0;
    const { customerId } = this.clientInfo;
    const payment = this.rest.doCashAndCoupon(customerId, orderId, extras.coupon?.couponCode ?? '', isUseCash);
    this.run.await(payment.pipe(map(wordOf)));
  }

  toOrderDetail(): void {
    openPage(this.navCtrl, '/order-detail', { orderId: this.desk.orderId }, { replaceUrl: true });
  }
}

/** Opens the page with this method chosen. */
const withMethod = (path: string, payType?: PaymentType) => ({ path, component: PaymentPage, data: { payType } });

export const PaymentPageModule: Routes = [
  withMethod(''),
  withMethod('paypal', PaymentType.PAYPAL),
  withMethod('paypal-credit', PaymentType.PAYPALCREDIT),
  withMethod('credit', PaymentType.PINGPON),
  withMethod('pcard', PaymentType.PCart),
  withMethod('pacy', PaymentType.Pacy),
  withMethod('bank-transfer', PaymentType.BANKTRANSFER),
  withMethod('check', PaymentType.CHECK),
  withMethod('max-amount-tip'),
  withMethod('part-payment'),
  withMethod('pp-nosupport-curr'),
  {
    path: 'payment-complete',
    loadChildren: () => import('./payment-complete/payment-complete.page').then((m) => m.PaymentCompletePageModule),
  },
];
