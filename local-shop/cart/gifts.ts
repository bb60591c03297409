import type { GiftActivity, GiftProduct } from '../../src/app/core/records/cart';
import type { Call, CartOwner } from '../call';
import { displayAmount, productById, productByPicture, productCard } from '../catalogue';
import { isNewcomer } from '../programmes/newcomers';
import { FIRST_ORDER_MIN_USD } from '../programmes/shipping-discounts';
import type { GiftLine } from './lines';

/** A choice of free gifts for carts above a minimum amount. */
interface GiftOffer {
  id: number;
  minPrice: number;
  files: string[];
}

/** Gift offers by the minimum value of the goods, in US dollars. Both contain the cherry charms. */
const GIFT_OFFERS: GiftOffer[] = [
  { id: 71, minPrice: 100, files: ['charm-heart-gold', 'enamel-cherry', 'gem-pendant-malachite'] },
  { id: 70, minPrice: 30, files: ['enamel-cherry', 'organza-bag-rose'] },
];
const FIRST_ORDER_OFFER: GiftOffer = {
  id: 72,
  minPrice: FIRST_ORDER_MIN_USD,
  files: ['enamel-daisy', 'clay-heishi-mint', 'charm-sun', 'gem-pendant-turquoise'],
};

const offersFor = (owner: CartOwner) => (isNewcomer(owner) ? [FIRST_ORDER_OFFER, ...GIFT_OFFERS] : GIFT_OFFERS);

const giftsOf = ({ files }: GiftOffer) => files.map((file) => productByPicture(`${file}.webp`));

/** Sets the free gift of a cart. Returns nothing if this owner isn't offered the product as a gift. */
export function chooseGift(cartOwner: CartOwner, productId: number, activityId: number): GiftLine | undefined {
  const { state, owner } = cartOwner;
  const offer = offersFor(cartOwner).find(({ id }) => id === activityId);
  if (owner === undefined || !offer || !giftsOf(offer).some(({ id }) => id === productId)) return undefined;
  const id = state.gifts.get(owner)?.id ?? state.newId();
  const gift = { id, productId, activityId };
  state.gifts.set(owner, gift);
  return gift;
}

/** Returns the chosen gift if the goods are worth enough and the gift is in stock. */
export function earnedGift(cartOwner: CartOwner, goods: number): GiftLine | undefined {
  const { state, owner } = cartOwner;
  const gift = state.gifts.get(owner ?? 0);
  const offer = offersFor(cartOwner).find(({ id }) => id === gift?.activityId);
  const isEarned = !!offer && goods >= offer.minPrice && state.stock.of(productById(gift!.productId)!) > 0;
  return isEarned ? gift : undefined;
}

export function giftRecord(productId: number, activityId: number, call: Call): GiftProduct {
  const found = productById(productId)!;
  const record = productCard(found, call);
  const price = { now: 0, old: displayAmount(found.usd, call.currency), discount: 100, promotion: true };
  return { ...record, price, activityId, stockQty: call.state.stock.of(found) };
}

/** Returns the gifts to choose from with a first order. */
export const firstOrderGifts = () => giftsOf(FIRST_ORDER_OFFER);

export const giftActivities = (call: Call): GiftActivity[] =>
  offersFor(call).map((offer) => ({
    minPrice: offer.minPrice,
    products: giftsOf(offer).map(({ id }) => giftRecord(id, offer.id, call)),
  }));
