import Big from 'big.js';
import { roundHalfUp } from '../../../core/money/round';

/**
 * Returns the sum of two discounts on the shipping cost, in whole percent.
 * @param rebate discount on the shipping method, as a fraction: 0.2 is 20 %
 * @param vip the customer's VIP discount, as a fraction. 1 means no discount
 */
export function shippingDiscount(rebate = 0, vip = 0): number {
  const sum = new Big(Math.max(0, rebate)).plus(vip > 0 && vip < 1 ? vip : 0);
  return Math.min(100, roundHalfUp(sum.times(100), 0).toNumber());
}
