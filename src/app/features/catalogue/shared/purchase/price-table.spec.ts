import { ProductCard, ProductPrice } from '../../../../core/records/product-card';
import { ClientInfo } from '../../../../core/session/client-info';
import { Buyer } from '../../../../shared/price/price-rules';
import { priceTable } from './price-table';

const plain = new ClientInfo();
const batch: Partial<Buyer> = { batchDiscount: 10 };
const gold = { id: 1, firstName: '', lastName: '', email: '', rating: { id: 2, name: 'Gold', discount: 0.95 } };
const member: Partial<Buyer> = { batchDiscount: 100, customer: gold };

const tiers = (...amounts: [now: number, old: number][]) =>
  amounts.map(([now, old], i) => ({ num: [1, 10, 50][i], step: ['1-9', '10-49', '50+'][i], now, old }));
const TIERS: ProductPrice = { now: 2, step: tiers([2, 0], [1.8, 0], [1.5, 0]) };
const SALE: ProductPrice = { now: 1.6, old: 2, newOld: 2, discount: 20, promotion: true };
const SALE_TIERS: ProductPrice = { ...SALE, step: tiers([1.6, 2], [1.44, 1.8], [1.2, 1.5]) };
const USUAL_PRICE: ProductCard['oldPrice'] = { now: 1.7, discount: 15, promotion: true };

const REPLACEMENT = true;

it.each<[string, ProductPrice, Partial<ProductCard>, number, Partial<Buyer>, string, boolean?]>([
  // expected: price (old price) | tiers, with the active one in brackets, and the discount
  ['a single price', { now: 2 }, {}, 60, {}, '2'],
  ['a sale', SALE, {}, 1, {}, '1.6 (2) -20%'],
  ['the last quantity of a tier', TIERS, {}, 9, {}, '2 | [2] 1.8 1.5'],
  ['the first quantity of the next tier', TIERS, {}, 10, {}, '1.8 | 2 [1.8] 1.5'],
  ['more than the last tier starts with', TIERS, {}, 600, {}, '1.5 | 2 1.8 [1.5]'],
  ['an empty quantity field', TIERS, {}, 0, {}, '2 | [2] 1.8 1.5'],
  ['a typed quantity below the minimum', TIERS, { minOrder: 12 }, 3, {}, '1.8 | 2 [1.8] 1.5'],
  ['tiers on sale', SALE_TIERS, {}, 50, {}, '1.2 (1.5) | 1.6 (2) 1.44 (1.8) [1.2 (1.5)] -20%'],
  ['tiers in another order', { now: 2, step: TIERS.step!.toReversed() }, {}, 10, {}, '1.8 | 1.5 [1.8] 2'],
  ['a customer discount', { now: 1.8, newOld: 2 }, {}, 1, batch, '1.8 (2) -10%'],
  ['a sale that is better than the customer discount', SALE, { oldPrice: USUAL_PRICE }, 1, batch, '1.7 (2) -15%'],
  [
    'a customer discount on tiers',
    { now: 1.8, step: tiers([1.8, 2], [1.62, 1.8]) },
    {},
    1,
    batch,
    '1.8 (2) | [1.8 (2)] 1.62 (1.8) -10%',
  ],
  [
    'a member price',
    { now: 2, newOld: 2 },
    { oldPrice: { ...USUAL_PRICE!, now: 1.9, promotion: false } },
    1,
    member,
    '1.9 (2)',
  ],
  ['a member price without a reduction', { now: 2, newOld: 2 }, {}, 1, member, '2'],
  ['a member price on tiers', { ...TIERS, step: tiers([1.9, 2]) }, {}, 1, member, '1.9 (2) | [1.9 (2)]'],
  ['a replacement', { now: 1.5, newOld: 2 }, {}, 1, batch, '1.5 (2)', REPLACEMENT],
  ['a gift', TIERS, { isFreeProduct: true }, 1, {}, '0 | 2 1.8 1.5'],
  ['more than one package of a gift', TIERS, { isFreeProduct: true }, 2, {}, '2 | [2] 1.8 1.5'],
])('returns the prices for %s', (_, price, card, qty, buyer, expected, isReplacement) => {
  const product = { base: { id: 1, display: true }, price, ...card } as ProductCard;
  const table = priceTable(product, qty, isReplacement, { ...plain, ...buyer } as Buyer);
  const format = ({ now, old }: { now: number; old?: number }) => (old ? `${now} (${old})` : `${now}`);
  const row = table.tiers.map((tier) => (tier.isActive ? `[${format(tier)}]` : format(tier)));
  const parts = [
    format(table),
    ...(row.length ? ['|', ...row] : []),
    ...(table.discount ? [`-${table.discount}%`] : []),
  ];
  expect(parts.join(' ')).toBe(expected);
});
