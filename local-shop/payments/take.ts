import type { Currency } from '../../src/app/core/records/session';
import { displayAmount } from '../catalogue';
import { isUsable, spend, worthOf } from '../coupons';
import { dueOf, type Order, pay, payWithCash } from '../orders';
import type { Account } from '../state';

/** What pays along with every way of payment. */
export interface Extras {
  couponCode?: string;
  isUseCash: boolean;
}

const cents = (usd: number) => Math.round(usd * 100) / 100;

/** An order takes one coupon, and its tax on goods and services shrinks with it. */
function redeem(order: Order, customer: Account, code?: string): void {
  const coupon = customer.coupons.find((owned) => owned.code === code);
  const { goods, shipping, gst } = order.costs;
  if (!coupon || order.coupon || !isUsable(coupon, goods)) return;
  const usd = Math.min(worthOf(coupon, goods), dueOf(order));
  order.coupon = { code: coupon.code, usd };
  spend(coupon, usd, order.id);
  if (gst) order.costs.gst = Math.max(0, cents((goods + shipping - usd) / 10));
}

/** Takes coupon and cash balance. What is left is for the method that the customer chose. */
export function takeExtras(order: Order, customer: Account, { couponCode, isUseCash }: Extras): void {
  redeem(order, customer, couponCode);
  if (isUseCash) payWithCash(order, customer);
}

/** US dollars for an amount of the app. All that is due is just that, whatever got lost between the currencies. */
export function usdFor(order: Order, amount: number, currency: Currency): number {
  const due = dueOf(order);
  const isAll = Math.abs(displayAmount(due, currency) - amount) <= 0.02 * Math.max(1, currency.rate);
  return isAll ? due : cents(amount / currency.rate);
}

/** Takes the money, or refuses what is no amount or more than there is to pay. */
export function take(order: Order, by: string, amount: number, currency: Currency, isPending?: boolean): boolean {
  const usd = usdFor(order, amount, currency);
  if (!(usd > 0) || usd > dueOf(order)) return false;
  pay(order, { by, usd, isPending });
  return true;
}
