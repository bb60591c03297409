import type { ReplacementResult } from '../../src/app/core/records/order';
import type { ReplacementListInfo, SelectReplacementResult } from '../../src/app/core/records/replacement';
import type { Call, Routes } from '../call';
import { findProducts, moveToFront, pageOf, type Product, productById } from '../catalogue';
import { similarTo } from '../catalogue/recommend';
import type { Order } from '../orders';
import {
  isSubstituteAvailable,
  missingItemsRecord,
  missingLinesOf,
  paymentDifferenceRecord,
  type Plan,
  planInTwoShipments,
  planWithoutMissing,
  planWithSubstitutes,
  rememberShownPlan,
  removeSubstitute,
  replacementHeadRecord,
  resolveShortage,
  setSubstitute,
  shippingMethods,
  shortageChoicesOf,
  substituteCard,
  substituteCostsRecord,
  substitutesRecord,
  substituteTotalsRecord,
  twoShipmentsRecord,
  wasPlanShown,
  withoutMissingRecord,
} from '../shortages';
import { orderOf } from './order';

/** Sets the quantity of a substitute. It can't exceed the stock, because substitutes are sent at once. */
function selectReplacement(call: Call): SelectReplacementResult {
  const { query, customer, state } = call;
  const order = orderOf(call);
  const found = productById(query['productId']);
  if (!order.hasMissingGoods) return { message: 'ERROR_ORDER_CLOSED' };
  if (!found || found.discontinued) return { message: 'ERROR_PRODUCT_OFF_SHELF' };
  const currentStock = state.stock.of(found);
  const qty = Math.floor(Number(query['qty']));
  if (!(qty > 0)) return { message: 'ERROR_DATA_PARAM' };
  const isChosen = shortageChoicesOf(order).substitutes.some(({ productId }) => productId === found.id);
  if (!isChosen && query['isAdd'] !== 'true') return { message: 'ERROR_DATA_PARAM' };
  if (qty > currentStock) return { message: 'ERROR_PRODUCT_QTY_NOT_ENOUGH', currentStock };
  setSubstitute(order, found, qty, state);
  return { ...substituteTotalsRecord(order, call), batchDiscount: customer?.batchDiscount };
}

/**
 * Returns a page of possible substitutes. Sold-out products are removed after paging, so a page can have fewer rows.
 */
function substituteList(found: Product[], call: Call) {
  const { state, query } = call;
  const order = orderOf(call);
  const isSmall = query['batchType'] === '2';
  const missing = new Set(missingLinesOf(order).map(({ productId }) => productId));
  const isSuitable = (each: Product) =>
    !missing.has(each.id) &&
    !each.discontinued &&
    !each.embargo &&
    (!query['batchType'] || (each.package.kind === 'small') === isSmall);
  const page = pageOf(found.filter(isSuitable), query['currentPage'], (each) => each);
  const inStock = page.datas.filter((each) => state.stock.of(each) > 0);
  return { ...page, datas: inStock.map((each) => substituteCard(each, order, call)) };
}

const byIds = (ids: Iterable<number>) => [...ids].flatMap((id) => productById(id) ?? []);
const hasCart = ({ state, owner }: Call) => state.cart(owner).length > 0;

/** Returns the plan with the chosen substitutes, or undefined if one of them or the shipping method is unavailable. */
function planIfPossible(order: Order, call: Call, deliveryId?: number): Plan | undefined {
  const { substitutes } = shortageChoicesOf(order);
  const isReady =
    order.hasMissingGoods && substitutes.length && substitutes.every((line) => isSubstituteAvailable(line, call.state));
  const plan = isReady ? planWithSubstitutes(order, call, deliveryId) : undefined;
  return plan?.shipments[0].option && plan;
}

/** Cancels the missing goods and moves them to the customer's first wish list. */
function cancelMissing(call: Call): ReplacementResult {
  const order = orderOf(call);
  if (!order.hasMissingGoods) return { status: false, message: 'ERROR_ORDER_NOT_EXISTS' };
  const plan = planWithoutMissing(order, call, Number(call.query['deliveryId']) || undefined);
  const [{ option, options, lines }] = plan.shipments;
  if (!option) {
    const free = options.find(({ isFree }) => isFree)?.method.id;
    const message = 'ERROR_ORDER_SHIPIING_METHOD_NOT_EXIST';
    return { status: false, message, newDeliveryId: free, invoiceCategory: lines.length };
  }
  if (!wasPlanShown(order, plan)) return { status: false, message: 'NEED_RECALCULATE_SHIPPING' };
  const [firstList] = call.state.savedItems.of(call.owner).wishLists;
  const missing = missingLinesOf(order).map(({ productId }) => productId);
  firstList.productIds = moveToFront(missing, firstList.productIds);
  resolveShortage(order, plan, 'isCancelled', call.state);
  return { status: true };
}

/** The app sends -1 if the customer has not chosen a shipping method. */
const chosenMethod = (id: string | undefined) => (Number(id) > 0 ? Number(id) : undefined);
const twoShipmentsPlan = (order: Order, call: Call) =>
  planInTwoShipments(
    order,
    call,
    chosenMethod(call.query['readyDeliveryId']),
    chosenMethod(call.query['unReadyDeliveryId']),
  );

/** Sends the ready goods now and the missing ones later. */
function sendMissingLater(call: Call): ReplacementResult {
  const order = orderOf(call);
  if (!order.hasMissingGoods) return { status: false, message: 'ERROR_ORDER_NOT_EXISTS' };
  const plan = twoShipmentsPlan(order, call);
  if (!plan.shipments.every(({ option }) => option)) return { status: false, message: 'NEED_RECALCULATE_SHIPPING' };
  if (!wasPlanShown(order, plan)) return { status: false, message: 'NEED_RECALCULATE_SHIPPING' };
  resolveShortage(order, plan, 'isBackOrder', call.state);
  return { status: true };
}

export const replacementRoutes: Routes = {
  'GET replacement/shortOfStock': (call) => missingItemsRecord(orderOf(call), call),
  'GET replacement/similarItems': (call) => {
    const missingProduct = productById(call.query['productId']);
    return {
      appPage: substituteList(missingProduct ? similarTo(missingProduct, call).slice(0, 60) : [], call),
      replacePageHeadDto: replacementHeadRecord(orderOf(call), call),
      showShoppingCart: hasCart(call),
    };
  },
  'GET replacement/showStockProduct': (call) => substituteList(findProducts({}, call), call),
  'GET replacement/shoppingCartStockProduct': (call) =>
    substituteList(byIds(call.state.cart(call.owner).map(({ productId }) => productId)), call),
  'GET replacement/wishListStockProduct': (call) =>
    substituteList(byIds(call.state.savedItems.of(call.owner).wishLists.flatMap(({ productIds }) => productIds)), call),
  'GET replacement/getUpdateReplaceListInfo': (call): ReplacementListInfo => {
    const order = orderOf(call);
    const productId = Number(call.query['productId']);
    return {
      ...replacementHeadRecord(order, call),
      showShoppingCart: hasCart(call),
      replaceCartQty: shortageChoicesOf(order).substitutes.find((line) => line.productId === productId)?.qty,
    };
  },

  'POST replacement/selectReplacement': selectReplacement,
  'POST replacement/deleteReplacement': (call) => removeSubstitute(orderOf(call), Number(call.query['productId'])),
  'GET replacement/showReplacement': (call) => substitutesRecord(orderOf(call), call),
  'GET replacement/freeShippingMethodInReplacement': (call) => {
    const [{ options }] = planWithSubstitutes(orderOf(call), call).shipments;
    return options.find(({ isFree }) => isFree)?.method.id ?? 0;
  },
  'GET replacement/shippingMethodInReplacement': (call) => shippingMethods(orderOf(call), call),
  'GET replacement/reSelectShippingMethod': (call) => {
    const order = orderOf(call);
    shortageChoicesOf(order).deliveryId = chosenMethod(call.query['deliveryId']);
    const plan = planWithSubstitutes(order, call);
    return { cartInfo: substituteCostsRecord(order, plan, call), ...paymentDifferenceRecord(order, plan) };
  },
  // state 0 means that the order can be placed
  'POST replacement/checkReplacement': (call) => ({ state: planIfPossible(orderOf(call), call) ? 0 : 1 }),
  'POST replacement/confirmReplacement': (call) => {
    const order = orderOf(call);
    const plan = planIfPossible(order, call, chosenMethod(call.query['deliveryId']));
    if (!plan) return { message: 'ERROR_REPLACEMENT' };
    resolveShortage(order, plan, 'isCancelled', call.state);
    return { message: 'orderDetail' };
  },

  'GET replacement/showPartOrder': (call) => {
    const order = orderOf(call);
    const plan = twoShipmentsPlan(order, call);
    rememberShownPlan(order, plan);
    return twoShipmentsRecord(order, plan, call);
  },
  'POST replacement/partOrder': sendMissingLater,
  'GET replacement/showRefuseReplacement': (call) => {
    const order = orderOf(call);
    const plan = planWithoutMissing(order, call, chosenMethod(call.query['deliveryId']));
    rememberShownPlan(order, plan);
    return withoutMissingRecord(order, plan, call);
  },
  'POST replacement/refuseReplacement': cancelMissing,
};
