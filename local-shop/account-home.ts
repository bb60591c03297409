import type { AccountHomeInfo } from '../src/app/core/records/account-home';
import { OrderStatus } from '../src/app/core/records/order-status';
import type { Account } from './accounts';
import type { Call } from './call';
import { onlyForYou } from './catalogue';
import { isValidCoupon } from './coupons';
import { maxBargainPercent } from './home';
import { statusOf } from './orders';
import { mayReview } from './orders/records';
import { usdToNextLevel, vipInfo, vipNoticeFor } from './vip';

/** Lifetime spending, in US dollars, at which each member level begins. */
const MEMBER_LEVEL_MIN_USD = [
  0, 500, 2000, 8000, 20_000, 50_000, 100_000, 200_000, 400_000, 800_000, 1_500_000, 3_000_000,
];

function countOrders({ state }: Call, { id }: Account): AccountHomeInfo['orderQty'] {
  const orders = state.orders.of(id);
  const countWithStatus = (status: OrderStatus) => orders.filter((order) => statusOf(order) === status).length;
  const { Pending, Preparing, Prepared, Packing, Sent, Finished, Cancelled } = OrderStatus;
  const states = [Pending, Preparing, Prepared, Packing, Sent, Finished, Cancelled];
  return {
    ...Object.fromEntries(states.map((status) => [OrderStatus[status], countWithStatus(status)])),
    Review: orders.filter(mayReview).length,
  };
}

/** Returns the figures of the My Account tab. Each is counted like the page that it links to. */
export function accountHome(call: Call): AccountHomeInfo | null {
  const { state, customer } = call;
  if (!customer) return null;
  const { kind, usd } = vipNoticeFor(customer.vip);
  const next = MEMBER_LEVEL_MIN_USD[(customer.rating?.id ?? 0) + 1];
  return {
    messagesQty: state.service.countUnread(customer.id),
    customer,
    nextRating: next ? { amount: next } : undefined,
    totalAmount: customer.totalSpent,
    nextVipAmount: usdToNextLevel(customer.vip),
    vipNotificationType: kind,
    vipIndicatedAmount: usd,
    customerVipInfo: vipInfo(customer.vip),
    orderQty: countOrders(call, customer),
    notUseCouponQty: customer.coupons.filter(isValidCoupon).length,
    specialBargainsMaxDiscount: maxBargainPercent(call),
    onlyForYouQty: onlyForYou().length,
  };
}
