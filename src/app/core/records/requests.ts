/** Filters of the cart. `customerId` is the id of the customer, or else of the visitor. */
interface CartView {
  customerId?: number;
  currencyId: number;
  /** Undefined for all categories. */
  categoryId?: number | null;
  /** Selected cart lines. If undefined, the server decides. */
  checkedCartIds?: number[] | null;
  /** Current tab of the cart. */
  strProductType: string;
}

export interface CartInfoRequest extends CartView {
  inStock?: number | null;
}

export interface CartProductRequest extends CartInfoRequest {
  page: number;
  /** List page of the lines of the second storefront. */
  selectedPage: number;
  productType?: string | null;
  /** True when the list page is loaded again. */
  goBackCart?: boolean;
}

export interface CartStatisticRequest extends CartView {
  /** Id of the cart line with the free gift. */
  giftCartId?: number | null;
}

export interface UpdateQtyRequest {
  cartId: number;
  qty: number;
  customerId?: number;
  currencyId: number;
  checkedCartIds: number[];
}

export interface ProductQty {
  productId: number;
  qty: number;
}

export interface SimilarProductsRequest {
  productId: number;
  customerId?: number;
  currencyId: number;
}

export interface CheckoutItemsRequest {
  page: number;
  /** List page of the lines of the second storefront. */
  selectedPage: number;
  customerId?: number;
  currencyId: number;
  /** Ids of the cart lines to order. */
  zvCkCartIds?: number[];
  /** Label of the current filter. */
  type?: string;
}

export interface ShippingMethodsRequest {
  currencyId: number;
  zvCkCartIds?: number[];
  customerId?: number;
  addressId?: number;
  excludeShippingId?: number | null;
  hasFiscalno?: boolean | null;
  hasEorino?: boolean | null;
  rebateId?: number | null;
}

/** Request to add a coupon to the customer's coupons, by its code. Amounts are in US dollars. */
export interface CouponClaim {
  customerId?: number;
  currencyId: number;
  couponCode: string;
  /** Value of the goods of the second storefront. */
  selectedProductAmount?: number | null;
  /** Value of the goods of the main storefront. */
  zvProductAmount?: number | null;
}

export interface CouponQuery {
  customerId?: number;
  currencyId: number;
  orderId?: number | string;
  /** Value of the goods of the main storefront, in US dollars. */
  zvProductAmount?: number;
  /** Value of the goods of the second storefront, in US dollars. */
  selectedProductAmount?: number;
  isFilterAllCoupon?: boolean;
}

/** Customer's photo of things made with a product. */
export interface CustomerPhoto {
  /** Number of the selected category. */
  category: number;
  otherMaterials: string;
  /** Name that the upload has returned. */
  imgName: string;
}

/** Except for the reasons, the fields are parameters of the link in the newsletter. */
export interface UnsubscribeRequest {
  email?: string;
  mailId?: string;
  userId?: string;
  userType?: string;
  newsletterType?: string;
  reasons: string[];
  otherReasons?: string;
}

/** Attachment of a ticket that was downloaded. */
export interface AttachmentDownload {
  customerId?: number;
  attachmentId: number | string;
  ticketItemId: number | string;
  /** 2: Android, 3: iOS. */
  platform: number;
  storePath: string;
}

/** Filters of the purchase history. Dates have the format 2024-05-01. */
export interface PurchaseQuery {
  pNameOrCode: string;
  beginDate: string | undefined;
  endDate: string | undefined;
  /** Undefined for all categories. */
  categoryId: number | undefined;
  stockType: number;
  sortType: number;
  /** Months of the selected quick range, 0 for none. */
  dateTimeShowVal: number;
  /** 1 after the customer has searched without a date. */
  isSearch: number;
  /** 1 after the customer has reset the filters. */
  reset: number;
}
