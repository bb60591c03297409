import { UsdAmount } from '../money/amount-types';
import { CustomerAddress } from './address';
import { Currency } from './session';

/** Ways of payment by their ids. The shop has more, which this app can't serve. */
export enum PaymentType {
  CHECK = 1,
  PAYPAL = 2,
  /** With the cart's PayPal button, before there was an order. */
  PAYPALSHORT = 3,
  BANKTRANSFER = 4,
  /** Coupon and cash balance alone. */
  CASHCOUPON = 6,
  /** A card, by way of PayPal. */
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

/** Where the customer comes from: the checkout has just made the order, or it has waited for a while. */
export const CHECKOUT = 'checkout';
export const PAYMENTCENTER = 'paymentcenter';

/** A way of payment that the shop offers for an order. */
export interface PayMethod {
  /** One of `PaymentType`, as a number or its text. */
  id: number | string;
  title: string;
  /** Of `PAYPALCREDIT`: "0" shows it as a card. */
  isDefaultImg?: string | number;
  /** Of `PAYPALCREDIT`: the card method that helps when PayPal doesn't take the card. */
  clickPayId?: number;
}

/** An order as the payment page sees it. */
export interface PaymentCenterInfo {
  /** All amounts are shown and paid in it. */
  appCurrency: Currency;
  /** Due before coupon and cash of this page. */
  needToPayAmount: UsdAmount;
  orderAmount: PaymentOrderAmount;
  /** Overweight cost or handling fee. */
  otherFee?: UsdAmount;
  address?: PaymentAddress | null;
  cashAccount?: { balance?: UsdAmount } | null;
  /** What of each storefront is in the order. */
  zvProductAmount?: UsdAmount;
  selectedProductAmount?: UsdAmount;
  /** No coupon pays along yet. */
  orderNotBondCoupon?: boolean;
  invoiceInfo?: PaymentVat | null;
  deliveryId?: number;
  freeDuty?: boolean;
  /** Percent off the shipping cost for VIP customers. */
  vipRebate?: number;
  /** The customer may pay some of it now and the rest later. */
  isPartPayment?: boolean;
  /** Seconds left to pay. */
  lastPayTime?: number;
  paymentDiscountTip?: TransferCashback | null;
  paypalClientId?: string;
  /** Codes of currencies. */
  payPalNoSupportCurr?: string[] | null;
  /** The most that each method takes at once: "{USD:5000,EUR:4600}". */
  paypalMaxAmountJsonString?: string | null;
  pingpongMaxAmountJsonString?: string | null;
  pCartMaxAmountJsonString?: string | null;
  pacyMaxAmountJsonString?: string | null;
  pCartMinAmount?: UsdAmount;
  pacyMinAmount?: UsdAmount;
  /** Pays by a link instead of a transfer. */
  isPayoneer?: boolean;
  checkAccount?: { name?: string; address?: string } | null;
  /** HTML: where a transfer goes to. */
  ruBankTransferHtml?: string | null;
  isUsShipping?: boolean;
  isRuShipping?: boolean;
  /** The bank charges yuan at a rate of its own. */
  cnyRate?: number;
  bankCNYCurrency?: Currency | null;
}

export interface PaymentOrderAmount {
  productAmount: UsdAmount;
  gst?: UsdAmount;
  /** Value-added tax or duty, with `otherTaxFees` in it. */
  ukVat?: UsdAmount;
  otherTaxFees?: UsdAmount;
  orderTotalAmount: UsdAmount;
  /** A tenth of it is the GST. */
  noGstOrderTotalAmount?: UsdAmount;
  freightAmount: UsdAmount;
  /** Percent off the shipping cost. Exactly 1 stands for a handling fee. */
  rebate?: number;
  weightLimite?: number;
  noShippingDiscountFee?: UsdAmount;
  totalPaidAmount?: UsdAmount;
  /** Paid by a coupon when the order was made. */
  couponPayAmount?: UsdAmount;
}

export type PaymentAddress = Pick<CustomerAddress, 'countryId' | 'state' | 'city' | 'zip'> & {
  /** As the customer wrote the state or province. */
  orState?: string;
};

/** What the value-added tax depends on. */
export interface PaymentVat {
  notGetVat?: boolean;
  subTotalPercent?: number;
  goodsValue: UsdAmount;
  shippingFee?: UsdAmount;
  /** Units per US dollar of the currency in which the threshold is. */
  rate: number;
  lowerThanAmount: number;
  vatCode?: string | null;
  taxCodeAvoidVat?: boolean;
  /** 0.2 is 20 %. */
  feePercent: number;
}

/** What a bank transfer earns. */
export interface TransferCashback {
  details?: CashbackStep[] | null;
  showTimePeriod?: boolean;
  startTime?: string;
  endTime?: string;
}

export interface CashbackStep {
  ordersUnder: boolean;
  ordersOver: boolean;
  minAmount?: UsdAmount;
  maxAmount?: UsdAmount;
  /** In percent. */
  discount: number;
}
