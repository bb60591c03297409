import type { OrderReview, PaymentReview } from '../../src/app/core/records/order';
import { OrderStatus } from '../../src/app/core/records/order-status';
import type { Currency } from '../../src/app/core/records/session';
import type { Account, Address, CartLine, Packing } from '../state';

/** An order as the shop keeps it: what the customer bought, and under which conditions. Amounts are in US dollars. */
export interface Order {
  /** The number that customers see. */
  id: string;
  customerId: number;
  /** The customer's currency with the rate of that day. */
  currency: Currency;
  lines: OrderLine[];
  /** As they were when the order was placed. */
  address: Address;
  billAddress: Address;
  shipping: OrderShipping;
  customs: OrderCustoms;
  costs: OrderCosts;
  coupon?: { code: string; usd: number };
  payments: OrderPayment[];
  /** Oldest first; the first step is the order itself, the last one tells where it stands. */
  history: { status: OrderStatus; at: Date }[];
  comment?: string;
  /** The shop lacks something, and the customer has to say what becomes of it. */
  hasMissingGoods?: boolean;
  shortageChoices?: ShortageChoices;
  /** The customer has said it: what the order has now goes as soon as it is paid. */
  isShortageResolved?: boolean;
  /** The customer would rather wait for what is short. */
  waitsForMissing?: boolean;
  /** Ids of the lines in each parcel; one parcel when absent. */
  parcels?: number[][];
  paymentReview?: PaymentReview;
  /** What becomes of money that the shop owes. */
  refund?: 'wanted' | 'kept';
  review?: OrderReview;
  /** US dollars of the coupon for goods that came too late. */
  lateCouponUsd?: number;
  cancelReason?: string;
  /** A gift card: no coupon pays for it. */
  isGiftCard?: boolean;
}

/** How far the customer has come with settling an order that is short of something. */
export interface ShortageChoices {
  /** Goods that are to stand in for what is short, and how all of it would travel. */
  substitutes: CartLine[];
  deliveryId?: number;
  /** The way out that the customer was last told the costs of. */
  shownPlan?: string;
}

export interface OrderLine {
  id: number;
  productId: number;
  /** Packages. */
  qty: number;
  /** What one package cost, and what it would have cost without discounts. */
  price: number;
  fullPrice: number;
  /** For repacking the whole line. */
  packingFee: number;
  packing?: Packing;
  isGift?: boolean;
  /** Packages that are ready while the order is being prepared. */
  ready?: number;
  isCancelled?: boolean;
  /** Travels later than the rest. */
  isBackOrder?: boolean;
  /** Working days until a pre-order item was ready. */
  readyDays?: number;
  /** The customer has taken it off the list of what was cancelled. */
  isHiddenFromCancelled?: boolean;
}

export interface OrderShipping {
  deliveryId: number;
  name: string;
  workingDays: string;
  /** The shop pays customs. */
  freeDuty: boolean;
  /** In grams. */
  weight: number;
  isFree?: boolean;
  /** Percent off, for everybody and for VIP customers. */
  rebate?: number;
  vipRebate?: number;
  /** Contained in the fee: for weight above the limit of free shipping, and for goods without discount. */
  overWeightFee?: number;
  undiscountedFee?: number;
}

/** What goes on the invoice for customs. */
export interface OrderCustoms {
  goodsValue: number;
  freightValue: number;
  /** The way counts for the tax on the goods. */
  isFreightTaxed?: boolean;
  companyName?: string;
  /** The numbers that customs ask for. */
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
  /** Below 0 for money that went back. */
  usd: number;
  at: Date;
  /** The code of the gift card that it came from. */
  giftCardCode?: string;
  /** The money is on its way: a bank transfer or a check. */
  isPending?: boolean;
}

const cents = (usd: number) => Math.round(usd * 100);
/** In whole cents, where nothing gets lost. */
const sum = (amounts: number[]) => amounts.reduce((all, usd) => all + cents(usd), 0) / 100;

/** All costs, less the coupon. Gift cards and cash are payments. */
export const totalOf = ({ costs, coupon }: Order): number => sum([...Object.values(costs), -(coupon?.usd ?? 0)]);

/** What has arrived. */
export const paidOf = ({ payments }: Order): number =>
  sum(payments.filter(({ isPending }) => !isPending).map(({ usd }) => usd));

/** On its way, and not here yet. */
export const pendingOf = ({ payments }: Order): number =>
  sum(payments.filter(({ isPending }) => isPending).map(({ usd }) => usd));

/** Paid too much, since something was cancelled. */
export const overpaidOf = (order: Order): number => Math.max(0, sum([paidOf(order), -totalOf(order)]));

/** Nobody pays for what was called off. */
export const dueOf = (order: Order): number =>
  statusOf(order) === OrderStatus.Cancelled ? 0 : Math.max(0, sum([totalOf(order), -paidOf(order)]));

export const placedAt = ({ history }: Order): Date => history[0].at;
export const statusOf = ({ history }: Order): OrderStatus => history.at(-1)!.status;

type StatusHandlers = Partial<Record<OrderStatus, () => void>>;

/** Beside the orders, which are plain records. */
const statusHandlers = new WeakMap<Order, StatusHandlers>();

/** What the shop does when an order gets so far. */
export const onStatusReached = (order: Order, handlers: StatusHandlers): void =>
  void statusHandlers.set(order, handlers);

export function setStatus(order: Order, status: OrderStatus, at = new Date()): void {
  order.history.push({ status, at });
  // what goes on lacks nothing any more
  if (status > OrderStatus.Preparing)
    Object.assign(order, { hasMissingGoods: false, waitsForMissing: false, shortageChoices: undefined });
  statusHandlers.get(order)?.[status]?.();
}

/** Takes the money in. */
export function pay(order: Order, payment: Omit<OrderPayment, 'at'>): void {
  order.payments.push({ ...payment, at: new Date() });
  continueIfPaid(order);
}

/** An order that is paid in full is prepared at once, and is ready when its customer has settled what was short. */
export function continueIfPaid(order: Order): void {
  if (dueOf(order)) return;
  if (statusOf(order) === OrderStatus.Pending) setStatus(order, OrderStatus.Preparing);
  else if (statusOf(order) === OrderStatus.Preparing && order.isShortageResolved)
    setStatus(order, OrderStatus.Prepared);
}

/** As far as the customer's balance goes. */
export function payWithCash(order: Order, { cash }: Account): void {
  const usd = Math.min(dueOf(order), cash.balance);
  if (usd && cash.book(-usd, 'Used for order {0}', order.id)) pay(order, { by: 'Cash', usd });
}

/** What was paid too much leaves the order: to wherever it came from. */
export function refund(order: Order): void {
  const usd = overpaidOf(order);
  if (usd) pay(order, { by: 'Refund', usd: -usd });
}

/** What was paid too much, for the next order. */
export function refundToCash(order: Order, { cash }: Account): void {
  const usd = overpaidOf(order);
  if (usd && cash.book(usd, 'Refund for order {0}', order.id)) refund(order);
}
