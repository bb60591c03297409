/** Where a customer stands in the VIP shipping discount, which is won anew each programme year. Amounts are in US dollars. */
export interface CustomerVipInfo {
  /** 0 none, 1 VIP-1, 2 VIP-2. */
  vipRatingId: number;
  /** Extra shipping discount as a fraction. */
  discount?: number;
  /** What the customer has bought in this programme year. */
  currAmount: number;
  /** First and last day of the present level. */
  currVipStartTime?: string;
  currVipEndTime?: string;
  /** Day by which the next level must be reached. */
  endTime: string;
  /** Has the shipping discount of the programme before this one. */
  freeShippingCustomer: boolean;
  /** Customer service. */
  phone?: string;
}

/** What the shop has to say of the customer's level. */
export enum VipNotice {
  None = 0,
  NearlyVip = 1,
  KeepVip = 2,
  KeepLevel = 3,
}
