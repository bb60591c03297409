import { CustomerVipInfo } from '../core/records/vip';

/** Minimum spending in a year, for each VIP level. */
export const VIP_1_MIN_USD = 5000;
export const VIP_2_MIN_USD = 10_000;

type Vip = CustomerVipInfo | undefined;

export const isVip = (vip: Vip): vip is CustomerVipInfo => !!vip && vip.vipRatingId > 0;

/**
 * Whether the customer may exchange the shipping discount of the earlier programme for that of a VIP level: they have bought
 * enough for it, but have no level yet.
 */
export const mayUpgradeEarly = (vip: Vip): boolean =>
  !!vip && vip.vipRatingId === 0 && vip.freeShippingCustomer && (vip.currAmount ?? 0) >= VIP_1_MIN_USD;

/** Whether there is an amount left to reach, for the next level or to keep VIP-2. */
export const hasVipGoal = (vip: Vip): boolean => !vip || vip.vipRatingId < 2 || (vip.currAmount ?? 0) < VIP_2_MIN_USD;

/** Returns the lowest level that the customer will lose unless they buy more, if any. */
export function vipLevelToKeep({ vipRatingId, currAmount = 0 }: CustomerVipInfo): number | undefined {
  const currentGoal = currAmount < VIP_1_MIN_USD ? 1 : 2;
  return currAmount < VIP_2_MIN_USD && vipRatingId >= currentGoal ? currentGoal : undefined;
}

export const vipGoalText = (info: CustomerVipInfo): string =>
  vipLevelToKeep(info) ? 'To Keep VIP-{0}' : 'Distance to next level';
