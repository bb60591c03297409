import { LocalAmount, UsdAmount } from '../money/amount-types';
import { CustomerAddress } from './address';
import { OrderStatus } from './order-status';
import { Currency } from './session';

/** Response to the request to ship the available goods. If `status` is false, `message` is an error code. */
export interface ReplacementResult {
  status: boolean;
  message?: string;
  /** With the code "ERROR_ORDER_SHIPIING_METHOD_NOT_EXIST": parameters for selecting another shipping method. */
  newDeliveryId?: number;
  invoiceCategory?: number;
}

/** Actions that are available for the order at present. */
export interface OrderButtonState {
  showConfirmReceived: boolean;
  showSubmitTicket: boolean;
  showPayNow: boolean;
  showReview: boolean;
  showReOrder: boolean;
  showCancel: boolean;
}

/** Status of the shop's check of the payment. Some payments are checked before the goods are shipped. */
export type PaymentReview = 'NONE' | 'PROGRESS' | 'SUCCEEDED' | 'FAILED';

/** Order, as shown in lists. */
export interface OrderSummary {
  orderId: number | string;
  placeOrderDate: string;
  /** Name of an `OrderStatus`. */
  orderStatus: string;
  orderTotal: LocalAmount;
  totalPaid: LocalAmount;
  /** "Confirming" while a payment is pending. */
  orderPayStatus?: string;
  orderReviewStatus: PaymentReview;
  /** Seconds left to pay. */
  lastPayTime?: number;
  /** Fraction of the goods that are ready, from 0 to 1. */
  preparingRate: number;
  /** Value that is declared to customs. */
  invoiceRealValue: LocalAmount;
  /** Whether goods ran short and the customer has to choose a solution. */
  isRequireReplace?: boolean;
  /** Value of the coupon for a late delivery. */
  preSellCompensateAmount?: UsdAmount;
  /** Whether the customer doesn't get coupons for late deliveries. */
  isRedPerson?: boolean;
  showCustomInvoice?: boolean;
  /** Whether there is a final invoice. It is created when the order is finished. */
  showInvoice?: boolean;
  /** Whether a gift card was ordered. Then there are no invoices. */
  isCouponGiftOrder?: boolean;
  /** Id of a group of orders that are shipped together. */
  combineFlag?: number | string | null;
  btnState?: OrderButtonState;
}

export interface OrderListResult {
  orderBeanList?: OrderSummary[];
  pageCount: number;
  /** Numbers of orders in the whole list. Only valid with its first page. */
  awaitingPaymentQty?: number;
  replacementOrderQty?: number;
  /** Ids of the orders that are shipped together with the next one in the list. */
  combineFlagFirstOrderIds?: (number | string)[] | null;
}

/** Costs of an order, in the requested currency. */
export interface OrderPriceSummary {
  productCost: LocalAmount;
  /** Discount on the goods, in percent. */
  discount?: number;
  /** Weight limit of free shipping. 0 means no limit. */
  weightLimite?: number;
  freeShipping?: boolean;
  /** Fee that remains with free shipping: for overweight if there is a weight limit, otherwise for handling. */
  otherFee?: LocalAmount;
  /** Shipping fee for those goods that are excluded from shipping discounts. */
  noShippingDiscountFee?: LocalAmount;
  shippingFee: LocalAmount;
  /** Discounts on the shipping fee in percent: for all customers, and for VIP customers. */
  shippingRebate?: number;
  vipRebate?: number;
  additionalFee?: LocalAmount;
  gst?: LocalAmount;
  /** Value-added tax, or duty in the United States. Includes `otherTaxFees`. */
  ukVat?: LocalAmount;
  otherTaxFees?: LocalAmount | null;
  /** Deduction for a coupon. */
  couponRedemption?: LocalAmount;
  /** Deduction for replacements. */
  replacementRedemption?: LocalAmount;
  /** Deduction for a special offer. */
  specialOffer?: LocalAmount;
  /** Deduction from the shipping fee. */
  freightRedemption?: LocalAmount;
  orderTotal: LocalAmount;
  totalPaid: LocalAmount;
  /** Parts of `totalPaid`. */
  giftPayAmount?: LocalAmount;
  cashPayAmount?: LocalAmount;
  /** Amount that was paid but has not arrived yet. */
  toBeConfirm?: LocalAmount | null;
  refundYou?: LocalAmount;
  stillNeedToPay?: LocalAmount;
  preSellCompensateAmount?: UsdAmount;
}

/** Details of an order. */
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
  /** How a refund is paid: true to the customer, false to the cash balance. Undefined until the customer has chosen. */
  isSendRefundMail?: boolean | null;
  combineFlag?: number | string | null;
  /** Whether goods ran short and the customer has to choose a solution. */
  requireReplacement?: boolean;
  /** Number of replacements that the customer has selected. */
  replaceItemCount?: number;
  /** Whether the customer can cancel the goods that ran short. */
  showShipTheReady?: boolean;
  /** Whether the goods that ran short can be put on back-order. */
  canPart?: boolean;
  /** If true, the customer can neither put goods on back-order nor keep waiting. */
  outOfStock?: boolean;
  /** Whether the customer has chosen to wait for the goods that ran short. */
  keepWaiting?: boolean;
  freeShipping?: boolean;
  appCurrency: Currency;
  shippingId: number;
  shippingName: string;
  ukVatFeePercent?: number;
  isRedPerson?: boolean;
  isCouponGiftOrder?: boolean;
  /** Whether test reports can be downloaded. */
  showDownTestReport?: boolean;
  /** Whether the customer has reviewed the order. */
  hasReview?: boolean;
  /** HTML. */
  comment?: string;
}

/** Address of an order, and its declaration to customs. */
export interface OrderShippingInfo {
  /** Missing for gift cards. */
  address?: CustomerAddress;
  billAddress?: CustomerAddress;
  /** A `TaxType`, or 32, 33 or 34. */
  taxType?: number;
  taxCode?: string;
  anotherTaxType?: number;
  /** Second tax number, or the name of the company if `anotherTaxType` is 31. */
  anotherTaxCode?: string;
  invoiceValue?: LocalAmount;
  /** In grams. */
  weight?: number;
  /** Above 0 if `weight` is the volumetric weight. */
  volumeWeight?: number;
}

/** Parcel of an order, for tracking. */
export interface OrderTrackPackage {
  packageNumber: number;
  deliveryId: number;
  shippingMethod: string;
  dispatchedDate?: string;
  /** The carrier's tracking number. Empty if there is none yet. */
  number?: string;
  url?: string;
  orderLogisticsInfos?: OrderLogisticsInfo[] | null;
  /** Sent back to the server unchanged. */
  productIds?: string;
}

export interface OrderLogisticsInfo {
  acceptTime?: string;
  location?: string;
  context: string;
}

/** Goods of one parcel. */
export interface OrderItemGroup {
  productImages: string[] | null;
}

/** The customer's review of an order. */
export interface OrderReview {
  /** Number of stars, 0 for no rating. */
  qualityScore?: number;
  qualityComment?: string | null;
  shipmentScore?: number;
  shipmentComment?: string | null;
  serviceScore?: number;
  serviceComment?: string | null;
  otherComment?: string | null;
  isComplain?: boolean;
  /** Missing if the whole order is reviewed. */
  orderReviewProducts?: OrderReviewProduct[] | null;
}

/** The customer's review of a product of the order. */
export interface OrderReviewProduct {
  image: string;
  /** HTML. */
  name: string;
  code: string;
  score?: number;
  content?: string | null;
}

/** Number of items of each kind in an order, by the server's names. */
export interface OrderItemKindCounts {
  NORMAL?: number;
  PROMOTION?: number;
  CLOSEOUT?: number;
  PREORDER?: number;
  FreightExcludeProduct?: number;
  backOrder?: number;
  canceled?: number;
}

/** Ordered item. */
export interface OrderItem {
  id: number;
  productId: number;
  /** HTML. */
  name: string;
  code: string;
  imgUrl: string;
  unitQty: number;
  unit: string;
  /** Price before discounts. */
  old?: LocalAmount | null;
  now: LocalAmount;
  orderQty: number;
  readyQty: number;
  /** 12: cancelled. Above 12: on back-order. */
  itemStatus: number;
  /** Working days until the item is in stock. */
  readyDays?: number;
  /** Whether the item was not in stock when it was ordered. */
  preOrder?: boolean;
  /** Whether the customer gets a coupon if the item is late. */
  presellTimeoutCompensateIsShow?: boolean;
  /** Whether the item gets no shipping discount. */
  freightExcludeProduct?: boolean;
  /** Repacking: the requested packing, the fee and the customer's note. */
  packNum?: number | string | null;
  fee?: LocalAmount | null;
  packMsg?: string | null;
  comment?: string | null;
  /** Whether a test report can be downloaded. */
  showDownTestReport?: boolean;
}

/** Ordered item with its pictures and texts at the time of the order. */
export interface OrderItemSnapshot {
  /** The name is HTML. */
  item: { name: string; code: string };
  images?: string[] | null;
  /** Whether the product is still sold. */
  display?: boolean;
  isImitationBrand?: boolean;
  productId: number;
  /** HTML. */
  desc?: string;
}
