/** A page of the customer's cash account. Amounts and dates are shown as they come. */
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

/** A page of the customer's points account. */
export interface PointsAccountResult {
  totalPoints: number;
  /** Points that make one US dollar. */
  pointsCovertRate: number;
  pointsDetailList?: PointLogEntry[] | null;
  page: number;
  totalPage: number;
}

export interface PointLogEntry {
  /** Begins with the day. */
  time: string;
  income: string | number;
  payout: string | number;
  /** In the customer's language, or a text that the dictionary knows. */
  description: string;
}

/** What the shop gives away. Amounts and dates are shown as they come, and `skipPath` leads to the goods. */
export interface CouponIndexResult {
  couponInfoList?: CouponInfo[] | null;
  bannerInfoList?: BannerInfo[] | null;
  discountInfoList?: DiscountInfo[] | null;
}

/** A coupon for everybody. */
export interface CouponInfo {
  code: string;
  /** US dollars off, and the least value of the order. */
  subPrice: string | number;
  fullPrice: string | number;
  validDate: string;
  skipPath: string;
  /** The customer doesn't have it yet. */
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
  /** "30 %" */
  discountInfo: string;
  title?: string;
  subheading: string;
  validDate: string;
  skipPath: string;
  /** The discount is said before the goods. */
  display?: boolean;
}

/** A gift card that the customer buys for somebody. */
export interface GiftCardOrderRequest {
  customerId?: number;
  currencyId: number;
  /** "GIFTCARD50", or "GIFTCARDDIY" for any other amount. */
  productCode: string;
  /** 1, or the other amount in US dollars. */
  qty: number | string;
  sendToUser: string;
  fromUser: string;
  sendToEmail: string;
  /** Begins with the day. */
  sendDate: string;
  cardContent?: string;
  imageName: string;
}
