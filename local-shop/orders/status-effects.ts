import { OrderStatus } from '../../src/app/core/records/order-status';
import type { Account } from '../accounts';
import { cashbackOf } from '../payments/cashback';
import { recordPurchase } from '../programmes/purchases';
import { onStatusReached, type Order, refund, refundToCash } from './order';

/** Working days until a pre-ordered product must be ready. */
const MAX_READY_DAYS = 15;
const COMPENSATION_USD = 3;
const COUPON_VALID_DAYS = 30;

/** Sets what happens when the order reaches a status: purchases count, cashback, refunds, points and compensation. */
export function registerStatusEffects(order: Order, customer: Account, accounts: Account[]): void {
  onStatusReached(order, {
    [OrderStatus.Preparing]: () => recordPurchase(order, customer, accounts),
    [OrderStatus.Sent]: () => {
      const cashback = cashbackOf(order);
      if (cashback) customer.cash.book(cashback, 'Cashback for order {0}', order.id);
      if (order.refund === 'wanted') refund(order);
    },
    [OrderStatus.Finished]: () => {
      customer.points.book(Math.floor(order.costs.goods), 'Bought with order {0}', order.id);
      // also if the customer has not chosen what to do with the money
      refundToCash(order, customer);
      compensateDelays(order, customer);
    },
  });
}

/** Gives the customer a coupon if pre-ordered products were late. */
function compensateDelays(order: Order, { coupons }: Account): void {
  const late = order.lines.filter(({ readyDays = 0, isCancelled }) => readyDays > MAX_READY_DAYS && !isCancelled);
  if (!late.length) return;
  order.lateCouponUsd = COMPENSATION_USD * late.length;
  coupons.push({
    code: `LATE${order.id}`,
    terms: { usd: order.lateCouponUsd, minGoodsUsd: 0, validDays: COUPON_VALID_DAYS },
  });
}
