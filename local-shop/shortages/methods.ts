import type { ReplacementShippingData } from '../../src/app/core/records/replacement';
import type { Call } from '../call';
import type { Order, OrderLine } from '../orders';
import { localizeAddress } from '../regions/countries';
import { translate } from '../translations';
import { cents, missingLinesOf, readyLinesOf, shipmentOf } from './shipment';
import { substitutesOf } from './substitutes';

/** Lines of the parcel to choose a shipping method for, by its number in the request. */
const PARCEL_LINES: Record<string, (order: Order, call: Call) => OrderLine[]> = {
  0: (order, call) => [...readyLinesOf(order), ...substitutesOf(order, call)],
  1: readyLinesOf,
  2: missingLinesOf,
};

export function shippingMethods(order: Order, call: Call): ReplacementShippingData {
  const { query } = call;
  const wanted = Number(query['deliveryId']);
  const parcel = PARCEL_LINES[query['stop'] ?? 0] ?? PARCEL_LINES[0];
  const { options, bill } = shipmentOf(order, parcel(order, call), wanted, call);
  const poBox = options.filter(({ isPoBox }) => isPoBox);
  return {
    shippingAddress: localizeAddress(order.address, call.lang),
    dataList: options.map((option) => ({
      shipping: {
        id: option.method.id,
        name: translate(option.method.name, call.lang),
        receiveDays: option.method.days,
        freeDuty: option.method.freeDuty,
      },
      totalFreight: option.fee,
      totalFreightWithoutRebate: cents(option.feeBeforeDiscount + option.remoteFee),
      oldShippingOption: option.isFree ? { totalFreightWithoutRebate: option.feeBeforeDiscount } : null,
      isFreeShipping: option.isFree,
      rebate: option.rebate / 100,
      vipBate: option.vipRebate / 100,
      isRemoteArea: option.remoteFee > 0,
      remoteFreight: option.remoteFee,
      finalWeight: bill.weight,
    })),
    checkedId: options.some(({ method, isPoBox }) => method.id === wanted && !isPoBox) ? wanted : null,
    isPoBoxAddress: poBox.length > 0,
    poString: poBox.map(({ method }) => translate(method.name, call.lang)).join(', '),
  };
}
