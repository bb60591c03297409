import { UsdAmount } from '../money/amount-types';
import { ProductCard } from './product-card';

/** Benefits of a first order. All fields may be missing. */
export interface NewUserInfo {
  /** Free gifts, of which the customer can choose one in the cart. */
  underOne?: ProductCard[];
  /** Free samples. Only the first one is used. */
  freeGift?: ProductCard[];
  flashProduct?: FlashDeal[];
  /** Ids of recommended products for a first order. */
  newCustomerProducts?: number[];
  /** Minimum value of the order for a gift. */
  minAmount?: UsdAmount;
}

export interface FlashDeal extends ProductCard {
  /** Seconds until the deal ends, counted from the response. */
  endTime?: number;
}

/** Category, shown as a picture with its lowest price. */
export interface HotCategoryTile {
  id: number;
  name: string;
  /** Path of the picture on the server. */
  image: string;
  price: number;
  /** Sort code of its product list. */
  sort: number;
}
