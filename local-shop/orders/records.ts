import type {
  OrderButtonState,
  OrderDetail,
  OrderPriceSummary,
  OrderShippingInfo,
  OrderSummary,
} from '../../src/app/core/records/order';
import { OrderStatus } from '../../src/app/core/records/order-status';
import type { Call } from '../call';
import { displayAmount } from '../catalogue';
import { formatTime } from '../dates';
import { euCountryIds, localizeAddress } from '../regions/countries';
import { vatSetting } from '../shipping';
import { translate } from '../translations';
import { dueOf, type Order, overpaidOf, paidOf, pendingOf, placedAt, statusOf, totalOf } from './order';
import { readyRateOf } from './progress';

/** Records of orders for the app. */

const HOURS_TO_PAY = 72;
/** Types of tax numbers by country: Australia, South Korea, Mexico and Saudi Arabia. */
const TAX_NUMBER_TYPES: Record<number, number> = { 6: 5, 56: 6, 71: 32, 89: 34 };
const EORI_TYPE = 2;
const ENTITY_NAME_TYPE = 31;

/** Returns the time left to pay a new order, or 0 if nothing has to be paid. */
const secondsToPay = (order: Order) =>
  dueOf(order) && !pendingOf(order) && statusOf(order) === OrderStatus.Pending
    ? Math.max(0, HOURS_TO_PAY * 3600 - Math.round((Date.now() - Number(placedAt(order))) / 1000))
    : 0;

/** Whether the customer can pay now. This includes amounts that were added while the order is prepared. */
export const acceptsPayment = (order: Order) =>
  statusOf(order) <= OrderStatus.Preparing && dueOf(order) > 0 && !pendingOf(order);

const stillToPay = (order: Order) => Math.max(0, dueOf(order) - pendingOf(order));

export const mayReview = (order: Order) =>
  [OrderStatus.Sent, OrderStatus.Finished].includes(statusOf(order)) && !order.review && !order.isGiftCard;

/** Whether the customer can cancel the order. A paid gift card may have been sent already. */
export const mayCancel = (order: Order) =>
  statusOf(order) <= (order.isGiftCard ? OrderStatus.Pending : OrderStatus.Preparing);

function buttonsOf(order: Order): OrderButtonState {
  const status = statusOf(order);
  return {
    showConfirmReceived: status === OrderStatus.Sent,
    showSubmitTicket: status >= OrderStatus.Preparing && status < OrderStatus.Finished,
    showPayNow: acceptsPayment(order),
    showReview: mayReview(order),
    showReOrder: status >= OrderStatus.Finished && !order.isGiftCard,
    showCancel: mayCancel(order),
  };
}

export function orderSummaryRecord(order: Order, { currency }: Call): OrderSummary {
  const show = (usd: number) => displayAmount(usd, currency);
  const status = statusOf(order);
  return {
    orderId: order.id,
    placeOrderDate: formatTime(placedAt(order)),
    orderStatus: OrderStatus[status],
    orderTotal: show(totalOf(order)),
    totalPaid: show(paidOf(order)),
    orderPayStatus: pendingOf(order) ? 'Confirming' : undefined,
    orderReviewStatus: order.paymentReview ?? 'NONE',
    lastPayTime: secondsToPay(order),
    preparingRate: readyRateOf(order),
    invoiceRealValue: show(order.customs.goodsValue),
    isRequireReplace: !!order.hasMissingGoods,
    preSellCompensateAmount: order.lateCouponUsd ?? 0,
    showCustomInvoice: status >= OrderStatus.Sent && status < OrderStatus.Cancelled,
    showInvoice: status >= OrderStatus.Sent,
    combineFlag: null,
    btnState: buttonsOf(order),
  };
}

export function orderDetailRecord(order: Order, call: Call): OrderDetail {
  const { shipping, address } = order;
  return {
    orderId: order.id,
    orderDate: formatTime(placedAt(order)).slice(0, 16),
    status: statusOf(order),
    readyRate: statusOf(order) === OrderStatus.Cancelled ? null : Math.round(10_000 * readyRateOf(order)) / 100,
    priceSummary: priceSummaryRecord(order, call),
    btnState: buttonsOf(order),
    orderReviewStatus: order.paymentReview ?? 'NONE',
    isSendRefundMail: order.refund && order.refund === 'wanted',
    requireReplacement: !!order.hasMissingGoods,
    replaceItemCount: order.shortageChoices?.substitutes.length ?? 0,
    showShipTheReady: readyRateOf(order) > 0,
    canPart: readyRateOf(order) > 0,
    outOfStock: false,
    keepWaiting: !!order.waitsForMissing,
    freeShipping: !!shipping.isFree,
    appCurrency: call.currency,
    shippingId: shipping.deliveryId,
    shippingName: translate(shipping.name, call.lang),
    ukVatFeePercent: Math.round(100 * (vatSetting(address.countryId!)?.feePercent ?? 0)),
    showDownTestReport: statusOf(order) > OrderStatus.Pending && statusOf(order) < OrderStatus.Cancelled,
    hasReview: !!order.review,
    comment: order.comment && escapeHtml(order.comment),
  };
}

const escapeHtml = (text: string) =>
  text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`).replaceAll('\n', '<br>');

function priceSummaryRecord(order: Order, { currency }: Call): OrderPriceSummary {
  const show = (usd = 0) => displayAmount(usd, currency);
  const { costs, shipping, lines, payments, coupon } = order;
  const full = lines.reduce((sum, { qty, fullPrice }) => sum + qty * fullPrice, 0);
  const bought = lines.reduce((sum, { qty, price }) => sum + qty * price, 0);
  const paidBy = (way: string) => payments.reduce((sum, { by, usd }) => sum + (by === way ? usd : 0), 0);
  return {
    productCost: show(costs.goods),
    discount: full && Math.round(100 * (1 - bought / full)),
    weightLimite: shipping.isFree && shipping.overWeightFee ? 2 : undefined,
    freeShipping: !!shipping.isFree,
    otherFee: show(shipping.overWeightFee),
    noShippingDiscountFee: show(shipping.undiscountedFee),
    shippingFee: show(costs.shipping),
    shippingRebate: shipping.rebate,
    vipRebate: shipping.vipRebate,
    additionalFee: show(costs.packing),
    gst: show(costs.gst),
    ukVat: show(costs.vat + costs.duty + costs.otherTaxes),
    otherTaxFees: show(costs.otherTaxes),
    couponRedemption: show(coupon?.usd),
    orderTotal: show(totalOf(order)),
    totalPaid: show(paidOf(order)),
    giftPayAmount: show(paidBy('GiftCard')),
    cashPayAmount: show(paidBy('Cash')),
    toBeConfirm: pendingOf(order) ? show(pendingOf(order)) : null,
    refundYou: show(overpaidOf(order)),
    stillNeedToPay: show(stillToPay(order)),
    preSellCompensateAmount: order.lateCouponUsd ?? 0,
  };
}

export function shippingInfoRecord({ address, billAddress, customs, shipping }: Order, call: Call): OrderShippingInfo {
  const country = address.countryId!;
  return {
    address: localizeAddress(address, call.lang),
    billAddress: localizeAddress(billAddress, call.lang),
    taxType: TAX_NUMBER_TYPES[country] ?? (euCountryIds.includes(country) ? EORI_TYPE : 1),
    taxCode: customs.mainCode,
    anotherTaxType: customs.entityName ? ENTITY_NAME_TYPE : 1,
    anotherTaxCode: customs.entityName ?? customs.secondCode,
    invoiceValue: displayAmount(customs.goodsValue, call.currency),
    weight: shipping.weight,
  };
}
