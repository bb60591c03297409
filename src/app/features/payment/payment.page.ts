import { NgTemplateOutlet } from '@angular/common';
import { Component, inject, OnDestroy, ViewChild } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { map } from 'rxjs';
import { formatMoney } from '../../core/money/format-money';
import { round } from '../../core/money/round';
import { PageArguments } from '../../core/page-arguments';
import { CouponSelection } from '../../core/records/coupon';
import { CHECKOUT, PaymentType } from '../../core/records/payment';
import { ApiResult, isRefusal, ResponseState } from '../../core/response-state';
import { PaymentRest } from '../../core/rest/payment-rest';
import { SessionWatcher } from '../../core/session/session-watcher.service';
import { openPage } from '../../core/util/open-page';
import { BasePage } from '../../shared/base/base-page';
import { ConfirmRepeatedTapDirective } from '../../shared/confirm-repeated-tap.directive';
import { AnnounceDirective } from '../../shared/directives/announce.directive';
import { PAGE_IMPORTS } from '../../shared/page-imports';
import { PriceComponent } from '../../shared/price/price.component';
import { SignInPromptComponent } from '../../shared/sign-in-prompt/sign-in-prompt.component';
import { RewardsChoice, ZvCashCouponPage } from '../cart/coupon-cash/zv-cash-coupon.component';
import { CreditPage } from './cards/credit.component';
import { PacyPage } from './cards/pacy.component';
import { PcardPage } from './cards/pcard.component';
import { PaymentDetails } from './payment-details.service';
import { PaymentFlow } from './payment-flow.service';
import { PaypalPage } from './paypal/paypal.component';
import { PaypalCreditPage } from './paypal/paypal-credit.component';
import { PayClockComponent } from './shared/pay-clock.component';
import { PayMethodsComponent } from './shared/pay-methods.component';
import { PaymentSummaryComponent } from './shared/payment-summary.component';
import { PaymentOutcome } from './shared/pending-payments.service';
import { PostalCodeNoticeComponent } from './shared/postal-code-notice.component';
import { BankTransferPage } from './transfer/bank-transfer.component';
import { CheckPage } from './transfer/check.component';

/** No word is agreed for this payment, so only a clear one counts. */
function wordOf(answer: unknown): PaymentOutcome {
  const { state } = (answer ?? {}) as Partial<ApiResult>;
  if (state === ResponseState.OrderPaid) return 'paid';
  if (isRefusal(state)) return 'refused';
  return state === 0 || state === ResponseState.Success ? 'paid' : 'unsaid';
}

/** Where an order is paid: right after it was placed, or whenever the customer comes back to it. */
@Component({
  selector: 'app-payment',
  imports: [
    ...PAGE_IMPORTS,
    BankTransferPage,
    CheckPage,
    CreditPage,
    ConfirmRepeatedTapDirective,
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
    AnnounceDirective,
    SignInPromptComponent,
    ZvCashCouponPage,
  ],
  providers: [PaymentDetails, PaymentFlow],
  templateUrl: './payment.page.html',
  styleUrl: './payment.page.css',
})
export class PaymentPage extends BasePage implements OnDestroy {
  @ViewChild(ZvCashCouponPage) set coupons(selector: ZvCashCouponPage | undefined) {
    this.details.coupons = selector?.options;
  }

  readonly details = inject(PaymentDetails);
  readonly flow = inject(PaymentFlow);
  readonly paymentType = PaymentType;
  readonly noMethods = 'Payment options are unavailable. Please contact customer service for payment processing.';

  private readonly rest = inject(PaymentRest);
  private readonly asker = inject(SessionWatcher);

  constructor() {
    super();
    const { snapshot } = inject(ActivatedRoute);
    const { orderId = '', payType, pageForm = '', rewards: chosen } = snapshot.queryParams;
    // an address may name the method itself
    Object.assign(this.details, { orderId, pageForm, payType: Number(snapshot.data['payType'] ?? payType ?? 0) });
    // what the customer kept at the checkout is hers here as well
    const rewards = inject(PageArguments).find<RewardsChoice>(chosen) ?? {};
    this.details.rewards = rewards;
    this.details.credits.isUseCash = rewards.isUseCash ?? true;
    if (this.isNewOrder) this.analytics.setScreenName('Order Complete');
    this.onSessionChange(() => this.flow.load('session-changed'));
  }

  ionViewWillEnter(): void {
    this.flow.onPageEnter();
  }

  ionViewDidLeave(): void {
    this.flow.onPageLeave();
  }

  /** Whoever has to sign in again finds what she typed: until then it stays below the sheet for it. */
  get isVisitor(): boolean {
    return !this.clientInfo.isLogin() && !this.asker.isChanging;
  }

  /** The customer comes from the checkout. */
  get isNewOrder(): boolean {
    return this.details.pageForm === CHECKOUT;
  }

  /** While a payment is unclear, that comes first, once there is something to show. */
  get isFailed(): boolean {
    return !!this.details.center.error && !(this.flow.isOutcomeUnknown && this.details.due);
  }

  /** In the currency of the customer, as the coupons beside it are. */
  get balance(): number {
    return this.details.inCurrency(this.clientInfo.currency, this.details.info.cashAccount?.balance ?? 0);
  }

  /** What a Chinese bank charges for it. */
  get cnyAmount(): string | undefined {
    const { isRuShipping, bankCNYCurrency, cnyRate } = this.details.info;
    if (!isRuShipping || !bankCNYCurrency || !cnyRate) return undefined;
    return `￥${round(this.details.inCurrency(bankCNYCurrency, this.details.due!.usd) / cnyRate, 2)}`;
  }

  get usdAmount(): string | undefined {
    const { info, currency, due } = this.details;
    return info.isUsShipping && currency.code !== 'USD'
      ? formatMoney(due!.usd, false, false, this.clientInfo.defaultCurrency)
      : undefined;
  }

  get dueText(): string {
    return formatMoney(this.details.due!.local, false, false, this.details.currency);
  }

  reload(refresher: HTMLIonRefresherElement): void {
    this.flow.load('pull-to-refresh');
    void refresher.complete();
  }

  /** An order takes a single coupon. */
  selectCoupon({ data: [coupon] }: CouponSelection): void {
    this.details.setCredits({ coupon });
  }

  /** Coupon and cash balance pay for everything. */
  async toPaymentCompletePage(): Promise<void> {
    const { orderId, credits: extras, info } = this.details;
    if (!(await this.flow.tryStart({ method: PaymentType.CASHCOUPON, isWhole: true }))) return;
    const isUseCash = extras.isUseCash && (info.cashAccount?.balance ?? 0) > 0;
    const { customerId } = this.clientInfo;
    const payment = this.rest.doCashAndCoupon(customerId, orderId, extras.coupon?.couponCode ?? '', isUseCash);
    this.flow.awaitOutcome(payment.pipe(map(wordOf)));
  }

  toOrderDetail(): void {
    openPage(this.navCtrl, '/order-detail', { orderId: this.details.orderId }, { replaceUrl: true });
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
