/** Coupons that the home data advertise: a picture each, claimed by a tap. */
export interface HomeCouponAds {
  img: string;
  bgColor: string;
  textColor: string;
  /** `activeImg` is shown once the coupon is claimed. */
  coupons?: { img: string; activeImg: string; code: string }[];
}

/** Coupons that the customer is offered once per `nowTime`. */
export interface DailyCouponOffer {
  nowTime: string | number;
  coupons: DailyCoupon[];
}

export interface DailyCoupon {
  /** 6 and 7 take off `payVar` percent, the others `couponValue`. */
  couponType: number;
  payVar?: number;
  /** Shown as written, like the minimum and the date. */
  couponValue?: string;
  minUseAmount: string;
  couponCode: string;
  expireDate: string;
  /** Where the coupon may be used. */
  platformEnumType: string;
}
