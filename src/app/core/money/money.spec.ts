import { ClientInfo } from '../session/client-info';
import { formatMoney } from './format-money';
import { isCurrency } from './is-currency';
import { MoneyUtils } from './money-utils';
import { NumberFormat } from './number-format';
import { parseNumber } from './parse-number';
import { round } from './round';

const dollar = ClientInfo.instance.defaultCurrency;
const euro = { ...dollar, rate: 0.9, sign: '€' };
const yen = { ...dollar, rate: 150, scale: 0, sign: '¥' };

it.each([
  [0.125, 2, 0.13],
  [-0.125, 2, -0.13],
  [1.005, 2, 1],
  [2.5, 0, 3],
  [-0.001, 2, 0],
])('rounds %d to %i decimals', (amount, decimals, result) => expect(round(amount, decimals)).toBe(result));

it.each([
  ['1234567.891', '1,234,567.891'],
  ['999', '999'],
  ['-123456', '-123,456'],
  ['0.123456', '0.123456'],
])('separates the thousands of %s', (text, result) => expect(NumberFormat.format(text)).toBe(result));

it('accepts a currency without a sign, but not one without a rate', () =>
  expect([isCurrency({ ...dollar, sign: undefined }), isCurrency({ id: 5 })]).toEqual([true, false]));

it('converts dollars in two steps', () => {
  expect(MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(euro, 1.005)).toBe(0.9);
  expect(MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt(yen, 10.004)).toBe(1500);
  // exactly 106.375, not a little less as in floating point
  expect(MoneyUtils.getMoneyOfCurrencyNoSingleRoundToInt({ ...dollar, rate: 92.5 }, 1.15)).toBe(106.38);
  expect(MoneyUtils.getLegalMoneyOfCurrency(yen, 1234.56)).toBe(1235);
  expect(MoneyUtils.getMoneyOfCurrencyNoSingle(undefined, 5)).toBe(0);
  expect(MoneyUtils.getMoneyOfCurrencyNoSingle(euro, undefined)).toBe(0);
});

it.each([
  [dollar, 0, false, 'US $0.00'],
  [dollar, 1234567.891, false, 'US $1,234,567.89'],
  [yen, 2.5, true, '¥375'],
  [euro, '12.5', false, '€12.50'],
  // 1.15 × 100 would be 114.99999999999999 in floating point
  [{ ...dollar, rate: 100, scale: 13 }, 1.15, true, 'US $115.0000000000000'],
])('formats amounts in the currency %o', (currency, amount, convert, text) => {
  ClientInfo.instance.currency = currency;
  expect(formatMoney(amount, false, convert)).toBe(text);
  expect(formatMoney(amount, true, convert)).toBe(text.slice(currency.sign.length));
});

it.each([
  ['12,50', 12.5],
  ['12.5', 12.5],
  ['1,250', 1250],
  ["1'250.75", 1250.75],
  ['1.250,75', 1250.75],
  ['0,125', 0.125],
  ['.125', 0.125],
  ['１，２５０', 1250],
  // a digit was added to 1,250 or removed from 1.100,50
  ['1,2500', 12500],
  ['1.10,50', 110.5],
  // typed after the 0 in a field
  ['01,100', 1100],
  ['', undefined],
  ['ten', undefined],
])('parses "%s" as %s', (typed, number) => {
  expect(parseNumber(typed)).toBe(number);
});
