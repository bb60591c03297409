import { CustomerVipInfo } from '../../../core/records/vip';
import { VIP_1_MIN_USD, VIP_2_MIN_USD, vipLevelToKeep } from '../../../shared/vip-levels';
import { isLevelReached, progressWidth, usdToNextLevel } from './vip-progress';

it.each<
  [
    level: number,
    bought: number | undefined,
    isInEarlierProgramme: boolean,
    toNextLevel: number | null | undefined,
    levelToKeep: number | undefined,
    bar: string,
    reachedLevels: string,
  ]
>([
  [0, undefined, false, 5000, undefined, '0%', ''],
  [0, 1200, false, 3800, undefined, '12%', ''],
  [0, 5600, true, null, undefined, '56%', ''],
  [0, 5600, false, 4400, undefined, '56%', ''],
  [1, 4700, false, 300, 1, '47%', ''],
  [1, 6200, false, 3800, undefined, '62%', '1'],
  [1, 10_000, false, null, undefined, '100%', '12'],
  [1, 12_500, false, null, undefined, '100%', '12'],
  [2, 4000, false, 1000, 1, '40%', ''],
  [2, 7000, false, 3000, 2, '70%', '1'],
  [2, 12_000, false, undefined, undefined, '100%', '12'],
])(
  'shows the progress of VIP-%i with %s dollars (earlier programme: %s)',
  (vipRatingId, currAmount, freeShippingCustomer, ...shown) => {
    const info = { vipRatingId, currAmount, freeShippingCustomer } as CustomerVipInfo;
    const reachedLevels = [isLevelReached(info, VIP_1_MIN_USD) && '1', isLevelReached(info, VIP_2_MIN_USD) && '2']
      .filter(Boolean)
      .join('');
    expect([usdToNextLevel(info), vipLevelToKeep(info), progressWidth(info), reachedLevels]).toEqual(shown);
  },
);
