import type { TransferCashback } from '../../src/app/core/records/payment';
import { type Order, totalOf } from '../orders/order';

/** From so many US dollars on there is more. */
const LARGE_ORDER_USD = 500;
const CASHBACK_PERCENT = { small: 2, large: 3 };

/** What the shop gives back to whoever pays by bank transfer, as it tells her before she pays. */
export const cashbackTerms: TransferCashback = {
  details: [
    { ordersUnder: true, ordersOver: false, maxAmount: LARGE_ORDER_USD, discount: CASHBACK_PERCENT.small },
    { ordersUnder: false, ordersOver: true, minAmount: LARGE_ORDER_USD, discount: CASHBACK_PERCENT.large },
  ],
};

/** The same for one order, in US dollars. Nothing comes back of money that the shop owes anyway. */
export function cashbackOf(order: Order): number {
  const total = totalOf(order);
  const transferred = order.payments.reduce((sum, { by, usd }) => sum + (by === 'BankTransfer' ? usd : 0), 0);
  const percent = total < LARGE_ORDER_USD ? CASHBACK_PERCENT.small : CASHBACK_PERCENT.large;
  return Math.round(Math.min(transferred, total) * percent) / 100;
}
