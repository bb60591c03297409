/** Advertised coupons of the home page. Each one is a picture, and a tap on it claims the coupon. */
export interface HomeCouponAds {
  img: string;
  bgColor: string;
  textColor: string;
  /** `activeImg` is shown when the coupon is claimed. */
  coupons?: { img: string; activeImg: string; code: string }[];
}

/** Coupons that are shown to the customer once for each `nowTime`. */
export interface DailyCouponOffer {
  nowTime: string | number;
  coupons: DailyCoupon[];
}

export interface DailyCoupon {
  /** 6 and 7: discount of `payVar` percent. Others: discount of `couponValue`. */
  couponType: number;
  payVar?: number;
  /** Shown as it is, like the minimum amount and the date. */
  couponValue?: string;
  minUseAmount: string;
  couponCode: string;
  expireDate: string;
  /** Platforms on which the coupon can be used. */
  platformEnumType: string;
}
