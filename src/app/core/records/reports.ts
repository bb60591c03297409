import { PageType, TrackPosition, TrackType } from '../tracking/codes';

/** Something that a customer did. */
export interface TrackInfo {
  customerId?: number;
  position: TrackPosition;
  type: TrackType;
  productId?: number;
  /** In US dollars. */
  price?: number;
  qty?: number;
}

/** How long a page took to load. */
export interface PageLoadRecord {
  /** The customer, else the visitor. */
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

/** An error that nobody caught. */
export interface ErrorReport {
  /** 0 for a visitor. */
  customerId: number;
  url: string;
  message: string;
  stack: string;
  platformType: string;
  version: string;
}

/** What analytics wants to know of a paid order; amounts in US dollars. */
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
