/** What the cart shows. Every cart request names its owner: the customer, else the visitor. */
interface CartView {
  customerId?: number;
  currencyId: number;
  /** Absent for all categories. */
  categoryId?: number | null;
  /** Absent when the server decides which lines are ticked. */
  checkedCartIds?: number[] | null;
  /** The tab in view. */
  strProductType: string;
}

export interface CartInfoRequest extends CartView {
  inStock?: number | null;
}

export interface CartProductRequest extends CartInfoRequest {
  page: number;
  selectedPage: number;
  productType?: string | null;
  goBackCart?: boolean;
}

export interface CartStatisticRequest extends CartView {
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
  selectedPage: number;
  customerId?: number;
  currencyId: number;
  /** Cart lines to order. */
  zvCkCartIds?: number[];
  /** Label of the filter in force. */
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

/** A coupon code that the customer typed, with the goods in US dollars that it should serve. */
export interface CouponClaim {
  customerId?: number;
  currencyId: number;
  couponCode: string;
  selectedProductAmount?: number | null;
  zvProductAmount?: number | null;
}

export interface CouponQuery {
  customerId?: number;
  currencyId: number;
  orderId?: number | string;
  zvProductAmount?: number;
  selectedProductAmount?: number;
  isFilterAllCoupon?: boolean;
}

/** A photo that a customer shows of things made with a product. */
export interface CustomerPhoto {
  /** Number of the chosen category. */
  category: number;
  otherMaterials: string;
  /** As the upload answered. */
  imgName: string;
}

/** All but the reasons comes from the link in the newsletter. */
export interface UnsubscribeRequest {
  email?: string;
  mailId?: string;
  userId?: string;
  userType?: string;
  newsletterType?: string;
  reasons: string[];
  otherReasons?: string;
}

/** Which attachment of a customer-service message was downloaded. */
export interface AttachmentDownload {
  customerId?: number;
  attachmentId: number | string;
  ticketItemId: number | string;
  /** 2 Android, 3 iOS. */
  platform: number;
  storePath: string;
}

/** What to look for among the things bought. Dates are written 2024-05-01. */
export interface PurchaseQuery {
  pNameOrCode: string;
  beginDate: string | undefined;
  endDate: string | undefined;
  /** Absent for all categories. */
  categoryId: number | undefined;
  stockType: number;
  sortType: number;
  /** Months of the quick range in force, 0 for none. */
  dateTimeShowVal: number;
  /** 1 once the customer has searched without any date. */
  isSearch: number;
  /** 1 once the customer has begun anew. */
  reset: number;
}
