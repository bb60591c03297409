import type { CouponOption } from '../src/app/core/records/coupon';
import type { DailyCoupon } from '../src/app/core/records/offers';
import type { Currency } from '../src/app/core/records/session';
import { type ApiResult, ResponseState } from '../src/app/core/response-state';
import { displayAmount, partOf } from './catalogue';
import { dateIn } from './dates';
import type { Account, OwnedCoupon } from './state';

interface Offer {
  /** Amount off in US dollars; or a percentage; or what a gift card held when it was new. */
  usd?: number;
  percent?: number;
  gift?: number;
  /** Least value of the goods, in US dollars. */
  min: number;
  /** Days until it ends. */
  days: number;
  /** Days until it begins. */
  startsIn?: number;
  /** Given out only to a cart that is worth it already. */
  needsGoods?: boolean;
  onlyVip?: boolean;
  onlyFor?: string;
}

/** Codes that the shop knows. The last five show why a coupon can be refused. */
const OFFERS: Record<string, Offer> = {
  App_1st_Coupon_1: { usd: 6, min: 85, days: 29 },
  App_1st_Coupon_2: { usd: 12, min: 155, days: 29 },
  App_1st_Coupon_3: { usd: 22, min: 255, days: 29 },
  BEADS5: { usd: 5, min: 49, days: 4 },
  SHINE10: { percent: 10, min: 79, days: 12 },
  GIFT30: { gift: 30, min: 0, days: 300 },
  VIP20: { percent: 20, min: 150, days: 60, onlyVip: true },
  BIGBAG30: { usd: 30, min: 300, days: 20, needsGoods: true },
  SOON15: { percent: 15, min: 60, days: 50, startsIn: 20 },
  USSTOCK5: { usd: 5, min: 30, days: 20, onlyFor: 'usstock' },
};

export const WELCOME_COUPONS = ['App_1st_Coupon_1', 'App_1st_Coupon_2', 'App_1st_Coupon_3'];

const scopeOf = (code: string) => (WELCOME_COUPONS.includes(code) ? 'AllAPP' : 'ALL');

const PERCENT_OFF = 6;
const GIFT_CARD = 8;
const AMOUNT_OFF = 1;

/** What a coupon or gift card takes off goods of this value, all in US dollars. */
export function worthOf({ code, spent = 0 }: OwnedCoupon, goods: number): number {
  const { usd, percent, gift = 0 } = OFFERS[code];
  if (percent) return partOf(goods, percent);
  return usd ?? Math.round((gift - spent) * 100) / 100;
}

/** Takes its worth out of the wallet: all of a coupon, of a gift card what the order needs. */
export function spend(owned: OwnedCoupon, usd: number, orderId: string): void {
  if (OFFERS[owned.code].gift) owned.spent = (owned.spent ?? 0) + usd;
  if (!OFFERS[owned.code].gift || !worthOf(owned, 0)) owned.orderId = orderId;
}

const isUnused = ({ orderId }: OwnedCoupon) => !orderId;

/** Whether goods of this value meet its conditions. */
export const isUsable = (coupon: OwnedCoupon, goods: number): boolean =>
  isUnused(coupon) && goods >= OFFERS[coupon.code].min && worthOf(coupon, goods) > 0;

/** The customer's coupons and gift cards for goods of this value. The shop proposes the coupon that saves most. */
export function couponOptions(customer: Account | undefined, goods: number, currency: Currency): CouponOption[] {
  const options = (customer?.coupons ?? []).filter(isUnused).map((coupon): CouponOption => {
    const { percent, gift, min, days } = OFFERS[coupon.code];
    const couponValueUsd = worthOf(coupon, goods);
    return {
      couponCode: coupon.code,
      couponType: gift ? 'Gift' : 'Coupon',
      rebate: percent,
      couponValue: displayAmount(couponValueUsd, currency),
      couponValueUsd,
      newCouponValue: gift && displayAmount(gift, currency),
      minUseAmount: min,
      expireDate: `${dateIn(days)} 23:59:59`,
      platformType: scopeOf(coupon.code),
      enable: isUsable(coupon, goods),
      checked: false,
    };
  });
  const [best] = options
    .filter(({ enable, couponType }) => enable && couponType !== 'Gift')
    .sort((one, other) => other.couponValueUsd - one.couponValueUsd);
  if (best) best.checked = true;
  return options.sort((one, other) => Number(other.enable) - Number(one.enable));
}

function money(usd: number, currency: Currency): string {
  const { sign, scale: minimumFractionDigits } = currency;
  return sign + displayAmount(usd, currency).toLocaleString('en-US', { minimumFractionDigits });
}

/** A coupon in words, as the wallet and the daily offer show it. */
export function couponText(code: string, currency: Currency): DailyCoupon & { startDate: string } {
  const { usd, percent, gift, min, days } = OFFERS[code];
  const value = usd ?? gift;
  return {
    couponCode: code,
    couponType: percent ? PERCENT_OFF : gift ? GIFT_CARD : AMOUNT_OFF,
    payVar: percent,
    couponValue: value ? money(value, currency) : undefined,
    minUseAmount: money(min, currency),
    startDate: dateIn(-1),
    expireDate: dateIn(days),
    platformEnumType: scopeOf(code),
  };
}

/** Puts the coupon into the customer's wallet, or tells why not. `goods` is what the cart is worth in US dollars. */
export function claimCoupon(
  customer: Account | undefined,
  typed: string,
  goods: number,
  currency: Currency,
): ApiResult {
  const code = Object.keys(OFFERS).find((known) => known.toUpperCase() === typed.trim().toUpperCase());
  if (!customer || !code) return { state: ResponseState.SystemError };
  const offer = OFFERS[code];
  const owned = customer.coupons.find((coupon) => coupon.code === code);
  if (owned) return { state: isUnused(owned) ? ResponseState.CouponAlreadyAdded : ResponseState.CouponAlreadyUsed };
  if (offer.onlyVip && customer.batchDiscount !== 100) return { state: ResponseState.CouponNotEligible };
  if (offer.startsIn) return { state: ResponseState.CouponNotStarted, message: dateIn(offer.startsIn) };
  if (offer.onlyFor) return { state: ResponseState.CouponRestricted, message: offer.onlyFor };
  if (offer.needsGoods && goods < offer.min) {
    return { state: ResponseState.CouponMinAmount, message: money(offer.min, currency) };
  }
  customer.coupons.push({ code });
  return { state: ResponseState.Success };
}

/** The parts of a wallet by the number that asks for them. */
const CLASSES: Record<number, { name: string; holds: (coupon: OwnedCoupon) => boolean }> = {
  0: { name: 'ExpiringSoon', holds: (coupon) => isUnused(coupon) && OFFERS[coupon.code].days < 7 },
  1: { name: 'NewlyObtained', holds: isUnused },
  2: { name: 'AllTypes', holds: isUnused },
  6: { name: 'Used', holds: (coupon) => !isUnused(coupon) },
  7: { name: 'Historical', holds: () => false },
};

export function walletPage(customer: Account | undefined, condition: string, currency: Currency) {
  const { name, holds } = CLASSES[Number(condition)] ?? CLASSES[2];
  const datas = (customer?.coupons ?? []).filter(holds).map((coupon, i) => ({
    id: i + 1,
    ...couponText(coupon.code, currency),
    newCouponValue: OFFERS[coupon.code].gift && money(worthOf(coupon, 0), currency),
    orderId: coupon.orderId,
  }));
  return { couponClassify: name, couponViewAppPage: { datas, page: 1, size: 20, total: datas.length } };
}
