import { type Order, totalOf } from '../orders/order';
import type { Account, ShopState } from '../state';
import { addPurchase } from '../vip';
import { rewardInviter } from './invitations';

/** Counts a paid order for the customer's VIP level and rewards the inviter. */
export function recordPurchase(order: Order, customer: Account, state: Pick<ShopState, 'accounts'>): void {
  addPurchase(customer.vip, totalOf(order));
  rewardInviter(customer, state);
}
