/** How the server describes a product to every list, card, quick view and product page. An absent field is not set. */
export interface ProductCard {
  base: ProductBase;
  price: ProductPrice;
  /** The price without the customer's batch discount. */
  oldPrice?: { now?: number; discount: number; promotion: boolean };
  tag?: ProductTag;
  /** Average rating, 0 to 5. */
  star?: number;
  hasWish?: boolean;
  /** Wish lists that hold the product: pairs of id and name. */
  wishIdNames?: [number, string][];
  /** Least quantity in packages; absent means 1. */
  minOrder?: number;
  newProduct?: boolean;
  newProductDisplay?: boolean;
  newGuestDisplay?: boolean;
  lowestPriceEver?: boolean;
  /** A line prepared by the server, shown as it comes. */
  asLowAsPrice?: string;
  isClearanceInventory?: boolean;
  isBindStock?: boolean;
  seeSizeColorOptions?: boolean;
  /** Free at quantity 1. */
  isFreeProduct?: boolean;
  smallImg?: string;
  bigImg?: string;
  stockQty?: number;
  /** Stock available to after-sales replacement. */
  p3StockQty?: number;
  totalReview?: number;
  repeatProduct?: boolean;
  relationProductId?: number;
  /** Set by the client: the find-similar overlay of this card is open. */
  similarShow?: boolean;
  /** Set by the client: rank in a best-seller list. */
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
  /** What a one-tap add to cart sends, in packages. */
  finalMinOrderQty?: number;
  /** Wholesale minimum; stock below it counts as pre-order. */
  minBatchQty?: number;
  /** The product can be shown and sold. */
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
  /** Belongs to the second storefront. */
  isSelected?: boolean;
  freightExcludeProduct?: boolean;
  smalllot?: boolean;
  mixProduct?: boolean;
}

/** Amounts are in the display currency, but for `oldUsd`. */
export interface ProductPrice {
  /** Missing on some products with quantity tiers. */
  now: number;
  /** Struck while `promotion` is set. */
  old?: number;
  discount?: number;
  promotion?: boolean;
  /** Before the customer's batch discount. */
  newOld?: number;
  oldUsd?: number;
  /** The promotion ends today. */
  lastTips?: boolean;
  bigPromotion?: boolean;
  salePrice?: number;
  /** Quantity tiers; absent means one price. */
  step?: PriceStep[] | null;
}

export interface PriceStep {
  /** The tier's range as a label. */
  step?: string;
  /** First quantity of the tier. */
  num: number;
  now: number;
  /** Struck price, 0 for none. */
  old: number;
}

export interface ProductTag {
  hot?: boolean;
  [flag: string]: unknown;
}
