import { ProductCard } from '../../../../core/records/product-card';
import { availability, readyTime } from './availability';

it.each<[string, Partial<ProductCard>, number, string, string, string]>([
  // in stock or not, days, days when getting more in takes long
  ['enough', { stockQty: 10 }, 10, 'IN STOCK', '2-3', '2-3'],
  ['one too few', { stockQty: 10 }, 11, 'PRE-ORDER', '8-10', '30-45'],
  ['none', {}, 1, 'PRE-ORDER', '8-10', '30-45'],
  ['the last ones', { stockQty: 5, isBindStock: true }, 2, 'IN STOCK', '2-3', '2-3'],
])('%s', (_, product, qty, stock, days, slowDays) => {
  const card = { base: {}, ...product } as ProductCard;
  expect([availability(card, qty), readyTime(card, qty), readyTime(card, qty, true)]).toEqual([stock, days, slowDays]);
});

it('gets premium goods in by the batch', () => {
  const premium = (stockQty: number) => ({ base: { isPremium: true, minBatchQty: 10 }, stockQty }) as ProductCard;
  expect([availability(premium(0), 1), readyTime(premium(0), 1, true)]).toEqual(['PRE-ORDER', '30-45']);
  expect([availability(premium(12), 20), availability(premium(12), 1)]).toEqual(['PRE-ORDER', 'IN STOCK']);
});
