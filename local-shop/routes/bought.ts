import type { CanceledProductEntry, PurchaseHistoryEntry } from '../../src/app/core/records/account-lists';
import { OrderStatus } from '../../src/app/core/records/order-status';
import { ResponseState } from '../../src/app/core/response-state';
import type { Call, Routes } from '../call';
import { categoryFilters, filterProducts, pageOf, type Product, productById, productCard } from '../catalogue';
import { formatDay } from '../dates';
import { type Order, type OrderLine, placedAt, statusOf } from '../orders';

/** Products that the customer has bought, and products whose order was cancelled. */

const isLineCancelled = (order: Order, { isCancelled }: OrderLine) =>
  isCancelled || statusOf(order) === OrderStatus.Cancelled;

const linesOf = ({ state, customer }: Call) =>
  state.orders.of(customer?.id).flatMap((order) => order.lines.map((line) => ({ order, line })));

function cancelledProducts(call: Call): Product[] {
  const found = linesOf(call).filter(({ order, line }) => isLineCancelled(order, line) && !line.isHiddenFromCancelled);
  return [...new Set(found.map(({ line }) => productById(line.productId)!))];
}

/** Ids of cancelled products are this number plus the product id. */
const FIRST_CANCELLATION_ID = 700_000;

function purchases(call: Call): PurchaseHistoryEntry[] {
  const { query, state, lang } = call;
  const day = (order: Order) => formatDay(placedAt(order));
  const { beginDate = '', endDate = '9' } = query;
  const bought = linesOf(call).filter(
    ({ order, line }) => !isLineCancelled(order, line) && day(order) >= beginDate && day(order) <= endDate,
  );
  const goods = [...new Set(bought.map(({ line }) => productById(line.productId)!))];
  const hasStock = (found: Product) => state.stock.of(found) > 0;
  const stocked = [
    () => true,
    hasStock,
    (found: Product) => !hasStock(found),
    (found: Product) => hasStock(found) && state.stock.of(found) < 10,
  ][Number(query['stockType']) || 0];
  const entries = filterProducts(goods, query['categoryId'], query['pNameOrCode'])
    .filter(stocked)
    .map((found) => {
      const times = bought.filter(({ line }) => line.productId === found.id);
      return {
        appProduct: productCard(found, call),
        purchaseHistory: {
          purchaseQty: times.length,
          batch: times.reduce((sum, { line }) => sum + line.qty, 0),
          lastPurchaseDate: Number(placedAt(times[0].order)),
        },
        isFreeProduct: found.freeSample,
        catFilters: categoryFilters(goods, lang),
      };
    });
  // the entries are already sorted by date, newest first
  if (query['sortType'] === '1') return entries;
  return entries.sort((one, other) => other.purchaseHistory.batch - one.purchaseHistory.batch);
}

export const boughtRoutes: Routes = {
  'GET myAccount/purchaseHistory/:customer/:page': (call) =>
    pageOf(purchases(call), call.params['page'], (entry) => entry),

  'GET myAccount/canceledProducts/:customer/:page': (call) =>
    pageOf(
      filterProducts(cancelledProducts(call), undefined, call.query['pNameOrCode']),
      call.params['page'],
      (found): CanceledProductEntry => ({
        appProduct: productCard(found, call),
        canceledProduct: {
          id: FIRST_CANCELLATION_ID + found.id,
          isRegisterRemind: call.state.savedItems.of(call.owner).stockNotices.has(found.id),
        },
        isFreeProduct: found.freeSample,
      }),
    ),

  'GET myAccount/sendNotice': (call) => {
    const wanted = cancelledProducts(call).find(
      ({ id }) => id === Number(call.query['canceledProductId']) - FIRST_CANCELLATION_ID,
    );
    if (!wanted) return { state: ResponseState.SystemError };
    call.state.savedItems.of(call.owner).stockNotices.add(wanted.id);
    return { state: ResponseState.Success };
  },

  'GET myAccount/removeCanceledList': (call) => {
    const lines = linesOf(call).filter(({ line }) => line.productId === Number(call.query['canceledProductId']));
    for (const { line } of lines) line.isHiddenFromCancelled = true;
    return { state: lines.length ? ResponseState.Success : ResponseState.SystemError };
  },
};
