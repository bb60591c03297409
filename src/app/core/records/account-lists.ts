import { PageData } from '../response-state';
import { CatFilterOption } from './category';
import { ProductCard } from './product-card';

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

export enum FreightType {
  ByQuantity = 1,
  Vip = 10,
}

/** A shipping discount that the shop has granted to the customer. Amounts are in US dollars. */
export interface CustomerShippingDiscount {
  /** Any other value: by amount. */
  freightType: FreightType | number;
  /** The discount as a fraction. */
  reBate?: number;
  /** Percent that the customer's VIP level adds, or the whole of a VIP discount. */
  vipRebate?: number;
  /** The VIP level that it takes. */
  vipRatingId?: number;
  /** Least quantity in an order. */
  miniBatch?: number;
  /** Least amount of an order. */
  miniMum?: number;
  /** With its unit. */
  minWeight?: number | string;
  fee?: number;
  /** In kg. */
  weightLimite?: number;
  startDate: string;
  endDate: string;
  /** 4 for the second storefront. */
  promotionWay?: number;
  /** Absent when it holds for all shipping methods. */
  shippingName?: string;
}
