import { OrderDetail } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';

export type FootAction = 'cancel' | 'pay' | 'receive' | 'review' | 'reOrder';

export interface FootButton {
  action: FootAction;
  label: string;
}

const { Pending, Preparing, Sent, Finished, Cancelled } = OrderStatus;

type ButtonRule = [
  action: FootAction,
  label: string,
  statuses: OrderStatus[],
  isOffered: (order: OrderDetail) => boolean | undefined,
];

const BUTTONS: ButtonRule[] = [
  ['cancel', 'Cancel Order', [Pending, Preparing], ({ btnState }) => btnState?.showCancel],
  [
    'pay',
    'Make Payment',
    [Pending, Preparing],
    ({ btnState, priceSummary }) => btnState?.showPayNow && (priceSummary.stillNeedToPay ?? 0) > 0,
  ],
  [
    'receive',
    'Confirm Order Received',
    [Sent],
    ({ btnState, isCouponGiftOrder: isGiftCardOrder }) => btnState?.showConfirmReceived && !isGiftCardOrder,
  ],
  ['review', 'Review', [Sent, Finished], ({ btnState }) => btnState?.showReview],
  ['reOrder', 'Re-Order', [Finished, Cancelled], ({ btnState }) => btnState?.showReOrder],
];

export const footButtons = (order: OrderDetail): FootButton[] =>
  BUTTONS.filter(([, , statuses, isOffered]) => statuses.includes(order.status) && isOffered(order)).map(
    ([action, label]) => ({ action, label }),
  );
