import { PageData } from '../response-state';
import { CatFilterOption } from './category';
import { ProductCard } from './product-card';

/** Response to adding a product to the cart. */
export interface AddToCartResult {
  res: { state: number };
  /** Number of cart lines afterwards. */
  cartCount?: number;
  /** Id of the cart line that was added or changed. */
  id?: number;
  /** New id of the visitor to store, if the server has created one. */
  cartCustomerId?: number;
  /** If true, analytics counts a quantity of 1. */
  showDelayTip?: boolean;
  stock?: number;
  /** Units of this product that were already in the cart. */
  reCartProductQty?: number;
  /** Units in the cart. */
  productItems?: number;
  /** In US dollars. */
  shoppingCartTotalAmount?: number;
  batchDiscount?: number;
}

/**
 * Cart line: a product with additional fields. Unlike in other lists, `price.now` is the price for the quantity of the line,
 * and `price.salePrice` the price before discounts, in US dollars.
 */
export interface CartLine extends ProductCard {
  /** Id of the line, not of the product. */
  id: number;
  qty: number;
  /** Packages in stock. */
  stock?: number;
  /** Repacking fee, in the display currency. */
  fee?: number;
  hasFee?: boolean;
  /** Whether the product can't be bought at present. */
  cartDisabled?: boolean;
  hasSimilarProduct?: boolean;
  /** Whether the stock is lower than the quantity of the line. */
  shortageInStock?: boolean;
  /** 2: the quantity can be changed. */
  sample?: number;
  /** Any value but 0: the quantity can always be changed. */
  minBatchShowQty?: number;
  /** Price when the line was added to the cart, in US dollars. */
  firstJoinPrice?: number;
  /** Whether the line has become cheaper since then, by `reducePrice` US dollars. */
  whetherReducePrice?: boolean;
  reducePrice?: number;
  /** Seconds until its promotion ends. */
  promotionCountDown?: number;
  /** Set by the app: end of the promotion by the phone's clock, 0 for never. */
  promotionEnd?: number;
}

/** Tabs of the cart, which show only one kind of lines. "Limite": products that some shipping methods exclude. */
export type CartTab = 'All' | 'Normal' | 'Promotion' | 'NoShippingDiscount' | 'Limite';

/** Number of cart lines of each kind. */
export type CartCounts = Partial<Record<'All' | 'Normal' | 'Promotion' | 'FreightExcludeProduct' | 'Limite', number>>;

/** Totals of the selected cart lines. Amounts are in US dollars, except `needPayPrice`. */
export interface CartStatistic {
  /** Free gift of the order. */
  giftProductId?: number | null;
  /** Fraction of the price that remains after the discount for large orders: 0.95 is 5 % off. */
  orderDiscount?: number | null;
  /** In grams. */
  totalWeight: number;
  /** Amount to pay in the display currency, before coupons and cash balance. */
  needPayPrice: number;
  /** Value of the goods that count for shipping discounts. */
  noVolumeProductAmount: number;
  /** Value of the goods of the second storefront, not of the selected lines. */
  selectedProductTotalAmount: number;
  /** Value of the goods of the main storefront. */
  zvProductTotalAmount: number;
  productTotalAmount: number;
  checkedProductQtyMap?: CartCounts;
  freightActivity?: CartFreightActivity | null;
}

/** Discounts for larger orders. */
export interface CartFreightActivity {
  /** Whether there is a discount on all goods that depends on their quantity. */
  openBatchWholeOff?: boolean;
  batchWholeOffPromotes?: BatchWholeOffPromote[];
  /** Whether the only step of this discount is not reached yet. */
  showOneBatch?: boolean;
  /** Shipping discounts that are not reached yet, the next one first. */
  zvRebate?: CartFreightRebate[];
  /** Shipping discount that is reached. */
  selectedRebate?: CartFreightRebate | null;
}

export interface BatchWholeOffPromote {
  /** In percent. */
  discount: number;
  /** Number of packages from which the discount applies. */
  startBatch: number;
}

export interface CartFreightRebate {
  /** Discount as a fraction of the shipping fee. 1 is free shipping. */
  rebate: number;
  /** Weight limit in kilograms. Without a value or with 0 there is no limit. */
  weightLimite?: number | null;
  /** Handling fee for each kilogram that is shipped free, in US dollars. */
  handlingFee?: number;
  /** Value of the goods from which the discount applies, in US dollars. */
  minPrice: number;
}

/** Free gifts for orders from a minimum amount. */
export interface GiftActivity {
  /** In US dollars. */
  minPrice: number;
  products?: GiftProduct[] | null;
}

export interface GiftProduct extends ProductCard {
  activityId: number;
  /** 0 if the gift is sold out. */
  stockQty: number;
  /** Set by the app: whether the order is too small for this gift, although it is in stock. */
  isOut?: boolean;
}

/** Totals of the cart, and filters for its lines. */
export interface CartInfoResult {
  /** False if the cart is empty. Then only `batchDiscount` has a meaning. */
  showState: boolean;
  /** Ids of all cart lines, including those that the filters hide. */
  allZvCartIds?: number[];
  showPayPalExpress?: boolean;
  paypalClientId?: string;
  /** The customer's cash balance, in US dollars. */
  balance?: number;
  /** Text with placeholders: {0} the quantity, {1} the stock, {2} the days. */
  shoppingCartOverStockBuyingTips?: string;
  overStockBuyingDaysOfInventory?: number;
  catFilters?: CatFilterOption[];
  /** Number of cart lines. */
  totalQty?: number;
  /** Number of packages in the cart. */
  totalItems?: number;
  /** Number of lines on the current tab. */
  productQty?: number;
  batchDiscount?: number;
  statistic?: CartStatistic;
}

/** List page of cart lines. */
export interface CartProductResult {
  zvPageData?: PageData<CartLine> | null;
  totalQty: number;
  /** In US dollars. */
  productTotalAmount?: number | string;
  needPayPrice?: number;
  /** Ids of the lines that can't be ordered. */
  unAvailableCartId?: number[];
  allZvCartIds?: number[];
  giftActivity?: GiftActivity[];
  giftProductId?: number | null;
}

/** Response to a change of a quantity. */
export interface UpdateQtyResult {
  /** The line as the server has saved it. */
  item?: CartLine | null;
  /** Shows whether the stock was too low. */
  status?: number;
}

/** Recommended products for the cart. */
export interface NewCartData {
  favoritesProducs?: ProductCard[];
  recentlyVieweds?: ProductCard[];
  alsoBoughtProducts?: ProductCard[];
  likeProducts?: ProductCard[];
}
