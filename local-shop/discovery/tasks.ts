import type { PointTaskStatus } from '../../src/app/core/records/discovery';
import type { Account } from '../state';

interface Task {
  code: number;
  statusField: keyof PointTaskStatus;
  points: number;
  /** What the book of points says of it. */
  description: string;
  /** Counts only from when the customer has taken it up in the list of tasks. */
  mustBegin?: boolean;
}

/** What customers do for points. */
const POINT_TASKS: Task[] = [
  { code: 1, statusField: 'isSale', points: 10, description: 'Looked at the sales' },
  { code: 2, statusField: 'isNewProduct', points: 10, description: 'Looked at what is new' },
  { code: 3, statusField: 'isSearchProduct', points: 20, description: 'Searched and looked at the results' },
  { code: 4, statusField: 'isWishlist', points: 30, description: 'Put something into a wish list', mustBegin: true },
  { code: 5, statusField: 'isAddCart', points: 30, description: 'Put something into the cart', mustBegin: true },
  { code: 6, statusField: 'isShare', points: 100, description: 'Shared a project', mustBegin: true },
  { code: 7, statusField: 'isPlaceOrder', points: 200, description: 'Placed an order', mustBegin: true },
];

const ORDER_TASK = POINT_TASKS[6];

export const taskStatus = (customer?: Account): PointTaskStatus =>
  Object.fromEntries(POINT_TASKS.map(({ code, statusField }) => [statusField, customer?.tasks.get(code) === 'done']));

export function beginTask({ tasks }: Account, code: number): void {
  if (!tasks.has(code)) tasks.set(code, 'begun');
}

/** Pays a task once, and answers how much; nothing when there is nothing to pay. */
export function finishTask({ tasks, points }: Account, code: number, orderId?: string): number | undefined {
  const task = POINT_TASKS.find((known) => known.code === code);
  const progress = tasks.get(code);
  if (!task || progress === 'done' || (task.mustBegin && !progress)) return undefined;
  tasks.set(code, 'done');
  points.book(task.points, task.description, orderId);
  return task.points;
}

/** Nobody but the shop knows when an order has been placed. */
export function rewardOrder(customer: Account, orderId: string): void {
  finishTask(customer, ORDER_TASK.code, orderId);
}

/** An order that was cancelled without ever having been paid earns nothing. What has been spent already stays spent. */
export function revokeOrderReward({ tasks, points }: Account, orderId: string): void {
  if (!points.log.some(({ description, argument }) => description === ORDER_TASK.description && argument === orderId))
    return;
  points.book(-Math.min(ORDER_TASK.points, points.balance), 'Order {0} cancelled', orderId);
  tasks.delete(ORDER_TASK.code);
}
