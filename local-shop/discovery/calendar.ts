import type { AppSignInInfo } from '../../src/app/core/records/discovery';
import type { Account } from '../accounts';
import { dayAgo } from '../dates';

/** Points for each day of a customer's week. */
const POINTS_BY_DAY = [20, 50, 50, 80, 100, 100, 100];

/** Returns the first day of the customer's week: the day of the first sign-in, or today. */
function firstDay(customer?: Account): number {
  const first = customer?.signInDays[0] ?? 0;
  return first > dayAgo(POINTS_BY_DAY.length) ? first : dayAgo(0);
}

/** Returns the points for each day of the customer's week, and on which days they signed in. */
export function signInCalendar(customer?: Account): AppSignInInfo {
  const first = firstDay(customer);
  return {
    appSignInfos: POINTS_BY_DAY.map((points, i) => ({ points, sigin: !!customer?.signInDays.includes(first + i) })),
    toDay: dayAgo(0),
    customerPoints: customer?.points.balance ?? 0,
  };
}

/** Signs the customer in for today. Returns the points, or undefined if the customer has signed in today before. */
export function signInToday(customer: Account): number | undefined {
  const today = dayAgo(0);
  if (customer.signInDays.includes(today)) return undefined;
  const first = firstDay(customer);
  customer.signInDays = [...customer.signInDays.filter((day) => day >= first), today];
  const points = POINTS_BY_DAY[today - first];
  customer.points.book(points, 'Signed in');
  return points;
}
