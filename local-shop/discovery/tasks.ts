import type { PointTaskStatus } from '../../src/app/core/records/discovery';
import type { Account } from '../state';

interface Task {
  code: number;
  flag: keyof PointTaskStatus;
  points: number;
  /** What the book of points says of it. */
  what: string;
  /** Counts only from when the customer has taken it up in the list of tasks. */
  mustBegin?: boolean;
}

/** What customers do for points. */
const TASKS: Task[] = [
  { code: 1, flag: 'isSale', points: 10, what: 'Looked at the sales' },
  { code: 2, flag: 'isNewProduct', points: 10, what: 'Looked at what is new' },
  { code: 3, flag: 'isSearchProduct', points: 20, what: 'Searched and looked at the results' },
  { code: 4, flag: 'isWishlist', points: 30, what: 'Put something into a wish list', mustBegin: true },
  { code: 5, flag: 'isAddCart', points: 30, what: 'Put something into the cart', mustBegin: true },
  { code: 6, flag: 'isShare', points: 100, what: 'Shared a project', mustBegin: true },
  { code: 7, flag: 'isPlaceOrder', points: 200, what: 'Placed an order', mustBegin: true },
];

const ORDER = TASKS[6];

export const taskStatus = (customer?: Account): PointTaskStatus =>
  Object.fromEntries(TASKS.map(({ code, flag }) => [flag, customer?.tasks.get(code) === 'done']));

export function beginTask({ tasks }: Account, code: number): void {
  if (!tasks.has(code)) tasks.set(code, 'begun');
}

/** Pays a task once, and answers how much; nothing when there is nothing to pay. */
export function finishTask({ tasks, points }: Account, code: number, about?: string): number | undefined {
  const task = TASKS.find((known) => known.code === code);
  const progress = tasks.get(code);
  if (!task || progress === 'done' || (task.mustBegin && !progress)) return undefined;
  tasks.set(code, 'done');
  points.book(task.points, task.what, about);
  return task.points;
}

/** Nobody but the shop knows when an order has been placed. */
export function rewardOrder(customer: Account, orderId: string): void {
  finishTask(customer, ORDER.code, orderId);
}

/** An order that was cancelled without ever having been paid earns nothing. What has been spent already stays spent. */
export function revokeOrderReward({ tasks, points }: Account, orderId: string): void {
  if (!points.log.some(({ what, about }) => what === ORDER.what && about === orderId)) return;
  points.book(-Math.min(ORDER.points, points.balance), 'Order {0} cancelled', orderId);
  tasks.delete(ORDER.code);
}
