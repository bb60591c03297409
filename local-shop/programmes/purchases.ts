import { type Order, totalOf } from '../orders/order';
import type { Account, ShopState } from '../state';
import { addPurchase } from '../vip';
import { rewardInviter } from './invitations';

/** A paid order counts for the customer's VIP level, and for whoever sent her. */
export function recordPurchase(order: Order, customer: Account, state: Pick<ShopState, 'accounts'>): void {
  addPurchase(customer.vip, totalOf(order));
  rewardInviter(customer, state);
}
