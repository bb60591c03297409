import { CustomerVipInfo } from '../../../core/records/vip';
import { hasNextVipLevel, mayUpgradeEarly, VIP_1, VIP_2 } from '../../../shared/vip-levels';

/** How much of the bar is filled. */
export const progressWidth = (info: CustomerVipInfo): string => `${Math.min(100, (100 * info.currAmount) / VIP_2)}%`;

/** Whether the badge of a level shines. */
export const isLit = ({ currAmount, vipRatingId }: CustomerVipInfo, level: number): boolean =>
  currAmount >= level && vipRatingId > 0;

/**
 * US dollars that are missing for the next level, or to keep the one that she has. Null when nobody counts them: the level
 * comes by itself, or has to be asked for. Nothing at the top.
 */
export function distanceToNext(info: CustomerVipInfo): number | null | undefined {
  if (!hasNextVipLevel(info)) return undefined;
  if (mayUpgradeEarly(info)) return null;
  const distance = (info.currAmount < VIP_1 ? VIP_1 : VIP_2) - info.currAmount;
  return distance > 0 ? distance : null;
}
