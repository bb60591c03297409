import { GiftActivity, GiftProduct } from '../../../core/records/cart';
import { isRenderable } from '../../../shared/product-cards';

/**
 * Returns the gifts on offer, each product once, the available ones first. A gift for a larger order counts as not available.
 * @param goodsUsd value of the selected lines in US dollars
 */
export function offeredGifts(activities: GiftActivity[], goodsUsd: number): GiftProduct[] {
  const gifts = activities.flatMap(({ minPrice, products }) =>
    (products ?? [])
      .filter(isRenderable)
      .map((gift) => (goodsUsd < minPrice ? { ...gift, stockQty: 0, isOut: gift.stockQty > 0 } : gift)),
  );
  // of duplicates, keep the available gift, not that for a larger order
  const sorted = [...gifts.filter(isAvailable), ...gifts.filter((gift) => !isAvailable(gift))];
  return sorted.filter(({ base }, i) => sorted.findIndex((other) => other.base.id === base.id) === i);
}

export const isAvailable = ({ stockQty }: GiftProduct) => stockQty > 0;

/** Returns the chosen gift if it is available, otherwise the first available one, or else the first one. */
export function giftToShow(offered: GiftProduct[], chosenId?: number | null): GiftProduct | undefined {
  const available = offered.filter(isAvailable);
  return available.find(({ base }) => base.id === chosenId) ?? available[0] ?? offered[0];
}

/** Least value of the goods for a gift, in US dollars. Infinity if there are no gifts. */
export const minGiftAmount = (activities: GiftActivity[]) => Math.min(...activities.map(({ minPrice }) => minPrice));
