import type { ReplacementResult } from '../../src/app/core/records/order';
import type { ReplacementListInfo, SelectReplacementResult } from '../../src/app/core/records/replacement';
import type { Call, Routes } from '../call';
import { find, onTop, pageOf, type Product, product } from '../catalogue';
import { similarTo } from '../catalogue/recommend';
import type { Order } from '../orders';
import {
  cartInfoOf,
  choose,
  difference,
  drop,
  headOf,
  isEnough,
  isSeen,
  missingOf,
  partOrder,
  partPlan,
  type Plan,
  planWithSubstitutes,
  readyPlan,
  refusal,
  remember,
  replacementCart,
  settle,
  settlingOf,
  shippingMethods,
  shortItems,
  substituteCard,
  totalsOf,
} from '../settling';
import { orderOf } from './order';

/** What stands in for something else travels at once: there is only what is on hand. */
function select(call: Call): SelectReplacementResult {
  const { query, customer, state } = call;
  const order = orderOf(call);
  const found = product(query['productId']);
  if (!order.isShort) return { message: 'ERROR_ORDER_CLOSED' };
  if (!found || found.gone) return { message: 'ERROR_PRODUCT_OFF_SHELF' };
  const currentStock = state.stock.of(found);
  const qty = Math.floor(Number(query['qty']));
  if (!(qty > 0)) return { message: 'ERROR_DATA_PARAM' };
  const isChosen = settlingOf(order).substitutes.some(({ productId }) => productId === found.id);
  if (!isChosen && query['isAdd'] !== 'true') return { message: 'ERROR_DATA_PARAM' };
  if (qty > currentStock) return { message: 'ERROR_PRODUCT_QTY_NOT_ENOUGH', currentStock };
  choose(order, found, qty, state);
  return { ...totalsOf(order, call), batchDiscount: customer?.batchDiscount };
}

/**
 * The list shows what can be had at once, of one kind of package when the customer wants only that. What has sold out goes
 * when the pages are counted: some have gaps.
 */
function listOf(found: Product[], call: Call) {
  const { state, query } = call;
  const order = orderOf(call);
  const isSmall = query['batchType'] === '2';
  const missing = new Set(missingOf(order).map(({ productId }) => productId));
  const fits = (each: Product) =>
    !missing.has(each.id) &&
    !each.gone &&
    !each.embargo &&
    (!query['batchType'] || (each.package.kind === 'small') === isSmall);
  const page = pageOf(found.filter(fits), query['currentPage'], (each) => each);
  const inStock = page.datas.filter((each) => state.stock.of(each) > 0);
  return { ...page, datas: inStock.map((each) => substituteCard(each, order, call)) };
}

const byIds = (ids: Iterable<number>) => [...ids].flatMap((id) => product(id) ?? []);
const hasCart = ({ state, owner }: Call) => state.cart(owner).length > 0;

/** Places the order with its substitutes; nothing when something has changed since the customer looked. */
function placeable(order: Order, call: Call, deliveryId?: number): Plan | undefined {
  const { substitutes } = settlingOf(order);
  const isReady = order.isShort && substitutes.length && substitutes.every((line) => isEnough(line, call.state));
  const plan = isReady ? planWithSubstitutes(order, call, deliveryId) : undefined;
  return plan?.shipments[0].offer && plan;
}

function refuse(call: Call): ReplacementResult {
  const order = orderOf(call);
  if (!order.isShort) return { status: false, message: 'ERROR_ORDER_NOT_EXISTS' };
  const plan = readyPlan(order, call, Number(call.query['deliveryId']) || undefined);
  const [{ offer, offers, lines }] = plan.shipments;
  if (!offer) {
    const free = offers.find(({ isFree }) => isFree)?.method.id;
    const message = 'ERROR_ORDER_SHIPIING_METHOD_NOT_EXIST';
    return { status: false, message, newDeliveryId: free, invoiceCategory: lines.length };
  }
  if (!isSeen(order, plan)) return { status: false, message: 'NEED_RECALCULATE_SHIPPING' };
  const [wishes] = call.state.shelves.of(call.owner).lists;
  const missing = missingOf(order).map(({ productId }) => productId);
  wishes.productIds = onTop(missing, wishes.productIds);
  settle(order, plan, 'isCancelled', call.state);
  return { status: true };
}

/** The app sends -1 before the customer has chosen a method. */
const chosen = (id: string | undefined) => (Number(id) > 0 ? Number(id) : undefined);
const planInParts = (order: Order, call: Call) =>
  partPlan(order, call, chosen(call.query['readyDeliveryId']), chosen(call.query['unReadyDeliveryId']));

function shipInParts(call: Call): ReplacementResult {
  const order = orderOf(call);
  if (!order.isShort) return { status: false, message: 'ERROR_ORDER_NOT_EXISTS' };
  const plan = planInParts(order, call);
  if (!plan.shipments.every(({ offer }) => offer)) return { status: false, message: 'NEED_RECALCULATE_SHIPPING' };
  if (!isSeen(order, plan)) return { status: false, message: 'NEED_RECALCULATE_SHIPPING' };
  settle(order, plan, 'isBackOrder', call.state);
  return { status: true };
}

export const replacementRoutes: Routes = {
  'GET replacement/shortOfStock': (call) => shortItems(orderOf(call), call),
  'GET replacement/similarItems': (call) => {
    const lack = product(call.query['productId']);
    return {
      appPage: listOf(lack ? similarTo(lack, call).slice(0, 60) : [], call),
      replacePageHeadDto: headOf(orderOf(call), call),
      showShoppingCart: hasCart(call),
    };
  },
  'GET replacement/showStockProduct': (call) => listOf(find({}, call), call),
  'GET replacement/shoppingCartStockProduct': (call) =>
    listOf(byIds(call.state.cart(call.owner).map(({ productId }) => productId)), call),
  'GET replacement/wishListStockProduct': (call) =>
    listOf(byIds(call.state.shelves.of(call.owner).lists.flatMap(({ productIds }) => productIds)), call),
  'GET replacement/getUpdateReplaceListInfo': (call): ReplacementListInfo => {
    const order = orderOf(call);
    const productId = Number(call.query['productId']);
    return {
      ...headOf(order, call),
      showShoppingCart: hasCart(call),
      replaceCartQty: settlingOf(order).substitutes.find((line) => line.productId === productId)?.qty,
    };
  },

  'POST replacement/selectReplacement': select,
  'POST replacement/deleteReplacement': (call) => drop(orderOf(call), Number(call.query['productId'])),
  'GET replacement/showReplacement': (call) => replacementCart(orderOf(call), call),
  'GET replacement/freeShippingMethodInReplacement': (call) => {
    const [{ offers }] = planWithSubstitutes(orderOf(call), call).shipments;
    return offers.find(({ isFree }) => isFree)?.method.id ?? 0;
  },
  'GET replacement/shippingMethodInReplacement': (call) => shippingMethods(orderOf(call), call),
  'GET replacement/reSelectShippingMethod': (call) => {
    const order = orderOf(call);
    settlingOf(order).deliveryId = chosen(call.query['deliveryId']);
    const plan = planWithSubstitutes(order, call);
    return { cartInfo: cartInfoOf(order, plan, call), ...difference(order, plan) };
  },
  // here 0 means that it can be placed
  'POST replacement/checkReplacement': (call) => ({ state: placeable(orderOf(call), call) ? 0 : 1 }),
  'POST replacement/confirmReplacement': (call) => {
    const order = orderOf(call);
    const plan = placeable(order, call, chosen(call.query['deliveryId']));
    if (!plan) return { message: 'ERROR_REPLACEMENT' };
    settle(order, plan, 'isCancelled', call.state);
    return { message: 'orderDetail' };
  },

  'GET replacement/showPartOrder': (call) => {
    const order = orderOf(call);
    const plan = planInParts(order, call);
    remember(order, plan);
    return partOrder(order, plan, call);
  },
  'POST replacement/partOrder': shipInParts,
  'GET replacement/showRefuseReplacement': (call) => {
    const order = orderOf(call);
    const plan = readyPlan(order, call, chosen(call.query['deliveryId']));
    remember(order, plan);
    return refusal(order, plan, call);
  },
  'POST replacement/refuseReplacement': refuse,
};
