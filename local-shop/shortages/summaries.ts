import type {
  PartOrderData,
  RefuseReplacementData,
  ReplacementCartData,
  ReplacementCartInfo,
  ReplacementDifference,
  SettlementData,
} from '../../src/app/core/records/replacement';
import type { Call } from '../call';
import { categoryFilters } from '../catalogue';
import { type Order, type OrderLine, paidOf } from '../orders';
import { type ShippingOption, vatSetting } from '../shipping';
import { translate } from '../translations';
import { orderItemRecord, productOf, substituteRecord } from './items';
import { fullPriceOf } from './lists';
import { amountStillDue, type Plan, planWithSubstitutes } from './plans';
import { cents, missingLinesOf, readyLinesOf, type Shipment, worthOf } from './shipment';
import { shortageChoicesOf, substitutesOf } from './substitutes';

/** Records of the solutions for an order with missing goods, shown before the customer decides. */

const taxesOf = ({ taxes }: Shipment) => cents(taxes.vat + taxes.gst + taxes.duty);

const inCategory = (lines: OrderLine[], { query }: Call): OrderLine[] => {
  const id = Number(query['categoryId']);
  return id ? lines.filter((line) => productOf(line).categories.some((category) => category.id === id)) : lines;
};

/** Returns the amount that the customer has to pay or gets back, with its title. */
export function paymentDifferenceRecord(order: Order, plan: Plan): ReplacementDifference {
  const usd = amountStillDue(order, plan);
  return { showPayTitle: usd < 0 ? 'We Need To Refund You' : 'Still Need to Pay', showPayAmount: Math.abs(usd) };
}

/** Returns the fields that all solutions have in common. Without a shipping method, the amount to pay is unknown. */
function commonFields(order: Order, plan: Plan, lines: OrderLine[], { lang }: Call): SettlementData {
  const country = order.address.countryId!;
  const isKnown = plan.shipments.every(({ option, lines }) => option || !lines.length);
  return {
    catFilters: categoryFilters(lines.map(productOf), lang),
    appCurrency: order.currency,
    country: { id: country },
    countryId: country,
    ukVatFeePercent: vatSetting(country)?.feePercent ?? 0,
    isShowPayTitle: isKnown && !!amountStillDue(order, plan),
    ...paymentDifferenceRecord(order, plan),
  };
}

const rebates = (option?: ShippingOption) => ({
  reBate: (option?.rebate ?? 0) / 100,
  vipRebate: (option?.vipRebate ?? 0) / 100,
});

/** Returns the costs of the order with its substitutes. */
export function substituteCostsRecord(order: Order, plan: Plan, call: Call): ReplacementCartInfo {
  const [shipment] = plan.shipments;
  const { option, options, bill, coupon } = shipment;
  const { deliveryId = order.shipping.deliveryId } = shortageChoicesOf(order);
  const substitutes = substitutesOf(order, call);
  const worth = worthOf(substitutes);
  const full = fullPriceOf(substitutes);
  return {
    deliveryId: option?.method.id ?? deliveryId,
    shippingName: translate(option?.method.name ?? order.shipping.name, call.lang),
    freight: option?.fee ?? 0,
    ...rebates(option),
    freeShipping: option ? option.isFree : !!order.shipping.isFree && options.some(({ isFree }) => isFree),
    isMeetCurrentFreight: !!option,
    showShippingCalculate: true,
    noVipfreight: option?.isFree ? 0 : option?.undiscountedFee,
    paidTotalFee: paidOf(order),
    stockoutPrice: worthOf(missingLinesOf(order)),
    replacementPrice: full,
    replacementRedemption: cents(full - worth),
    replacementPayablePrice: worth,
    readyPrice: worthOf(readyLinesOf(order)),
    additionalFee: bill.packing,
    ukVat: taxesOf(shipment),
    otherTaxFees: 0,
    couponPay: coupon,
    orderPrice: plan.total,
  };
}

/** Returns the chosen substitutes and the costs of the order with them. */
export function substitutesRecord(order: Order, call: Call): ReplacementCartData {
  const plan = planWithSubstitutes(order, call);
  const lines = substitutesOf(order, call);
  const shown = inCategory(lines, call);
  return {
    ...commonFields(order, plan, lines, call),
    cartInfo: substituteCostsRecord(order, plan, call),
    replacementCarts: shown.map((line) => substituteRecord(line, call)),
    replacementCartsCount: lines.length,
    subtotal: worthOf(shown),
  };
}

const remainingLinesOf = ({ lines }: Order) => lines.filter(({ isCancelled }) => !isCancelled);

function listFields(order: Order, call: Call) {
  const shown = inCategory(remainingLinesOf(order), call);
  return {
    orderItems: shown.map((line) => orderItemRecord(line, order, call)),
    listSubtotal: worthOf(shown),
    orderReadyCount: readyLinesOf(order).length,
  };
}

const couponPercent = ({ coupon, bill }: Shipment) => (coupon ? (100 * coupon) / bill.goods : 0);

/** Returns the costs if the missing goods are sent later. */
export function twoShipmentsRecord(order: Order, plan: Plan, call: Call): PartOrderData {
  const [ready, rest] = plan.shipments;
  const nameOf = ({ option }: Shipment) => translate(option?.method.name ?? order.shipping.name, call.lang);
  const idOf = ({ option }: Shipment) => option?.method.id ?? order.shipping.deliveryId;
  return {
    ...commonFields(order, plan, remainingLinesOf(order), call),
    ...listFields(order, call),
    orderUnReadyCount: rest.lines.length,
    partOrderInfo: {
      readyDeliveryId: idOf(ready),
      unReadyDeliveryId: idOf(rest),
      readyShippingName: nameOf(ready),
      unReadyShippingName: nameOf(rest),
      paidTotalFee: paidOf(order),
      unReadyProductAmount: rest.bill.goods,
      unReadyUkVat: taxesOf(rest),
      unReadyOtherTaxFees: 0,
      noVipfreight: rest.option?.undiscountedFee,
      unReadyFreight: rest.option?.fee ?? 0,
      unReadyAdditionalFee: rest.bill.packing,
      unReadyCouponPay: rest.coupon,
      unReadyCouponDiscount: couponPercent(rest),
      readyProductAmount: ready.bill.goods,
      readyUkVat: taxesOf(ready),
      readyNoVipfreight: ready.option?.undiscountedFee,
      readyFreight: ready.option?.fee ?? 0,
      readyAdditionalFee: ready.bill.packing,
      readyCouponPay: ready.coupon,
      readyCouponDiscount: couponPercent(ready),
      freightRedemption: plan.shippingRefund,
      orderPrice: plan.total,
    },
  };
}

/** Returns the costs if the missing goods are cancelled. */
export function withoutMissingRecord(order: Order, plan: Plan, call: Call): RefuseReplacementData {
  const [ready] = plan.shipments;
  const { option, bill } = ready;
  return {
    ...commonFields(order, plan, remainingLinesOf(order), call),
    ...listFields(order, call),
    refuseInfo: {
      deliveryId: option?.method.id ?? order.shipping.deliveryId,
      shippingName: translate(option?.method.name ?? order.shipping.name, call.lang),
      paidTotalFee: paidOf(order),
      unReadyProductAmount: worthOf(missingLinesOf(order)),
      productAmount: bill.goods,
      ukVat: taxesOf(ready),
      otherTaxFees: 0,
      noVipfreight: option?.undiscountedFee,
      freight: option?.fee ?? 0,
      additionalFee: bill.packing,
      couponPay: ready.coupon,
      couponDiscount: couponPercent(ready),
      orderPrice: plan.total,
    },
  };
}
