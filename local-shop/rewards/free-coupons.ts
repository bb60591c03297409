import type { CouponIndexResult } from '../../src/app/core/records/rewards';
import type { Call } from '../call';
import { pictureUrl } from '../catalogue';
import { termsOf } from '../coupons';
import { dateIn } from '../dates';
import { translate } from '../translations';

/** Codes of the coupons that everyone can claim. */
const FREE_COUPON_CODES = ['BEADS5', 'WINTER12', 'SELECT8'];

const BANNERS = [
  { file: 'clay-heishi-sorbet-mix.webp', title: 'Winter Sale', about: 'Heishi beads in all colors', to: '/clearance' },
  { file: 'made-pearl-heart-necklace.webp', title: 'New Ideas', about: 'What came in this month', to: '/new-arrivals' },
];

const DISCOUNTS = [
  { percent: 30, about: 'Jewelry findings and gemstone beads', to: '/promotion', display: true },
  { percent: 15, about: 'Tools for a first bracelet', to: '/best-sellers', display: false },
];

export function freeCoupons({ customer, lang }: Call): CouponIndexResult {
  return {
    couponInfoList: FREE_COUPON_CODES.map((code) => {
      const { usd = 0, minGoodsUsd, validDays } = termsOf({ code });
      const display = !customer?.coupons.some((coupon) => coupon.code === code);
      return {
        code,
        subPrice: usd,
        fullPrice: minGoodsUsd,
        validDate: dateIn(validDays),
        skipPath: '/best-sellers',
        display,
      };
    }),
    bannerInfoList: BANNERS.map(({ file, title, about, to }) => ({
      image: pictureUrl(file),
      title: translate(title, lang),
      subheading: translate(about, lang),
      validDate: `${dateIn(-5)} - ${dateIn(16)}`,
      skipPath: to,
    })),
    discountInfoList: DISCOUNTS.map(({ percent, about, to, display }) => ({
      discountInfo: lang === 'en' || lang === 'jp' || lang === 'it' ? `${percent}%` : `${percent} %`,
      title: translate('Off', lang),
      subheading: translate(about, lang),
      validDate: dateIn(37),
      skipPath: to,
      display,
    })),
  };
}
