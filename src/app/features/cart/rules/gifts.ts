import { GiftActivity, GiftProduct } from '../../../core/records/cart';
import { isRenderable } from '../../../shared/product-cards';

/** The gifts on offer, those that the customer can have first. `goods` is what the ticked lines are worth in US dollars. */
export function offeredGifts(activities: GiftActivity[], goods: number): GiftProduct[] {
  const gifts = activities.flatMap(({ minPrice, products }) =>
    (products ?? [])
      .filter(isRenderable)
      .map((gift) => (goods < minPrice ? { ...gift, stockQty: 0, isOut: gift.stockQty > 0 } : gift)),
  );
  // an earned gift before the same one of a larger order
  const sorted = [...gifts.filter(isAvailable), ...gifts.filter((gift) => !isAvailable(gift))];
  return sorted.filter(({ base }, i) => sorted.findIndex((other) => other.base.id === base.id) === i);
}

export const isAvailable = ({ stockQty }: GiftProduct) => stockQty > 0;

/** The gift that shows in the cart: the chosen one, while it is to be had. */
export function giftToShow(offered: GiftProduct[], chosenId?: number | null): GiftProduct | undefined {
  const available = offered.filter(isAvailable);
  return available.find(({ base }) => base.id === chosenId) ?? available[0] ?? offered[0];
}

/** US dollars from which on there is a gift. */
export const minGiftAmount = (activities: GiftActivity[]) => Math.min(...activities.map(({ minPrice }) => minPrice));
