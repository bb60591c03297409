import { CouponClassify, type CouponOption, type CouponPageResult } from '../src/app/core/records/coupon';
import type { DailyCoupon } from '../src/app/core/records/offers';
import type { Currency } from '../src/app/core/records/session';
import { type ApiResult, ResponseState } from '../src/app/core/response-state';
import { displayAmount, pageOf, percentOf } from './catalogue';
import { dateIn } from './dates';
import type { Account, OwnedCoupon } from './state';

/** What a coupon or gift card is worth, and on what terms. */
export interface CouponTerms {
  /** Amount off in US dollars; or a percentage; or what a gift card held when it was new. */
  usd?: number;
  percent?: number;
  gift?: number;
  /** Least value of the goods, in US dollars. */
  min: number;
  /** Days until it ends; it is over when there are none. */
  days: number;
  /** Days until it begins. */
  startsIn?: number;
  /** Given out only to a cart that is worth it already. */
  needsGoods?: boolean;
  onlyVip?: boolean;
  onlyFor?: string;
  /** Where it may be used, if not everywhere. */
  scope?: string;
}

/** Codes that the shop knows. The last ones show why a coupon can be refused. */
const COUPONS: Record<string, CouponTerms> = {
  App_1st_Coupon_1: { usd: 6, min: 85, days: 29, scope: 'AllAPP' },
  App_1st_Coupon_2: { usd: 12, min: 155, days: 29, scope: 'AllAPP' },
  App_1st_Coupon_3: { usd: 22, min: 255, days: 29, scope: 'AllAPP' },
  NewUser_5: { usd: 5, min: 45, days: 30 },
  NewUser_8: { usd: 8, min: 69, days: 30 },
  NewUser_15: { usd: 15, min: 129, days: 30 },
  NewUser_25: { usd: 25, min: 199, days: 30 },
  BEADS5: { usd: 5, min: 49, days: 4 },
  SHINE10: { percent: 10, min: 79, days: 12 },
  GIFT30: { gift: 30, min: 0, days: 300 },
  WINTER12: { usd: 12, min: 155, days: 40 },
  SELECT8: { usd: 8, min: 90, days: 25, scope: 'AllSelected' },
  AUTUMN8: { usd: 8, min: 99, days: -24 },
  FIRST10: { percent: 10, min: 20, days: -61, scope: 'SingkekAllZVAndAllSelected' },
  VIP20: { percent: 20, min: 150, days: 60, onlyVip: true },
  BIGBAG30: { usd: 30, min: 300, days: 20, needsGoods: true },
  SOON15: { percent: 15, min: 60, days: 50, startsIn: 20 },
  USSTOCK5: { usd: 5, min: 30, days: 20, onlyFor: 'usstock' },
  UKSTOCK5: { usd: 5, min: 30, days: 20, onlyFor: 'ukstock' },
  INSTOCK5: { usd: 5, min: 30, days: 20, onlyFor: 'all available' },
  VERRE5: { usd: 5, min: 30, days: 20, onlyFor: 'www.fr.zorvani.test' },
};

/** For whoever registers. */
export const NEW_USER_COUPONS = ['NewUser_5', 'NewUser_8', 'NewUser_15', 'NewUser_25'];

/** What the coupons for a first sign-in are worth in Japan. */
const WELCOME_IN_JAPAN: Record<string, Pick<CouponTerms, 'usd' | 'min'>> = {
  App_1st_Coupon_1: { usd: 5, min: 59 },
  App_1st_Coupon_2: { usd: 10, min: 109 },
  App_1st_Coupon_3: { usd: 15, min: 159 },
};

/** Gives the coupons for a first sign-in, once to each customer. */
export function giveWelcomeCoupons({ coupons }: Account, lang: string): boolean {
  if (coupons.some(({ code }) => code in WELCOME_IN_JAPAN)) return false;
  for (const [code, terms] of Object.entries(WELCOME_IN_JAPAN)) {
    coupons.push({ code, terms: lang === 'jp' ? { ...COUPONS[code], ...terms } : undefined });
  }
  return true;
}

/** Gift cards and the coupons that customers make of their points have terms of their own. */
export const termsOf = ({ code, terms }: Pick<OwnedCoupon, 'code' | 'terms'>): CouponTerms => terms ?? COUPONS[code];

const PERCENT_OFF = 6;
const GIFT_CARD = 8;
const AMOUNT_OFF = 1;

/** What a coupon or gift card takes off goods of this value, all in US dollars. */
export function couponWorth(coupon: OwnedCoupon, goods: number): number {
  const { usd, percent, gift = 0 } = termsOf(coupon);
  if (percent) return percentOf(goods, percent);
  return usd ?? Math.round((gift - (coupon.spent ?? 0)) * 100) / 100;
}

/** Takes its worth out of the wallet: all of a coupon, of a gift card what the order needs. */
export function redeemCoupon(owned: OwnedCoupon, usd: number, orderId: string): void {
  const { gift } = termsOf(owned);
  if (gift) owned.spent = (owned.spent ?? 0) + usd;
  if (!gift || !couponWorth(owned, 0)) owned.orderId = orderId;
}

/** Money that a cancelled order had from a gift card is on the card again. */
export function refundGiftCard({ coupons }: Account, code: string | undefined, usd: number): boolean {
  const card = coupons.find((owned) => owned.code === code && termsOf(owned).gift);
  if (!card) return false;
  card.spent = Math.round(100 * ((card.spent ?? 0) - usd)) / 100;
  card.orderId = undefined;
  return true;
}

/** The order that was to use it will never be paid. */
export function releaseCoupon({ coupons }: Account, orderId: string): void {
  for (const owned of coupons) if (owned.orderId === orderId && !termsOf(owned).gift) owned.orderId = undefined;
}

/** Neither used nor over. */
export const isValidCoupon = (coupon: OwnedCoupon) => !coupon.orderId && termsOf(coupon).days > 0;

/** Whether goods of this value meet its conditions. */
export const isUsableFor = (coupon: OwnedCoupon, goods: number): boolean =>
  isValidCoupon(coupon) && goods >= termsOf(coupon).min && couponWorth(coupon, goods) > 0;

/** The customer's coupons and gift cards for goods of this value. The shop proposes the coupon that saves most. */
export function couponOptions(customer: Account | undefined, goods: number, currency: Currency): CouponOption[] {
  const options = (customer?.coupons ?? []).filter(isValidCoupon).map((coupon): CouponOption => {
    const { percent, gift, min, days, scope = 'ALL' } = termsOf(coupon);
    const couponValueUsd = couponWorth(coupon, goods);
    return {
      couponCode: coupon.code,
      couponType: gift ? 'Gift' : 'Coupon',
      rebate: percent,
      couponValue: displayAmount(couponValueUsd, currency),
      couponValueUsd,
      newCouponValue: gift && displayAmount(gift, currency),
      minUseAmount: min,
      expireDate: `${dateIn(days)} 23:59:59`,
      platformType: scope,
      enable: isUsableFor(coupon, goods),
      checked: false,
    };
  });
  const [best] = options
    .filter(({ enable, couponType }) => enable && couponType !== 'Gift')
    .sort((one, other) => other.couponValueUsd - one.couponValueUsd);
  if (best) best.checked = true;
  return options.sort((one, other) => Number(other.enable) - Number(one.enable));
}

/** An amount in words, as the shop writes it in the customer's currency. */
export function formatMoney(usd: number, currency: Currency): string {
  const { sign, scale: minimumFractionDigits } = currency;
  return sign + displayAmount(usd, currency).toLocaleString('en-US', { minimumFractionDigits });
}

/** A coupon in words, as the wallet and the daily offer show it. */
export const couponRecord = (code: string, currency: Currency): DailyCoupon => textOf({ code }, currency);

function textOf(coupon: OwnedCoupon, currency: Currency): DailyCoupon & { startDate: string } {
  const { usd, percent, gift, min, days, scope = 'ALL' } = termsOf(coupon);
  const value = usd ?? gift;
  return {
    couponCode: coupon.code,
    couponType: percent ? PERCENT_OFF : gift ? GIFT_CARD : AMOUNT_OFF,
    payVar: percent,
    couponValue: value ? formatMoney(value, currency) : undefined,
    minUseAmount: formatMoney(min, currency),
    startDate: dateIn(Math.min(-1, days - 30)),
    expireDate: dateIn(days),
    platformEnumType: scope,
  };
}

/** Puts the coupon into the customer's wallet, or tells why not. `goods` is what the cart is worth in US dollars. */
export function claimCoupon(
  customer: Account | undefined,
  typed: string,
  goods: number,
  currency: Currency,
): ApiResult {
  const isTyped = (code: string) => code.toUpperCase() === typed.trim().toUpperCase();
  const owned = customer?.coupons.find((coupon) => isTyped(coupon.code));
  if (owned) return { state: owned.orderId ? ResponseState.CouponAlreadyUsed : ResponseState.CouponAlreadyAdded };
  const code = Object.keys(COUPONS).find(isTyped);
  const offer = code && COUPONS[code];
  if (!customer || !offer || offer.days <= 0) return { state: ResponseState.SystemError };
  if (offer.onlyVip && customer.batchDiscount !== 100) return { state: ResponseState.CouponNotEligible };
  if (offer.startsIn) return { state: ResponseState.CouponNotStarted, message: dateIn(offer.startsIn) };
  if (offer.onlyFor) return { state: ResponseState.CouponRestricted, message: offer.onlyFor };
  if (offer.needsGoods && goods < offer.min) {
    return { state: ResponseState.CouponMinAmount, message: formatMoney(offer.min, currency) };
  }
  customer.coupons.push({ code });
  return { state: ResponseState.Success };
}

/** What each part of a wallet holds. */
const CLASSES: Partial<Record<CouponClassify, (coupon: OwnedCoupon) => boolean>> = {
  [CouponClassify.ExpiringSoon]: (coupon) => isValidCoupon(coupon) && termsOf(coupon).days < 7,
  [CouponClassify.NewlyObtained]: isValidCoupon,
  [CouponClassify.AllTypes]: isValidCoupon,
  [CouponClassify.Used]: ({ orderId }) => !!orderId,
  [CouponClassify.Historical]: (coupon) => !coupon.orderId && !isValidCoupon(coupon),
};

/** The newest coupons come first. */
export function walletPage(
  customer: Account | undefined,
  part: CouponClassify,
  page: string,
  currency: Currency,
): CouponPageResult {
  const all = customer?.coupons ?? [];
  const coupons = all.filter(CLASSES[part] ?? isValidCoupon).reverse();
  return {
    couponClassify: CouponClassify[part] as keyof typeof CouponClassify,
    couponViewAppPage: pageOf(coupons, page, (coupon) => ({
      id: all.indexOf(coupon) + 1,
      ...textOf(coupon, currency),
      newCouponValue: termsOf(coupon).gift && formatMoney(couponWorth(coupon, 0), currency),
      orderId: coupon.orderId,
    })),
  };
}
