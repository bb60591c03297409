import { PageData } from '../response-state';
import { CatFilterOption } from './category';
import { ProductCard } from './product-card';
import { ShippingDiscountRule } from './product-detail';

/** Product on one of the customer's own lists. */
export interface AccountProduct extends ProductCard {
  /** Date from which it is offered only to this customer. */
  joinDate?: string;
  /** Last day of a special bargain. */
  endDate?: string;
}

export interface SpecialBargainsResult {
  page: PageData<AccountProduct>;
  /** Categories of all the customer's bargains. */
  catFilters?: CatFilterOption[];
}

/** Product for which the customer has requested a notice when it is back in stock. */
export interface StockNoticeEntry {
  /** Id of the notice, not of the product. */
  id: number;
  appProduct: ProductCard;
  /** If true, the product is marked as free, whatever its own data says. */
  isFreeProduct?: boolean;
}

/** Shipping discount that the shop has given to the customer. */
export interface CustomerShippingDiscount extends ShippingDiscountRule {
  startDate?: string;
  endDate?: string;
  /** 4: for the second storefront. */
  promotionWay?: number;
  /** Undefined if the discount applies to all shipping methods. */
  shippingName?: string;
}

/** Product that was cancelled from an order. */
export interface CanceledProductEntry {
  appProduct: ProductCard;
  canceledProduct: {
    id: number;
    /** Whether the customer gets a notice when it is back in stock. */
    isRegisterRemind?: boolean;
  };
  isFreeProduct?: boolean;
}

/** Product that the customer has viewed. */
export interface BrowsingHistoryEntry {
  productId: number;
  /** Date of the last view, in the server's time zone. */
  browsing?: string;
  info: ProductCard;
  isFreeProduct?: boolean;
}

/** Product that the customer has bought. */
export interface PurchaseHistoryEntry {
  appProduct: ProductCard;
  purchaseHistory: {
    /** Number of purchases, and number of packages in all of them. */
    purchaseQty: number;
    batch: number;
    lastPurchaseDate?: string | number;
  };
  isFreeProduct?: boolean;
  /** Categories of the whole list. Only in the first entry. */
  catFilters?: CatFilterOption[] | null;
}
