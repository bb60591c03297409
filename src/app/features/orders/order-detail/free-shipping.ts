import { OrderDetail } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';

/** Shipping methods that are named even if shipping is free. */
const ALWAYS_NAMED_METHODS = [432, 457, 458];
/** Shipping methods that can only be tracked near the end of the transport. */
const DELAYED_TRACKING_METHODS = [432, 458];

/**
 * Returns the name of the shipping method. If shipping is free, returns "Free Shipping", followed by the name unless the shop
 * may still choose another method.
 */
export function shippingMethodText({ status, priceSummary }: OrderDetail, methodId: number, name: string): string {
  const { freeShipping, weightLimite = 0 } = priceSummary;
  if (!freeShipping) return name;
  const isNameFinal =
    weightLimite > 0 ||
    [OrderStatus.Sent, OrderStatus.Finished].includes(status) ||
    ALWAYS_NAMED_METHODS.includes(methodId);
  return 'Free Shipping'.zvtranslate() + (isNameFinal ? ` (${name})` : '');
}

/** Whether the order is on its way with a method that can only be tracked near the end. */
export const hasDelayedTracking = ({ status }: OrderDetail, methodId: number): boolean =>
  status === OrderStatus.Sent && DELAYED_TRACKING_METHODS.includes(methodId);

export const DELAYED_TRACKING_NOTE =
  'For the shipping method <span style=color:red>{0}</span>, tracking updates will only become available once the parcel reaches your local delivery partner, typically near the end of transit. We appreciate your patience during this process.';
