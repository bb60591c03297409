import { CartLine } from '../../../core/records/cart';
import { ProductBase, ProductPrice } from '../../../core/records/product-card';
import { describeLine } from './line-facts';

interface Given extends Partial<Omit<CartLine, 'base' | 'price'>> {
  base?: Partial<ProductBase>;
  price?: Partial<ProductPrice>;
}

const describe = ({ base, price, ...line }: Given, fraction?: number) =>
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
    fraction,
  );

it.each<[Given, string, boolean]>([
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
])('%o is available as "%s"', (line, availability, hasOnTimePromise) =>
  expect(describe(line)).toMatchObject({ availability, hasOnTimePromise }),
);

it.each<[string, Given, boolean]>([
  ['an ordinary line', {}, true],
  ['a line that has gone', { cartDisabled: true }, false],
  ['a line that is short', { shortageInStock: true }, false],
  ['a short line that can be helped', { shortageInStock: true, minBatchShowQty: 1 }, true],
  ['a sample', { sample: 1 }, false],
])('the quantity of %s: %o', (_, line, mayChange) => expect(describe(line).canChangeQty).toBe(mayChange));

it('offers repacking, and a least quantity, only where there is one', () => {
  const packable = [{}, { fee: 1.2 }, { fee: undefined }, { cartDisabled: true }, { base: { isPremium: true } }];
  expect(packable.map((line) => describe(line).canRepack)).toEqual([true, true, false, false, false]);
  const base = { finalMinOrderQty: 5 };
  expect([describe({ base }).minQty, describe({ base: { ...base, isPremium: true } }).minQty]).toEqual([1, 5]);
});

it('shows the discount that makes the price, and what it was before', () => {
  const price = { now: 1.8, old: 2, salePrice: 2, discount: 10, promotion: true };
  expect(describe({ price })).toMatchObject({ now: 1.8, old: 2, promotion: 10 });
  expect(describe({ price }, 0.95)).toMatchObject({ now: 1.8, promotion: 10 });
  expect(describe({ price }, 0.85)).toMatchObject({ now: 1.7, old: 2, promotion: undefined });
  expect(describe({ price: { ...price, promotion: false } }).promotion).toBeUndefined();
  expect(describe({ price: { now: 2.001, old: 2 } }).old).toBeUndefined();
});
