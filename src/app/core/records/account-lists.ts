import { PageData } from '../response-state';
import { CatFilterOption } from './category';
import { ProductCard } from './product-card';
import { ShippingDiscountRule } from './product-detail';

/** A product on one of the customer's own lists. */
export interface AccountProduct extends ProductCard {
  /** Since when it is offered to this customer alone. */
  joinDate?: string;
  /** Last day of a special bargain. */
  endDate?: string;
}

export interface SpecialBargainsResult {
  page: PageData<AccountProduct>;
  /** Categories of all the customer's bargains. */
  catFilters?: CatFilterOption[];
}

/** A product that the customer wants to hear of when it is back in stock. */
export interface StockNoticeEntry {
  /** Of the notice, and not of the product. */
  id: number;
  appProduct: ProductCard;
  /** Shows the free mark, whatever the product says. */
  isFreeProduct?: boolean;
}

/** A shipping discount that the shop has granted to the customer. */
export interface CustomerShippingDiscount extends ShippingDiscountRule {
  startDate?: string;
  endDate?: string;
  /** 4 for the second storefront. */
  promotionWay?: number;
  /** Absent when it holds for all shipping methods. */
  shippingName?: string;
}

/** A product that was cancelled out of an order. */
export interface CanceledProductEntry {
  appProduct: ProductCard;
  canceledProduct: {
    id: number;
    /** The customer will hear when it is back. */
    isRegisterRemind?: boolean;
  };
  isFreeProduct?: boolean;
}

/** A product that the customer has looked at. */
export interface BrowsingHistoryEntry {
  productId: number;
  /** The last day of that, in the shop's time. */
  browsing?: string;
  info: ProductCard;
  isFreeProduct?: boolean;
}

/** A product that the customer has bought. */
export interface PurchaseHistoryEntry {
  appProduct: ProductCard;
  purchaseHistory: {
    /** How many times, and how many packages in all. */
    purchaseQty: number;
    batch: number;
    lastPurchaseDate?: string | number;
  };
  isFreeProduct?: boolean;
  /** Categories of the whole list, in the first entry. */
  catFilters?: CatFilterOption[] | null;
}
