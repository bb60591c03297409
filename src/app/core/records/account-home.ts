import type { OrderStatus } from './order-status';
import type { Customer } from './session';
import type { CustomerVipInfo, VipNotice } from './vip';

/** All figures of the My Account tab. Amounts are in US dollars. */
export interface AccountHomeInfo {
  /** Unread messages of the customer service. */
  messagesQty: number;
  customer?: Customer;
  /** The next member level, and the total consumption at which it begins; absent for the highest. */
  nextRating?: { amount: number };
  totalAmount: number;
  /** Still to spend for the next VIP level. */
  nextVipAmount: number;
  vipNotificationType: VipNotice;
  vipIndicatedAmount: number;
  customerVipInfo: CustomerVipInfo;
  /** Orders by the name of their status. */
  orderQty: Partial<Record<keyof typeof OrderStatus, number>>;
  notUseCouponQty: number;
  /** Above 0 when there are special bargains for this customer. */
  specialBargainsMaxDiscount: number;
  onlyForYouQty: number;
}
