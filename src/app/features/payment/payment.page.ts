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
import { MoneyLinesComponent } from '../../shared/money-lines/money-lines.component';
import { PAGE_IMPORTS } from '../../shared/page-imports';
import { PriceComponent } from '../../shared/price/price.component';
import { SignInPromptComponent } from '../../shared/sign-in-prompt/sign-in-prompt.component';
import { RewardsChoice, ZvCashCouponPage } from '../cart/coupon-cash/zv-cash-coupon.component';
import { paymentLines } from './amounts/payment-lines';
import { CreditPage } from './cards/credit.component';
import { PacyPage } from './cards/pacy.component';
import { PcardPage } from './cards/pcard.component';
import { PaymentDetails } from './payment-details.service';
import { PaymentFlow } from './payment-flow.service';
import { PaypalPage } from './paypal/paypal.component';
import { PaypalCreditPage } from './paypal/paypal-credit.component';
import { PayClockComponent } from './shared/pay-clock.component';
import { PayMethodsComponent } from './shared/pay-methods.component';
import { PaymentOutcome } from './shared/pending-payments.service';
import { PostalCodeNoticeComponent } from './shared/postal-code-notice.component';
import { BankTransferPage } from './transfer/bank-transfer.component';
import { CheckPage } from './transfer/check.component';

/**
 * Returns the outcome of a payment with credits only. Undocumented states are "unsaid": the amount due will show the result.
 */
export function outcomeOf(response: unknown): PaymentOutcome {
  const { state } = (response ?? {}) as Partial<ApiResult>;
  if (state === ResponseState.OrderPaid) return 'paid';
  // 0 is a success for many endpoints, even on servers where it is an error for others
  if (isRefusal(state)) return state === 0 ? 'unsaid' : 'refused';
  return state === 0 || state === ResponseState.Success ? 'paid' : 'unsaid';
}

/** Opened by the checkout, or later from the list of orders. */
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
    MoneyLinesComponent,
    NgTemplateOutlet,
    PacyPage,
    PayClockComponent,
    PayMethodsComponent,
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
  @ViewChild(ZvCashCouponPage) set couponSelector(selector: ZvCashCouponPage | undefined) {
    this.details.couponLoader = selector?.options;
  }

  readonly details = inject(PaymentDetails);
  readonly flow = inject(PaymentFlow);
  readonly paymentType = PaymentType;
  readonly paymentLines = paymentLines;
  readonly noMethodsText = 'Payment options are unavailable. Please contact customer service for payment processing.';

  private readonly rest = inject(PaymentRest);
  private readonly sessionWatcher = inject(SessionWatcher);

  constructor() {
    super();
    const { snapshot } = inject(ActivatedRoute);
    const { orderId = '', payType, pageForm = '', rewards: rewardsKey } = snapshot.queryParams;
    // paths such as `payment/paypal` preselect a method
    Object.assign(this.details, { orderId, pageForm, payType: Number(snapshot.data['payType'] ?? payType ?? 0) });
    const rewards = inject(PageArguments).find<RewardsChoice>(rewardsKey) ?? {};
    this.details.checkoutChoice = rewards;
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

  /**
   * Whether to show a sign-in prompt instead of the order. Not after an expired session: then the form stays below the
   * sign-in sheet, with what the customer has typed.
   */
  get isVisitor(): boolean {
    return !this.clientInfo.isLogin() && !this.sessionWatcher.isChanging;
  }

  get isNewOrder(): boolean {
    return this.details.pageForm === CHECKOUT;
  }

  /** Whether to show that the order failed to load. False if a payment with unknown outcome can be shown instead. */
  get isFailed(): boolean {
    return !!this.details.order.error && !(this.flow.isOutcomeUnknown && this.details.due);
  }

  /** Cash balance in the customer's currency. */
  get balance(): number {
    return this.details.inCurrency(this.clientInfo.currency, this.details.info.cashAccount?.balance ?? 0);
  }

  /** Amount due in yuan, which a Chinese bank charges for orders to Russia. */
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

  /** Uses the selected coupon, or no coupon if it was deselected. An order takes only one coupon. */
  selectCoupon({ data: [coupon] }: CouponSelection): void {
    this.details.setCredits({ coupon });
  }

  /** Pays the order with coupon and cash balance only, and shows the outcome. */
  async toPaymentCompletePage(): Promise<void> {
    const { orderId, credits, info } = this.details;
    if (!(await this.flow.tryStart({ method: PaymentType.CASHCOUPON, isWhole: true }))) return;
    const isUseCash = credits.isUseCash && (info.cashAccount?.balance ?? 0) > 0;
    const { customerId } = this.clientInfo;
    const payment = this.rest.doCashAndCoupon(customerId, orderId, credits.coupon?.couponCode ?? '', isUseCash);
    this.flow.sendPayment(payment.pipe(map(outcomeOf)));
  }

  toOrderDetail(): void {
    openPage(this.navCtrl, '/order-detail', { orderId: this.details.orderId }, { replaceUrl: true });
  }
}

const routeFor = (path: string, payType?: PaymentType) => ({ path, component: PaymentPage, data: { payType } });

/** Routes of the page. */
export const PaymentPageModule: Routes = [
  routeFor(''),
  routeFor('paypal', PaymentType.PAYPAL),
  routeFor('paypal-credit', PaymentType.PAYPALCREDIT),
  routeFor('credit', PaymentType.PINGPON),
  routeFor('pcard', PaymentType.PCart),
  routeFor('pacy', PaymentType.Pacy),
  routeFor('bank-transfer', PaymentType.BANKTRANSFER),
  routeFor('check', PaymentType.CHECK),
  routeFor('max-amount-tip'),
  routeFor('part-payment'),
  routeFor('pp-nosupport-curr'),
  {
    path: 'payment-complete',
    loadChildren: () => import('./payment-complete/payment-complete.page').then((m) => m.PaymentCompletePageModule),
  },
];
