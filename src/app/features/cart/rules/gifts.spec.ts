import { GiftActivity, GiftProduct } from '../../../core/records/cart';
import { giftToShow, minGiftAmount, offeredGifts } from './gifts';

const gift = (id: number, activityId: number, stockQty = 5) =>
  ({ base: { id }, price: { now: 0 }, activityId, stockQty }) as GiftProduct;

const activities: GiftActivity[] = [
  { minPrice: 100, products: [gift(1, 71), gift(2, 71), gift(3, 71, 0)] },
  { minPrice: 30, products: [gift(2, 70), gift(4, 70)] },
  { minPrice: 500 },
];

it.each([
  ['the order is too small', 10, '1 out, 2 out, 3 gone, 4 out', 1],
  ['the order is large enough for a gift that is also offered for a larger one', 40, '2, 4, 1 out, 3 gone', 2],
  ['the order is large enough for all gifts', 100, '1, 2, 4, 3 gone', 1],
])('sorts the offered gifts by availability when %s', (_, goodsUsd, expected, shown) => {
  const offered = offeredGifts(activities, goodsUsd);
  const texts = offered.map(({ base, stockQty, isOut }) => `${base.id}${stockQty ? '' : isOut ? ' out' : ' gone'}`);
  expect(texts.join(', ')).toBe(expected);
  expect(giftToShow(offered)?.base.id).toBe(shown);
});

it('shows the chosen gift only while it is available', () => {
  expect(giftToShow(offeredGifts(activities, 40), 4)?.base.id).toBe(4);
  expect(giftToShow(offeredGifts(activities, 40), 1)?.base.id).toBe(2);
  expect(giftToShow([], 1)).toBeUndefined();
  expect(minGiftAmount(activities)).toBe(30);
});
