import { OrderDetail } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';

/** Ways that customers know by name, also when the shop chooses the way. */
const ALWAYS_NAMED_METHODS = [432, 457, 458];
/** Their parcels can be followed only near the end of the way. */
const DELAYED_TRACKING_METHODS = [432, 458];

/** How a parcel of the order travels. The shop names the way of a free one when it has gone. */
export function methodText({ status, priceSummary }: OrderDetail, id: number, name: string): string {
  const { freeShipping, weightLimite = 0 } = priceSummary;
  if (!freeShipping) return name;
  const isKnown =
    weightLimite > 0 || [OrderStatus.Sent, OrderStatus.Finished].includes(status) || ALWAYS_NAMED_METHODS.includes(id);
  return 'Free Shipping'.zvtranslate() + (isKnown ? ` (${name})` : '');
}

export const hasDelayedTracking = ({ status }: OrderDetail, method: number): boolean =>
  status === OrderStatus.Sent && DELAYED_TRACKING_METHODS.includes(method);

export const DELAYED_TRACKING_NOTE =
  'For the shipping method <span style=color:red>{0}</span>, tracking updates will only become available once the parcel reaches your local delivery partner, typically near the end of transit. We appreciate your patience during this process.';
