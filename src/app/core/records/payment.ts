import { UsdAmount } from '../money/amount-types';
import { CustomerAddress } from './address';
import { Currency } from './session';

/** Payment methods by their ids. The server has more, which this app doesn't support. */
export enum PaymentType {
  CHECK = 1,
  PAYPAL = 2,
  /** With the PayPal button of the cart, before the order is created. */
  PAYPALSHORT = 3,
  BANKTRANSFER = 4,
  /** Only with coupons and cash balance. */
  CASHCOUPON = 6,
  /** Card payment through PayPal. */
  PAYPALCREDIT = 9,
  FHT = 10,
  ASIA = 11,
  IpayLinks = 12,
  PINGPON = 15,
  Pacy = 18,
  QIWIWALLET = 20,
  UnionPay = 52,
  PCart = 53,
  KORONAPAY = 59,
}

/** Page from which the payment was opened: the checkout, after a new order. */
export const CHECKOUT = 'checkout';
/** Page from which the payment was opened: one with an older order. */
export const PAYMENTCENTER = 'paymentcenter';

/** Payment method that is available for an order. */
export interface PayMethod {
  /** One of `PaymentType`, as a number or its text. */
  id: number | string;
  title: string;
  /** Only for `PAYPALCREDIT`: "0" means that it is shown as a card. */
  isDefaultImg?: string | number;
  /** Only for `PAYPALCREDIT`: another card method, for cards that PayPal doesn't accept. */
  clickPayId?: number;
}

/** Order data for the payment page. */
export interface PaymentCenterInfo {
  /** Currency in which all amounts are shown and paid. */
  appCurrency: Currency;
  /** Amount due, before the coupon and cash balance that are chosen on this page. */
  needToPayAmount: UsdAmount;
  orderAmount: PaymentOrderAmount;
  /** Fee for overweight or handling. */
  otherFee?: UsdAmount;
  address?: PaymentAddress | null;
  cashAccount?: { balance?: UsdAmount } | null;
  /** Value of the goods of each storefront. */
  zvProductAmount?: UsdAmount;
  selectedProductAmount?: UsdAmount;
  /** Whether the order has no coupon yet. */
  orderNotBondCoupon?: boolean;
  invoiceInfo?: PaymentVat | null;
  deliveryId?: number;
  /** Whether the shop pays the customs duties. Then GST and value-added tax are 0. */
  freeDuty?: boolean;
  /** Discount on the shipping fee for VIP customers, in percent. */
  vipRebate?: number;
  /** Whether the customer can pay a part now and the rest later. */
  isPartPayment?: boolean;
  /** Seconds left to pay. */
  lastPayTime?: number;
  paymentDiscountTip?: TransferCashback | null;
  paypalClientId?: string;
  /** Codes of currencies that PayPal doesn't accept. */
  payPalNoSupportCurr?: string[] | null;
  /** Maximum payment for each payment method, by currency: "{USD:5000,EUR:4600}". */
  paypalMaxAmountJsonString?: string | null;
  pingpongMaxAmountJsonString?: string | null;
  pCartMaxAmountJsonString?: string | null;
  pacyMaxAmountJsonString?: string | null;
  pCartMinAmount?: UsdAmount;
  pacyMinAmount?: UsdAmount;
  /** Whether the customer pays through a Payoneer link instead of a bank transfer. */
  isPayoneer?: boolean;
  checkAccount?: { name?: string; address?: string } | null;
  /** HTML with the account for bank transfers. */
  ruBankTransferHtml?: string | null;
  isUsShipping?: boolean;
  isRuShipping?: boolean;
  /** Exchange rate of the bank for payments in yuan. */
  cnyRate?: number;
  bankCNYCurrency?: Currency | null;
}

export interface PaymentOrderAmount {
  productAmount: UsdAmount;
  gst?: UsdAmount;
  /** Value-added tax or duty. Includes `otherTaxFees`. */
  ukVat?: UsdAmount;
  otherTaxFees?: UsdAmount;
  orderTotalAmount: UsdAmount;
  /** The GST is a tenth of this amount. */
  noGstOrderTotalAmount?: UsdAmount;
  freightAmount: UsdAmount;
  /** Discount on the shipping fee in percent. Exactly 1 means a handling fee. */
  rebate?: number;
  weightLimite?: number;
  noShippingDiscountFee?: UsdAmount;
  totalPaidAmount?: UsdAmount;
  /** Amount that was paid by a coupon when the order was placed. */
  couponPayAmount?: UsdAmount;
}

export type PaymentAddress = Pick<CustomerAddress, 'countryId' | 'state' | 'city' | 'zip'> & {
  /** State or province as the customer has typed it. */
  orState?: string;
};

/** Values from which the value-added tax is calculated. */
export interface PaymentVat {
  /** Whether no value-added tax is due. */
  notGetVat?: boolean;
  subTotalPercent?: number;
  goodsValue: UsdAmount;
  shippingFee?: UsdAmount;
  /** Exchange rate of the currency of `lowerThanAmount`, in units per US dollar. */
  rate: number;
  lowerThanAmount: number;
  vatCode?: string | null;
  taxCodeAvoidVat?: boolean;
  /** Tax rate as a fraction: 0.2 is 20 %. */
  feePercent: number;
}

/** Cashback for payments by bank transfer. */
export interface TransferCashback {
  details?: CashbackStep[] | null;
  showTimePeriod?: boolean;
  startTime?: string;
  endTime?: string;
}

export interface CashbackStep {
  /** Whether the step is for orders below `maxAmount`. */
  ordersUnder: boolean;
  /** Whether the step is for orders above `minAmount`. */
  ordersOver: boolean;
  minAmount?: UsdAmount;
  maxAmount?: UsdAmount;
  /** In percent. */
  discount: number;
}
