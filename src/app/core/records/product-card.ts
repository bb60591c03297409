/** Product, as the server sends it for all lists, cards, quick views and product pages. Flags that are missing are false. */
export interface ProductCard {
  base: ProductBase;
  price: ProductPrice;
  /** Price without the customer's batch discount. */
  oldPrice?: { now?: number; discount: number; promotion: boolean };
  tag?: ProductTag;
  /** Average rating, 0 to 5. */
  star?: number;
  hasWish?: boolean;
  /** Wish lists that contain the product, as pairs of id and name. */
  wishIdNames?: [number, string][];
  /** Minimum quantity in packages. 1 if undefined. */
  minOrder?: number;
  newProduct?: boolean;
  newProductDisplay?: boolean;
  newGuestDisplay?: boolean;
  lowestPriceEver?: boolean;
  /** Text that is shown as it is. */
  asLowAsPrice?: string;
  isClearanceInventory?: boolean;
  isBindStock?: boolean;
  seeSizeColorOptions?: boolean;
  /** Free at quantity 1. */
  isFreeProduct?: boolean;
  smallImg?: string;
  bigImg?: string;
  stockQty?: number;
  /** Stock that is available for replacements. */
  p3StockQty?: number;
  totalReview?: number;
  repeatProduct?: boolean;
  relationProductId?: number;
  /** Set by the app: whether the "find similar" overlay of this card is open. */
  similarShow?: boolean;
  /** Set by the app: rank in a best-seller list. */
  rankIndex?: number;
}

export interface ProductBase {
  id: number;
  code: string;
  /** With HTML markup. */
  name: string;
  image: string;
  /** Units per package. */
  unitQty: number;
  unit: string;
  /** Quantity in packages that a tap on the cart button adds. */
  finalMinOrderQty?: number;
  /** Minimum wholesale quantity. A lower stock counts as pre-order. */
  minBatchQty?: number;
  /** Whether the product can be shown and sold. */
  display?: boolean;
  isOnlyForYou?: boolean;
  onlyForYouMinBatchQty?: number;
  isImitationBrand?: boolean;
  showCategoryName?: string;
  isPremium?: boolean;
  isJeProduct?: boolean;
  jeMinBatchQty?: number;
  categoryId?: number;
  categoryId2?: number;
  categoryId3?: number;
  readyTime?: number;
  /** Shipping weight in grams. */
  weight?: number;
  /** Whether the product belongs to the second storefront. */
  isSelected?: boolean;
  freightExcludeProduct?: boolean;
  smalllot?: boolean;
  mixProduct?: boolean;
}

/** Amounts are in the display currency, except `oldUsd`. */
export interface ProductPrice {
  /** Missing on some products with quantity tiers. */
  now: number;
  /** Shown struck through if `promotion` is true. */
  old?: number;
  discount?: number;
  promotion?: boolean;
  /** Price before the customer's batch discount. */
  newOld?: number;
  oldUsd?: number;
  /** Whether the promotion ends today. */
  lastTips?: boolean;
  bigPromotion?: boolean;
  salePrice?: number;
  /** Prices by quantity. Undefined if there is only one price. */
  step?: PriceStep[] | null;
}

export interface PriceStep {
  /** Range of quantities, as a label. */
  step?: string;
  /** Quantity from which the price applies. */
  num: number;
  now: number;
  /** Price that is shown struck through, 0 for none. */
  old: number;
}

export interface ProductTag {
  hot?: boolean;
  [flag: string]: unknown;
}
