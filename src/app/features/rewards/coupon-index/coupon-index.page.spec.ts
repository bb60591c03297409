import { amountsOf } from './coupon-index.page';

it.each([
  [5, 50, { off: 5, minimum: 50 }],
  // sent for a Japanese sentence
  ['50', '5', { off: '5', minimum: '50' }],
  // without a minimum
  [5, 0, { off: 5, minimum: 0 }],
])('finds out which of $%s and $%s is the discount of a coupon', (subPrice, fullPrice, amounts) => {
  expect(amountsOf({ subPrice, fullPrice })).toEqual(amounts);
});
