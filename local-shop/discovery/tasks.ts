import type { PointTaskStatus } from '../../src/app/core/records/discovery';
import type { Account } from '../accounts';

interface Task {
  code: number;
  /** Field of the response that tells whether the task is done. */
  statusField: keyof PointTaskStatus;
  points: number;
  /** Text in the customer's list of point changes. */
  description: string;
  /** Whether the customer must first choose the task in the list of tasks. */
  mustBegin?: boolean;
}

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

/** Pays the points for a task. Returns their number, or undefined if the task can't be paid or was paid before. */
export function finishTask({ tasks, points }: Account, code: number, orderId?: string): number | undefined {
  const task = POINT_TASKS.find((known) => known.code === code);
  const progress = tasks.get(code);
  if (!task || progress === 'done' || (task.mustBegin && !progress)) return undefined;
  tasks.set(code, 'done');
  points.book(task.points, task.description, orderId);
  return task.points;
}

/** Finishes the task "place an order". The app doesn't report orders as it does other tasks. */
export function rewardOrder(customer: Account, orderId: string): void {
  finishTask(customer, ORDER_TASK.code, orderId);
}

/** Takes back the points for an order that was cancelled before it was paid. The balance doesn't become negative. */
export function revokeOrderReward({ tasks, points }: Account, orderId: string): void {
  if (!points.log.some(({ description, argument }) => description === ORDER_TASK.description && argument === orderId))
    return;
  points.book(-Math.min(ORDER_TASK.points, points.balance), 'Order {0} cancelled', orderId);
  tasks.delete(ORDER_TASK.code);
}
