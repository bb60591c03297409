import { CouponClassify, type CouponOption, type CouponPageResult } from '../src/app/core/records/coupon';
import type { DailyCoupon } from '../src/app/core/records/offers';
import type { Currency } from '../src/app/core/records/session';
import { type ApiResult, ResponseState } from '../src/app/core/response-state';
import type { Account, CouponTerms, OwnedCoupon } from './accounts';
import { displayAmount, pageOf, percentOf } from './catalogue';
import { dateIn } from './dates';

/** All coupon codes. The last ones show the reasons for refusing a coupon. */
const COUPONS: Record<string, CouponTerms> = {
  App_1st_Coupon_1: { usd: 6, minGoodsUsd: 85, validDays: 29, scope: 'AllAPP' },
  App_1st_Coupon_2: { usd: 12, minGoodsUsd: 155, validDays: 29, scope: 'AllAPP' },
  App_1st_Coupon_3: { usd: 22, minGoodsUsd: 255, validDays: 29, scope: 'AllAPP' },
  NewUser_5: { usd: 5, minGoodsUsd: 45, validDays: 30 },
  NewUser_8: { usd: 8, minGoodsUsd: 69, validDays: 30 },
  NewUser_15: { usd: 15, minGoodsUsd: 129, validDays: 30 },
  NewUser_25: { usd: 25, minGoodsUsd: 199, validDays: 30 },
  BEADS5: { usd: 5, minGoodsUsd: 49, validDays: 4 },
  SHINE10: { percent: 10, minGoodsUsd: 79, validDays: 12 },
  GIFT30: { giftCardUsd: 30, minGoodsUsd: 0, validDays: 300 },
  WINTER12: { usd: 12, minGoodsUsd: 155, validDays: 40 },
  SELECT8: { usd: 8, minGoodsUsd: 90, validDays: 25, scope: 'AllSelected' },
  AUTUMN8: { usd: 8, minGoodsUsd: 99, validDays: -24 },
  FIRST10: { percent: 10, minGoodsUsd: 20, validDays: -61, scope: 'SingkekAllZVAndAllSelected' },
  VIP20: { percent: 20, minGoodsUsd: 150, validDays: 60, onlyVip: true },
  BIGBAG30: { usd: 30, minGoodsUsd: 300, validDays: 20, needsMinimumToClaim: true },
  SOON15: { percent: 15, minGoodsUsd: 60, validDays: 50, startsInDays: 20 },
  USSTOCK5: { usd: 5, minGoodsUsd: 30, validDays: 20, restrictedTo: 'usstock' },
  UKSTOCK5: { usd: 5, minGoodsUsd: 30, validDays: 20, restrictedTo: 'ukstock' },
  INSTOCK5: { usd: 5, minGoodsUsd: 30, validDays: 20, restrictedTo: 'all available' },
  VERRE5: { usd: 5, minGoodsUsd: 30, validDays: 20, restrictedTo: 'www.fr.zorvani.test' },
};

/** Coupons for each new account. */
export const NEW_USER_COUPONS = ['NewUser_5', 'NewUser_8', 'NewUser_15', 'NewUser_25'];

/** The coupons for the first sign-in in the app have other values in Japan. */
const WELCOME_COUPONS_IN_JAPAN: Record<string, Pick<CouponTerms, 'usd' | 'minGoodsUsd'>> = {
  App_1st_Coupon_1: { usd: 5, minGoodsUsd: 59 },
  App_1st_Coupon_2: { usd: 10, minGoodsUsd: 109 },
  App_1st_Coupon_3: { usd: 15, minGoodsUsd: 159 },
};

/** Gives the customer the coupons for the first sign-in in the app. Returns false if they were given before. */
export function giveWelcomeCoupons({ coupons }: Account, lang: string): boolean {
  if (coupons.some(({ code }) => code in WELCOME_COUPONS_IN_JAPAN)) return false;
  for (const [code, terms] of Object.entries(WELCOME_COUPONS_IN_JAPAN)) {
    coupons.push({ code, terms: lang === 'jp' ? { ...COUPONS[code], ...terms } : undefined });
  }
  return true;
}

/** Returns the terms of a coupon. Gift cards and coupons bought with points have their own terms. */
export const termsOf = ({ code, terms }: Pick<OwnedCoupon, 'code' | 'terms'>): CouponTerms => terms ?? COUPONS[code];

const PERCENT_COUPON_TYPE = 6;
const GIFT_CARD_TYPE = 8;
const AMOUNT_COUPON_TYPE = 1;

/** Returns the discount for goods of this value, in US dollars; for a gift card its balance. */
export function couponWorth(coupon: OwnedCoupon, goodsUsd: number): number {
  const { usd, percent, giftCardUsd = 0 } = termsOf(coupon);
  if (percent) return percentOf(goodsUsd, percent);
  return usd ?? Math.round((giftCardUsd - (coupon.spent ?? 0)) * 100) / 100;
}

/** Marks a coupon as used, or takes the amount from a gift card. An empty gift card counts as used. */
export function redeemCoupon(owned: OwnedCoupon, usd: number, orderId: string): void {
  const { giftCardUsd } = termsOf(owned);
  if (giftCardUsd) owned.spent = (owned.spent ?? 0) + usd;
  if (!giftCardUsd || !couponWorth(owned, 0)) owned.orderId = orderId;
}

/** Returns money from a cancelled order to the gift card. Returns false if there is no such card. */
export function refundGiftCard({ coupons }: Account, code: string | undefined, usd: number): boolean {
  const card = coupons.find((owned) => owned.code === code && termsOf(owned).giftCardUsd);
  if (!card) return false;
  card.spent = Math.round(100 * ((card.spent ?? 0) - usd)) / 100;
  card.orderId = undefined;
  return true;
}

/** Makes the coupon of a cancelled, unpaid order valid again. */
export function releaseCoupon({ coupons }: Account, orderId: string): void {
  for (const owned of coupons) if (owned.orderId === orderId && !termsOf(owned).giftCardUsd) owned.orderId = undefined;
}

/** Whether the coupon is unused and not expired. */
export const isValidCoupon = (coupon: OwnedCoupon) => !coupon.orderId && termsOf(coupon).validDays > 0;

export const isUsableFor = (coupon: OwnedCoupon, goodsUsd: number): boolean =>
  isValidCoupon(coupon) && goodsUsd >= termsOf(coupon).minGoodsUsd && couponWorth(coupon, goodsUsd) > 0;

/** Returns the coupons and gift cards for goods of this value. The coupon that saves most is preselected. */
export function couponOptions(customer: Account | undefined, goodsUsd: number, currency: Currency): CouponOption[] {
  const options = (customer?.coupons ?? []).filter(isValidCoupon).map((coupon): CouponOption => {
    const { percent, giftCardUsd, minGoodsUsd, validDays, scope = 'ALL' } = termsOf(coupon);
    const couponValueUsd = couponWorth(coupon, goodsUsd);
    return {
      couponCode: coupon.code,
      couponType: giftCardUsd ? 'Gift' : 'Coupon',
      rebate: percent,
      couponValue: displayAmount(couponValueUsd, currency),
      couponValueUsd,
      newCouponValue: giftCardUsd && displayAmount(giftCardUsd, currency),
      minUseAmount: minGoodsUsd,
      expireDate: `${dateIn(validDays)} 23:59:59`,
      platformType: scope,
      enable: isUsableFor(coupon, goodsUsd),
      checked: false,
    };
  });
  const [best] = options
    .filter(({ enable, couponType }) => enable && couponType !== 'Gift')
    .sort((one, other) => other.couponValueUsd - one.couponValueUsd);
  if (best) best.checked = true;
  return options.sort((one, other) => Number(other.enable) - Number(one.enable));
}

/** Formats an amount in the customer's currency, such as "€4.60". */
export function formatMoney(usd: number, currency: Currency): string {
  const { sign, scale: minimumFractionDigits } = currency;
  return sign + displayAmount(usd, currency).toLocaleString('en-US', { minimumFractionDigits });
}

/** Returns a coupon for the wallet or the daily offer. */
export const couponRecord = (code: string, currency: Currency): DailyCoupon => walletRecord({ code }, currency);

function walletRecord(coupon: OwnedCoupon, currency: Currency): DailyCoupon & { startDate: string } {
  const { usd, percent, giftCardUsd, minGoodsUsd, validDays, scope = 'ALL' } = termsOf(coupon);
  const value = usd ?? giftCardUsd;
  return {
    couponCode: coupon.code,
    couponType: percent ? PERCENT_COUPON_TYPE : giftCardUsd ? GIFT_CARD_TYPE : AMOUNT_COUPON_TYPE,
    payVar: percent,
    couponValue: value ? formatMoney(value, currency) : undefined,
    minUseAmount: formatMoney(minGoodsUsd, currency),
    startDate: dateIn(Math.min(-1, validDays - 30)),
    expireDate: dateIn(validDays),
    platformEnumType: scope,
  };
}

/**
 * Adds a coupon to the customer's wallet, or returns why not.
 * @param cartUsd value of the goods in the cart, in US dollars
 */
export function claimCoupon(
  customer: Account | undefined,
  typedCode: string,
  cartUsd: number,
  currency: Currency,
): ApiResult {
  const isTyped = (code: string) => code.toUpperCase() === typedCode.trim().toUpperCase();
  const owned = customer?.coupons.find((coupon) => isTyped(coupon.code));
  if (owned) return { state: owned.orderId ? ResponseState.CouponAlreadyUsed : ResponseState.CouponAlreadyAdded };
  const code = Object.keys(COUPONS).find(isTyped);
  const terms = code && COUPONS[code];
  if (!customer || !terms || terms.validDays <= 0) return { state: ResponseState.SystemError };
  if (terms.onlyVip && customer.batchDiscount !== 100) return { state: ResponseState.CouponNotEligible };
  if (terms.startsInDays) return { state: ResponseState.CouponNotStarted, message: dateIn(terms.startsInDays) };
  if (terms.restrictedTo) return { state: ResponseState.CouponRestricted, message: terms.restrictedTo };
  if (terms.needsMinimumToClaim && cartUsd < terms.minGoodsUsd) {
    return { state: ResponseState.CouponMinAmount, message: formatMoney(terms.minGoodsUsd, currency) };
  }
  customer.coupons.push({ code });
  return { state: ResponseState.Success };
}

/** The coupons in each section of the wallet. */
const WALLET_FILTERS: Partial<Record<CouponClassify, (coupon: OwnedCoupon) => boolean>> = {
  [CouponClassify.ExpiringSoon]: (coupon) => isValidCoupon(coupon) && termsOf(coupon).validDays < 7,
  [CouponClassify.NewlyObtained]: isValidCoupon,
  [CouponClassify.AllTypes]: isValidCoupon,
  [CouponClassify.Used]: ({ orderId }) => !!orderId,
  [CouponClassify.Historical]: (coupon) => !coupon.orderId && !isValidCoupon(coupon),
};

/** Returns a page of a wallet section, newest coupons first. */
export function walletPage(
  customer: Account | undefined,
  part: CouponClassify,
  page: string,
  currency: Currency,
): CouponPageResult {
  const all = customer?.coupons ?? [];
  const coupons = all.filter(WALLET_FILTERS[part] ?? isValidCoupon).reverse();
  return {
    couponClassify: CouponClassify[part] as keyof typeof CouponClassify,
    couponViewAppPage: pageOf(coupons, page, (coupon) => ({
      id: all.indexOf(coupon) + 1,
      ...walletRecord(coupon, currency),
      newCouponValue: termsOf(coupon).giftCardUsd && formatMoney(couponWorth(coupon, 0), currency),
      orderId: coupon.orderId,
    })),
  };
}
