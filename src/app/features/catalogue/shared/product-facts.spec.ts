/*
 * Checks what `describeProduct` decides to show for a product, depending on the kind of list, the
 * language and whether it is a card or a row. The first table covers cards, the second one rows.
 * Both build their products with `card` and compare only the facts named in a case, so an expected
 * `undefined` states that this part is not shown.
 */
import { ProductCard } from '../../../core/records/product-card';
import { ClientInfo } from '../../../core/session/client-info';
import { describeProduct } from './product-facts';

/**
 * Tiers go from the smallest quantity to the largest, so the last one gives `amount` 1.2 and the
 * first one `maxAmount` 2. An old price of 0 means that the tier isn't reduced.
 */
const step = [
  { num: 1, now: 2, old: 0 },
  { num: 50, now: 1.2, old: 0 },
];

/**
 * `price` is merged field by field, but `change` replaces whole fields of the product. A case that
 * changes `base` must therefore spread `card().base` to keep the name and the unit.
 */
const card = (change: object = {}, price = {}) =>
  ({
    base: { id: 1, name: 'Beads', unitQty: 1, unit: 'Strand', display: true },
    price: { now: 1.5, old: 2, discount: 25, promotion: true, newOld: 2, ...price },
    ...change,
  }) as ProductCard;

it.each([
  [
    'the price and the discount',
    card(),
    'list',
    'en',
    { amount: 1.5, unit: '1 Strand', discount: '25% OFF', oldAmount: undefined },
  ],
  [
    'the lowest and the highest tier price',
    card({}, { step }),
    'list',
    'en',
    { amount: 1.2, maxAmount: 2, oldAmount: undefined },
  ],
  ['the old price', card(), 'like', 'de', { oldAmount: 2, discount: '-25%' }],
  [
    'the package unit beside the price',
    card(),
    'viewed',
    'de',
    { oldAmount: undefined, unitAfterPrice: card().base, discount: '-25%' },
  ],
  ['no package unit beside tier prices', card({}, { step }), 'viewed', 'en', { unitAfterPrice: undefined }],
  [
    'only the most important label',
    card({ newProductDisplay: true, lowestPriceEver: true }),
    'list',
    'en',
    { labels: ['New Items Limited Deal'] },
  ],
  [
    'all labels that apply',
    card({ newGuestDisplay: true, lowestPriceEver: true }),
    'grid',
    'en',
    { labels: ['New Customer Price', 'Lowest Price Ever'] },
  ],
  [
    'a deal label among the bargains of the home tab',
    card({ lowestPriceEver: true }),
    'homeBargain',
    'en',
    { labels: ['Lowest Price Ever', 'New Items Limited Deal'] },
  ],
  [
    'the mark "Hot" rather than "New"',
    card({ tag: { hot: true }, newProduct: true }),
    'grid',
    'en',
    { mark: { text: 'Hot', look: 'hot' } },
  ],
  [
    'the mark of a deal rather than "Hot"',
    card({ tag: { hot: true }, newProductDisplay: true }),
    'list',
    'en',
    { mark: { text: 'New Sale', look: 'sale' }, hasFlashIcon: true },
  ],
  [
    "no mark of a deal in the customer's own lists",
    card({ tag: { hot: true }, newProductDisplay: true }),
    'account',
    'en',
    { mark: { text: 'Hot', look: 'hot' }, hasFlashIcon: false },
  ],
  ['stars from a rating of 3', card({ star: 3 }), 'grid', 'en', { stars: 3 }],
  ['no stars on a recommendation with a rating of 3', card({ star: 3 }), 'like', 'en', { stars: undefined }],
  ['no stock warning on a recommendation', card({ isBindStock: true }), 'like', 'en', { isLowStock: false }],
  [
    'no stock warning if it is no longer sold',
    card({ base: { ...card().base, display: false }, isBindStock: true }),
    'account',
    'en',
    { isLowStock: false },
  ],
] as const)('a product card shows %s', (_, product, kind, lang, facts) => {
  // Must be set before the call, because the discount text depends on it: 25 becomes "25% OFF" in
  // `en` and "-25%" in `de`.
  ClientInfo.instance.lang = lang;
  expect(describeProduct(product, kind)).toMatchObject(facts);
});

it.each([
  ['the old price', card(), 'account', { oldAmount: 2 }],
  [
    'the old prices of the tiers',
    card({}, { step: step.map((tier) => ({ ...tier, old: tier.now * 2 })) }),
    'list',
    { oldAmount: 2.4, oldMaxAmount: 4 },
  ],
  ['the mark of a flash sale', card({ newProductDisplay: true }), 'list', { hasFlashIcon: true, isLastDay: false }],
  [
    'the last day of a sale instead of that mark',
    card({ newProductDisplay: true }, { lastTips: true }),
    'list',
    { hasFlashIcon: false, isLastDay: true },
  ],
  [
    'no old prices for tiers that are not reduced',
    card({}, { step }),
    'list',
    { oldAmount: undefined, oldMaxAmount: undefined },
  ],
] as const)('a product row shows %s', (_, product, kind, facts) => {
  expect(describeProduct(product, kind, { isRow: true })).toMatchObject(facts);
});
