import { CartLine } from '../../../core/records/cart';
import { ClientInfo } from '../../../core/session/client-info';
import { leftToPay, linePrice } from './totals';

const dollar = ClientInfo.instance.defaultCurrency;
const yen = { ...dollar, rate: 151.4, scale: 0 };

const coupons = (...values: number[]) => values.map((couponValue) => ({ couponValue }));

it.each([
  ['no credits', 34.27, [], 0, dollar, 34.27],
  ['a coupon and cash', 42.42, [6], 2.15, dollar, 34.27],
  ['several coupons, added without rounding errors', 0.3, [0.1, 0.1], 0, dollar, 0.1],
  ['coupons worth more than the goods', 5, [6], 0, dollar, 0],
  ['more cash than needed', 5, [], 18.4, dollar, 0],
  ['a negative balance', 5, [], -3, dollar, 5],
  ['half a cent is rounded up', 10.005, [], 0, dollar, 10.01],
  ['a currency without decimals', 1890, [], 2785.76, yen, 0],
  ['a currency without decimals, rounded at the end', 1890, [0.5], 0, yen, 1890],
])('calculates what is left to pay: %s', (_, total, values, cash, currency, rest) =>
  expect(leftToPay(total, { coupons: coupons(...values), cash }, currency)).toBe(rest),
);

const line = (salePrice: number, discount: number, qty: number, firstJoinPrice: number, now = salePrice) =>
  ({ qty, firstJoinPrice, whetherReducePrice: true, reducePrice: 7, price: { now, discount, salePrice } }) as CartLine;

it.each([
  [
    'the higher discount of a promotion replaces that of the order',
    line(1.23456, 10, 3, 3.7),
    0.95,
    dollar,
    1.11,
    0.37,
  ],
  ['the discount of the order is higher', line(2.5, 0, 4, 9.5), 0.9, dollar, 2.25, 0.5],
  ['the price is first rounded to four decimals, and has not dropped', line(0.99999, 20, 7, 5.6), 0.95, dollar, 0.8, 0],
  ['half a cent is rounded up', line(0.3, 0, 1, 0), 0.95, dollar, 0.29, 0],
  ['a free line stays free', line(2, 0, 1, 0, 0), 0.9, dollar, 0, 0],
  ['another currency', line(1.23456, 10, 1, 0), 0.95, { ...dollar, rate: 7.2 }, 7.992, 0],
  ['without the discount of a big order, the price from the server', line(2.5, 0, 4, 9.5, 2.4), null, dollar, 2.4, 7],
])('calculates the price of a line: %s', (_, cartLine, priceFactor, currency, now, dropUsd) =>
  expect(linePrice(cartLine, priceFactor, currency)).toEqual({ now, dropUsd }),
);
