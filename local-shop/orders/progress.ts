import { OrderStatus } from '../../src/app/core/records/order-status';
import { dueOf, type Order, type OrderLine, pay, setStatus, statusOf } from './order';

const NEXT_STATUS: Partial<Record<OrderStatus, OrderStatus>> = {
  [OrderStatus.Preparing]: OrderStatus.Prepared,
  [OrderStatus.Prepared]: OrderStatus.Packing,
  [OrderStatus.Packing]: OrderStatus.Sent,
  [OrderStatus.Sent]: OrderStatus.Finished,
};

/**
 * Moves an order one step forward and returns its new status. The steps are: paid, half ready, ready, packing, sent,
 * received. Amounts still due are paid first.
 */
export function advanceOrder(order: Order | undefined): string | undefined {
  if (!order) return undefined;
  const status = statusOf(order);
  const next = NEXT_STATUS[status];
  if (status === OrderStatus.Pending || (status === OrderStatus.Preparing && dueOf(order))) payInFull(order);
  else if (status === OrderStatus.Preparing && !readyRateOf(order)) order.lines.forEach(markEverySecondLineReady);
  else if (next) setStatus(order, next);
  return OrderStatus[statusOf(order)];
}

function payInFull(order: Order): void {
  order.payments = order.payments.map((payment) => ({ ...payment, isPending: false }));
  pay(order, { by: 'BankTransfer', usd: dueOf(order) });
}

function markEverySecondLineReady(line: OrderLine, i: number): void {
  line.ready = i % 2 ? 0 : line.qty;
}

/** Returns the number of ready packages of a line. */
export function readyOf({ qty, ready = 0 }: OrderLine, order: Order): number {
  const status = statusOf(order);
  if (status === OrderStatus.Pending || status === OrderStatus.Cancelled) return 0;
  return status === OrderStatus.Preparing ? ready : qty;
}

/** Returns the share of ready packages, from 0 to 1. */
export function readyRateOf(order: Order): number {
  if (order.isGiftCard) return Number(!dueOf(order));
  const lines = order.lines.filter(({ isCancelled }) => !isCancelled);
  const ready = lines.reduce((sum, line) => sum + readyOf(line, order), 0);
  return ready / (lines.reduce((sum, { qty }) => sum + qty, 0) || 1);
}

/** Cancels a line and subtracts its price from the order's costs. */
export function cancelLine(order: Order, line: OrderLine): void {
  line.isCancelled = true;
  order.costs.goods = Math.max(0, Math.round(100 * (order.costs.goods - line.qty * line.price)) / 100);
}
