import { CustomerVipInfo, VIP_1, VIP_2 } from '../../../core/records/vip';

/** How much of the bar is filled. */
export const progressWidth = (info: CustomerVipInfo): string => `${Math.min(100, (100 * info.currAmount) / VIP_2)}%`;

/** Whether the badge of a level shines. */
export const isLit = ({ currAmount, vipRatingId }: CustomerVipInfo, level: number): boolean =>
  currAmount >= level && vipRatingId > 0;

/**
 * US dollars that are missing for the next level, or to keep the one that she has. Null when nobody counts them: the level comes by itself, or has to be
 * asked for. Nothing at the top.
 */
export function distanceToNext(info: CustomerVipInfo): number | null | undefined {
  const { currAmount, vipRatingId, freeShippingCustomer } = info;
  if (vipRatingId >= 2 && currAmount >= VIP_2) return undefined;
  if (freeShippingCustomer && !vipRatingId && currAmount >= VIP_1) return null;
  const distance = (currAmount < VIP_1 ? VIP_1 : VIP_2) - currAmount;
  return distance > 0 ? distance : null;
}
