import type { OrderReview, PaymentReview } from '../../src/app/core/records/order';
import { OrderStatus } from '../../src/app/core/records/order-status';
import type { Currency } from '../../src/app/core/records/session';
import type { Account, Address } from '../accounts';
import type { CartLine, Packing } from '../cart/lines';

/** An order as the server stores it. Amounts are in US dollars. */
export interface Order {
  /** The order number that customers see. */
  id: string;
  customerId: number;
  /** The customer's currency with its exchange rate on the day of the order. */
  currency: Currency;
  lines: OrderLine[];
  /** Copies of the addresses at the time of the order. */
  address: Address;
  billAddress: Address;
  shipping: OrderShipping;
  customs: OrderCustoms;
  costs: OrderCosts;
  coupon?: { code: string; usd: number };
  payments: OrderPayment[];
  /** All statuses so far. The first entry is the order itself, the last one the current status. */
  history: { status: OrderStatus; at: Date }[];
  comment?: string;
  /** Whether some goods are out of stock and the customer has to choose a solution. */
  hasMissingGoods?: boolean;
  shortageChoices?: ShortageChoices;
  /** Whether the customer has chosen a solution for missing goods. The order is then ready as soon as it is paid. */
  isShortageResolved?: boolean;
  /** Whether the customer chose to wait for the missing goods. */
  waitsForMissing?: boolean;
  /** Ids of the lines in each parcel. If absent, there is only one parcel. */
  parcels?: number[][];
  paymentReview?: PaymentReview;
  /** What to do with overpaid money: pay it back or keep it as cash balance. */
  refund?: 'wanted' | 'kept';
  review?: OrderReview;
  /** Value in US dollars of the coupon given for late goods. */
  lateCouponUsd?: number;
  cancelReason?: string;
  /** Whether the order is a gift card. Coupons can't pay for gift cards. */
  isGiftCard?: boolean;
}

/** The customer's choices so far for an order with missing goods. */
export interface ShortageChoices {
  /** Products that replace the missing goods. */
  substitutes: CartLine[];
  /** Shipping method for all goods together. */
  deliveryId?: number;
  /** Key of the last plan whose costs were shown to the customer. */
  shownPlan?: string;
}

export interface OrderLine {
  id: number;
  productId: number;
  /** Number of packages. */
  qty: number;
  /** Price of one package after discounts. */
  price: number;
  fullPrice: number;
  /** Repacking fee for the whole line. */
  packingFee: number;
  packing?: Packing;
  isGift?: boolean;
  ready?: number;
  isCancelled?: boolean;
  /** Whether the line is sent later than the rest. */
  isBackOrder?: boolean;
  /** Working days until a pre-ordered product was ready. */
  readyDays?: number;
  /** Whether the customer has removed the line from the list of cancelled products. */
  isHiddenFromCancelled?: boolean;
}

export interface OrderShipping {
  deliveryId: number;
  name: string;
  workingDays: string;
  /** Whether the shop pays import duties. */
  freeDuty: boolean;
  /** Weight in grams. */
  weight: number;
  isFree?: boolean;
  /** General shipping discount in percent. */
  rebate?: number;
  /** Extra shipping discount for VIP customers, in percent. */
  vipRebate?: number;
  /** Part of the shipping fee for weight above the limit of free shipping. */
  overWeightFee?: number;
  /** Part of the shipping fee for products without shipping discount. */
  undiscountedFee?: number;
}

export interface OrderCustoms {
  goodsValue: number;
  freightValue: number;
  /** Whether the tax on the goods includes the shipping fee. */
  isFreightTaxed?: boolean;
  companyName?: string;
  /** The customer's tax numbers. */
  mainCode?: string;
  secondCode?: string;
  entityName?: string;
}

export interface OrderCosts {
  goods: number;
  packing: number;
  shipping: number;
  vat: number;
  gst: number;
  duty: number;
  otherTaxes: number;
}

export interface OrderPayment {
  /** "GiftCard", "Cash", "Refund", or the name of a payment method. */
  by: string;
  /** Amount in US dollars. Negative for money paid back. */
  usd: number;
  at: Date;
  giftCardCode?: string;
  /** Whether the money has not arrived yet: a bank transfer or a check. */
  isPending?: boolean;
}

const cents = (usd: number) => Math.round(usd * 100);
/** Adds amounts in whole cents to avoid rounding errors. */
const sum = (amounts: number[]) => amounts.reduce((all, usd) => all + cents(usd), 0) / 100;

/** Returns the total costs minus the coupon. Gift cards and cash balance count as payments. */
export const totalOf = ({ costs, coupon }: Order): number => sum([...Object.values(costs), -(coupon?.usd ?? 0)]);

/** Returns the amount received. */
export const paidOf = ({ payments }: Order): number =>
  sum(payments.filter(({ isPending }) => !isPending).map(({ usd }) => usd));

/** Returns the amount of payments that have not arrived yet. */
export const pendingOf = ({ payments }: Order): number =>
  sum(payments.filter(({ isPending }) => isPending).map(({ usd }) => usd));

/** Returns the amount paid too much, for example because a line was cancelled. */
export const overpaidOf = (order: Order): number => Math.max(0, sum([paidOf(order), -totalOf(order)]));

/** Returns the amount still to be received. 0 for a cancelled order. */
export const dueOf = (order: Order): number =>
  statusOf(order) === OrderStatus.Cancelled ? 0 : Math.max(0, sum([totalOf(order), -paidOf(order)]));

export const placedAt = ({ history }: Order): Date => history[0].at;
export const statusOf = ({ history }: Order): OrderStatus => history.at(-1)!.status;

type StatusHandlers = Partial<Record<OrderStatus, () => void>>;

/** Handlers are stored separately, because orders are plain data. */
const statusHandlers = new WeakMap<Order, StatusHandlers>();

/** Sets the functions to call when the order reaches a status. Replaces earlier ones. */
export const onStatusReached = (order: Order, handlers: StatusHandlers): void =>
  void statusHandlers.set(order, handlers);

/** Sets the order's status and calls the handler for it. */
export function setStatus(order: Order, status: OrderStatus, at = new Date()): void {
  order.history.push({ status, at });
  // from here on, no goods are missing
  if (status > OrderStatus.Preparing)
    Object.assign(order, { hasMissingGoods: false, waitsForMissing: false, shortageChoices: undefined });
  statusHandlers.get(order)?.[status]?.();
}

/** Records a payment and continues with the order if it is fully paid. */
export function pay(order: Order, payment: Omit<OrderPayment, 'at'>): void {
  order.payments.push({ ...payment, at: new Date() });
  continueIfPaid(order);
}

/**
 * Starts preparing a fully paid order, or marks it as ready if the customer has chosen a solution for missing goods.
 */
export function continueIfPaid(order: Order): void {
  if (dueOf(order)) return;
  if (statusOf(order) === OrderStatus.Pending) setStatus(order, OrderStatus.Preparing);
  else if (statusOf(order) === OrderStatus.Preparing && order.isShortageResolved)
    setStatus(order, OrderStatus.Prepared);
}

/** Pays with the customer's cash balance, as far as it suffices. */
export function payWithCash(order: Order, { cash }: Account): void {
  const usd = Math.min(dueOf(order), cash.balance);
  if (usd && cash.book(-usd, 'Used for order {0}', order.id)) pay(order, { by: 'Cash', usd });
}

/** Records that the overpaid amount was paid back. */
export function refund(order: Order): void {
  const usd = overpaidOf(order);
  if (usd) pay(order, { by: 'Refund', usd: -usd });
}

/** Moves the overpaid amount to the customer's cash balance. */
export function refundToCash(order: Order, { cash }: Account): void {
  const usd = overpaidOf(order);
  if (usd && cash.book(usd, 'Refund for order {0}', order.id)) refund(order);
}
