/** List page of the customer's cash balance. Amounts and dates are shown as they are. */
export interface CashAccountResult {
  cashLogViewList?: CashLogEntry[] | null;
  balance: string | number;
  page: number;
  totalPage: number;
}

export interface CashLogEntry {
  id: number;
  operateDate: string;
  incomeAmount: string | number;
  payoutAmount: string | number;
  description: string;
}

/** List page of the customer's points. */
export interface PointsAccountResult {
  totalPoints: number;
  /** Number of points that are worth one US dollar. */
  pointsCovertRate: number;
  pointsDetailList?: PointLogEntry[] | null;
  page: number;
  totalPage: number;
}

export interface PointLogEntry {
  /** Starts with the date. */
  time: string;
  income: string | number;
  payout: string | number;
  /** In the customer's language, or untranslated. */
  description: string;
}

/**
 * Coupons and discounts for all customers. Amounts and dates are shown as they are. `skipPath` is the route to the products.
 */
export interface CouponIndexResult {
  couponInfoList?: CouponInfo[] | null;
  bannerInfoList?: BannerInfo[] | null;
  discountInfoList?: DiscountInfo[] | null;
}

/** Coupon for all customers. */
export interface CouponInfo {
  code: string;
  /** Discount, and minimum value of the order, in US dollars. */
  subPrice: string | number;
  fullPrice: string | number;
  validDate: string;
  skipPath: string;
  /** Whether the customer doesn't have it yet. */
  display?: boolean;
}

export interface BannerInfo {
  image: string;
  title: string;
  subheading: string;
  validDate: string;
  skipPath: string;
}

export interface DiscountInfo {
  /** Such as "30 %". */
  discountInfo: string;
  title?: string;
  subheading: string;
  validDate: string;
  skipPath: string;
  /** Whether the discount is shown before the name of the products. */
  display?: boolean;
}

/** Order of a gift card, which is sent to another person. */
export interface GiftCardOrderRequest {
  customerId?: number;
  currencyId: number;
  /** "GIFTCARD50", or "GIFTCARDDIY" for any other amount. */
  productCode: string;
  /** 1, or the amount in US dollars for "GIFTCARDDIY". */
  qty: number | string;
  sendToUser: string;
  fromUser: string;
  sendToEmail: string;
  /** Starts with the date. */
  sendDate: string;
  cardContent?: string;
  imageName: string;
}
