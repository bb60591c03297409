import type { Call, Routes } from '../call';
import { linesOf } from '../cart';
import { packingFee, packingInfo, packPrice } from '../packing';

const lineIn = (call: Call) => linesOf(call).find(({ id }) => id === Number(call.params['line']));

function save(call: Call) {
  const line = lineIn(call);
  if (!line) return null;
  const { type, num, msg } = call.query;
  line.packing = Number(type) ? { type: Number(type), num: num ? Number(num) : undefined, msg } : undefined;
  return { message: String(packingFee(line) || '') };
}

export const packingRoutes: Routes = {
  'GET cart/feeInfo/:owner/:line': (call) => {
    const line = lineIn(call);
    return line && packingInfo(line, call.lang);
  },
  'GET cart/feeInfo/getPackingFee': ({ query }) => packPrice(Number(query['type']), query['unitEn']),
  'GET cart/addFee/:owner/:line': save,
};
