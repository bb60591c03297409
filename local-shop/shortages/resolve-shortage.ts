import { productById } from '../catalogue';
import { continueIfPaid, type Order, type OrderLine, readyOf } from '../orders';
import type { ShopState } from '../state';
import type { Plan } from './plans';
import { cents } from './shipment';

/**
 * Applies the customer's solution to the order and continues with it, unless there is an amount to pay.
 * @param missingFlag whether the missing goods are cancelled or sent later
 */
export function resolveShortage(
  order: Order,
  plan: Plan,
  missingFlag: 'isCancelled' | 'isBackOrder',
  state: ShopState,
): void {
  const substitutes = plan.shipments[0].lines.filter(({ id }) => !order.lines.some((line) => line.id === id));
  order.lines = [
    ...order.lines.flatMap((line) => splitLine(line, readyOf(line, order), missingFlag, state)),
    ...substitutes,
  ];
  for (const { productId, qty } of substitutes) {
    const found = productById(productId)!;
    state.stock.set(found, state.stock.of(found) - qty);
  }
  updateCosts(order, plan);
  Object.assign(order, {
    hasMissingGoods: false,
    waitsForMissing: false,
    shortageChoices: undefined,
    isShortageResolved: true,
  });
  continueIfPaid(order);
}

/** Splits a partly ready line into a ready and a missing one. */
function splitLine(line: OrderLine, ready: number, missingFlag: 'isCancelled' | 'isBackOrder', state: ShopState) {
  if (line.isCancelled || ready === line.qty) return [line];
  if (!ready) return [{ ...line, [missingFlag]: true }];
  const share = cents((line.packingFee * ready) / line.qty);
  const kept = { ...line, qty: ready, packingFee: share };
  const rest = {
    ...line,
    id: state.newId(),
    qty: line.qty - ready,
    packingFee: cents(line.packingFee - share),
    ready: 0,
  };
  return [kept, { ...rest, [missingFlag]: true }];
}

/** Replaces the costs and shipping of the order by those of the plan. */
function updateCosts(order: Order, { shipments, shippingRefund }: Plan): void {
  const sum = (amountOf: (shipment: Plan['shipments'][number]) => number) =>
    cents(shipments.reduce((usd, shipment) => usd + amountOf(shipment), 0));
  order.costs = {
    goods: sum(({ bill }) => bill.goods),
    packing: sum(({ bill }) => bill.packing),
    shipping: cents(sum(({ option }) => option?.fee ?? 0) - shippingRefund),
    vat: sum(({ taxes }) => taxes.vat),
    gst: sum(({ taxes }) => taxes.gst),
    duty: sum(({ taxes }) => taxes.duty),
    otherTaxes: 0,
  };
  if (order.coupon) order.coupon.usd = sum(({ coupon }) => coupon);
  const [{ option, bill }] = shipments;
  if (!option) return;
  const { method, isFree, rebate, vipRebate, overWeightFee, undiscountedFee } = option;
  order.shipping = {
    deliveryId: method.id,
    name: method.name,
    workingDays: method.days,
    freeDuty: !!method.freeDuty,
    weight: bill.weight,
    isFree,
    rebate,
    vipRebate,
    overWeightFee,
    undiscountedFee,
  };
}
