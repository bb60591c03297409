import { maxDiscount, maxPrice, minDiscount, minPrice, typedNumber } from './filter-ranges';

type Rule = (left: number, other: number | null) => number | undefined;

it.each<[Rule, number, number | null, number | undefined]>([
  [minDiscount, 120, null, 100],
  [minDiscount, -5, null, 0],
  [minDiscount, 30.7, null, 30],
  [minDiscount, 50, 40, 40],
  [maxDiscount, 0, null, 100],
  [maxDiscount, 130, null, 100],
  [maxDiscount, 20, 30, 30],
  [minPrice, -3, 5, undefined],
  [minPrice, 7.5, 5, 5],
  [minPrice, 7.5, 0, 7.5],
  [maxPrice, -3, 5, undefined],
  [maxPrice, 0, 5, 5],
  [maxPrice, 0, null, undefined],
  [maxPrice, 2.5, 1, 2.5],
])('%o of %d beside %s is %s', (rule, left, other, expected) => {
  expect(rule(left, other)).toBe(expected);
});

it.each([
  ['12,50', 12.5],
  ['12.5', 12.5],
  ['1,250', 1250],
  ["1'250.75", 1250.75],
  ['1.250,75', 1250.75],
  ['0,125', 0.125],
  ['', undefined],
  ['ten', undefined],
])('"%s" is the number %s', (typed, number) => {
  expect(typedNumber(typed)).toBe(number);
});
