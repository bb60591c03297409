import Big from 'big.js';
import { roundHalfUp } from '../../../core/money/round';

/** Whole percent off the shipping cost. The VIP part counts only when it is a part. */
export function shippingDiscount(rebate = 0, vip = 0): number {
  const part = new Big(Math.max(0, rebate)).plus(vip > 0 && vip < 1 ? vip : 0);
  return Math.min(100, roundHalfUp(part.times(100), 0).toNumber());
}
