/** Product, as the server sends it for all lists, cards, quick views and product pages. Flags that are missing are false. */
export interface ProductCard {
  base: ProductBase;
  price: ProductPrice;
  /** Price without the customer discount. */
  oldPrice?: { now?: number; discount: number; promotion: boolean };
  tag?: ProductTag;
  /** Average rating, 0 to 5. */
  star?: number;
  /** Whether the product is on a wish list of the customer. */
  hasWish?: boolean;
  /** Wish lists that contain the product, as pairs of id and name. */
  wishIdNames?: [number, string][];
  /** Minimum quantity in packages. 1 if undefined. */
  minOrder?: number;
  newProduct?: boolean;
  /** Whether the product has the label "New Items Limited Deal". */
  newProductDisplay?: boolean;
  /** Whether the product has the label "New Customer Price". */
  newGuestDisplay?: boolean;
  lowestPriceEver?: boolean;
  /** Text about the lowest price, shown as it is. */
  asLowAsPrice?: string;
  /** Whether the product is on clearance. Then, too, only a limited quantity is left. */
  isClearanceInventory?: boolean;
  /** Whether only a limited quantity is left. */
  isBindStock?: boolean;
  /** Whether there are variants in other sizes or colours. */
  seeSizeColorOptions?: boolean;
  /** Whether the product is a gift: one package of it is free. */
  isFreeProduct?: boolean;
  smallImg?: string;
  bigImg?: string;
  stockQty?: number;
  /** Stock that is available for replacements. */
  p3StockQty?: number;
  totalReview?: number;
  /** Whether this product replaces a removed one, whose id is `relationProductId`. */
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
  /** Whether the product is offered only to this customer. */
  isOnlyForYou?: boolean;
  /** Minimum order quantity if the product is offered only to this customer. */
  onlyForYouMinBatchQty?: number;
  isImitationBrand?: boolean;
  /** Name of the category, for analytics. */
  showCategoryName?: string;
  /** Whether it is a premium product, which has its own rules for quantity and stock. */
  isPremium?: boolean;
  /** Whether it belongs to a product line with its own minimum quantity, `jeMinBatchQty`. */
  isJeProduct?: boolean;
  jeMinBatchQty?: number;
  /** Categories of the product: first, second and third level. */
  categoryId?: number;
  categoryId2?: number;
  categoryId3?: number;
  /** The server's code for the time until the product is ready to ship. */
  readyTime?: number;
  /** Shipping weight in grams. */
  weight?: number;
  /** Whether the product belongs to the second storefront. */
  isSelected?: boolean;
  /** Whether the product gets no shipping discount. */
  freightExcludeProduct?: boolean;
  /** Whether there is also a smaller package. */
  smalllot?: boolean;
  mixProduct?: boolean;
}

/** Amounts are in the display currency, unless stated otherwise. */
export interface ProductPrice {
  /** Missing on some products with quantity tiers. */
  now: number;
  /** Shown struck through if `promotion` is true. */
  old?: number;
  /** In percent. Only applies if `promotion` is true. */
  discount?: number;
  promotion?: boolean;
  /** Price before the customer discount. */
  newOld?: number;
  /** Price before all discounts, in US dollars. */
  oldUsd?: number;
  /** Whether the promotion ends today. */
  lastTips?: boolean;
  /** Whether the cart buttons show the customer discount. */
  bigPromotion?: boolean;
  /** Only in the cart: price before discounts, in US dollars. */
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
