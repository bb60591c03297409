import { OrderSummary } from '../../../core/records/order';

/** Returns how much of the order is ready, in percent, such as "66.67". */
export function readyRate({ orderStatus, preparingRate }: Pick<OrderSummary, 'orderStatus' | 'preparingRate'>): string {
  if (orderStatus === 'Pending') return '0';
  if (orderStatus !== 'Preparing') return '100';
  return preparingRate ? (100 * preparingRate).toFixed(2) : '0';
}
