import type { TransferCashback } from '../../src/app/core/records/payment';
import { type Order, totalOf } from '../orders/order';

/** Orders from this value on get more cashback. */
const LARGE_ORDER_USD = 500;
const CASHBACK_PERCENT = { small: 2, large: 3 };

/** The cashback for bank transfers, as the app explains it before the payment. */
export const cashbackTerms: TransferCashback = {
  details: [
    { ordersUnder: true, ordersOver: false, maxAmount: LARGE_ORDER_USD, discount: CASHBACK_PERCENT.small },
    { ordersUnder: false, ordersOver: true, minAmount: LARGE_ORDER_USD, discount: CASHBACK_PERCENT.large },
  ],
};

/** Returns the cashback for an order, in US dollars. Overpaid amounts earn none. */
export function cashbackOf(order: Order): number {
  const total = totalOf(order);
  const transferred = order.payments.reduce((sum, { by, usd }) => sum + (by === 'BankTransfer' ? usd : 0), 0);
  const percent = total < LARGE_ORDER_USD ? CASHBACK_PERCENT.small : CASHBACK_PERCENT.large;
  return Math.round(Math.min(transferred, total) * percent) / 100;
}
