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
  const { offers, bill } = shipmentOf(order, parcel(order, call), wanted, call);
  const poBox = offers.filter(({ isPoBox }) => isPoBox);
  return {
    shippingAddress: localizeAddress(order.address, call.lang),
    dataList: offers.map((offer) => ({
      shipping: {
        id: offer.method.id,
        name: translate(offer.method.name, call.lang),
        receiveDays: offer.method.days,
        freeDuty: offer.method.freeDuty,
      },
      totalFreight: offer.fee,
      totalFreightWithoutRebate: cents(offer.feeBeforeDiscount + offer.remoteFee),
      oldShippingOption: offer.isFree ? { totalFreightWithoutRebate: offer.feeBeforeDiscount } : null,
      isFreeShipping: offer.isFree,
      rebate: offer.rebate / 100,
      vipBate: offer.vipRebate / 100,
      isRemoteArea: offer.remoteFee > 0,
      remoteFreight: offer.remoteFee,
      finalWeight: bill.weight,
    })),
    checkedId: offers.some(({ method, isPoBox }) => method.id === wanted && !isPoBox) ? wanted : null,
    isPoBoxAddress: poBox.length > 0,
    poString: poBox.map(({ method }) => translate(method.name, call.lang)).join(', '),
  };
}
