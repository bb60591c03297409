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

/** A page of the customer's wallet. */
export interface CouponWallet {
  couponViewAppPage?: PageData<{ couponCode: string }>;
}

export interface CouponOptions {
  couponOptions?: CouponOption[] | null;
}

/** The ticked coupons and gift cards. */
export interface CouponSelection {
  res: true;
  data: CouponOption[];
}
