import { CartLine } from '../../../core/records/cart';
import { ClientInfo } from '../../../core/session/client-info';
import { leftToPay, linePrice } from './totals';

const dollar = ClientInfo.instance.defaultCurrency;
const yen = { ...dollar, rate: 151.4, scale: 0 };

const coupons = (...values: number[]) => values.map((couponValue) => ({ couponValue }));

it.each([
  ['nothing pays along', 34.27, [], 0, dollar, 34.27],
  ['a coupon and cash', 42.42, [6], 2.15, dollar, 34.27],
  ['several coupons in exact decimals', 0.3, [0.1, 0.1], 0, dollar, 0.1],
  ['coupons worth more than the goods', 5, [6], 0, dollar, 0],
  ['more cash than needed', 5, [], 18.4, dollar, 0],
  ['a negative balance takes nothing', 5, [], -3, dollar, 5],
  ['half a cent counts up', 10.005, [], 0, dollar, 10.01],
  ['a currency without decimals', 1890, [], 2785.76, yen, 0],
  ['a currency without decimals, rounded at the end', 1890, [0.5], 0, yen, 1890],
])('due: %s', (_, asked, values, cash, currency, due) =>
  expect(leftToPay(asked, { coupons: coupons(...values), cash }, currency)).toBe(due),
);

const line = (salePrice: number, discount: number, qty: number, firstJoinPrice: number, now = salePrice) =>
  ({ qty, firstJoinPrice, whetherReducePrice: true, reducePrice: 7, price: { now, discount, salePrice } }) as CartLine;

it.each([
  ['the better promotion stays', line(1.23456, 10, 3, 3.7), 0.95, dollar, 1.11, 0.37],
  ['the size of the order is the better discount', line(2.5, 0, 4, 9.5), 0.9, dollar, 2.25, 0.5],
  ['four decimals first, and no drop', line(0.99999, 20, 7, 5.6), 0.95, dollar, 0.8, 0],
  ['half a cent counts up', line(0.3, 0, 1, 0), 0.95, dollar, 0.29, 0],
  ['a free line stays free', line(2, 0, 1, 0, 0), 0.9, dollar, 0, 0],
  ['another currency', line(1.23456, 10, 1, 0), 0.95, { ...dollar, rate: 7.2 }, 7.992, 0],
  ['no big order any more', line(2.5, 0, 4, 9.5, 2.4), null, dollar, 2.4, 7],
])('line: %s', (_, of, fraction, currency, now, dropUsd) =>
  expect(linePrice(of, fraction, currency)).toEqual({ now, dropUsd }),
);
