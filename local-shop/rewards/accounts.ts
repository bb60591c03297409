import type { CashAccountResult, PointsAccountResult } from '../../src/app/core/records/rewards';
import { type ApiResult, ResponseState } from '../../src/app/core/response-state';
import type { Call } from '../call';
import { displayAmount, pageOf } from '../catalogue';
import { formatMoney } from '../coupons';
import { formatDay, formatTime } from '../dates';
import { translate } from '../translations';
import type { Ledger, LedgerEntry } from './ledger';

/** Records of the cash balance and points for the app. */

const POINTS_PER_USD = 500;
const COUPON_VALID_DAYS = 30;

/** Returns a page of the changes of a balance, newest first. */
function logPage<T>(ledger: Ledger | undefined, { query, lang }: Call, show: (entry: EntryRecord) => T) {
  const { datas, page, size, total } = pageOf(ledger?.log ?? [], query['page'], (entry) =>
    show(entryRecord(entry, lang)),
  );
  return { rows: datas, page, totalPage: Math.ceil(total / size) };
}

type EntryRecord = ReturnType<typeof entryRecord>;

const entryRecord = ({ id, at, amount, description, argument }: LedgerEntry, lang: string) => ({
  id,
  day: formatDay(at),
  time: formatTime(at),
  income: Math.max(0, amount),
  payout: Math.max(0, -amount),
  description: translate(description, lang, argument),
});

export function cashAccount(call: Call): CashAccountResult {
  const { customer, currency } = call;
  const { rows, ...pages } = logPage(customer?.cash, call, ({ id, day, income, payout, description }) => ({
    id,
    operateDate: day,
    incomeAmount: formatMoney(income, currency),
    payoutAmount: formatMoney(payout, currency),
    description,
  }));
  return { cashLogViewList: rows, balance: formatMoney(customer?.cash.balance ?? 0, currency), ...pages };
}

export const cashBalance = ({ customer, currency }: Call): number =>
  displayAmount(customer?.cash.balance ?? 0, currency);

export function pointsAccount(call: Call): PointsAccountResult {
  const { points } = call.customer ?? {};
  const { rows, ...pages } = logPage(points, call, ({ time, income, payout, description }) => ({
    time,
    income,
    payout,
    description,
  }));
  return { totalPoints: points?.balance ?? 0, pointsCovertRate: POINTS_PER_USD, pointsDetailList: rows, ...pages };
}

export function pointsToCoupon({ state, customer, query }: Call): ApiResult {
  const points = Number(query['points']);
  const isWhole = points > 0 && points % POINTS_PER_USD === 0;
  if (!customer || !isWhole || !customer.points.book(-points, 'Converted into a coupon')) {
    return { state: ResponseState.SystemError };
  }
  const terms = { usd: points / POINTS_PER_USD, minGoodsUsd: 0, validDays: COUPON_VALID_DAYS };
  customer.coupons.push({ code: `POINTS${state.newId()}`, terms });
  return { state: ResponseState.Success };
}
