import type { Currency } from '../../src/app/core/records/session';
import type { Account } from '../accounts';
import { displayAmount } from '../catalogue';
import { couponWorth, isUsableFor, redeemCoupon } from '../coupons';
import { dueOf, type Order, pay, payWithCash } from '../orders';

/** Coupon and cash balance, which can be combined with every payment method. */
export interface Extras {
  couponCode?: string;
  isUseCash: boolean;
}

const cents = (usd: number) => Math.round(usd * 100) / 100;

/** Returns the coupon and costs of the order if it used this coupon. */
function withCoupon(order: Order, { coupons }: Account, code?: string): Pick<Order, 'coupon' | 'costs'> {
  const { costs } = order;
  const { goods, shipping, gst } = costs;
  const coupon = coupons.find((owned) => owned.code === code);
  if (!coupon || order.coupon || !isUsableFor(coupon, goods)) return order;
  const usd = Math.min(couponWorth(coupon, goods), dueOf(order));
  const taxed = Math.max(0, cents((goods + shipping - usd) / 10));
  return { coupon: { code: coupon.code, usd }, costs: { ...costs, gst: gst && taxed } };
}

/** Uses the coupon and the cash balance for the order. */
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

/** Returns the amount that remains for the payment method. */
function dueAfterExtras(order: Order, customer: Account, { couponCode, isUseCash }: Extras): number {
  const due = dueOf({ ...order, ...withCoupon(order, customer, couponCode) });
  return isUseCash ? cents(Math.max(0, due - customer.cash.balance)) : due;
}

/** Converts an amount from the app to US dollars. Ignores rounding errors if it is the due amount. */
export function toUsd(due: number, amount: number, currency: Currency): number {
  const isAll = Math.abs(displayAmount(due, currency) - amount) <= 0.02 * Math.max(1, currency.rate);
  return isAll ? due : cents(amount / currency.rate);
}

/** A payment as the app or a card company's page sends it. */
export interface PaymentAmount {
  by: string;
  amount: number;
  currency: Currency;
  /** Whether the money has not arrived yet. */
  isPending?: boolean;
}

/** Records a payment together with coupon and cash balance. Refuses an amount of 0 or more than the amount due. */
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
