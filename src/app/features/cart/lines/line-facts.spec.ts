/*
 * Checks what `describeLine` makes of a cart line, without rendering a row. The helper `describe`
 * completes a partial line with defaults, so a case names only the fields that matter to it.
 * Tables cover availability and quantity changes, and the later tests packing and prices.
 */
import { CartLine } from '../../../core/records/cart';
import { ProductBase, ProductPrice } from '../../../core/records/product-card';
import { describeLine } from './line-facts';

interface PartialLine extends Partial<Omit<CartLine, 'base' | 'price'>> {
  base?: Partial<ProductBase>;
  price?: Partial<ProductPrice>;
}

/**
 * Merges `base` and `price` separately, since a partial one spread with the rest would replace the
 * default object and lose fields such as `unitQty`.
 */
const describe = ({ base, price, ...line }: PartialLine, priceFactor?: number) =>
  describeLine(
    {
      id: 1,
      qty: 10,
      sample: 2,
      fee: 0,
      ...line,
      base: { id: 7, unitQty: 1, unit: 'Strand', display: true, ...base },
      price: { now: 2, ...price },
    } as CartLine,
    priceFactor,
  );

// The quantity is 10 by default, so a stock of 5 is too low. A stock of 50 covers it, but is below
// a `minOrder` of 60, hence "In Stock" together with the on-time service.
it.each<[PartialLine, string, boolean]>([
  [{ stock: 50 }, 'In Stock', false],
  [{ stock: 5 }, 'Pre-Order', true],
  [{ stock: 0 }, 'Pre-Order', true],
  [{ stock: 50, minOrder: 60 }, 'In Stock', true],
  [{ stock: 50, isClearanceInventory: true }, 'Limited Quantity', false],
  [{ stock: 5, isBindStock: true }, 'Pre-Order', true],
  [{ stock: 5, base: { display: false } }, 'Pre-Order', false],
  [{ stock: 50, cartDisabled: true }, '', false],
  [{ stock: 5, shortageInStock: true }, '', false],
  [{}, '', false],
])('shows the availability of %o as "%s", with the on-time service: %s', (line, availability, hasOnTimePromise) =>
  expect(describe(line)).toMatchObject({ availability, hasOnTimePromise }),
);

it.each<[string, PartialLine, boolean]>([
  ['an ordinary line', {}, true],
  ['an unavailable line', { cartDisabled: true }, false],
  ['a line with too little stock', { shortageInStock: true }, false],
  [
    'a line with too little stock that can be sold in smaller batches',
    { shortageInStock: true, minBatchShowQty: 1 },
    true,
  ],
  ['a sample', { sample: 1 }, false],
])('allows changing the quantity only if possible: %s, %o', (_, line, canChangeQty) =>
  expect(describe(line).canChangeQty).toBe(canChangeQty),
);

it('offers repacking and shows a least quantity only for goods that have them', () => {
  // The explicit undefined overrides the default fee of 0, and a line without a fee can't be
  // repacked.
  const packable = [{}, { fee: 1.2 }, { fee: undefined }, { cartDisabled: true }, { base: { isPremium: true } }];
  expect(packable.map((line) => describe(line).canRepack)).toEqual([true, true, false, false, false]);
  const base = { finalMinOrderQty: 5 };
  expect([describe({ base }).minQty, describe({ base: { ...base, isPremium: true } }).minQty]).toEqual([1, 5]);
});

it('shows the former price, and the discount of the promotion if the price results from it', () => {
  const price = { now: 1.8, old: 2, salePrice: 2, discount: 10, promotion: true };
  expect(describe({ price })).toMatchObject({ now: 1.8, old: 2, promotion: 10 });
  // The promotion leaves 90 percent of the price, which beats 95. Against 85 it gives way, and the
  // price becomes 2 × 0.85 = 1.7.
  expect(describe({ price }, 0.95)).toMatchObject({ now: 1.8, promotion: 10 });
  expect(describe({ price }, 0.85)).toMatchObject({ now: 1.7, old: 2, promotion: undefined });
  expect(describe({ price: { ...price, promotion: false } }).promotion).toBeUndefined();
  expect(describe({ price: { now: 2.001, old: 2 } }).old).toBeUndefined();
});
