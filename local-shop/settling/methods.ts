import type { ReplacementShippingData } from '../../src/app/core/records/replacement';
import type { Call } from '../call';
import type { Order, OrderLine } from '../orders';
import { addressIn } from '../regions/countries';
import { say } from '../speech';
import { cents, missingOf, readyPartOf, shipmentOf } from './shipment';
import { substitutesOf } from './substitutes';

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
    shippingAddress: addressIn(order.address, call.lang),
    dataList: offers.map((offer) => ({
      shipping: {
        id: offer.method.id,
        name: say(offer.method.name, call.lang),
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
    poString: poBox.map(({ method }) => say(method.name, call.lang)).join(', '),
  };
}
