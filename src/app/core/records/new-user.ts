import { UsdAmount } from '../money/amount-types';
import { ProductCard } from './product-card';

/** What a first order brings. Any part may be missing. */
export interface NewUserInfo {
  /** Free gifts: the customer chooses one in the cart. */
  underOne?: ProductCard[];
  /** Free samples, of which the first one counts. */
  freeGift?: ProductCard[];
  flashProduct?: FlashDeal[];
  /** Ids of the products that are chosen for a first order. */
  newCustomerProducts?: number[];
  /** What the order must be worth for a gift. */
  minAmount?: UsdAmount;
}

export interface FlashDeal extends ProductCard {
  /** Seconds until the deal ends, when the shop answered. */
  endTime?: number;
}

/** A category as a picture with its lowest price. */
export interface HotCategoryTile {
  id: number;
  name: string;
  /** On the shop's server. */
  image: string;
  price: number;
  /** How its list is sorted. */
  sort: number;
}
