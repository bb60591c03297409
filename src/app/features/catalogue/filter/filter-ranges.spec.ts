import { clampMaxDiscount, clampMaxPrice, clampMinDiscount, clampMinPrice } from './filter-ranges';

type Rule = (value: number, other: number | null) => number | undefined;

it.each<[Rule, number, number | null, number | undefined]>([
  [clampMinDiscount, 120, null, 100],
  [clampMinDiscount, -5, null, 0],
  [clampMinDiscount, 30.7, null, 30],
  [clampMinDiscount, 50, 40, 40],
  [clampMaxDiscount, 0, null, 100],
  [clampMaxDiscount, 130, null, 100],
  [clampMaxDiscount, 20, 30, 30],
  [clampMinPrice, -3, 5, undefined],
  [clampMinPrice, 7.5, 5, 5],
  [clampMinPrice, 7.5, 0, 7.5],
  [clampMaxPrice, -3, 5, undefined],
  [clampMaxPrice, 0, 5, 5],
  [clampMaxPrice, 0, null, undefined],
  [clampMaxPrice, 2.5, 1, 2.5],
])('%o changes %d, with %s in the other field, to %s', (rule, value, other, expected) => {
  expect(rule(value, other)).toBe(expected);
});
