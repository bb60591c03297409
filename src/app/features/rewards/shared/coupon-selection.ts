import Big from 'big.js';
import { CouponOption } from '../../../core/records/coupon';

export const isGiftCard = ({ couponType }: Pick<CouponOption, 'couponType'>): boolean => couponType === 'Gift';

/**
 * Selects or deselects a coupon, unless it is disabled, and deselects those that can't be combined with it.
 * @param allowsOnlyOne whether the order takes only one coupon or gift card. Otherwise it takes one coupon and any number of
 * gift cards.
 */
export function toggleCoupon(options: CouponOption[], tapped: CouponOption, allowsOnlyOne = false): void {
  if (!tapped.enable) return;
  const checked = !tapped.checked;
  for (const option of options) {
    if (option.couponCode === tapped.couponCode) option.checked = checked;
    else if (allowsOnlyOne || !(isGiftCard(option) || isGiftCard(tapped))) option.checked = false;
  }
}

/** Whether a tap on the coupon would increase the total discount, although it may deselect other coupons. */
export function increasesDiscount(options: CouponOption[], option: CouponOption, allowsOnlyOne = false): boolean {
  const trial = options.map((each) => ({ ...each }));
  toggleCoupon(trial, trial[options.indexOf(option)], allowsOnlyOne);
  return selectedCouponsValue(trial) > selectedCouponsValue(options);
}

/**
 * Selects the coupons that the customer has chosen before. If they have not chosen, or none of the chosen coupons is left,
 * selects those that the server proposes. Skips coupons that the order can't use: the server's proposal replaces a chosen
 * coupon, but not a gift card.
 * @param chosen codes of the chosen coupons, empty if the customer wants none, undefined if they have not chosen yet
 */
export function selectInitialCoupons(
  options: CouponOption[],
  chosen: string[] | undefined,
  allowsOnlyOne = false,
): void {
  // ignore the choice if all of its coupons have been used since, unless by this order
  const isOutdated = !allowsOnlyOne && chosen?.length && !options.some(({ couponCode }) => chosen.includes(couponCode));
  const codes = isOutdated ? undefined : chosen;
  const needsOtherCoupon = options.some(
    (option) => codes?.includes(option.couponCode) && !option.enable && !isGiftCard(option),
  );
  let hasSelected = false;
  for (const option of options) {
    const isProposed = !codes || (needsOtherCoupon && !isGiftCard(option));
    const isWanted = isProposed ? option.checked : codes.includes(option.couponCode);
    option.checked = isWanted && option.enable && !(allowsOnlyOne && hasSelected);
    hasSelected ||= option.checked;
  }
}

/** Returns the value of the selected coupons and gift cards, in the customer's currency. */
export function selectedCouponsValue(options: CouponOption[]): number {
  return options
    .filter(({ checked }) => checked)
    .reduce((sum, { couponValue }) => sum.plus(couponValue), new Big(0))
    .toNumber();
}
