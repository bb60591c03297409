import { inject, Injectable } from '@angular/core';
import { LocalAmount } from '../../core/money/amount-types';
import { MoneyUtils } from '../../core/money/money-utils';
import { PaymentCenterInfo, PaymentType, PayMethod } from '../../core/records/payment';
import { Currency } from '../../core/records/session';
import { PaymentRest } from '../../core/rest/payment-rest';
import { ClientInfo } from '../../core/session/client-info';
import { PageType } from '../../core/tracking/codes';
import { reportLoadTime } from '../../core/tracking/report-load-time';
import { RecordLoader } from '../../shared/record-loader';
import { LoadReason } from '../../shared/stale-data-policy';
import type { RewardsChoice } from '../cart/coupon-cash/zv-cash-coupon.component';
import { AmountDue, amountDue, Credits } from './amounts/amount-due';
import { maxAmountIn, PaymentTerms } from './amounts/amount-to-pay';

const KORONAPAY_LANGUAGES = ['en', 'ru'];

const AMOUNT_DUE_MAX_AGE_MS = 60_000;

export const isPaypalShownAsCard = ({ id, isDefaultImg }: PayMethod): boolean =>
  Number(id) === PaymentType.PAYPALCREDIT && String(isDefaultImg) === '0';

/** The order to pay, its payment methods, the credits and the amount due. */
@Injectable()
export class PaymentDetails {
  orderId = '';
  /** Page that has opened the payment page: `CHECKOUT` or `PAYMENTCENTER`. */
  pageForm = '';
  /** One of `PaymentType`, or 0 if no method is selected. */
  payType = 0;
  readonly credits: Credits = { isUseCash: true };
  /** Coupon and use of the cash balance, as chosen at the checkout. */
  checkoutChoice: RewardsChoice = {};
  due?: AmountDue;
  /** Currency for PayPal if it doesn't support the order's currency. */
  selectCurr: Currency = ClientInfo.instance.defaultCurrency;

  couponLoader?: { loading: boolean };

  private readonly rest = inject(PaymentRest);
  private readonly session = ClientInfo.instance;
  private loadStartedAt = 0;
  /** After a pull-to-refresh, errors of the payment methods are shown as toasts, too. */
  private isPullToRefresh = false;
  /** Time of the last response with the amount due. */
  private loadedAt = 0;
  private methodsLoadedFor?: string;

  readonly order = new RecordLoader(
    () => this.fetchInfo(),
    (info) => this.onInfoLoaded(info),
  );
  /** Exchange rate of `selectCurr` for this order. */
  readonly paypalRate = new RecordLoader(
    () => this.rest.getCheckOrderCurr(this.selectCurr.id, this.orderId),
    (currency) => void (this.selectCurr = currency),
  );
  readonly methods = new RecordLoader(
    () => {
      const { usd, local } = this.due!;
      this.methodsLoadedFor = this.dueKey;
      return this.rest.getAllPayMethod(this.session.customerId, this.currency.id, this.orderId, local, usd);
    },
    (list) => this.onMethodsLoaded(list),
  );

  /** The loaded order. Stays when a reload fails, so that the form keeps what the customer has typed. */
  info!: PaymentCenterInfo;

  get currency(): Currency {
    return this.info.appCurrency;
  }

  /**
   * Whether nothing is due any more, even before the credits are deducted: the order is paid or cancelled. If it costs nothing,
   * for example because of a coupon, the customer still has to confirm the payment.
   */
  get isPaid(): boolean {
    const { needToPayAmount, orderAmount } = this.info;
    return !needToPayAmount && !!orderAmount.orderTotalAmount;
  }

  get isCoveredByCredits(): boolean {
    return this.due?.usd === 0;
  }

  /** Whether everything is loaded and no pending request can change the amount. */
  get isReady(): boolean {
    const { order, methods } = this;
    if (this.couponLoader?.loading) return false;
    const isComplete = this.isCoveredByCredits || (!!methods.value && !methods.loading && !methods.error);
    return !!order.value && !order.loading && !order.error && isComplete;
  }

  /** Whether the amount due must be loaded again before a payment: a part may have been paid elsewhere. */
  get isStale(): boolean {
    return Date.now() - this.loadedAt > AMOUNT_DUE_MAX_AGE_MS;
  }

  get payMethods(): PayMethod[] {
    return this.methods.value ?? [];
  }

  /** Loads the order without showing it. */
  fetchInfo() {
    const { customerId, currencyId } = this.session;
    return this.rest.center(customerId, currencyId, this.orderId, this.selectCurr.id);
  }

  /** Loads the order, then the payment methods for its amount due. `reason` decides whether the old data stays meanwhile. */
  load(reason: LoadReason): void {
    this.isPullToRefresh = reason === 'pull-to-refresh';
    this.loadStartedAt = Date.now();
    this.order.load(reason);
  }

  /** Returns whether `info`, a new response, still has the shown amount due. If not, shows `info` instead. */
  confirmAmount(info: PaymentCenterInfo): boolean {
    const isUnchanged =
      info.needToPayAmount === this.info.needToPayAmount && amountDue(info, this.credits).local === this.due?.local;
    if (isUnchanged) this.loadedAt = Date.now();
    else this.setInfo(info);
    return isUnchanged;
  }

  /** Shows a response of `fetchInfo()`, and reloads the payment methods. Cancels a pending load. */
  setInfo(info: PaymentCenterInfo): void {
    this.order.cancel();
    this.order.error = undefined;
    this.order.value = info;
    this.onInfoLoaded(info);
  }

  setCredits(credits: Partial<Credits>): void {
    Object.assign(this.credits, credits);
    if (this.info) this.updateDue();
  }

  selectMethod(id: PayMethod['id']): void {
    this.payType = Number(id);
  }

  selectPaypalCurrency(currency: Currency): void {
    this.selectCurr = currency;
    this.paypalRate.load('first-load');
  }

  /** Id of the shop's own card method, for cards that PayPal doesn't accept. `payMethods` may not contain it. */
  get shopCardMethod(): number | undefined {
    return this.payMethods.find(isPaypalShownAsCard)?.clickPayId || undefined;
  }

  /**
   * Returns the amount due, the maximum, and whether parts can be paid, for a method that charges in the order's currency.
   * @param limits maximum amounts by currency, such as "{USD:5000,EUR:4600}"
   */
  termsFor(limits: string | null | undefined): PaymentTerms {
    const { currency, due, info } = this;
    const { local = 0, usd = 0 } = due ?? {};
    return {
      currency,
      due: local,
      dueUsd: usd,
      max: maxAmountIn(currency, limits),
      allowsPartPayment: !!info.isPartPayment,
    };
  }

  get isPayPalNoSupportCurr(): boolean {
    return !!this.info.payPalNoSupportCurr?.includes(this.currency.code);
  }

  /** Amounts in `selectCurr` if PayPal doesn't support the order's currency. */
  get paypalTerms(): PaymentTerms {
    const terms = this.termsFor(this.info.paypalMaxAmountJsonString);
    if (!this.isPayPalNoSupportCurr) return terms;
    const { selectCurr: currency, info } = this;
    const max = maxAmountIn(currency, info.paypalMaxAmountJsonString);
    return { ...terms, currency, due: this.inCurrency(currency, terms.dueUsd), max };
  }

  inCurrency(currency: Currency, usd: number): LocalAmount {
    return MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(currency, usd);
  }

  /**
   * Returns the coupon and the whole cash balance in `currency`, as payment requests send them. Unused credits are 0 or
   * empty.
   */
  creditsIn(currency: Currency): { couponCode: string; coupon: LocalAmount; cash: LocalAmount } {
    const { coupon, isUseCash } = this.credits;
    const balance = Math.max(0, this.info.cashAccount?.balance ?? 0);
    return {
      couponCode: coupon?.couponCode ?? '',
      coupon: this.inCurrency(currency, coupon?.couponValueUsd ?? 0),
      cash: isUseCash ? this.inCurrency(currency, balance) : 0,
    };
  }

  /** Updates the amount due and the payment methods. Drops the chosen coupon if the order already has a coupon. */
  private onInfoLoaded(info: PaymentCenterInfo): void {
    this.loadedAt = Date.now();
    if (!info.orderNotBondCoupon) this.credits.coupon = undefined;
    // applies until the coupon selector appears and reports its own state
    this.couponLoader ??= { loading: !!info.orderNotBondCoupon };
    this.info = info;
    this.updateDue(this.isPullToRefresh ? 'pull-to-refresh' : 'refresh');
  }

  private get dueKey(): string {
    return `${this.due!.usd} ${this.currency.code}`;
  }

  /**
   * Calculates the amount due, and loads the payment methods for it. If nothing is due, removes the methods.
   * @param reason set if the order was just loaded. Then the methods are loaded even for an unchanged amount.
   */
  private updateDue(reason?: LoadReason): void {
    this.due = amountDue(this.info, this.credits);
    if (this.isCoveredByCredits) {
      this.methods.clear();
      return this.reportPageLoad();
    }
    if (this.methodsLoadedFor !== this.dueKey) this.methods.load('invalidated');
    else if (reason || this.methods.error || !this.methods.value) this.methods.load(reason ?? 'refresh');
  }

  /** Shows the payment methods that the app supports, and selects one if necessary. */
  private onMethodsLoaded(list: PayMethod[]): void {
    const { lang } = this.session;
    const isOffered = ({ id }: PayMethod) =>
      Number(id) !== PaymentType.FHT && (Number(id) !== PaymentType.KORONAPAY || KORONAPAY_LANGUAGES.includes(lang));
    const methods = list.filter(isOffered);
    this.methods.value = methods;
    const isAvailable = this.payType === this.shopCardMethod || methods.some(({ id }) => Number(id) === this.payType);
    if (!isAvailable) this.payType = Number(methods[0]?.id ?? 0);
    this.reportPageLoad();
  }

  private reportPageLoad(): void {
    if (this.loadStartedAt) reportLoadTime(PageType.PaymentPage, Date.now() - this.loadStartedAt);
    this.loadStartedAt = 0;
  }
}
