import Big from 'big.js';
import { CustomerVipInfo, VIP_1, VIP_2 } from '../../../core/records/vip';

type Vip = CustomerVipInfo | undefined;

export const isVip = (vip: Vip): vip is CustomerVipInfo => !!vip && vip.vipRatingId > 0;

/** Has earned the VIP discount, but still has the one of the earlier programme: may choose which. */
export const mayUpgradeEarly = (vip: Vip): boolean =>
  !!vip && vip.vipRatingId === 0 && vip.freeShippingCustomer && vip.currAmount >= VIP_1;

export const hasNextVipLevel = (vip: Vip): boolean => !vip || vip.vipRatingId < 2 || vip.currAmount < VIP_2;

/** A price multiplier as what it takes off: 0.95 is 5. */
export const percentOff = (multiplier: number): number => Big(1).minus(multiplier).times(100).toNumber();

/** A fraction as percent: 0.1 is 10. */
export const percent = (fraction = 0): number => Big(fraction).times(100).toNumber();
