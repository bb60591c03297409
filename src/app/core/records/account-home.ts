import type { OrderStatus } from './order-status';
import type { Customer } from './session';
import type { CustomerVipInfo, VipNotice } from './vip';

/** Data of the My Account tab. Amounts are in US dollars. */
export interface AccountHomeInfo {
  /** Unread messages of the customer service. */
  messagesQty: number;
  customer?: Customer;
  /** Next member level, and the total amount of orders from which it applies. Undefined at the highest level. */
  nextRating?: { amount: number };
  /** Total amount of the customer's orders. */
  totalAmount: number;
  /** Amount that the customer still has to spend for the next VIP level. */
  nextVipAmount: number;
  vipNotificationType: VipNotice;
  /** Amount that the notice about the VIP level names. */
  vipIndicatedAmount: number;
  customerVipInfo: CustomerVipInfo;
  /** Number of orders by the name of their status. */
  orderQty: Partial<Record<keyof typeof OrderStatus, number>>;
  /** Number of unused coupons. */
  notUseCouponQty: number;
  /** Above 0 if there are special bargains for this customer. */
  specialBargainsMaxDiscount: number;
  /** Number of products that are offered only to this customer. */
  onlyForYouQty: number;
}
