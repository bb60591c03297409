import { type CustomerVipInfo, VipNotice } from '../src/app/core/records/vip';
import { type ApiResult, ResponseState } from '../src/app/core/response-state';
import { dateIn } from './dates';

export interface VipState {
  rating: 0 | 1 | 2;
  /** Purchases in the current programme year, in US dollars. */
  purchasedUsd: number;
  /** Whether the customer still has the shipping discount of the old programme. They get no VIP level meanwhile. */
  hasOldDiscount: boolean;
  /** First day of a level reached during the year. It is then valid for one year. */
  levelSince?: string;
}

export const newVipState = (): VipState => ({ rating: 0, purchasedUsd: 0, hasOldDiscount: false });

/** Minimum purchases a year in US dollars, and the extra shipping discount, for each level. */
const VIP_LEVELS = [
  { from: 0, discount: 0 },
  { from: 5000, discount: 0.1 },
  { from: 10_000, discount: 0.2 },
];

/** The customer is told about VIP membership when at most this amount is missing. */
const NEARLY_VIP_MAX_USD = 1000;

const cents = (usd: number) => Math.round(usd * 100) / 100;

/** Returns the first and last day of the programme year. It starts in April. */
function programmeYear(): { start: string; end: string } {
  const [year, month] = dateIn(0).split('-').map(Number);
  const startYear = month < 4 ? year - 1 : year;
  return { start: `${startYear}-04-01`, end: `${startYear + 1}-03-31` };
}

/** Returns the customer's extra shipping discount in percent. */
export const vipDiscount = (customer: { vip: VipState } | undefined): number =>
  100 * VIP_LEVELS[customer?.vip.rating ?? 0].discount;

const levelFor = (usd: number) => VIP_LEVELS.findLastIndex(({ from }) => from <= usd) as VipState['rating'];

/** Adds a purchase and raises the level if it is reached, unless the customer has the old discount. */
export function addPurchase(vip: VipState, usd: number): void {
  vip.purchasedUsd = cents(vip.purchasedUsd + usd);
  const reached = levelFor(vip.purchasedUsd);
  if (!vip.hasOldDiscount && reached > vip.rating) Object.assign(vip, { rating: reached, levelSince: dateIn(1) });
}

/** Subtracts a refund and lowers the level, unless it was earned in an earlier year. */
export function subtractPurchase(vip: VipState, usd: number): void {
  const isEarned = levelFor(vip.purchasedUsd) >= vip.rating;
  vip.purchasedUsd = cents(Math.max(0, vip.purchasedUsd - usd));
  if (isEarned && levelFor(vip.purchasedUsd) < vip.rating) vip.rating = levelFor(vip.purchasedUsd);
}

/** Returns the last day of the year that starts on this day. */
function yearAfter(day: string): string {
  const last = new Date(day);
  last.setUTCFullYear(last.getUTCFullYear() + 1);
  last.setUTCDate(last.getUTCDate() - 1);
  return last.toISOString().slice(0, 10);
}

export function vipInfo({ rating, purchasedUsd, hasOldDiscount, levelSince }: VipState): CustomerVipInfo {
  const { start, end } = programmeYear();
  return {
    vipRatingId: rating,
    discount: VIP_LEVELS[rating].discount,
    currAmount: purchasedUsd,
    ...(rating && { currVipStartTime: levelSince ?? start, currVipEndTime: levelSince ? yearAfter(levelSince) : end }),
    endTime: end,
    freeShippingCustomer: hasOldDiscount,
    phone: '+1 503 555 0100',
  };
}

/** Returns the amount missing for the next level, based on this year's purchases only. */
export function usdToNextLevel({ purchasedUsd }: VipState): number {
  const next = VIP_LEVELS.find(({ from }) => from > purchasedUsd);
  return next ? cents(next.from - purchasedUsd) : 0;
}

/** Returns which VIP notice the account page shows, and the amount that is missing. */
export function vipNoticeFor({ rating, purchasedUsd, hasOldDiscount }: VipState): { kind: VipNotice; usd: number } {
  const missingUsd = (level: number) => cents(VIP_LEVELS[level].from - purchasedUsd);
  if (!rating) {
    const isNear = !hasOldDiscount && missingUsd(1) > 0 && missingUsd(1) <= NEARLY_VIP_MAX_USD;
    return isNear ? { kind: VipNotice.NearlyVip, usd: missingUsd(1) } : { kind: VipNotice.None, usd: 0 };
  }
  if (missingUsd(1) > 0) return { kind: VipNotice.KeepVip, usd: missingUsd(1) };
  return missingUsd(rating) > 0
    ? { kind: VipNotice.KeepLevel, usd: missingUsd(rating) }
    : { kind: VipNotice.None, usd: 0 };
}

/** Replaces the old discount with a VIP level before it ends. Refused if the purchases don't reach the first level. */
export function applyForVip(customer: { vip: VipState } | undefined): ApiResult {
  const { vip } = customer ?? {};
  if (!vip || vip.rating || !vip.hasOldDiscount || vip.purchasedUsd < VIP_LEVELS[1].from) {
    return { state: ResponseState.SystemError };
  }
  Object.assign(vip, {
    rating: vip.purchasedUsd < VIP_LEVELS[2].from ? 1 : 2,
    hasOldDiscount: false,
    levelSince: dateIn(0),
  });
  return { state: ResponseState.Success };
}
