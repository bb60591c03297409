import { type CustomerVipInfo, VipNotice } from '../src/app/core/records/vip';
import { type ApiResult, ResponseState } from '../src/app/core/response-state';
import { dateIn } from './dates';
import type { Account } from './state';

/** What the shop keeps of a customer's way through the VIP programme. */
export interface VipState {
  rating: 0 | 1 | 2;
  /** US dollars in this programme year. */
  bought: number;
  /** Has the shipping discount of the earlier programme, until it ends or the customer gives it up. */
  hasOldDiscount: boolean;
  /** First day of a level that did not begin with the year; it holds for a year. */
  levelSince?: string;
}

export const newVipState = (): VipState => ({ rating: 0, bought: 0, hasOldDiscount: false });

/** US dollars a year that each level asks for, and its extra shipping discount. */
const VIP_LEVELS = [
  { from: 0, discount: 0 },
  { from: 5000, discount: 0.1 },
  { from: 10_000, discount: 0.2 },
];

/** Who lacks no more than this hears of it. */
const NEARLY_VIP_MAX_USD = 1000;

const cents = (usd: number) => Math.round(usd * 100) / 100;

/** A programme year begins in April. */
function programmeYear(): { start: string; end: string } {
  const [year, month] = dateIn(0).split('-').map(Number);
  const startYear = month < 4 ? year - 1 : year;
  return { start: `${startYear}-04-01`, end: `${startYear + 1}-03-31` };
}

/** The extra discount on shipping, in percent. */
export const vipDiscount = (customer: Account | undefined): number =>
  100 * VIP_LEVELS[customer?.vip.rating ?? 0].discount;

const levelFor = (usd: number) => VIP_LEVELS.findLastIndex(({ from }) => from <= usd) as VipState['rating'];

/** Raises the level as soon as the year's purchases are worth it. The earlier programme must be given up first. */
export function addPurchase(vip: VipState, usd: number): void {
  vip.bought = cents(vip.bought + usd);
  const reached = levelFor(vip.bought);
  if (!vip.hasOldDiscount && reached > vip.rating) Object.assign(vip, { rating: reached, levelSince: dateIn(1) });
}

/** Refunds count at once. A level that the purchases of an earlier year have earned stays. */
export function subtractPurchase(vip: VipState, usd: number): void {
  const isEarned = levelFor(vip.bought) >= vip.rating;
  vip.bought = cents(Math.max(0, vip.bought - usd));
  if (isEarned && levelFor(vip.bought) < vip.rating) vip.rating = levelFor(vip.bought);
}

function yearAfter(day: string): string {
  const last = new Date(day);
  last.setUTCFullYear(last.getUTCFullYear() + 1);
  last.setUTCDate(last.getUTCDate() - 1);
  return last.toISOString().slice(0, 10);
}

export function vipInfo({ rating, bought, hasOldDiscount, levelSince }: VipState): CustomerVipInfo {
  const { start, end } = programmeYear();
  return {
    vipRatingId: rating,
    discount: VIP_LEVELS[rating].discount,
    currAmount: bought,
    ...(rating && { currVipStartTime: levelSince ?? start, currVipEndTime: levelSince ? yearAfter(levelSince) : end }),
    endTime: end,
    freeShippingCustomer: hasOldDiscount,
    phone: '+1 503 555 0100',
  };
}

/** What is still to spend this year for the next level, whatever an earlier year has earned. */
export function usdToNextLevel({ bought }: VipState): number {
  const next = VIP_LEVELS.find(({ from }) => from > bought);
  return next ? cents(next.from - bought) : 0;
}

/** What the account page tells the customer to spend, and what for. */
export function vipNoticeFor({ rating, bought, hasOldDiscount }: VipState): { kind: VipNotice; usd: number } {
  const lacks = (level: number) => cents(VIP_LEVELS[level].from - bought);
  if (!rating) {
    const isNear = !hasOldDiscount && lacks(1) > 0 && lacks(1) <= NEARLY_VIP_MAX_USD;
    return isNear ? { kind: VipNotice.NearlyVip, usd: lacks(1) } : { kind: VipNotice.None, usd: 0 };
  }
  if (lacks(1) > 0) return { kind: VipNotice.KeepVip, usd: lacks(1) };
  return lacks(rating) > 0 ? { kind: VipNotice.KeepLevel, usd: lacks(rating) } : { kind: VipNotice.None, usd: 0 };
}

/** Gives up the old discount for the new level before its time. Who has not bought enough is refused. */
export function applyForVip(customer: Account | undefined): ApiResult {
  const { vip } = customer ?? {};
  if (!vip || vip.rating || !vip.hasOldDiscount || vip.bought < VIP_LEVELS[1].from) {
    return { state: ResponseState.SystemError };
  }
  Object.assign(vip, { rating: vip.bought < VIP_LEVELS[2].from ? 1 : 2, hasOldDiscount: false, levelSince: dateIn(0) });
  return { state: ResponseState.Success };
}
