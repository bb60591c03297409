import type { Call } from '../call';
import { type Order, paidOf } from '../orders';
import { cents, missingLinesOf, readyLinesOf, type Shipment, shipmentOf, withTaxes } from './shipment';
import { shortageChoicesOf, substitutesOf } from './substitutes';

/** A solution for an order with missing goods, with its costs. */
export interface Plan {
  /** The parcel that is sent now, and the one that follows, if any. */
  shipments: Shipment[];
  /** The extra shipping costs of a second parcel. The shop pays them. */
  shippingRefund: number;
  total: number;
}

const createPlan = (shipments: Shipment[], shippingRefund = 0): Plan => ({
  shipments,
  shippingRefund,
  total: cents(shipments.reduce((all, { total }) => all + total, -shippingRefund)),
});

/** Returns the shipping method that the customer chose for the solution, or that of the order. */
const defaultMethodId = (order: Order) => shortageChoicesOf(order).deliveryId ?? order.shipping.deliveryId;

/** Calculates the costs of sending the ready goods together with the substitutes. */
export function planWithSubstitutes(order: Order, call: Call, deliveryId?: number): Plan {
  const method = deliveryId ?? defaultMethodId(order);
  return createPlan([shipmentOf(order, [...readyLinesOf(order), ...substitutesOf(order, call)], method, call)]);
}

/** Calculates the costs of sending the ready goods and cancelling the rest. */
export const planWithoutMissing = (order: Order, call: Call, deliveryId = defaultMethodId(order)): Plan =>
  createPlan([shipmentOf(order, readyLinesOf(order), deliveryId, call)]);

/**
 * Calculates the costs of sending the ready goods now and the rest later.
 * @param ready id of the first parcel's shipping method
 * @param rest id of the second parcel's shipping method
 */
export function planInTwoShipments(order: Order, call: Call, ready?: number, rest?: number): Plan {
  const orderMethodId = order.shipping.deliveryId;
  const twoShipments = (readyId: number, restId: number) => {
    const first = shipmentOf(order, readyLinesOf(order), readyId, call);
    const left = (order.coupon?.usd ?? 0) - first.coupon;
    return [first, shipmentOf(order, missingLinesOf(order), restId, call, left)];
  };
  const freightOf = (shipments: Shipment[]) => shipments.reduce((usd, { option }) => usd + (option?.fee ?? 0), 0);
  const extra = (shipments: Shipment[]) => Math.max(0, cents(freightOf(shipments) - order.costs.shipping));
  const shipments = twoShipments(ready ?? orderMethodId, rest ?? orderMethodId);
  // the customer pays for a more expensive method of their own choice
  const shippingRefund = Math.min(extra(shipments), extra(twoShipments(orderMethodId, orderMethodId)));
  let left = cents(freightOf(shipments) - shippingRefund);
  const paid = shipments.map((shipment) => {
    const freight = Math.min(left, shipment.option?.fee ?? 0);
    left = cents(left - freight);
    return withTaxes(shipment, order, freight);
  });
  return createPlan(paid, shippingRefund);
}

/** Returns the amount that the customer still has to pay. If it is negative, the shop pays it back. */
export const amountStillDue = (order: Order, { total }: Plan): number => cents(total - paidOf(order));

/** Identifies a plan by its shipping methods and total. */
const planKey = ({ shipments, total }: Plan) => [...shipments.map(({ option }) => option?.method.id), total].join();

/** Stores that the customer has seen the costs of the plan. */
export function rememberShownPlan(order: Order, plan: Plan): void {
  shortageChoicesOf(order).shownPlan = planKey(plan);
}

/** Whether the customer has seen the costs of the plan. Not required if shipping is free. */
export function wasPlanShown(order: Order, plan: Plan): boolean {
  return shortageChoicesOf(order).shownPlan === planKey(plan) || !plan.shipments.some(({ option }) => option?.fee);
}
