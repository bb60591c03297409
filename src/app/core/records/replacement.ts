import { LocalAmount, UsdAmount } from '../money/amount-types';
import { PageData } from '../response-state';
import { CustomerAddress } from './address';
import { CatFilterOption } from './category';
import { ProductCard } from './product-card';
import { Currency } from './session';

/** What the substitutes for an order come to, in the display currency. */
export interface ReplacementTotals {
  replacementPrice: LocalAmount;
  replacementRedemptionPrice: LocalAmount;
  /** Products among the substitutes. */
  cartCount: number;
}

/** Answer of `replacement/selectReplacement`. With a `message` nothing was added. */
export interface SelectReplacementResult extends Partial<ReplacementTotals> {
  message?: string;
  /** With the message "ERROR_PRODUCT_QTY_NOT_ENOUGH": packages on hand. */
  currentStock?: number;
  batchDiscount?: number;
}

export interface ReplacementHeadInfo extends ReplacementTotals {
  sumShortStockAmount: LocalAmount;
  /** Percent off the substitutes. */
  replacementDiscount?: number;
}

/** Answer of `replacement/getUpdateReplaceListInfo`. */
export interface ReplacementListInfo extends ReplacementHeadInfo {
  showShoppingCart: boolean;
  /** Packages of the product asked for that are among the substitutes. */
  replaceCartQty?: number;
}

/** A product that can stand in for what an order lacks. */
export interface ReplacementCard extends ProductCard {
  /** Packages of it that are among the substitutes. */
  replaceCartQty?: number;
}

/** Answer of `replacement/similarItems`. The other lists of substitutes answer the bare page. */
export interface SimilarItemsResult {
  appPage: PageData<ReplacementCard> | null;
  replacePageHeadDto: ReplacementHeadInfo;
  showShoppingCart: boolean;
}

/** A line of an order that ran short. Amounts are those of one package. */
export interface ReplacementOrderItem<Money extends number = UsdAmount> {
  productId: number;
  productCode: string;
  /** HTML. */
  productName: string;
  mainImageName: string;
  unitQty: number;
  unit: string;
  /** Before the discount, and as charged. */
  productPrice: Money;
  salePrice: Money;
  /** The part of the price that a promotion leaves. */
  discount?: number;
  isPromotion?: boolean;
  /** Packages. */
  purchaseQty: number;
  readyQty: number;
  /** In grams. */
  shippingWeight?: number;
  reachTag?: boolean;
  isNickelFreeProduct?: boolean;
  isLeadFreeProduct?: boolean;
  isRoshStandardProduct?: boolean;
  isMixProduct?: boolean;
  /** 0: mixed at random. */
  mixProductType?: number;
  categoryId2?: number;
}

/** Answer of `replacement/shortOfStock`. */
export interface ShortOfStockData {
  orderItems?: {
    data: ReplacementOrderItem<LocalAmount>[] | null;
    page: { currentPage: number; pageCount: number };
  } | null;
  sumShortStockAmount: LocalAmount;
  replacementPrice: LocalAmount;
  replacementRedemptionPrice: LocalAmount;
}

/** One way to send what an order has ready. */
export interface ReplacementShippingOption {
  shipping: { id: number; name: string; receiveDays?: string; freeDuty?: boolean };
  /** Below 0 there is no price yet. */
  totalFreight: UsdAmount;
  /** Before discounts. */
  totalFreightWithoutRebate?: UsdAmount;
  /** What free shipping would cost else. */
  oldShippingOption?: { totalFreightWithoutRebate: UsdAmount } | null;
  isFreeShipping?: boolean;
  /** Parts that are taken off, for everybody and for VIP customers. */
  rebate?: number;
  vipBate?: number;
  isRemoteArea?: boolean;
  /** Contained in the price. */
  remoteFreight?: UsdAmount;
  invoiceCategoryFee?: LocalAmount;
  /** In grams. */
  finalWeight?: number;
}

/** Answer of `replacement/shippingMethodInReplacement`. */
export interface ReplacementShippingData {
  /** The street stands under one of two names. */
  shippingAddress?: (CustomerAddress & { address1?: string; address2?: string }) | null;
  dataList?: ReplacementShippingOption[] | null;
  /** The method in force. */
  checkedId?: number | string | null;
  isPoBoxAddress?: boolean;
  /** Methods that bring nothing to a P.O. box. */
  poString?: string | null;
}

/** What the customer has to pay, or gets back. */
export interface ReplacementDifference {
  /** English text, which may hold HTML. */
  showPayTitle?: string;
  showPayAmount?: UsdAmount;
}

/** Answer of `replacement/reSelectShippingMethod`. */
export interface ReselectedShipping extends ReplacementDifference {
  /** Absent when the order gets no substitutes. */
  cartInfo?: ReplacementCartInfo | null;
}

/** What the chooser of shipping methods was closed with. */
export interface ReplacementShippingChoice extends ReselectedShipping {
  choosedShipId: number;
}

/** What the order comes to with its substitutes, and how it travels. */
export interface ReplacementCartInfo {
  deliveryId: number;
  shippingName: string;
  freight: UsdAmount;
  /** Parts of the freight that are taken off, for everybody and for VIP customers. */
  reBate?: number;
  vipRebate?: number;
  freeShipping?: boolean;
  /** Else the customer has to choose another method first. */
  isMeetCurrentFreight: boolean;
  /** Another method can be chosen although this one is free. */
  showShippingCalculate?: boolean;
  /** For goods without shipping discount. */
  noVipfreight?: UsdAmount;
  paidTotalFee: UsdAmount;
  /** What the order lacks. */
  stockoutPrice: UsdAmount;
  replacementPrice: UsdAmount;
  replacementRedemption: UsdAmount;
  replacementPayablePrice: UsdAmount;
  readyPrice: UsdAmount;
  additionalFee?: UsdAmount;
  /** All that tax offices get, with `otherTaxFees` in it. */
  ukVat?: UsdAmount;
  otherTaxFees?: UsdAmount;
  freightRedemption?: UsdAmount;
  couponPay?: UsdAmount;
  specialOffer?: UsdAmount;
  orderPrice: UsdAmount;
}

/** A substitute in the replacement cart. Amounts are those of one package. */
export interface ReplacementCartLine {
  id: number;
  productId: number;
  productCode: string;
  /** HTML. */
  productName: string;
  mainImageName: string;
  isNickelFreeProduct?: boolean;
  isLeadFreeProduct?: boolean;
  isRoshStandardProduct?: boolean;
  reachTag?: unknown;
  isMixProduct?: boolean;
  /** 0: mixed at random. */
  mixProductType?: number;
  categoryId2?: number;
  /** In grams. */
  weight?: number;
  unitQty: number;
  unit: string;
  /** As everybody pays it, and as a substitute. */
  salePrice: UsdAmount;
  orderPrice: UsdAmount;
  isPromotion?: boolean;
  /** The part of the price that the promotion leaves. */
  discount?: number;
  /** Packages. */
  orderQty: number;
  stock: number;
  finalMinOrder?: number;
  /** For repacking the line. */
  packFee?: UsdAmount;
  /** Can't be repacked. */
  isPremium?: boolean;
}

/** What all summaries of an order that ran short have in common. */
export interface SettlementData extends ReplacementDifference {
  catFilters?: CatFilterOption[] | null;
  /** The one that the order was placed in. */
  appCurrency: Currency;
  country?: { id: number } | null;
  countryId?: number;
  /** 0.2 for 20 %. */
  ukVatFeePercent?: number;
  isShowPayTitle?: boolean;
}

/** Answer of `replacement/showReplacement`. */
export interface ReplacementCartData extends SettlementData {
  cartInfo: ReplacementCartInfo;
  replacementCarts?: ReplacementCartLine[] | null;
  replacementCartsCount: number;
  subtotal: UsdAmount;
}

/** What an order comes to in two shipments: what is ready now, and the rest when it has come. */
export interface PartOrderInfo {
  readyDeliveryId: number;
  unReadyDeliveryId: number;
  readyShippingName: string;
  unReadyShippingName: string;
  paidTotalFee: UsdAmount;
  /** What the order lacks. */
  unReadyProductAmount: UsdAmount;
  unReadyUkVat?: UsdAmount;
  unReadyOtherTaxFees?: UsdAmount;
  noVipfreight?: UsdAmount;
  unReadyFreight: UsdAmount;
  unReadyAdditionalFee?: UsdAmount;
  unReadyCouponPay?: UsdAmount;
  /** Percent. */
  unReadyCouponDiscount?: number;
  readyProductAmount: UsdAmount;
  readyUkVat?: UsdAmount;
  readyNoVipfreight?: UsdAmount;
  readyFreight: UsdAmount;
  readyAdditionalFee?: UsdAmount;
  readyCouponPay?: UsdAmount;
  readyCouponDiscount?: number;
  freightRedemption?: UsdAmount;
  orderPrice: UsdAmount;
}

/** Answer of `replacement/showPartOrder`. */
export interface PartOrderData extends SettlementData {
  partOrderInfo: PartOrderInfo;
  orderItems?: ReplacementOrderItem[] | null;
  listSubtotal: UsdAmount;
  /** What the chooser of shipping methods asks with. */
  orderReadyCount: number;
  orderUnReadyCount: number;
}

/** What an order comes to when what it lacks is cancelled. */
export interface RefuseInfo {
  deliveryId: number;
  shippingName: string;
  paidTotalFee: UsdAmount;
  /** What is cancelled. */
  unReadyProductAmount: UsdAmount;
  productAmount: UsdAmount;
  ukVat?: UsdAmount;
  otherTaxFees?: UsdAmount;
  noVipfreight?: UsdAmount;
  freight: UsdAmount;
  additionalFee?: UsdAmount;
  couponPay?: UsdAmount;
  /** Percent. */
  couponDiscount?: number;
  orderPrice: UsdAmount;
}

/** Answer of `replacement/showRefuseReplacement`. */
export interface RefuseReplacementData extends SettlementData {
  refuseInfo: RefuseInfo;
  orderItems?: ReplacementOrderItem[] | null;
  listSubtotal: UsdAmount;
  orderReadyCount: number;
}
