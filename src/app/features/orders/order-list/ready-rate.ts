import { OrderSummary } from '../../../core/records/order';

/** Returns the ready part of an order in percent, such as "66.67": 0 before the preparation, 100 after it. */
export function readyRate({ orderStatus, preparingRate }: Pick<OrderSummary, 'orderStatus' | 'preparingRate'>): string {
  if (orderStatus === 'Pending') return '0';
  if (orderStatus !== 'Preparing') return '100';
  return preparingRate ? (100 * preparingRate).toFixed(2) : '0';
}
