import { ProductCard, ProductPrice } from '../../core/records/product-card';
import { ClientInfo } from '../../core/session/client-info';
import {
  Buyer,
  getCurrentPriceStep,
  getFinalPrice,
  getNewBatchDiscount,
  getOldDetailPrice,
  getOldPrice,
  isFree,
  shouldShowPreOrder,
} from './price-rules';

const plain = new ClientInfo();
const yen = { ...plain.currency, rate: 150, scale: 0 };
const vipCustomer = { id: 1, firstName: '', lastName: '', email: '', rating: { id: 2, name: 'Gold', discount: 0.95 } };
const buyer = (change: Partial<Buyer>): Buyer => ({ ...plain, ...change }) as Buyer;
const promotion: ProductPrice = { now: 1.5, old: 2, newOld: 2, discount: 25, promotion: true };
const price: ProductPrice = { now: 2, newOld: 2 };

const card = (change: Partial<ProductCard> = {}, base = {}): ProductCard =>
  ({ base: { id: 1, display: true, ...base }, price, ...change }) as ProductCard;

describe('price, old prices and badge', () => {
  it.each<[string, ProductCard, Partial<Buyer>, boolean, number, unknown[]]>([
    // [price, old price on a card, old price on the product page, badge]
    ['plain', card(), {}, false, 1, [2, null, null, undefined]],
    ['plain, promotion', card({ price: promotion }), {}, false, 1, [1.5, 2, 2, 25]],
    ['plain, off sale', card({ price: promotion }, { display: false }), {}, false, 1, [1.5, 2, 2, undefined]],
    ['batch 10 %', card(), { batchDiscount: 10 }, false, 1, [1.8, 2, 2, 10]],
    [
      'batch, promotion beats it',
      card({ oldPrice: { now: 1.7, discount: 15, promotion: true } }),
      { batchDiscount: 10 },
      false,
      1,
      [1.7, 2, 2, 15],
    ],
    [
      'batch, promotion equals it',
      card({ oldPrice: { now: 1.7, discount: 10, promotion: true } }),
      { batchDiscount: 10 },
      false,
      1,
      [1.8, 2, 2, 10],
    ],
    [
      'batch, dollars converted',
      card({ price: { ...price, newOld: 300, oldUsd: 2 } }),
      { batchDiscount: 10, currency: yen },
      false,
      1,
      [270, 300, 300, 10],
    ],
    [
      'batch, half a cent rounded up',
      card({ price: { now: 1, newOld: 1.1, oldUsd: 1.1 } }),
      { batchDiscount: 5 },
      false,
      1,
      [1.05, 1.1, 1.1, 5],
    ],
    [
      'batch, display currency kept',
      card({ price: { ...price, newOld: 300 } }),
      { batchDiscount: 10, currency: yen },
      false,
      1,
      [270, 300, 300, 10],
    ],
    [
      'batch, only for this member',
      card({}, { isOnlyForYou: true }),
      { batchDiscount: 10, customer: vipCustomer },
      false,
      1,
      [1.9, 2, 2, undefined],
    ],
    ['batch, no full price', card({ price: { now: 2 } }), { batchDiscount: 10 }, false, 1, [2, null, null, 10]],
    ['batch, price 0', card({ price: { ...price, now: 0 } }), { batchDiscount: 10 }, false, 1, [1.8, 2, 2, 100]],
    ['batch, replacement', card({ price: promotion }), { batchDiscount: 10 }, true, 1, [1.5, 2, 2, 25]],
    [
      'VIP',
      card({ oldPrice: { now: 1.5, discount: 20, promotion: true } }),
      { batchDiscount: 100, customer: vipCustomer },
      false,
      1,
      [1.5, null, 2, 20],
    ],
    [
      'VIP, no promotion',
      card({ oldPrice: { now: 1.5, discount: 20, promotion: false } }),
      { batchDiscount: 100 },
      false,
      1,
      [1.5, null, null, undefined],
    ],
    [
      'VIP, no price without it',
      card({ oldPrice: { discount: 0, promotion: false } }),
      { batchDiscount: 100 },
      false,
      1,
      [2, null, null, undefined],
    ],
    ['free, one', card({ isFreeProduct: true, price: promotion }), {}, false, 1, [0, 2, 2, undefined]],
    ['free, two', card({ isFreeProduct: true, price: promotion }), {}, false, 2, [1.5, 2, 2, 25]],
  ])('%s', (_, product, change, isReplacement, qty, expected) => {
    const session = buyer(change);
    expect([
      getFinalPrice(product, isReplacement, qty, session),
      getOldPrice(product, session),
      getOldDetailPrice(product, session),
      getNewBatchDiscount(product, session.batchDiscount, isReplacement, qty, session),
    ]).toEqual(expected);
  });
});

it('getCurrentPriceStep() finds the tier for a quantity, also in unsorted tiers', () => {
  const tiers = [50, 1, 10].map((num) => ({ num, now: 1, old: 0 }));
  const found = [0, 9, 10, 500].map((qty) => getCurrentPriceStep(card({ price: { now: 1, step: tiers } }), qty)?.num);
  expect([found, tiers[0].num]).toEqual([[1, 1, 10, 50], 50]);
});

it('isFree() finds free products, and shouldShowPreOrder() those that are not in stock', () => {
  const step = (now: number) => card({ price: { now: 1, step: [{ num: 1, now, old: 0 }] } });
  expect(
    [step(0), step(1), card({ price: { now: 1, step: [] } }), card({ price: { now: 0 } }), null].map(isFree),
  ).toEqual([true, false, false, true, false]);
  const preOrderSession = buyer({ isOvertimePaymentSwitch: true });
  const premiumProduct = card({ stockQty: 5 }, { isPremium: true, minBatchQty: 10 });
  const inStock = card({ stockQty: 5 });
  expect([
    shouldShowPreOrder(premiumProduct, 1, preOrderSession),
    shouldShowPreOrder(premiumProduct, 1, buyer({})),
    shouldShowPreOrder(inStock, 5, preOrderSession),
    shouldShowPreOrder(inStock, 6, preOrderSession),
  ]).toEqual([true, false, false, true]);
});
