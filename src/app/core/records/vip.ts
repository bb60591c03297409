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

/** US dollars in a year from which on each level is reached. */
export const VIP_1 = 5000;
export const VIP_2 = 10_000;

/** The level that the customer has, and keeps only if she buys more. Until then nobody counts the way to the next one. */
export function levelToKeep({ vipRatingId, currAmount }: CustomerVipInfo): number | undefined {
  const counted = currAmount < VIP_1 ? 1 : 2;
  return currAmount < VIP_2 && vipRatingId >= counted ? counted : undefined;
}

/** The name of what is still missing, with the level to keep if there is one. */
export const vipGoal = (info: CustomerVipInfo): string =>
  levelToKeep(info) ? 'To Keep VIP-{0}' : 'Distance to next level';

/** What the shop has to say of the customer's level. */
export enum VipNotice {
  None = 0,
  NearlyVip = 1,
  KeepVip = 2,
  KeepLevel = 3,
}
