import { OrderStatus } from '../../src/app/core/records/order-status';
import { cashbackOf } from '../payments/cashback';
import { recordPurchase } from '../programmes/purchases';
import type { Account, ShopState } from '../state';
import { onStatusReached, type Order, refund, refundToCash } from './order';

/** Working days after which the shop pays for a pre-order item, and US dollars for each. */
const IN_TIME = 15;
const COMPENSATION = 3;
const DAYS_TO_USE = 30;

/** The customer gets what she was promised, each thing when her order has come so far. */
export function registerStatusEffects(order: Order, customer: Account, state: Pick<ShopState, 'accounts'>): void {
  onStatusReached(order, {
    [OrderStatus.Preparing]: () => recordPurchase(order, customer, state),
    [OrderStatus.Sent]: () => {
      const cashback = cashbackOf(order);
      if (cashback) customer.cash.book(cashback, 'Cashback for order {0}', order.id);
      if (order.refund === 'wanted') refund(order);
    },
    [OrderStatus.Finished]: () => {
      customer.points.book(Math.floor(order.costs.goods), 'Bought with order {0}', order.id);
      // also when she has not said what is to become of it
      refundToCash(order, customer);
      compensate(order, customer);
    },
  });
}

/** A coupon for goods that took too long. */
function compensate(order: Order, { coupons }: Account): void {
  const late = order.lines.filter(({ readyDays = 0, isCancelled }) => readyDays > IN_TIME && !isCancelled);
  if (!late.length) return;
  order.lateCouponUsd = COMPENSATION * late.length;
  coupons.push({ code: `LATE${order.id}`, terms: { usd: order.lateCouponUsd, min: 0, days: DAYS_TO_USE } });
}
