import type { OrderListResult, OrderReview } from '../../src/app/core/records/order';
import { OrderStatus } from '../../src/app/core/records/order-status';
import { ResponseState } from '../../src/app/core/response-state';
import type { Account } from '../accounts';
import { type Call, Refusal, type Routes } from '../call';
import { tryAddToCart } from '../cart';
import { pageOf, pictureUrl, productById, products } from '../catalogue';
import { refundGiftCard, releaseCoupon } from '../coupons';
import { revokeOrderReward } from '../discovery/tasks';
import { type Order, paidOf, setStatus, statusOf, totalOf } from '../orders';
import { countKinds, itemRecord, itemSnapshotRecord, linesOfKind, productOf } from '../orders/items';
import { imageGroupsOf, linesInParcel, parcelsOf } from '../orders/parcels';
import {
  acceptsPayment,
  mayCancel,
  mayReview,
  orderDetailRecord,
  orderSummaryRecord,
  shippingInfoRecord,
} from '../orders/records';
import { productTitle, translateProductName } from '../translations';
import { subtractPurchase } from '../vip';

const PAGE_SIZE = 10;
const REVIEW_POINTS = 250;
/** For most order endpoints, state 0 means success. */
const done = { state: 0 };
const refused = { state: 1 };

/** Returns the order in the request. Refuses the request if it is not the customer's own order. */
export function orderOf({ state, customer, params, query }: Call): Order {
  const order = state.orders.find(params['order'] ?? query['orderId'], customer?.id);
  if (!order) throw new Refusal(403);
  return order;
}

function listOrders(call: Call): OrderListResult {
  const { state, customer, params } = call;
  const all = state.orders.of(customer?.id);
  const isWanted = orderFilter(Number(params['status']), call);
  const wanted = all.filter(isWanted);
  const page = Number(params['page']) || 1;
  return {
    orderBeanList: wanted
      .slice((page - 1) * PAGE_SIZE, page * PAGE_SIZE)
      .map((order) => orderSummaryRecord(order, call)),
    pageCount: Math.ceil(wanted.length / PAGE_SIZE),
    ...(page === 1 && {
      awaitingPaymentQty: all.filter(acceptsPayment).length,
      replacementOrderQty: all.filter(({ hasMissingGoods }) => hasMissingGoods).length,
    }),
    combineFlagFirstOrderIds: [],
  };
}

/** Returns a test for the orders that the request searches for. */
function orderFilter(status: OrderStatus, { query, lang }: Call): (order: Order) => boolean {
  const text = query['pNameOrCode']?.trim().toLowerCase();
  return (order) => {
    if (query['searchCanpayment'] === '1' && !acceptsPayment(order)) return false;
    if (query['searchRequireReplace'] === '1' && !order.hasMissingGoods) return false;
    if (status === OrderStatus.Review ? !mayReview(order) : status && statusOf(order) !== status) return false;
    return !text || order.lines.some(({ productId }) => matchesText(productId, text, lang));
  };
}

function matchesText(productId: number, text: string, lang: string): boolean {
  const { name, code } = productById(productId)!;
  return `${translateProductName(name, lang)} ${name} ${code}`.toLowerCase().includes(text);
}

function cancelOrder(call: Call) {
  const { customer, body } = call;
  const order = orderOf(call);
  if (!customer || !mayCancel(order)) return refused;
  order.cancelReason = String(body);
  if (statusOf(order) === OrderStatus.Pending) revokeOrderReward(customer, order.id);
  else subtractPurchase(customer.vip, paidOf(order));
  refundOrder(order, customer);
  setStatus(order, OrderStatus.Cancelled);
  return done;
}

/** Returns the payments to gift cards and cash balance. A coupon is only returned if the order was not paid. */
function refundOrder(order: Order, customer: Account): void {
  const { coupon, payments } = order;
  if (statusOf(order) === OrderStatus.Pending) releaseCoupon(customer, order.id);
  // on the payment page, gift cards are used like coupons
  if (coupon && refundGiftCard(customer, coupon.code, coupon.usd)) order.coupon = undefined;
  let remainingUsd = paidOf(order);
  for (const { giftCardCode, usd } of payments) {
    // a part may have been refunded before
    const refundUsd = Math.min(usd, remainingUsd);
    if (giftCardCode && refundGiftCard(customer, giftCardCode, refundUsd)) remainingUsd -= refundUsd;
  }
  const cash = Math.round(100 * remainingUsd) / 100;
  if (cash) customer.cash.book(cash, 'Refund for order {0}', order.id);
  order.payments = [];
}

function confirmReceived(call: Call) {
  const order = orderOf(call);
  if (statusOf(order) !== OrderStatus.Sent) return refused;
  setStatus(order, OrderStatus.Finished);
  return done;
}

/** Sets what to do with overpaid money. Refused once the order is sent. */
function setRefund(call: Call, refund: Order['refund']) {
  const order = orderOf(call);
  if (statusOf(order) >= OrderStatus.Sent) return { state: ResponseState.SystemError };
  order.refund = refund;
  return done;
}

/** Adds the order's products to the cart. Skips products that can't be added. */
function reOrder(call: Call) {
  const outcomes = orderOf(call)
    .lines.filter(({ isGift }) => !isGift)
    .map(({ productId, qty }) => tryAddToCart(call, call.customer!.id, productId, qty));
  return outcomes.some(({ line }) => line) ? done : refused;
}

function reviewOrder(call: Call) {
  const order = orderOf(call);
  const review: OrderReview = call.body;
  if (!mayReview(order) || !review.shipmentScore) return refused;
  order.review = review;
  call.customer!.points.book(REVIEW_POINTS, 'Reviewed order {0}', order.id);
  return done;
}

/** Returns a picture instead of the requested file. */
const fileResponse = (call: Call) => ({
  state: ResponseState.Success,
  message: pictureUrl(productOf(orderOf(call).lines[0]).pictures[0]),
});

export const orderRoutes: Routes = {
  'GET order/getAllOrder/:customer/:status/:page': listOrders,
  'GET order/detail/:order': (call) => orderDetailRecord(orderOf(call), call),
  'GET order/getFbPurchase': (call) => {
    const order = orderOf(call);
    const { shipping } = order.costs;
    return { transactionId: order.id, value: totalOf(order), shipping, currency: 'USD', affiliation: 'Zorvani' };
  },
  'GET order/reviewInfo/:order': (call) => orderOf(call).review ?? null,
  'GET order/shippingInfo/:order': (call) => shippingInfoRecord(orderOf(call), call),
  'GET order/newTracking/:order': (call) => parcelsOf(orderOf(call), call.lang),
  'POST order/getAllItemProductInfo/:order': (call) => imageGroupsOf(orderOf(call), call.body ?? []),
  'GET order/orderProductTypeQty': (call) => countKinds(linesInParcel(orderOf(call), call.query['pack'])),
  'GET order/newItems/:order/:page': (call) => {
    const order = orderOf(call);
    const lines = linesOfKind(linesInParcel(order, call.query['pack']), call.query['checkedStockStatus']);
    return pageOf(lines, call.params['page'], (line) => itemRecord(line, order, call), 10);
  },
  'GET order/item/:order/:item': (call) => {
    const line = orderOf(call).lines.find(({ id }) => id === Number(call.params['item']));
    return line ? itemSnapshotRecord(line, call) : null;
  },
  'GET order/getOrderItemProducts': (call) =>
    pageOf(
      orderOf(call).lines,
      call.query['currentPage'],
      (line) => {
        const { name, code, pictures } = productOf(line);
        return { name: productTitle(name, call.lang), code, image: pictureUrl(pictures[0]) };
      },
      5,
    ),
  'POST order/review/:order': reviewOrder,
  'GET order/compressImages': (call) => void orderOf(call),
  'GET order/compressTestReports': (call) => void orderOf(call),
  'GET order/getAllItemImageUrl': fileResponse,
  'GET order/downloadTestReports': fileResponse,
  'GET order/getItemImageUrl': fileResponse,
  'GET order/getCustomInvoiceUrl': fileResponse,
  'GET order/getRealInvoiceUrl': fileResponse,
  'GET order/downLoadTestReport': ({ query }) => {
    const outcomes = products.find(({ code }) => code === query['productCode']);
    return outcomes
      ? { state: ResponseState.Success, message: pictureUrl(outcomes.pictures[0]) }
      : { state: ResponseState.SystemError };
  },
  'POST order/cancel/:order': cancelOrder,
  'GET order/confirmReceive/:order': confirmReceived,
  'GET order/reOrder/:order': reOrder,
  'GET order/keepWaiting': (call) => {
    orderOf(call).waitsForMissing = true;
    return done;
  },
  // without an order, the whole cash balance is paid out
  'GET customer/refundRequest': (call) => {
    const { customer, query } = call;
    if (query['orderId']) return setRefund(call, 'wanted');
    if (customer?.cash.balance) customer.cash.book(-customer.cash.balance, 'Paid out');
    return done;
  },
  'GET customer/keepInCash': (call) => setRefund(call, 'kept'),
};
