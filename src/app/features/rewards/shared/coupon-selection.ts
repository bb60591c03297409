import Big from 'big.js';
import { CouponOption } from '../../../core/records/coupon';

export const isGiftCard = ({ couponType }: Pick<CouponOption, 'couponType'>): boolean => couponType === 'Gift';

/**
 * Ticks a coupon, or takes its tick away. An order takes one coupon and any number of gift cards beside it; `onlyOne` is for
 * an order that takes one of them all.
 */
export function toggleCoupon(options: CouponOption[], tapped: CouponOption, onlyOne = false): void {
  if (!tapped.enable) return;
  const checked = !tapped.checked;
  for (const option of options) {
    if (option.couponCode === tapped.couponCode) option.checked = checked;
    else if (onlyOne || !(isGiftCard(option) || isGiftCard(tapped))) option.checked = false;
  }
}

/** Whether a tick more would take off more than what would have to go for it. */
export function increasesDiscount(options: CouponOption[], option: CouponOption, onlyOne = false): boolean {
  const tried = options.map((each) => ({ ...each }));
  toggleCoupon(tried, tried[options.indexOf(option)], onlyOne);
  return selectedCouponsValue(tried) > selectedCouponsValue(options);
}

/** The ticks to begin with: the customer's choice, or until there is one what the shop proposes. */
export function selectInitialCoupons(options: CouponOption[], chosen: string[] | undefined, onlyOne = false): void {
  // coupons that have been used since are no choice any more
  const isSpent = chosen?.length && !options.some(({ couponCode }) => chosen.includes(couponCode));
  const codes = isSpent ? undefined : chosen;
  let hasOne = false;
  for (const option of options) {
    const isMeant = codes ? codes.includes(option.couponCode) : option.checked;
    option.checked = isMeant && option.enable && !(onlyOne && hasOne);
    hasOne ||= option.checked;
  }
}

/** What the ticked coupons and gift cards take off, in the customer's currency. */
export function selectedCouponsValue(options: CouponOption[]): number {
  return options
    .filter(({ checked }) => checked)
    .reduce((sum, { couponValue }) => sum.plus(couponValue), new Big(0))
    .toNumber();
}
