import type { Currency } from '../../src/app/core/records/session';
import { displayAmount } from '../catalogue';
import { couponWorth, isUsableFor, redeemCoupon } from '../coupons';
import { dueOf, type Order, pay, payWithCash } from '../orders';
import type { Account } from '../state';

/** What pays along with every way of payment. */
export interface Extras {
  couponCode?: string;
  isUseCash: boolean;
}

const cents = (usd: number) => Math.round(usd * 100) / 100;

/** What the order is with a coupon: it takes one, and its tax on goods and services shrinks with it. */
function withCoupon(order: Order, { coupons }: Account, code?: string): Pick<Order, 'coupon' | 'costs'> {
  const { costs } = order;
  const { goods, shipping, gst } = costs;
  const coupon = coupons.find((owned) => owned.code === code);
  if (!coupon || order.coupon || !isUsableFor(coupon, goods)) return order;
  const usd = Math.min(couponWorth(coupon, goods), dueOf(order));
  const taxed = Math.max(0, cents((goods + shipping - usd) / 10));
  return { coupon: { code: coupon.code, usd }, costs: { ...costs, gst: gst && taxed } };
}

/** Takes coupon and cash balance. What is left is for the method that the customer chose. */
export function redeemExtras(order: Order, customer: Account, { couponCode, isUseCash }: Extras): void {
  const { coupon, costs } = withCoupon(order, customer, couponCode);
  if (coupon && coupon !== order.coupon)
    redeemCoupon(
      customer.coupons.find(({ code }) => code === coupon.code)!,
      coupon.usd,
      order.id,
    );
  Object.assign(order, { coupon, costs });
  if (isUseCash) payWithCash(order, customer);
}

function dueAfterExtras(order: Order, customer: Account, { couponCode, isUseCash }: Extras): number {
  const due = dueOf({ ...order, ...withCoupon(order, customer, couponCode) });
  return isUseCash ? cents(Math.max(0, due - customer.cash.balance)) : due;
}

/** US dollars for an amount of the app. All that is due is just that, whatever got lost between the currencies. */
export function toUsd(due: number, amount: number, currency: Currency): number {
  const isAll = Math.abs(displayAmount(due, currency) - amount) <= 0.02 * Math.max(1, currency.rate);
  return isAll ? due : cents(amount / currency.rate);
}

/** Money by one of the shop's methods. */
export interface PaymentAmount {
  by: string;
  amount: number;
  currency: Currency;
  /** It is on its way. */
  isPending?: boolean;
}

/** Takes the money with what pays along, or nothing at all: no amount, or more than there is to pay, is refused. */
export function takePayment(
  order: Order,
  customer: Account,
  extras: Extras,
  { by, amount, currency, isPending }: PaymentAmount,
): boolean {
  const due = dueAfterExtras(order, customer, extras);
  const usd = toUsd(due, amount, currency);
  if (!(usd > 0) || usd > due) return false;
  redeemExtras(order, customer, extras);
  pay(order, { by, usd, isPending });
  return true;
}
