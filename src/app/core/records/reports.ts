import { PageType, TrackPosition, TrackType } from '../tracking/codes';

/** Action of a customer. */
export interface TrackInfo {
  customerId?: number;
  position: TrackPosition;
  type: TrackType;
  productId?: number;
  /** In US dollars. */
  price?: number;
  qty?: number;
}

/** Loading time of a page. */
export interface PageLoadRecord {
  /** Id of the customer, or else of the visitor. */
  customerId?: number;
  /** In milliseconds. */
  loadTime: number;
  pageType: PageType;
  currencyId: number;
  version: string;
  model: string;
  searchKey?: string;
  productCode?: string;
}

/** Uncaught error. */
export interface ErrorReport {
  /** 0 for a visitor. */
  customerId: number;
  url: string;
  message: string;
  stack: string;
  platformType: string;
  version: string;
}

/** Data of a paid order for analytics. Amounts are in US dollars. */
export interface Purchase {
  transactionId: string;
  value: number;
  shipping: number;
  currency: string;
  affiliation: string;
  tax?: number;
  coupon?: string;
  fbItems?: unknown[];
}
