import { LocalAmount, UsdAmount } from '../money/amount-types';
import { CustomerAddress } from './address';
import { OrderStatus } from './order-status';
import { Currency } from './session';

/** Answer of shipping what is ready: without `status`, `message` holds a code that says why not. */
export interface ReplacementResult {
  status: boolean;
  message?: string;
  /** With the code "ERROR_ORDER_SHIPIING_METHOD_NOT_EXIST": what the chooser of shipping methods starts with. */
  newDeliveryId?: number;
  invoiceCategory?: number;
}

/** What the shop lets the customer do with an order now. */
export interface OrderButtonState {
  showConfirmReceived: boolean;
  showSubmitTicket: boolean;
  showPayNow: boolean;
  showReview: boolean;
  showReOrder: boolean;
  showCancel: boolean;
}

/** The shop looks at some payments before it sends the goods. */
export type PaymentReview = 'NONE' | 'PROGRESS' | 'SUCCEEDED' | 'FAILED';

/** An order in a list. */
export interface OrderSummary {
  orderId: number | string;
  placeOrderDate: string;
  /** Name of an `OrderStatus`. */
  orderStatus: string;
  orderTotal: LocalAmount;
  totalPaid: LocalAmount;
  /** "Confirming" while a payment is on its way. */
  orderPayStatus?: string;
  orderReviewStatus: PaymentReview;
  /** Seconds left to pay. */
  lastPayTime?: number;
  /** Part of the order that is ready, from 0 to 1. */
  preparingRate: number;
  /** What customs are told. */
  invoiceRealValue: LocalAmount;
  /** Something is short, and the customer has to say what becomes of it. */
  isRequireReplace?: boolean;
  /** A coupon for goods that came too late. */
  preSellCompensateAmount?: UsdAmount;
  /** Has no claim to such coupons. */
  isRedPerson?: boolean;
  showCustomInvoice?: boolean;
  /** The final invoice exists only once the order is finished. */
  showInvoice?: boolean;
  isCouponGiftOrder?: boolean;
  /** Group of the orders that travel together. */
  combineFlag?: number | string | null;
  btnState?: OrderButtonState;
}

export interface OrderListResult {
  orderBeanList?: OrderSummary[];
  pageCount: number;
  awaitingPaymentQty: number;
  replacementOrderQty: number;
  /** Orders that travel with the one below them. */
  combineFlagFirstOrderIds?: (number | string)[] | null;
}

/** What an order costs, in the currency asked for. */
export interface OrderPriceSummary {
  productCost: LocalAmount;
  /** Percent off the goods. */
  discount?: number;
  /** Above 0 when sending free of charge ends at some weight. */
  weightLimite?: number;
  freeShipping?: boolean;
  /** What free shipping costs all the same: for weight above the limit, else for handling. */
  otherFee?: LocalAmount;
  /** For goods that have no shipping discount. */
  noShippingDiscountFee?: LocalAmount;
  shippingFee: LocalAmount;
  /** Percent off the shipping cost, for everybody and for VIP customers. */
  shippingRebate?: number;
  vipRebate?: number;
  additionalFee?: LocalAmount;
  gst?: LocalAmount;
  /** Value-added tax, or duty in the United States, with `otherTaxFees` in it. */
  ukVat?: LocalAmount;
  otherTaxFees?: LocalAmount | null;
  couponRedemption?: LocalAmount;
  replacementRedemption?: LocalAmount;
  specialOffer?: LocalAmount;
  freightRedemption?: LocalAmount;
  orderTotal: LocalAmount;
  totalPaid: LocalAmount;
  /** Contained in what is paid. */
  giftPayAmount?: LocalAmount;
  cashPayAmount?: LocalAmount;
  /** Paid, and not here yet. */
  toBeConfirm?: LocalAmount | null;
  refundYou?: LocalAmount;
  stillNeedToPay?: LocalAmount;
  preSellCompensateAmount?: UsdAmount;
}

/** One order with all there is to say of it. */
export interface OrderDetail {
  orderId: number | string;
  orderDate: string;
  status: OrderStatus;
  /** In percent. */
  readyRate?: number | null;
  priceSummary: OrderPriceSummary;
  btnState?: OrderButtonState;
  orderReviewStatus: PaymentReview;
  openShippingGroup?: boolean;
  /** What becomes of money that the shop owes: back to the customer, or false into the cash account. Absent until chosen. */
  isSendRefundMail?: boolean | null;
  combineFlag?: number | string | null;
  /** Something is short: the ways out that the shop offers. */
  requireReplacement?: boolean;
  replaceItemCount?: number;
  showShipTheReady?: boolean;
  canPart?: boolean;
  outOfStock?: boolean;
  keepWaiting?: boolean;
  freeShipping?: boolean;
  appCurrency: Currency;
  shippingId: number;
  shippingName: string;
  ukVatFeePercent?: number;
  isRedPerson?: boolean;
  isCouponGiftOrder?: boolean;
  showDownTestReport?: boolean;
  hasReview?: boolean;
  /** HTML. */
  comment?: string;
}

/** Where an order goes, and what customs hear of it. */
export interface OrderShippingInfo {
  /** A gift card goes to none. */
  address?: CustomerAddress;
  billAddress?: CustomerAddress;
  /** A `TaxType`, or one of the numbers 32, 33 and 34. */
  taxType?: number;
  taxCode?: string;
  anotherTaxType?: number;
  anotherTaxCode?: string;
  invoiceValue?: LocalAmount;
  /** In grams. */
  weight?: number;
  /** The parcel is charged by its size. */
  volumeWeight?: number;
}

/** A parcel on its way. */
export interface OrderTrackPackage {
  packageNumber: number;
  deliveryId: number;
  shippingMethod: string;
  dispatchedDate?: string;
  /** Of the carrier; empty while there is none. */
  number?: string;
  url?: string;
  orderLogisticsInfos?: OrderLogisticsInfo[] | null;
  /** Handed back to the shop as they are. */
  productIds?: string;
}

export interface OrderLogisticsInfo {
  acceptTime?: string;
  location?: string;
  context: string;
}

/** The goods of one parcel. */
export interface OrderItemGroup {
  productImages: string[] | null;
}

/** What the customer says of an order. */
export interface OrderReview {
  /** Stars, 0 for none. */
  qualityScore?: number;
  qualityComment?: string | null;
  shipmentScore?: number;
  shipmentComment?: string | null;
  serviceScore?: number;
  serviceComment?: string | null;
  otherComment?: string | null;
  isComplain?: boolean;
  /** Absent in a review of the whole order. */
  orderReviewProducts?: OrderReviewProduct[] | null;
}

/** A product of the order, as the customer reviews it. */
export interface OrderReviewProduct {
  image: string;
  /** HTML. */
  name: string;
  code: string;
  score?: number;
  content?: string | null;
}

/** How many of an order's items are of each kind, under the shop's names. */
export interface OrderItemKindCounts {
  NORMAL?: number;
  PROMOTION?: number;
  CLOSEOUT?: number;
  PREORDER?: number;
  FreightExcludeProduct?: number;
  backOrder?: number;
  canceled?: number;
}

/** An item as it was ordered. */
export interface OrderItem {
  id: number;
  productId: number;
  /** HTML. */
  name: string;
  code: string;
  imgUrl: string;
  unitQty: number;
  unit: string;
  /** Before discounts. */
  old?: LocalAmount | null;
  now: LocalAmount;
  orderQty: number;
  readyQty: number;
  /** 12 cancelled, above it on back order. */
  itemStatus: number;
  /** Working days until it was in stock. */
  readyDays?: number;
  preOrder?: boolean;
  /** The shop pays when it comes late. */
  presellTimeoutCompensateIsShow?: boolean;
  freightExcludeProduct?: boolean;
  /** How it is repacked, what that costs, and the customer's words. */
  packNum?: number | string | null;
  fee?: LocalAmount | null;
  packMsg?: string | null;
  comment?: string | null;
  showDownTestReport?: boolean;
}

/** An item with its pictures and texts of that day. */
export interface OrderItemSnapshot {
  /** The name is HTML. */
  item: { name: string; code: string };
  images?: string[] | null;
  /** Still sold. */
  display?: boolean;
  isImitationBrand?: boolean;
  productId: number;
  /** HTML. */
  desc?: string;
}
