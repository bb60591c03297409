import type { DailyCoupon } from '../src/app/core/records/offers';
import type { Currency } from '../src/app/core/records/session';
import { type ApiResult, ResponseState } from '../src/app/core/response-state';
import { displayAmount } from './catalogue';
import { dateIn } from './dates';
import type { Account, OwnedCoupon } from './state';

interface Offer {
  /** Amount off in US dollars; or a percentage. */
  usd?: number;
  percent?: number;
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
  VIP20: { percent: 20, min: 150, days: 60, onlyVip: true },
  BIGBAG30: { usd: 30, min: 300, days: 20, needsGoods: true },
  SOON15: { percent: 15, min: 60, days: 50, startsIn: 20 },
  USSTOCK5: { usd: 5, min: 30, days: 20, onlyFor: 'usstock' },
};

export const WELCOME_COUPONS = ['App_1st_Coupon_1', 'App_1st_Coupon_2', 'App_1st_Coupon_3'];

const PERCENT_OFF = 6;
const AMOUNT_OFF = 1;
function money(usd: number, currency: Currency): string {
  const { sign, scale: minimumFractionDigits } = currency;
  return sign + displayAmount(usd, currency).toLocaleString('en-US', { minimumFractionDigits });
}

/** A coupon in words, as the wallet and the daily offer show it. */
export function couponText(code: string, currency: Currency): DailyCoupon & { startDate: string } {
  const { usd, percent, min, days } = OFFERS[code];
  return {
    couponCode: code,
    couponType: percent ? PERCENT_OFF : AMOUNT_OFF,
    payVar: percent,
    couponValue: usd ? money(usd, currency) : undefined,
    minUseAmount: money(min, currency),
    startDate: dateIn(-1),
    expireDate: dateIn(days),
    platformEnumType: WELCOME_COUPONS.includes(code) ? 'AllAPP' : 'ALL',
  };
}

/** Puts the coupon into the customer's wallet, or tells why not. `goods` is what the cart is worth in US dollars. */
export function claimCoupon(customer: Account | undefined, code: string, goods: number, currency: Currency): ApiResult {
  const offer = OFFERS[code];
  if (!customer || !offer) return { state: ResponseState.SystemError };
  const owned = customer.coupons.find((coupon) => coupon.code === code);
  if (owned) return { state: owned.orderId ? ResponseState.CouponAlreadyUsed : ResponseState.CouponAlreadyAdded };
  if (offer.onlyVip && customer.batchDiscount !== 100) return { state: ResponseState.CouponNotEligible };
  if (offer.startsIn) return { state: ResponseState.CouponNotStarted, message: dateIn(offer.startsIn) };
  if (offer.onlyFor) return { state: ResponseState.CouponRestricted, message: offer.onlyFor };
  if (offer.needsGoods && goods < offer.min) {
    return { state: ResponseState.CouponMinAmount, message: money(offer.min, currency) };
  }
  customer.coupons.push({ code });
  return { state: ResponseState.Success };
}

const unused = ({ orderId }: OwnedCoupon) => !orderId;

/** The parts of a wallet by the number that asks for them. */
const CLASSES: Record<number, { name: string; holds: (coupon: OwnedCoupon) => boolean }> = {
  0: { name: 'ExpiringSoon', holds: (coupon) => unused(coupon) && OFFERS[coupon.code].days < 7 },
  1: { name: 'NewlyObtained', holds: unused },
  2: { name: 'AllTypes', holds: unused },
  6: { name: 'Used', holds: (coupon) => !unused(coupon) },
  7: { name: 'Historical', holds: () => false },
};

export function walletPage(customer: Account | undefined, condition: string, currency: Currency) {
  const { name, holds } = CLASSES[Number(condition)] ?? CLASSES[2];
  const datas = (customer?.coupons ?? [])
    .filter(holds)
    .map(({ code, orderId }, i) => ({ id: i + 1, ...couponText(code, currency), orderId }));
  return { couponClassify: name, couponViewAppPage: { datas, page: 1, size: 20, total: datas.length } };
}
