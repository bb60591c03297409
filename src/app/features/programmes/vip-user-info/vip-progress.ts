import { CustomerVipInfo } from '../../../core/records/vip';
import { hasVipGoal, mayUpgradeEarly, VIP_1_MIN_USD, VIP_2_MIN_USD } from '../../../shared/vip-levels';

/** CSS width of the filled part of the bar, which is full at VIP-2. */
export const progressWidth = ({ currAmount = 0 }: CustomerVipInfo): string =>
  `${Math.min(100, (100 * currAmount) / VIP_2_MIN_USD)}%`;

/** Whether the customer is a VIP and has spent at least `minUsd` this year. */
export const isLevelReached = ({ currAmount = 0, vipRatingId }: CustomerVipInfo, minUsd: number): boolean =>
  currAmount >= minUsd && vipRatingId > 0;

/**
 * Returns the US dollars that the customer must still spend to reach the next VIP level or to keep the current one. Null if
 * they have already spent enough, undefined if VIP-2 is reached and secured.
 */
export function usdToNextLevel(info: CustomerVipInfo): number | null | undefined {
  if (!hasVipGoal(info)) return undefined;
  // enough for VIP-1, but the customer has to request it
  if (mayUpgradeEarly(info)) return null;
  const { currAmount = 0 } = info;
  const missingUsd = (currAmount < VIP_1_MIN_USD ? VIP_1_MIN_USD : VIP_2_MIN_USD) - currAmount;
  return missingUsd > 0 ? missingUsd : null;
}
