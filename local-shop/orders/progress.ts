import { OrderStatus } from '../../src/app/core/records/order-status';
import { dueOf, type Order, type OrderLine, pay, setStatus, statusOf } from './order';

const NEXT: Partial<Record<OrderStatus, OrderStatus>> = {
  [OrderStatus.Preparing]: OrderStatus.Prepared,
  [OrderStatus.Prepared]: OrderStatus.Packing,
  [OrderStatus.Packing]: OrderStatus.Sent,
  [OrderStatus.Sent]: OrderStatus.Finished,
};

/**
 * Takes an order one step further, and answers where it stands: paid, half ready, ready, packed, sent, received. What was
 * added while it was prepared is paid first.
 */
export function advanceOrder(order: Order | undefined): string | undefined {
  if (!order) return undefined;
  const status = statusOf(order);
  const next = NEXT[status];
  if (status === OrderStatus.Pending || (status === OrderStatus.Preparing && dueOf(order))) payAll(order);
  else if (status === OrderStatus.Preparing && !readyRateOf(order)) order.lines.forEach(getHalfReady);
  else if (next) setStatus(order, next);
  return OrderStatus[statusOf(order)];
}

function payAll(order: Order): void {
  order.payments = order.payments.map((payment) => ({ ...payment, isPending: false }));
  pay(order, { by: 'BankTransfer', usd: dueOf(order) });
}

function getHalfReady(line: OrderLine, i: number): void {
  line.ready = i % 2 ? 0 : line.qty;
}

/** Packages of a line that are ready to go. */
export function readyOf({ qty, ready = 0 }: OrderLine, order: Order): number {
  const status = statusOf(order);
  if (status === OrderStatus.Pending || status === OrderStatus.Cancelled) return 0;
  return status === OrderStatus.Preparing ? ready : qty;
}

/** From 0 to 1. */
export function readyRateOf(order: Order): number {
  if (order.isGiftCard) return Number(!dueOf(order));
  const lines = order.lines.filter(({ isCancelled }) => !isCancelled);
  const ready = lines.reduce((sum, line) => sum + readyOf(line, order), 0);
  return ready / (lines.reduce((sum, { qty }) => sum + qty, 0) || 1);
}

/** The money for it is owed. */
export function cancelLine(order: Order, line: OrderLine): void {
  line.isCancelled = true;
  order.costs.goods = Math.max(0, Math.round(100 * (order.costs.goods - line.qty * line.price)) / 100);
}
