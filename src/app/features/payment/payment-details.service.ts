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
import { maxAmountIn, PaymentTerms } from './amounts/portion';

/** Languages in whose countries there is KoronaPay. */
const KORONAPAY_LANGUAGES = ['en', 'ru'];

/** Milliseconds after which the shop is asked once more before anything is paid. */
const MAX_AMOUNT_AGE_MS = 60_000;

/** A card by way of PayPal that is shown as what it is. */
export const isPlainCard = ({ id, isDefaultImg }: PayMethod): boolean =>
  Number(id) === PaymentType.PAYPALCREDIT && String(isDefaultImg) === '0';

/** The order to pay: what the shop says of it, what pays along, what is due, and by which methods. */
@Injectable()
export class PaymentDetails {
  orderId = '';
  pageForm = '';
  /** The chosen method. */
  payType = 0;
  readonly credits: Credits = { isUseCash: true };
  /** What the customer said of coupon and cash, also when the page has to load anew. */
  rewards: RewardsChoice = {};
  /** Follows `extras` at once. */
  due?: AmountDue;
  /** Stands in where PayPal doesn't take the order's currency. */
  selectCurr: Currency = ClientInfo.instance.defaultCurrency;

  /** The coupons that the customer may choose from. */
  coupons?: { loading: boolean };

  private readonly rest = inject(PaymentRest);
  private readonly session = ClientInfo.instance;
  private startTime = 0;
  /** By the customer, who hears when parts of it fail. */
  private isPulled = false;
  /** When the shop last said what there is to pay. */
  private toldAt = 0;
  /** The amount that the methods were asked for. */
  private askedFor?: string;

  readonly center = new RecordLoader(
    () => this.fetchInfo(),
    (info) => this.arrived(info),
  );
  /** The chosen currency as it is worth for this order. */
  readonly rate = new RecordLoader(
    () => this.rest.getCheckOrderCurr(this.selectCurr.id, this.orderId),
    (currency) => void (this.selectCurr = currency),
  );
  readonly methods = new RecordLoader(
    () => {
      const { usd, local } = this.due!;
      this.askedFor = this.toPay;
      return this.rest.getAllPayMethod(this.session.customerId, this.currency.id, this.orderId, local, usd);
    },
    (list) => this.listed(list),
  );

  /** The last that came: what was typed beside it outlives a failure. */
  info!: PaymentCenterInfo;

  /** In it all amounts are shown and paid. */
  get currency(): Currency {
    return this.info.appCurrency;
  }

  /** Nothing is left to pay, before coupon and cash. */
  get isPaid(): boolean {
    return !this.info.needToPayAmount;
  }

  /** Coupon and cash pay for everything. */
  get isCoveredByCredits(): boolean {
    return this.due?.usd === 0;
  }

  /** What is on the screen belongs together, and nothing is on its way that could change the amount. */
  get isReady(): boolean {
    const { center, methods } = this;
    if (this.coupons?.loading) return false;
    const isComplete = this.isCoveredByCredits || (!!methods.value && !methods.loading && !methods.error);
    return !!center.value && !center.loading && !center.error && isComplete;
  }

  /** Some of it may have been paid elsewhere since, and the page may have been asked for again in vain. */
  get isStale(): boolean {
    return Date.now() - this.toldAt > MAX_AMOUNT_AGE_MS;
  }

  get payMethods(): PayMethod[] {
    return this.methods.value ?? [];
  }

  fetchInfo() {
    const { customerId, currencyId } = this.session;
    return this.rest.center(customerId, currencyId, this.orderId, this.selectCurr.id);
  }

  load(why: LoadReason): void {
    this.isPulled = why === 'pull-to-refresh';
    this.startTime = Date.now();
    this.center.load(why);
  }

  /** Whether there is as much to pay now as the customer has seen. If not, she sees it from now on. */
  confirmAmount(info: PaymentCenterInfo): boolean {
    const isAsSeen =
      info.needToPayAmount === this.info.needToPayAmount && amountDue(info, this.credits).local === this.due?.local;
    if (isAsSeen) this.toldAt = Date.now();
    else this.setInfo(info);
    return isAsSeen;
  }

  /** What the shop said when it was asked after a payment. */
  setInfo(info: PaymentCenterInfo): void {
    this.center.cancel();
    this.center.error = undefined;
    this.center.value = info;
    this.arrived(info);
  }

  setCredits(extras: Partial<Credits>): void {
    Object.assign(this.credits, extras);
    if (this.info) this.reckon();
  }

  selectMethod(id: PayMethod['id']): void {
    this.payType = Number(id);
  }

  setCurrency(currency: Currency): void {
    this.selectCurr = currency;
    this.rate.load('replace');
  }

  /** The shop's own method for cards that PayPal doesn't take. It need not be on the list. */
  get shopCardMethod(): number | undefined {
    return this.payMethods.find(isPlainCard)?.clickPayId || undefined;
  }

  /** What a method takes that pays in the order's currency. */
  termsFor(limits: string | null | undefined): PaymentTerms {
    const { currency, due, info } = this;
    const { local = 0, usd = 0 } = due ?? {};
    return {
      currency,
      due: local,
      dueUsd: usd,
      max: maxAmountIn(currency, limits),
      isPartPayment: !!info.isPartPayment,
    };
  }

  get isPayPalNoSupportCurr(): boolean {
    return !!this.info.payPalNoSupportCurr?.includes(this.currency.code);
  }

  get paypalTerms(): PaymentTerms {
    const terms = this.termsFor(this.info.paypalMaxAmountJsonString);
    if (!this.isPayPalNoSupportCurr) return terms;
    const { selectCurr: currency, info } = this;
    const most = maxAmountIn(currency, info.paypalMaxAmountJsonString);
    return { ...terms, currency, due: this.inCurrency(currency, terms.dueUsd), max: most };
  }

  inCurrency(currency: Currency, usd: number): LocalAmount {
    return MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(currency, usd);
  }

  /** Coupon and cash balance as the shop wants to hear of them beside a payment. */
  creditsIn(currency: Currency): { couponCode: string; coupon: LocalAmount; cash: LocalAmount } {
    const { coupon, isUseCash } = this.credits;
    const balance = Math.max(0, this.info.cashAccount?.balance ?? 0);
    return {
      couponCode: coupon?.couponCode ?? '',
      coupon: this.inCurrency(currency, coupon?.couponValueUsd ?? 0),
      cash: isUseCash ? this.inCurrency(currency, balance) : 0,
    };
  }

  private arrived(info: PaymentCenterInfo): void {
    this.toldAt = Date.now();
    if (!info.orderNotBondCoupon) this.credits.coupon = undefined;
    // the page is about to ask for them
    this.coupons ??= { loading: !!info.orderNotBondCoupon };
    this.info = info;
    this.reckon(this.isPulled ? 'pull-to-refresh' : 'refresh');
  }

  private get toPay(): string {
    return `${this.due!.usd} ${this.currency.code}`;
  }

  /** @param why the shop has just spoken of the order: there may be other methods */
  private reckon(why?: LoadReason): void {
    this.due = amountDue(this.info, this.credits);
    if (this.isCoveredByCredits) {
      this.methods.clear();
      return this.report();
    }
    if (this.askedFor !== this.toPay) this.methods.load('invalidated');
    else if (why || this.methods.error || !this.methods.value) this.methods.load(why ?? 'refresh');
  }

  private listed(list: PayMethod[]): void {
    const { lang } = this.session;
    const isOffered = ({ id }: PayMethod) =>
      Number(id) !== PaymentType.FHT && (Number(id) !== PaymentType.KORONAPAY || KORONAPAY_LANGUAGES.includes(lang));
    const methods = list.filter(isOffered);
    this.methods.value = methods;
    const isKnown = this.payType === this.shopCardMethod || methods.some(({ id }) => Number(id) === this.payType);
    if (!isKnown) this.payType = Number(methods[0]?.id ?? 0);
    this.report();
  }

  private report(): void {
    if (this.startTime) reportLoadTime(PageType.PaymentPage, Date.now() - this.startTime);
    this.startTime = 0;
  }
}
