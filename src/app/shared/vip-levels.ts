import { CustomerVipInfo } from '../core/records/vip';

/** US dollars in a year from which on each level is reached. */
export const VIP_1_MIN_USD = 5000;
export const VIP_2_MIN_USD = 10_000;

type Vip = CustomerVipInfo | undefined;

export const isVip = (vip: Vip): vip is CustomerVipInfo => !!vip && vip.vipRatingId > 0;

/** Has earned the VIP discount, but still has the one of the earlier programme: may choose which. */
export const mayUpgradeEarly = (vip: Vip): boolean =>
  !!vip && vip.vipRatingId === 0 && vip.freeShippingCustomer && vip.currAmount >= VIP_1_MIN_USD;

export const hasNextVipLevel = (vip: Vip): boolean => !vip || vip.vipRatingId < 2 || vip.currAmount < VIP_2_MIN_USD;

/** The level that the customer has, and keeps only if she buys more. Until then nobody counts the way to the next one. */
export function levelToKeep({ vipRatingId, currAmount }: CustomerVipInfo): number | undefined {
  const currentGoal = currAmount < VIP_1_MIN_USD ? 1 : 2;
  return currAmount < VIP_2_MIN_USD && vipRatingId >= currentGoal ? currentGoal : undefined;
}

/** The name of what is still missing, with the level to keep if there is one. */
export const vipGoalText = (info: CustomerVipInfo): string =>
  levelToKeep(info) ? 'To Keep VIP-{0}' : 'Distance to next level';
