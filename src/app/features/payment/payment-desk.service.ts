import { inject, Injectable } from '@angular/core';
import { MoneyUtils } from '../../core/money/money-utils';
import { Local } from '../../core/money/units';
import { PaymentCenterInfo, PaymentType, PayMethod } from '../../core/records/payment';
import { Currency } from '../../core/records/session';
import { PaymentRest } from '../../core/rest/payment-rest';
import { ClientInfo } from '../../core/session/client-info';
import { PageType } from '../../core/tracking/codes';
import { reportLoad } from '../../core/tracking/report-load';
import { Loaded } from '../../shared/loaded';
import { Why } from '../../shared/standing';
import type { RewardsChoice } from '../cart/coupon-cash/zv-cash-coupon.component';
import { AmountDue, amountDue, Extras } from './amounts/amount-due';
import { mostIn, Terms } from './amounts/portion';

/** Languages in whose countries there is KoronaPay. */
const KORONAPAY_LANGUAGES = ['en', 'ru'];

/** Milliseconds after which the shop is asked once more before anything is paid. */
const OLD = 60_000;

/** A card by way of PayPal that is shown as what it is. */
export const isPlainCard = ({ id, isDefaultImg }: PayMethod): boolean =>
  Number(id) === PaymentType.PAYPALCREDIT && String(isDefaultImg) === '0';

/** The order to pay: what the shop says of it, what pays along, what is due, and by which methods. */
@Injectable()
export class PaymentDesk {
  orderId = '';
  pageForm = '';
  /** The chosen method. */
  payType = 0;
  readonly extras: Extras = { isUseCash: true };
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

  readonly center = new Loaded(
    () => this.look(),
    (info) => this.arrived(info),
  );
  /** The chosen currency as it is worth for this order. */
  readonly rate = new Loaded(
    () => this.rest.getCheckOrderCurr(this.selectCurr.id, this.orderId),
    (currency) => void (this.selectCurr = currency),
  );
  readonly methods = new Loaded(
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
  get isCovered(): boolean {
    return this.due?.usd === 0;
  }

  /** What is on the screen belongs together, and nothing is on its way that could change the amount. */
  get isReady(): boolean {
    const { center, methods } = this;
    if (this.coupons?.loading) return false;
    const isComplete = this.isCovered || (!!methods.value && !methods.loading && !methods.failure);
    return !!center.value && !center.loading && !center.failure && isComplete;
  }

  /** Some of it may have been paid elsewhere since, and the page may have been asked for again in vain. */
  get isOld(): boolean {
    return Date.now() - this.toldAt > OLD;
  }

  get payMethods(): PayMethod[] {
    return this.methods.value ?? [];
  }

  look() {
    const { customerId, currencyId } = this.session;
    return this.rest.center(customerId, currencyId, this.orderId, this.selectCurr.id);
  }

  load(why: Why): void {
    this.isPulled = why === 'pulled';
    this.startTime = Date.now();
    this.center.load(why);
  }

  /** Whether there is as much to pay now as the customer has seen. If not, she sees it from now on. */
  confirm(info: PaymentCenterInfo): boolean {
    const isAsSeen =
      info.needToPayAmount === this.info.needToPayAmount && amountDue(info, this.extras).local === this.due?.local;
    if (isAsSeen) this.toldAt = Date.now();
    else this.take(info);
    return isAsSeen;
  }

  /** What the shop said when it was asked after a payment. */
  take(info: PaymentCenterInfo): void {
    this.center.stop();
    this.center.failure = undefined;
    this.center.value = info;
    this.arrived(info);
  }

  useExtras(extras: Partial<Extras>): void {
    Object.assign(this.extras, extras);
    if (this.info) this.reckon();
  }

  choose(id: PayMethod['id']): void {
    this.payType = Number(id);
  }

  payIn(currency: Currency): void {
    this.selectCurr = currency;
    this.rate.load('asked');
  }

  /** The shop's own method for cards that PayPal doesn't take. It need not be on the list. */
  get otherCard(): number | undefined {
    return this.payMethods.find(isPlainCard)?.clickPayId || undefined;
  }

  /** What a method takes that pays in the order's currency. */
  termsFor(limits: string | null | undefined): Terms {
    const { currency, due, info } = this;
    const { local = 0, usd = 0 } = due ?? {};
    return { currency, due: local, dueUsd: usd, most: mostIn(currency, limits), isPartPayment: !!info.isPartPayment };
  }

  get isPayPalNoSupportCurr(): boolean {
    return !!this.info.payPalNoSupportCurr?.includes(this.currency.code);
  }

  get paypalTerms(): Terms {
    const terms = this.termsFor(this.info.paypalMaxAmountJsonString);
    if (!this.isPayPalNoSupportCurr) return terms;
    const { selectCurr: currency, info } = this;
    const most = mostIn(currency, info.paypalMaxAmountJsonString);
    return { ...terms, currency, due: this.inCurrency(currency, terms.dueUsd), most };
  }

  inCurrency(currency: Currency, usd: number): Local {
    return MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(currency, usd);
  }

  /** Coupon and cash balance as the shop wants to hear of them beside a payment. */
  extrasIn(currency: Currency): { couponCode: string; coupon: Local; cash: Local } {
    const { coupon, isUseCash } = this.extras;
    const balance = Math.max(0, this.info.cashAccount?.balance ?? 0);
    return {
      couponCode: coupon?.couponCode ?? '',
      coupon: this.inCurrency(currency, coupon?.couponValueUsd ?? 0),
      cash: isUseCash ? this.inCurrency(currency, balance) : 0,
    };
  }

  private arrived(info: PaymentCenterInfo): void {
    this.toldAt = Date.now();
    if (!info.orderNotBondCoupon) this.extras.coupon = undefined;
    // the page is about to ask for them
    this.coupons ??= { loading: !!info.orderNotBondCoupon };
    this.info = info;
    this.reckon(this.isPulled ? 'pulled' : 'in sight');
  }

  private get toPay(): string {
    return `${this.due!.usd} ${this.currency.code}`;
  }

  /** @param why the shop has just spoken of the order: there may be other methods */
  private reckon(why?: Why): void {
    this.due = amountDue(this.info, this.extras);
    if (this.isCovered) {
      this.methods.clear();
      return this.report();
    }
    if (this.askedFor !== this.toPay) this.methods.load('changed');
    else if (why || this.methods.failure || !this.methods.value) this.methods.load(why ?? 'in sight');
  }

  private listed(list: PayMethod[]): void {
    const { lang } = this.session;
    const isOffered = ({ id }: PayMethod) =>
      Number(id) !== PaymentType.FHT && (Number(id) !== PaymentType.KORONAPAY || KORONAPAY_LANGUAGES.includes(lang));
    const methods = list.filter(isOffered);
    this.methods.value = methods;
    const isKnown = this.payType === this.otherCard || methods.some(({ id }) => Number(id) === this.payType);
    if (!isKnown) this.payType = Number(methods[0]?.id ?? 0);
    this.report();
  }

  private report(): void {
    if (this.startTime) reportLoad(PageType.PaymentPage, Date.now() - this.startTime);
    this.startTime = 0;
  }
}
