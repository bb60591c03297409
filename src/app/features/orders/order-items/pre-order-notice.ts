import { OrderItem } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';

/** Pre-order items with a longer lead time are compensated. */
const PROMISED_WORKING_DAYS = 15;
const COMPENSATION_USD_PER_ITEM = 3;

/** Whether the shop compensates for the delay of the item. */
export const isLate = ({ presellTimeoutCompensateIsShow: isCompensated, readyDays = 0 }: OrderItem): boolean =>
  !!isCompensated && readyDays > PROMISED_WORKING_DAYS;

export interface PreOrderNotice {
  /** HTML. {0} stands for `lateItemCount`, {1} for `compensationUsd`. */
  text: string;
  lateItemCount: number;
  compensationUsd: number;
  /** Whether the customer already has the coupon. */
  isIssued?: boolean;
}

/**
 * Returns the notice about pre-order items: before shipping that late ones are compensated, after shipping whether any were
 * late. Undefined for cancelled orders, and for finished ones without late items.
 */
export function preOrderNotice(status: OrderStatus, lateItemCount: number): PreOrderNotice | undefined {
  const createNotice = (text: string, isIssued = false) => ({
    text,
    lateItemCount,
    compensationUsd: COMPENSATION_USD_PER_ITEM * lateItemCount,
    isIssued,
  });
  if (status < OrderStatus.Sent) {
    return createNotice(
      '<strong>Pre-order items</strong> with a lead time of more than <strong>15 working days</strong> (excluding delivery time) will be compensated <strong>$3 per item.</strong>',
    );
  }
  if (status === OrderStatus.Sent) {
    return lateItemCount
      ? createNotice(
          'There are {0} items with lead times exceeding 15 working days . After confirming receipt of the order, the system will automatically compensate you with a ${1} coupon.',
        )
      : createNotice('All pre-ordered items have been stocked within 15 days.');
  }
  if (status !== OrderStatus.Finished || !lateItemCount) return undefined;
  return createNotice(
    'There are {0} items with lead times exceeding 15 working days. A ${1} coupon has been issued to you.',
    true,
  );
}
