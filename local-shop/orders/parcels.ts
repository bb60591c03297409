import type { OrderItemGroup, OrderTrackPackage } from '../../src/app/core/records/order';
import { OrderStatus } from '../../src/app/core/records/order-status';
import { pictureUrl, productById } from '../catalogue';
import { formatDay, formatTime } from '../dates';
import { countryName } from '../regions/countries';
import { translate } from '../translations';
import { type Order, type OrderLine, statusOf } from './order';

const HOUR_MS = 3_600_000;

/** Tracking events by hours since the parcel was sent. */
const TRACKING_EVENTS: [hours: number, where: (order: Order, lang: string) => string, what: string][] = [
  [2, () => 'Warehouse', 'Picked up'],
  [9, () => 'Warehouse', 'Departed from the sorting center'],
  [31, () => 'Rotterdam', 'Arrived at hub'],
  [58, ({ address }, lang) => countryName(address.countryId, lang), 'Released by customs'],
  [96, ({ address }) => address.city ?? '', 'Out for delivery'],
];

const linesOf = ({ lines, parcels }: Order): OrderLine[][] => {
  const remaining = lines.filter(({ isCancelled }) => !isCancelled);
  return parcels?.map((ids) => remaining.filter(({ id }) => ids.includes(id))) ?? [remaining];
};

const sentAt = ({ history }: Order) => history.find(({ status }) => status === OrderStatus.Sent)?.at;

export const linesInParcel = (order: Order, parcel: string | undefined): OrderLine[] =>
  parcel ? (linesOf(order)[Number(parcel) - 1] ?? []) : order.lines;

/** Returns the parcels of an order with their tracking events. Empty until the order is sent. */
export function parcelsOf(order: Order, lang: string): OrderTrackPackage[] {
  const sent = sentAt(order);
  if (!sent) return [];
  return linesOf(order).map((lines, i) => {
    const number = `${order.id}${i + 1}`.replace(/(\d{4})(?=\d)/g, '$1 ');
    return {
      packageNumber: i + 1,
      deliveryId: order.shipping.deliveryId,
      shippingMethod: translate(order.shipping.name, lang),
      dispatchedDate: formatDay(sent),
      number,
      url: `track.example.com/${order.id}${i + 1}`,
      orderLogisticsInfos: eventsOf(order, sent, lang),
      productIds: lines.map(({ productId }) => productId).join(','),
    };
  });
}

function eventsOf(order: Order, sent: Date, lang: string) {
  const arrived = statusOf(order) === OrderStatus.Finished ? order.history.at(-1)! : undefined;
  const events = TRACKING_EVENTS.map(([hours, where, context]) => ({
    at: Number(sent) + hours * HOUR_MS,
    location: where(order, lang),
    context,
  }));
  if (arrived) events.push({ at: Number(arrived.at), location: order.address.city ?? '', context: 'Delivered' });
  return events
    .filter(({ at }) => at <= Date.now())
    .reverse()
    .map(({ at, location, context }) => ({
      acceptTime: formatTime(at),
      location: translate(location, lang),
      context: translate(context, lang),
    }));
}

/** Returns the product images for each comma-separated list of product ids, or all images in one group. */
export function imageGroupsOf({ lines }: Order, packages: string[]): OrderItemGroup[] {
  const groups = packages.length ? packages.map((ids) => ids.split(',').map(Number)) : [null];
  return groups.map((ids) => ({
    productImages: lines
      .filter(({ productId }) => ids?.includes(productId) ?? true)
      .map(({ productId }) => pictureUrl(productById(productId)!.pictures[0])),
  }));
}
