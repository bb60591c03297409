import { PageData } from '../response-state';

/** Coupon or gift card that the customer can use for an order. */
export interface CouponOption {
  couponCode: string;
  /** Shown instead of `couponCode`, so customers may type it, too. */
  facebookCode?: string;
  /** "Gift" for a gift card. */
  couponType: string;
  /** Discount in percent, if it is not a fixed amount. */
  rebate?: number;
  /** Amount that is deducted, in the customer's currency. For a gift card: the remaining amount. */
  couponValue: number;
  /** Amount that is deducted, in US dollars. */
  couponValueUsd: number;
  /** Original amount of the gift card, in the customer's currency. */
  newCouponValue?: number;
  /** Minimum value of the goods, in US dollars. */
  minUseAmount: number;
  /** Starts with the date as year-month-day. */
  expireDate: string;
  /** Storefronts and platforms in which it can be used, such as "IOSSelected". "Selected" is the second storefront. */
  platformType: string;
  /** Whether the order meets its conditions. */
  enable: boolean;
  checked: boolean;
}

/** Tabs of the customer's coupons. Requests contain the number, responses the name. */
export enum CouponClassify {
  ExpiringSoon = 0,
  NewlyObtained = 1,
  AllTypes = 2,
  AllAvailable = 3,
  OnlyForZorvani = 4,
  OnlyForZorvaniSelected = 5,
  Used = 6,
  Historical = 7,
}

/** List page of the customer's coupons. */
export interface CouponPageResult {
  /** Tab to which the coupons belong. */
  couponClassify?: keyof typeof CouponClassify;
  couponViewAppPage?: PageData<Coupon> | null;
}

/** Coupon or gift card of the customer. Amounts and dates are shown as they are. */
export interface Coupon {
  id: number;
  couponCode: string;
  /** 6 and 7: discount of `payVar` percent. 8: gift card. Others: discount of `couponValue`. */
  couponType: number;
  payVar?: number;
  couponValue?: string | number;
  /** Remaining amount of a gift card. */
  newCouponValue?: string | number;
  /** Minimum value of the goods. */
  minUseAmount: string | number;
  startDate: string;
  expireDate: string;
  /** Storefronts and platforms in which it can be used, such as "IOSSelected". "Selected" is the second storefront. */
  platformEnumType?: string;
  /** Order for which it was used. */
  orderId?: string | number;
}

export interface CouponOptions {
  couponOptions?: CouponOption[] | null;
}

/** Coupons and gift cards that the customer has selected. */
export interface CouponSelection {
  res: true;
  data: CouponOption[];
}
