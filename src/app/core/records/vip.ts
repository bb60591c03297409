/** The customer's level in the VIP programme for shipping discounts, in this programme year. Amounts are in US dollars. */
export interface CustomerVipInfo {
  /** 0: none, 1: VIP-1, 2: VIP-2. */
  vipRatingId: number;
  /** Additional shipping discount as a fraction. */
  discount?: number;
  /** Amount of the customer's orders in this programme year. May be missing if there are none. */
  currAmount?: number;
  /** First and last day of the current level. */
  currVipStartTime?: string;
  currVipEndTime?: string;
  /** Last day to reach the next level. */
  endTime: string;
  /** Whether the customer still has the shipping discount of the previous programme. */
  freeShippingCustomer: boolean;
  /** Phone number of customer service. */
  phone?: string;
}

/** Notices about how much the customer has to spend to get or keep a VIP level. */
export enum VipNotice {
  None = 0,
  /** The first level is near. */
  NearlyVip = 1,
  /** The customer would lose the VIP discount next year. */
  KeepVip = 2,
  /** The customer would get a lower level next year. */
  KeepLevel = 3,
}
