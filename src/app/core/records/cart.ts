import { PageData } from '../response-state';
import { CatFilterOption } from './category';
import { ProductCard } from './product-card';

/** Answer of adding a product to the cart. */
export interface AddToCartResult {
  res: { state: number };
  /** Lines in the cart after the add. */
  cartCount?: number;
  /** The cart line that was added or increased. */
  id?: number;
  /** A visitor id to keep, when the server issued one. */
  cartCustomerId?: number;
  showDelayTip?: boolean;
  stock?: number;
  /** Units of this product that the cart holds already. */
  reCartProductQty?: number;
  /** Units in the cart. */
  productItems?: number;
  /** In US dollars. */
  shoppingCartTotalAmount?: number;
  batchDiscount?: number;
}

/**
 * A line of the cart: the product, and what the cart adds to it. Unlike on cards, `price.now` is the price at the line's
 * quantity, and `price.salePrice` the undiscounted one, in US dollars.
 */
export interface CartLine extends ProductCard {
  /** Names the line in every request. */
  id: number;
  qty: number;
  /** In packages, like `qty`. */
  stock?: number;
  /** For repacking, in the display currency. */
  fee?: number;
  hasFee?: boolean;
  /** It can't be bought now. */
  cartDisabled?: boolean;
  hasSimilarProduct?: boolean;
  /** There is less of it than the line wants. */
  shortageInStock?: boolean;
  /** 2: the quantity may be changed. */
  sample?: number;
  /** Anything but 0: the quantity may be changed in any case. */
  minBatchShowQty?: number;
  /** What the line cost when it joined the cart, in US dollars. */
  firstJoinPrice?: number;
  /** The line has become cheaper since, by `reducePrice` US dollars. */
  whetherReducePrice?: boolean;
  reducePrice?: number;
  /** Seconds until its promotion ends. */
  promotionCountDown?: number;
  /** Set by the client: when that is, by this phone's clock; 0 for never. */
  promotionEnd?: number;
}

/** Kinds of lines that the cart can show alone. */
export type CartTab = 'All' | 'Normal' | 'Promotion' | 'NoShippingDiscount' | 'Limite';

/** How many lines of each kind the cart holds. */
export type CartCounts = Partial<Record<'All' | 'Normal' | 'Promotion' | 'FreightExcludeProduct' | 'Limite', number>>;

/** What the ticked lines come to. Amounts are in US dollars, but for `needPayPrice`. */
export interface CartStatistic {
  /** The free gift that goes with them. */
  giftProductId?: number | null;
  /** The part of the price that a big order pays: 0.95 is 5 % off. */
  orderDiscount?: number | null;
  /** In grams. */
  totalWeight: number;
  /** What there is to pay, in the display currency, before coupons and cash. */
  needPayPrice: number;
  /** Goods that count for shipping discounts. */
  noVolumeProductAmount: number;
  /** Goods of the second storefront. */
  selectedProductTotalAmount: number;
  /** Goods of the main storefront. */
  zvProductTotalAmount: number;
  productTotalAmount: number;
  checkedProductQtyMap?: CartCounts;
  freightActivity?: CartFreightActivity | null;
}

/** What a larger order would save. */
export interface CartFreightActivity {
  /** A discount on all goods by their quantity is running. */
  openBatchWholeOff?: boolean;
  batchWholeOffPromotes?: BatchWholeOffPromote[];
  /** Its only step is still to be reached. */
  showOneBatch?: boolean;
  /** Shipping discounts still to be reached, the next one first. */
  zvRebate?: CartFreightRebate[];
  /** The one that has been reached. */
  selectedRebate?: CartFreightRebate | null;
}

export interface BatchWholeOffPromote {
  /** In percent. */
  discount: number;
  /** Packages from which on it counts. */
  startBatch: number;
}

export interface CartFreightRebate {
  /** The part of the shipping cost that is taken off; 1 is free shipping. */
  rebate: number;
  /** Kilograms that travel free; none or 0 for any weight. */
  weightLimite?: number | null;
  /** US dollars for a kilogram that travels free. */
  handlingFee?: number;
  /** Goods in US dollars from which on it counts. */
  minPrice: number;
}

/** Gifts for orders from an amount on. */
export interface GiftActivity {
  /** In US dollars. */
  minPrice: number;
  products?: GiftProduct[] | null;
}

export interface GiftProduct extends ProductCard {
  activityId: number;
  /** 0 when there are none left. */
  stockQty: number;
  /** Set by the client: there are some, but the order is too small for it. */
  isOut?: boolean;
}

/** What the cart comes to, and how its lines can be narrowed. */
export interface CartInfoResult {
  /** False for an empty cart; of the rest only `batchDiscount` counts then. */
  showState: boolean;
  /** Every line, whatever shows. */
  allZvCartIds?: number[];
  showPayPalExpress?: boolean;
  paypalClientId?: string;
  /** The customer's cash, in US dollars. */
  balance?: number;
  /** With {0} for the quantity, {1} for the stock and {2} for the days. */
  shoppingCartOverStockBuyingTips?: string;
  overStockBuyingDaysOfInventory?: number;
  catFilters?: CatFilterOption[];
  /** Lines in the cart. */
  totalQty?: number;
  /** Packages in the cart. */
  totalItems?: number;
  /** Lines of the tab in view. */
  productQty?: number;
  batchDiscount?: number;
  statistic?: CartStatistic;
}

/** A page of lines. */
export interface CartProductResult {
  zvPageData?: PageData<CartLine> | null;
  totalQty: number;
  /** In US dollars. */
  productTotalAmount?: number | string;
  needPayPrice?: number;
  /** Lines that can't be ordered. */
  unAvailableCartId?: number[];
  allZvCartIds?: number[];
  giftActivity?: GiftActivity[];
  giftProductId?: number | null;
}

/** What a change of a quantity came to. */
export interface UpdateQtyResult {
  /** The line as the shop keeps it. */
  item?: CartLine | null;
  /** Tells when the stock was short. */
  status?: number;
}

/** What goes with the products of the cart. */
export interface NewCartData {
  favoritesProducs?: ProductCard[];
  recentlyVieweds?: ProductCard[];
  alsoBoughtProducts?: ProductCard[];
  likeProducts?: ProductCard[];
}
