import type { ReplacementListInfo, SelectReplacementResult } from '../../src/app/core/records/replacement';
import type { Call, Routes } from '../call';
import { displayAmount, priceFor, product } from '../catalogue';
import { Refusal } from '../shop';

/** Percent off the substitutes for what an order lacks. */
const OFF = 20;

/** Packages of each product that the customer has chosen for the order. */
function substitutesFor({ state, customer, query }: Call): Map<number, number> {
  if (!customer) throw new Refusal(403);
  const order = `${customer.id} ${query['orderId']}`;
  const chosen = state.substitutes.get(order) ?? new Map<number, number>();
  state.substitutes.set(order, chosen);
  return chosen;
}

function totalsOf(call: Call) {
  const chosen = [...substitutesFor(call)];
  const worth = chosen.reduce((sum, [id, qty]) => sum + qty * priceFor(product(id)!, call, qty), 0);
  return {
    replacementPrice: displayAmount(worth, call.currency),
    replacementRedemptionPrice: displayAmount((worth * OFF) / 100, call.currency),
    cartCount: chosen.length,
  };
}

/** What waits for a shipment can't wait for goods itself: there is only what is on hand. */
function select(call: Call): SelectReplacementResult {
  const { query, customer, state } = call;
  const found = product(query['productId']);
  if (!found || found.gone) return { message: 'ERROR_PRODUCT_OFF_SHELF' };
  const currentStock = state.stock.of(found);
  const qty = Math.floor(Number(query['qty']));
  if (qty > currentStock) return { message: 'ERROR_PRODUCT_QTY_NOT_ENOUGH', currentStock };
  substitutesFor(call).set(found.id, qty);
  return { ...totalsOf(call), batchDiscount: customer?.batchDiscount };
}

export const replacementRoutes: Routes = {
  'POST replacement/selectReplacement': select,
  'GET replacement/getUpdateReplaceListInfo': (call): ReplacementListInfo => ({
    ...totalsOf(call),
    sumShortStockAmount: 0,
    showShoppingCart: call.state.cart(call.owner).length > 0,
    replaceCartQty: substitutesFor(call).get(Number(call.query['productId'])),
  }),
};
