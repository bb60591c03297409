import { AUSTRALIA, CHILE, OWN_FORWARDER } from '../../../core/country-and-shipping-ids';
import { round } from '../../../core/money/round';
import { CreateOrderRequest, OrderInvoiceInfo, OrderShippingInfo } from '../../../core/records/checkout';
import { ClientInfo } from '../../../core/session/client-info';
import { ShippingMethodNeedInfo } from '../need-info';
import { InvoiceInfo } from '../shipping-choice.service';
import { CheckoutSummary, Credits, Shipment } from '../summary/order-summary';

export interface CheckoutQuery {
  /** Whether the customer comes from the cart of the second storefront. */
  isSelectedCart?: string;
  /** Token of a PayPal payment that the customer has approved. */
  nonce?: string;
  payerID?: string;
}

export interface OrderDraft {
  query: CheckoutQuery;
  /** Ids of the cart lines that are not sold out. */
  lineIds: number[];
  orderData: ShippingMethodNeedInfo;
  shipment: Shipment;
  invoiceInfo: InvoiceInfo;
  credits: Credits;
  summary: CheckoutSummary;
  cheapestRebateId?: number | null;
  cheapestDeliveryId?: number | null;
}

/** Returns the request that creates the order. It contains no addresses, since the server already has them. */
export function toOrderRequest(draft: OrderDraft): CreateOrderRequest {
  const { customerId, currencyId } = ClientInfo.instance;
  const { query, orderData, credits, lineIds } = draft;
  const { coupon, giftCards } = credits;
  const hasCoupon = coupon?.couponCode && coupon.couponValueUsd;
  return {
    customerId,
    currencyId,
    // left out for the main storefront, as if the cart was opened by its tab: some servers take the text "false" for true
    selectedCart: query.isSelectedCart === 'true' ? 'true' : undefined,
    // don't use a balance that the screen showed as 0: it was not offered to the customer
    useCash: credits.isUseCash && !!orderData.totalPrice.balance,
    paymentMethodNonce: query.nonce,
    payerID: query.payerID,
    zvOtherInfo: {
      ...(hasCoupon && { couponValue: coupon.couponValueUsd, couponCode: coupon.couponCode }),
      ...(giftCards.length && { giftCodes: giftCards.map(({ couponCode }) => couponCode).join() }),
      checkedItemIds: lineIds,
    },
    wqOtherInfo: {},
    zvShippingInfo: toShippingInfo(draft),
    zvInvoiceInfo: toInvoiceInfo(draft),
    cheapestId: draft.cheapestRebateId,
    cheapestDeliveryId: draft.cheapestDeliveryId,
    defaultDeliveryId: orderData.shippingMethodList[0]?.deliveryId ?? null,
  };
}

/** Returns the part of the request about the shipping method and its costs. */
function toShippingInfo({ shipment, orderData, invoiceInfo }: OrderDraft): OrderShippingInfo {
  const { deliveryId, fee, overWeightFee, status } = shipment.parcel.method;
  return {
    shippingId: deliveryId,
    shippingFee: fee,
    overWeightFee,
    freeShipping: status.freeShipping,
    shippingFeeRate: fee > 0 ? round((100 * invoiceInfo.freightValue) / fee, orderData.currency.scale) : 0,
    freightRebateId: orderData.minFreightRebateMap[deliveryId]?.id ?? null,
  };
}

/** Returns the part of the request about customs and taxes, with the customer's comment. */
function toInvoiceInfo({ shipment, orderData, invoiceInfo: info, summary }: OrderDraft): OrderInvoiceInfo {
  const { parcel, taxCodes } = shipment;
  const { agentName, agentPhone, agentEmail } = info;
  return {
    vatCode: taxCodes.mainTaxCode,
    anotherCPFCode: taxCodes.anotherTaxCode,
    invoiceRate: declaredPercent(shipment, orderData),
    goodsValue: info.goodsValue,
    includeShippingFee: info.includeShippingFee,
    freightValue: (parcel.method.feeUsd * info.freightValuePercent) / 100,
    freightValuePercent: info.freightValuePercent,
    orderComments: info.orderRemark,
    entityName: parcel.goesTo(AUSTRALIA) ? taxCodes.anotherTaxCode : undefined,
    companyName: info.companyName.trim(),
    gstFee: summary.gst,
    vatFee: summary.vat.amount,
    ...(parcel.usesMethod(OWN_FORWARDER) && { agentName, agentPhone, agentEmail: agentEmail.trim() }),
  };
}

/**
 * Returns the declared value in percent of the price of the goods. If it is 0, uses the minimum of the shipping method,
 * outside Chile at least 60 %.
 */
function declaredPercent(
  { parcel, declaration }: Shipment,
  { productAmountRate: goodsPrice }: ShippingMethodNeedInfo,
): number {
  if (declaration.goodsValuePercent) return Math.min(100, declaration.goodsValuePercent);
  const minimum = Math.min(parcel.method.defaultInvoice?.minPrice ?? 0, goodsPrice);
  const percent = goodsPrice ? (100 * minimum) / goodsPrice : 0;
  return parcel.goesTo(CHILE) ? percent : round(Math.max(60, percent), 2);
}
