import type { Call, Routes } from '../call';
import { linesOf } from '../cart';
import type { CartLine } from '../cart/lines';
import { packingFee, packingInfo, packPrice } from '../packing';

/** The app sends this `cartType` for substitutes in an order with missing goods. */
const SUBSTITUTES_CART_TYPE = '1';

function findLine(call: Call): CartLine | undefined {
  const { state, customer, params, query } = call;
  const lines =
    query['cartType'] === SUBSTITUTES_CART_TYPE
      ? state.orders.of(customer?.id).flatMap(({ shortageChoices }) => shortageChoices?.substitutes ?? [])
      : linesOf(call);
  return lines.find(({ id }) => id === Number(params['line']));
}

function savePacking(call: Call) {
  const line = findLine(call);
  if (!line) return null;
  const { type, num, msg } = call.query;
  line.packing = Number(type) ? { type: Number(type), num: num ? Number(num) : undefined, msg } : undefined;
  return { message: String(packingFee(line) || '') };
}

export const packingRoutes: Routes = {
  'GET cart/feeInfo/:owner/:line': (call) => {
    const line = findLine(call);
    return line && packingInfo(line, call.lang);
  },
  'GET cart/feeInfo/getPackingFee': ({ query }) => packPrice(Number(query['type']), query['unitEn']),
  'GET cart/addFee/:owner/:line': savePacking,
};
