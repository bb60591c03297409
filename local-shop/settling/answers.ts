import type {
  PartOrderData,
  RefuseReplacementData,
  ReplacementCard,
  ReplacementCartData,
  ReplacementCartInfo,
  ReplacementCartLine,
  ReplacementDifference,
  ReplacementHeadInfo,
  ReplacementOrderItem,
  ReplacementShippingData,
  ReplacementTotals,
  SettlementData,
  ShortOfStockData,
} from '../../src/app/core/records/replacement';
import type { Call } from '../call';
import { card, catFilters, displayAmount, leastOf, partOf, pictureUrl, product, type Product } from '../catalogue';
import { isMix, tagsOf } from '../catalogue/marks';
import { type Order, type OrderLine, paidOf, readyOf } from '../orders';
import { type Offer, vatSetting } from '../shipping';
import { say, sayName } from '../speech';
import { costChange, type Plan, planWithSubstitutes } from './plans';
import { cents, missingOf, readyPartOf, type Shipment, shipmentOf, worthOf } from './shipment';
import { OFF, settlingOf, substitutesOf } from './substitutes';

const productOf = ({ productId }: OrderLine) => product(productId)!;
const taxesOf = ({ taxes }: Shipment) => cents(taxes.vat + taxes.gst + taxes.duty);
const fullWorthOf = (lines: OrderLine[]) => worthOf(lines.map((line) => ({ ...line, price: line.fullPrice })));

/** What the substitutes come to, in the currency of whoever asks. */
export function totalsOf(order: Order, call: Call): ReplacementTotals {
  const lines = substitutesOf(order, call);
  const full = fullWorthOf(lines);
  return {
    replacementPrice: displayAmount(full, call.currency),
    replacementRedemptionPrice: displayAmount(full - worthOf(lines), call.currency),
    cartCount: lines.length,
  };
}

export const headOf = (order: Order, call: Call): ReplacementHeadInfo => ({
  ...totalsOf(order, call),
  sumShortStockAmount: displayAmount(worthOf(missingOf(order)), call.currency),
  replacementDiscount: OFF,
});

/** A product at the price that it has as a substitute. */
export function substituteCard(found: Product, order: Order, call: Call): ReplacementCard {
  const record = card(found, call);
  const { price } = record;
  const off = (amount: number) => displayAmount(partOf(amount, 100 - OFF), { ...call.currency, rate: 1 });
  return {
    ...record,
    price: {
      ...price,
      now: off(price.now),
      old: price.now,
      promotion: true,
      discount: OFF,
      lastTips: false,
      step: price.step?.map((step) => ({ ...step, now: off(step.now), old: step.now })),
    },
    oldPrice: undefined,
    replaceCartQty: settlingOf(order).substitutes.find(({ productId }) => productId === found.id)?.qty,
  };
}

const PAGE = 10;

export function shortItems(order: Order, call: Call): ShortOfStockData {
  const lines = order.lines.filter((line) => !line.isCancelled && readyOf(line, order) < line.qty);
  const currentPage = Number(call.query['currentPage']) || 1;
  const { sumShortStockAmount, replacementPrice, replacementRedemptionPrice } = headOf(order, call);
  return {
    orderItems: {
      data: lines.slice((currentPage - 1) * PAGE, currentPage * PAGE).map((line) => {
        const item = itemOf(line, order, call);
        const [productPrice, salePrice] = [item.productPrice, item.salePrice].map((usd) =>
          displayAmount(usd, call.currency),
        );
        return { ...item, productPrice, salePrice };
      }),
      page: { currentPage, pageCount: Math.ceil(lines.length / PAGE) },
    },
    sumShortStockAmount,
    replacementPrice,
    replacementRedemptionPrice,
  };
}

function factsOf(found: Product, lang: string) {
  const tags = tagsOf(found);
  return {
    productId: found.id,
    productCode: found.code,
    productName: sayName(found.name, lang),
    mainImageName: pictureUrl(found.pictures[0]),
    unitQty: found.package.qty,
    unit: say(found.good.unit, lang),
    isNickelFreeProduct: !!tags['ni'],
    isLeadFreeProduct: !!tags['pb'],
    isRoshStandardProduct: !!tags['rohs'],
    reachTag: !!tags['reachTag'],
    isMixProduct: isMix(found),
    mixProductType: tags['randomMix'] ? 0 : 1,
    categoryId2: found.categories[1]?.id,
  };
}

function itemOf(line: OrderLine, order: Order, { lang }: Call): ReplacementOrderItem {
  const found = productOf(line);
  return {
    ...factsOf(found, lang),
    productPrice: line.fullPrice,
    salePrice: line.price,
    discount: line.price / line.fullPrice,
    isPromotion: !!found.deal,
    purchaseQty: line.qty,
    readyQty: readyOf(line, order),
    shippingWeight: found.weight,
  };
}

function substituteLine(line: OrderLine, { lang, state }: Call): ReplacementCartLine {
  const found = productOf(line);
  return {
    ...factsOf(found, lang),
    id: line.id,
    weight: found.weight,
    salePrice: line.fullPrice,
    orderPrice: line.price,
    isPromotion: true,
    discount: 1 - OFF / 100,
    orderQty: line.qty,
    stock: state.stock.of(found),
    finalMinOrder: leastOf(found),
    packFee: line.packingFee,
    isPremium: found.premium,
  };
}

/** The lines in the category that the customer wants to see. */
const inCategory = (lines: OrderLine[], { query }: Call): OrderLine[] => {
  const id = Number(query['categoryId']);
  return id ? lines.filter((line) => productOf(line).categories.some((category) => category.id === id)) : lines;
};

export function difference(order: Order, plan: Plan): ReplacementDifference {
  const usd = costChange(order, plan);
  return { showPayTitle: usd < 0 ? 'We Need To Refund You' : 'Still Need to Pay', showPayAmount: Math.abs(usd) };
}

/** What all summaries say. A customer who has to choose another method first doesn't know yet what there is to pay. */
function commonOf(order: Order, plan: Plan, lines: OrderLine[], { lang }: Call): SettlementData {
  const country = order.address.countryId!;
  const isKnown = plan.shipments.every(({ offer, lines }) => offer || !lines.length);
  return {
    catFilters: catFilters(lines.map(productOf), lang),
    appCurrency: order.currency,
    country: { id: country },
    countryId: country,
    ukVatFeePercent: vatSetting(country)?.feePercent ?? 0,
    isShowPayTitle: isKnown && !!costChange(order, plan),
    ...difference(order, plan),
  };
}

const rebates = (offer?: Offer) => ({ reBate: (offer?.rebate ?? 0) / 100, vipRebate: (offer?.vipRebate ?? 0) / 100 });

export function cartInfoOf(order: Order, plan: Plan, call: Call): ReplacementCartInfo {
  const [shipment] = plan.shipments;
  const { offer, offers, bill, coupon } = shipment;
  const { deliveryId = order.shipping.deliveryId } = settlingOf(order);
  const substitutes = substitutesOf(order, call);
  const worth = worthOf(substitutes);
  const full = fullWorthOf(substitutes);
  return {
    deliveryId: offer?.method.id ?? deliveryId,
    shippingName: offer?.method.name ?? order.shipping.name,
    freight: offer?.fee ?? 0,
    ...rebates(offer),
    freeShipping: offer ? offer.isFree : !!order.shipping.isFree && offers.some(({ isFree }) => isFree),
    isMeetCurrentFreight: !!offer,
    showShippingCalculate: true,
    noVipfreight: offer?.isFree ? 0 : offer?.noDiscount,
    paidTotalFee: paidOf(order),
    stockoutPrice: worthOf(missingOf(order)),
    replacementPrice: full,
    replacementRedemption: cents(full - worth),
    replacementPayablePrice: worth,
    readyPrice: worthOf(readyPartOf(order)),
    additionalFee: bill.packing,
    ukVat: taxesOf(shipment),
    otherTaxFees: 0,
    couponPay: coupon,
    orderPrice: plan.total,
  };
}

export function replacementCart(order: Order, call: Call): ReplacementCartData {
  const plan = planWithSubstitutes(order, call);
  const lines = substitutesOf(order, call);
  const shown = inCategory(lines, call);
  return {
    ...commonOf(order, plan, lines, call),
    cartInfo: cartInfoOf(order, plan, call),
    replacementCarts: shown.map((line) => substituteLine(line, call)),
    replacementCartsCount: lines.length,
    subtotal: worthOf(shown),
  };
}

const leftOf = ({ lines }: Order) => lines.filter(({ isCancelled }) => !isCancelled);

function listOf(order: Order, call: Call) {
  const shown = inCategory(leftOf(order), call);
  return {
    orderItems: shown.map((line) => itemOf(line, order, call)),
    listSubtotal: worthOf(shown),
    orderReadyCount: readyPartOf(order).length,
  };
}

const percentOff = ({ coupon, bill }: Shipment) => (coupon ? (100 * coupon) / bill.goods : 0);

export function partOrder(order: Order, plan: Plan, call: Call): PartOrderData {
  const [ready, rest] = plan.shipments;
  const nameOf = ({ offer }: Shipment) => offer?.method.name ?? order.shipping.name;
  const idOf = ({ offer }: Shipment) => offer?.method.id ?? order.shipping.deliveryId;
  return {
    ...commonOf(order, plan, leftOf(order), call),
    ...listOf(order, call),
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
      noVipfreight: rest.offer?.noDiscount,
      unReadyFreight: rest.offer?.fee ?? 0,
      unReadyAdditionalFee: rest.bill.packing,
      unReadyCouponPay: rest.coupon,
      unReadyCouponDiscount: percentOff(rest),
      readyProductAmount: ready.bill.goods,
      readyUkVat: taxesOf(ready),
      readyNoVipfreight: ready.offer?.noDiscount,
      readyFreight: ready.offer?.fee ?? 0,
      readyAdditionalFee: ready.bill.packing,
      readyCouponPay: ready.coupon,
      readyCouponDiscount: percentOff(ready),
      freightRedemption: plan.freightRedemption,
      orderPrice: plan.total,
    },
  };
}

export function refusal(order: Order, plan: Plan, call: Call): RefuseReplacementData {
  const [ready] = plan.shipments;
  const { offer, bill } = ready;
  return {
    ...commonOf(order, plan, leftOf(order), call),
    ...listOf(order, call),
    refuseInfo: {
      deliveryId: offer?.method.id ?? order.shipping.deliveryId,
      shippingName: offer?.method.name ?? order.shipping.name,
      paidTotalFee: paidOf(order),
      unReadyProductAmount: worthOf(missingOf(order)),
      productAmount: bill.goods,
      ukVat: taxesOf(ready),
      otherTaxFees: 0,
      noVipfreight: offer?.noDiscount,
      freight: offer?.fee ?? 0,
      additionalFee: bill.packing,
      couponPay: ready.coupon,
      couponDiscount: percentOff(ready),
      orderPrice: plan.total,
    },
  };
}

/** The parcel that the customer chooses a method for, by its number in the app. */
const PARCELS: Record<string, (order: Order, call: Call) => OrderLine[]> = {
  0: (order, call) => [...readyPartOf(order), ...substitutesOf(order, call)],
  1: readyPartOf,
  2: missingOf,
};

export function shippingMethods(order: Order, call: Call): ReplacementShippingData {
  const { query } = call;
  const wanted = Number(query['deliveryId']);
  const parcel = PARCELS[query['stop'] ?? 0] ?? PARCELS[0];
  const { offers, bill } = shipmentOf(order, parcel(order, call), wanted, call);
  const poBox = offers.filter(({ isPoBox }) => isPoBox);
  return {
    shippingAddress: order.address,
    dataList: offers.map((offer) => ({
      shipping: {
        id: offer.method.id,
        name: offer.method.name,
        receiveDays: offer.method.days,
        freeDuty: offer.method.freeDuty,
      },
      totalFreight: offer.fee,
      totalFreightWithoutRebate: cents(offer.before + offer.remote),
      oldShippingOption: offer.isFree ? { totalFreightWithoutRebate: offer.before } : null,
      isFreeShipping: offer.isFree,
      rebate: offer.rebate / 100,
      vipBate: offer.vipRebate / 100,
      isRemoteArea: offer.remote > 0,
      remoteFreight: offer.remote,
      finalWeight: bill.weight,
    })),
    checkedId: offers.some(({ method, isPoBox }) => method.id === wanted && !isPoBox) ? wanted : null,
    isPoBoxAddress: poBox.length > 0,
    poString: poBox.map(({ method }) => method.name).join(', '),
  };
}
