import type { Call } from '../call';
import { type Order, paidOf } from '../orders';
import { cents, missingLinesOf, readyLinesOf, type Shipment, shipmentOf, withTaxes } from './shipment';
import { shortageChoicesOf, substitutesOf } from './substitutes';

/** What an order would come to in one of its ways out. */
export interface Plan {
  /** What goes at once, then what follows. */
  shipments: Shipment[];
  /** What the second parcel costs more than one would is the shop's. */
  shippingRefund: number;
  total: number;
}

const createPlan = (shipments: Shipment[], freightRedemption = 0): Plan => ({
  shipments,
  shippingRefund: freightRedemption,
  total: cents(shipments.reduce((all, { total }) => all + total, -freightRedemption)),
});

/** As the customer chose last, else as the order was to go. */
const defaultMethodId = (order: Order) => shortageChoicesOf(order).deliveryId ?? order.shipping.deliveryId;

/** Other goods go along with what is ready. */
export function planWithSubstitutes(order: Order, call: Call, deliveryId?: number): Plan {
  const method = deliveryId ?? defaultMethodId(order);
  return createPlan([shipmentOf(order, [...readyLinesOf(order), ...substitutesOf(order, call)], method, call)]);
}

/** What is ready goes, and the rest is cancelled. */
export const planWithoutMissing = (order: Order, call: Call, deliveryId = defaultMethodId(order)): Plan =>
  createPlan([shipmentOf(order, readyLinesOf(order), deliveryId, call)]);

/** What is ready goes, and the rest when it has come. Both ways as the customer chose them, else as the order went. */
export function planInTwoShipments(order: Order, call: Call, ready?: number, rest?: number): Plan {
  const usual = order.shipping.deliveryId;
  const inParts = (readyId: number, restId: number) => {
    const first = shipmentOf(order, readyLinesOf(order), readyId, call);
    const left = (order.coupon?.usd ?? 0) - first.coupon;
    return [first, shipmentOf(order, missingLinesOf(order), restId, call, left)];
  };
  const freightOf = (shipments: Shipment[]) => shipments.reduce((usd, { offer }) => usd + (offer?.fee ?? 0), 0);
  const extra = (shipments: Shipment[]) => Math.max(0, cents(freightOf(shipments) - order.costs.shipping));
  const shipments = inParts(ready ?? usual, rest ?? usual);
  // a dearer way is the customer's own choice
  const redemption = Math.min(extra(shipments), extra(inParts(usual, usual)));
  let left = cents(freightOf(shipments) - redemption);
  const paid = shipments.map((shipment) => {
    const freight = Math.min(left, shipment.offer?.fee ?? 0);
    left = cents(left - freight);
    return withTaxes(shipment, order, freight);
  });
  return createPlan(paid, redemption);
}

/** Above 0 the customer pays that much more, below 0 the shop pays back. */
export const amountStillDue = (order: Order, { total }: Plan): number => cents(total - paidOf(order));

const planKey = ({ shipments, total }: Plan) => [...shipments.map(({ offer }) => offer?.method.id), total].join();

export function rememberShownPlan(order: Order, plan: Plan): void {
  shortageChoicesOf(order).shownPlan = planKey(plan);
}

/** Parcels that cost something are sent only when the customer has seen what they cost. */
export function wasPlanShown(order: Order, plan: Plan): boolean {
  return shortageChoicesOf(order).shownPlan === planKey(plan) || !plan.shipments.some(({ offer }) => offer?.fee);
}
