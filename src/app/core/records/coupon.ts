import { PageData } from '../response-state';

/** A coupon or gift card that could pay for what the customer buys. */
export interface CouponOption {
  couponCode: string;
  /** Shown in place of the code. */
  facebookCode?: string;
  /** "Gift" for a gift card. */
  couponType: string;
  /** Percent, when it takes off a share. */
  rebate?: number;
  /** What it takes off, in the customer's currency. Of a gift card: what is left on it. */
  couponValue: number;
  /** The same in US dollars. */
  couponValueUsd: number;
  /** What the gift card was worth when it was new, in the customer's currency. */
  newCouponValue?: number;
  /** Least value of the goods, in US dollars. */
  minUseAmount: number;
  /** Begins with the day, as year-month-day. */
  expireDate: string;
  /** Where it may be used. */
  platformType: string;
  /** These goods meet its conditions. */
  enable: boolean;
  checked: boolean;
}

/** The parts of a wallet, as the app asks for them. The shop answers their names. */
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

/** A page of the customer's wallet. */
export interface CouponPageResult {
  /** The part that the coupons are of. */
  couponClassify?: keyof typeof CouponClassify;
  couponViewAppPage?: PageData<Coupon> | null;
}

/** A coupon or gift card in the wallet. Amounts and dates are shown as they come. */
export interface Coupon {
  id: number;
  couponCode: string;
  /** 6 and 7 take off `payVar` percent, 8 is a gift card, any other takes off `couponValue`. */
  couponType: number;
  payVar?: number;
  couponValue?: string | number;
  /** What is left on it. */
  newCouponValue?: string | number;
  /** Least value of the goods. */
  minUseAmount: string | number;
  startDate: string;
  expireDate: string;
  /** Where it may be used. */
  platformEnumType?: string;
  /** The order that used it. */
  orderId?: string | number;
}

export interface CouponOptions {
  couponOptions?: CouponOption[] | null;
}

/** The ticked coupons and gift cards. */
export interface CouponSelection {
  res: true;
  data: CouponOption[];
}
