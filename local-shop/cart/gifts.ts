import type { GiftActivity, GiftProduct } from '../../src/app/core/records/cart';
import type { Call } from '../call';
import { card, displayAmount, pictured, product } from '../catalogue';
import type { GiftLine } from '../state';
import type { Owner } from './bill';

/** Gifts from an amount of goods on, in US dollars. The cherry charms are among both. */
const ACTIVITIES = [
  { id: 71, minPrice: 100, files: ['charm-heart-gold', 'enamel-cherry', 'gem-pendant-malachite'] },
  { id: 70, minPrice: 30, files: ['enamel-cherry', 'organza-bag-rose'] },
];

const giftsOf = ({ files }: (typeof ACTIVITIES)[number]) => files.map((file) => pictured(`${file}.webp`));

/** Only what the shop offers can be a gift. Whoever asks for the same one twice has it once. */
export function chooseGift({ state, owner }: Owner, productId: number, activityId: number): GiftLine | undefined {
  const activity = ACTIVITIES.find(({ id }) => id === activityId);
  if (owner === undefined || !activity || !giftsOf(activity).some(({ id }) => id === productId)) return undefined;
  const id = state.gifts.get(owner)?.id ?? state.newId();
  const gift = { id, productId, activityId };
  state.gifts.set(owner, gift);
  return gift;
}

/** The chosen gift, while the goods are worth it and there are any left. */
export function earnedGift({ state, owner }: Owner, goods: number): GiftLine | undefined {
  const gift = state.gifts.get(owner ?? 0);
  const activity = ACTIVITIES.find(({ id }) => id === gift?.activityId);
  const isEarned = !!activity && goods >= activity.minPrice && state.stock.of(product(gift!.productId)!) > 0;
  return isEarned ? gift : undefined;
}

export function giftRecord(productId: number, activityId: number, call: Call): GiftProduct {
  const found = product(productId)!;
  const record = card(found, call);
  const price = { now: 0, old: displayAmount(found.usd, call.currency), discount: 100, promotion: true };
  return { ...record, price, activityId, stockQty: call.state.stock.of(found) };
}

export const giftActivities = (call: Call): GiftActivity[] =>
  ACTIVITIES.map((activity) => ({
    minPrice: activity.minPrice,
    products: giftsOf(activity).map(({ id }) => giftRecord(id, activity.id, call)),
  }));
