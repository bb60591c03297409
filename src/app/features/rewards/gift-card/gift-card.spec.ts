import { parseAmount, productFor, suggestedAmounts } from './gift-card';

it.each([
  ['', '', 'GIFTCARD100', 1, 10],
  ['0', '', 'GIFTCARD100', 1, 10],
  ['1', '1', 'GIFTCARDDIY', '1', 2],
  ['50', '50', 'GIFTCARD50', 1, 2],
  ['010', '010', 'GIFTCARD10', 1, 2],
  ['0075', '0075', 'GIFTCARDDIY', '0075', 0],
  ['-7.5 $', '7', 'GIFTCARDDIY', '7', 0],
  ['1,000', '1000', 'GIFTCARDDIY', '1000', 0],
  ['20001', '2000', 'GIFTCARDDIY', '2000', 0],
])(
  'reads the input "%s" as the amount "%s", orders %s × %s and suggests %i amounts',
  (typed, amount, code, qty, suggestedCount) => {
    expect(parseAmount(typed)).toBe(amount);
    expect(productFor(amount)).toEqual({ productCode: code, qty });
    expect(suggestedAmounts(amount)).toHaveLength(suggestedCount);
  },
);
