import { OrderItem } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';

/** Working days after which the shop pays for a pre-order item, and US dollars for each. */
const PROMISED_WORKING_DAYS = 15;
const COMPENSATION_USD_PER_ITEM = 3;

export const isLate = ({ presellTimeoutCompensateIsShow, readyDays = 0 }: OrderItem): boolean =>
  !!presellTimeoutCompensateIsShow && readyDays > PROMISED_WORKING_DAYS;

export interface PreOrderNotice {
  /** HTML, to be translated with the number of late items and what they are worth. */
  text: string;
  lateItemCount: number;
  compensationUsd: number;
  /** There is a coupon already. */
  isIssued?: boolean;
}

/** What the shop owes for late items, as the order stands. A finished order without any has nothing to say. */
export function preOrderNotice(status: OrderStatus, lateItemCount: number): PreOrderNotice | undefined {
  const notice = (text: string, isIssued = false) => ({
    text,
    lateItemCount,
    compensationUsd: COMPENSATION_USD_PER_ITEM * lateItemCount,
    isIssued,
  });
  if (status < OrderStatus.Sent) {
    return notice(
      '<strong>Pre-order items</strong> with a lead time of more than <strong>15 working days</strong> (excluding delivery time) will be compensated <strong>$3 per item.</strong>',
    );
  }
  if (status === OrderStatus.Sent) {
    return lateItemCount
      ? notice(
          'There are {0} items with lead times exceeding 15 working days . After confirming receipt of the order, the system will automatically compensate you with a ${1} coupon.',
        )
      : notice('All pre-ordered items have been stocked within 15 days.');
  }
  if (status !== OrderStatus.Finished || !lateItemCount) return undefined;
  return notice(
    'There are {0} items with lead times exceeding 15 working days. A ${1} coupon has been issued to you.',
    true,
  );
}
