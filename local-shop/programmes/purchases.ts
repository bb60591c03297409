import type { Account } from '../accounts';
import { type Order, totalOf } from '../orders/order';
import { addPurchase } from '../vip';
import { rewardInviter } from './invitations';

/** Counts a paid order for the customer's VIP level and rewards the inviter. */
export function recordPurchase(order: Order, customer: Account, accounts: Account[]): void {
  addPurchase(customer.vip, totalOf(order));
  rewardInviter(customer, accounts);
}
