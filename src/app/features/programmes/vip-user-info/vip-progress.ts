import { CustomerVipInfo } from '../../../core/records/vip';
import { hasNextVipLevel, mayUpgradeEarly, VIP_1_MIN_USD, VIP_2_MIN_USD } from '../../../shared/vip-levels';

/** How much of the bar is filled. */
export const progressWidth = (info: CustomerVipInfo): string =>
  `${Math.min(100, (100 * info.currAmount) / VIP_2_MIN_USD)}%`;

/** Whether the badge of a level shines. */
export const isLevelReached = ({ currAmount, vipRatingId }: CustomerVipInfo, level: number): boolean =>
  currAmount >= level && vipRatingId > 0;

/**
 * US dollars that are missing for the next level, or to keep the one that she has. Null when nobody counts them: the level
 * comes by itself, or has to be asked for. Nothing at the top.
 */
export function usdToNextLevel(info: CustomerVipInfo): number | null | undefined {
  if (!hasNextVipLevel(info)) return undefined;
  if (mayUpgradeEarly(info)) return null;
  const distance = (info.currAmount < VIP_1_MIN_USD ? VIP_1_MIN_USD : VIP_2_MIN_USD) - info.currAmount;
  return distance > 0 ? distance : null;
}
