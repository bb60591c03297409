import { ProductCard } from '../../../core/records/product-card';
import { ClientInfo } from '../../../core/session/client-info';
import { describeProduct } from './product-facts';

const step = [
  { num: 1, now: 2, old: 0 },
  { num: 50, now: 1.2, old: 0 },
];

const card = (change: object = {}, price = {}) =>
  ({
    base: { id: 1, name: 'Beads', unitQty: 1, unit: 'Strand', display: true },
    price: { now: 1.5, old: 2, discount: 25, promotion: true, newOld: 2, ...price },
    ...change,
  }) as ProductCard;

it.each([
  ['one price', card(), 'list', 'en', { amount: 1.5, unit: '1 Strand', discount: '25% OFF', old: undefined }],
  ['tiers, lowest first', card({}, { step }), 'list', 'en', { amount: 1.2, to: 2, old: undefined }],
  ['struck price', card(), 'like', 'de', { old: 2, discount: '-25%' }],
  ['its package beside the price', card(), 'viewed', 'de', { old: undefined, per: card().base, discount: '-25%' }],
  ['no package beside tiers', card({}, { step }), 'viewed', 'en', { per: undefined }],
  [
    'one label',
    card({ newProductDisplay: true, lowestPriceEver: true }),
    'list',
    'en',
    { labels: ['New Items Limited Deal'] },
  ],
  [
    'all labels',
    card({ newGuestDisplay: true, lowestPriceEver: true }),
    'grid',
    'en',
    { labels: ['New Customer Price', 'Lowest Price Ever'] },
  ],
  [
    'its deal among the bargains',
    card({ lowestPriceEver: true }),
    'homeBargain',
    'en',
    { labels: ['Lowest Price Ever', 'New Items Limited Deal'] },
  ],
  [
    'hot before new',
    card({ tag: { hot: true }, newProduct: true }),
    'grid',
    'en',
    { mark: { text: 'Hot', look: 'hot' } },
  ],
  [
    'a deal on new items before hot',
    card({ tag: { hot: true }, newProductDisplay: true }),
    'list',
    'en',
    { mark: { text: 'New Sale', look: 'sale' }, isFlashSale: true },
  ],
  [
    'a deal on new items only in lists of the shop',
    card({ tag: { hot: true }, newProductDisplay: true }),
    'account',
    'en',
    { mark: { text: 'Hot', look: 'hot' }, isFlashSale: false },
  ],
  ['three stars', card({ star: 3 }), 'grid', 'en', { stars: 3 }],
  ['three stars are few for a recommendation', card({ star: 3 }), 'like', 'en', { stars: undefined }],
  ['no extras on a recommendation', card({ isBindStock: true }), 'like', 'en', { hurry: false }],
] as const)('a product shows %s', (_, product, kind, lang, facts) => {
  ClientInfo.instance.lang = lang;
  expect(describeProduct(product, kind)).toMatchObject(facts);
});

it.each([
  ['what it cost before', card(), 'account', { old: 2 }],
  [
    'what its tiers cost before',
    card({}, { step: step.map((tier) => ({ ...tier, old: tier.now * 2 })) }),
    'list',
    { old: 2.4, oldTo: 4 },
  ],
  ['the mark of a flash sale', card({ newProductDisplay: true }), 'list', { isFlashSale: true, isLastDay: false }],
  [
    'its last day instead',
    card({ newProductDisplay: true }, { lastTips: true }),
    'list',
    { isFlashSale: false, isLastDay: true },
  ],
  ['tiers that are not reduced', card({}, { step }), 'list', { old: undefined, oldTo: undefined }],
] as const)('a row has room for %s', (_, product, kind, facts) => {
  expect(describeProduct(product, kind, { isRow: true })).toMatchObject(facts);
});
