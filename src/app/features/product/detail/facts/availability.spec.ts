import { ProductCard } from '../../../../core/records/product-card';
import { availability, readyTime } from './availability';

it.each<[string, Partial<ProductCard>, number, string, string, string]>([
  // name, product, quantity, availability, ready time, ready time if restocking is slow
  ['enough stock', { stockQty: 10 }, 10, 'IN STOCK', '2-3', '2-3'],
  ['one package too few', { stockQty: 10 }, 11, 'PRE-ORDER', '8-10', '30-45'],
  ['no stock', {}, 1, 'PRE-ORDER', '8-10', '30-45'],
  ['limited stock', { stockQty: 5, isBindStock: true }, 2, 'IN STOCK', '2-3', '2-3'],
])('returns availability and ready time with %s', (_, product, qty, stock, days, slowDays) => {
  const card = { base: {}, ...product } as ProductCard;
  expect([availability(card, qty), readyTime(card, qty), readyTime(card, qty, true)]).toEqual([stock, days, slowDays]);
});

it('treats premium products as pre-order when the stock is too small', () => {
  const premium = (stockQty: number) => ({ base: { isPremium: true, minBatchQty: 10 }, stockQty }) as ProductCard;
  expect([availability(premium(0), 1), readyTime(premium(0), 1, true)]).toEqual(['PRE-ORDER', '30-45']);
  expect([availability(premium(12), 20), availability(premium(12), 1)]).toEqual(['PRE-ORDER', 'IN STOCK']);
});
