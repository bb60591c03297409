import { LocalAmount, UsdAmount } from '../money/amount-types';
import { PageData } from '../response-state';
import { CustomerAddress } from './address';
import { CatFilterOption } from './category';
import { ProductCard } from './product-card';
import { Currency } from './session';

/** Totals of the replacements for an order, in the display currency. */
export interface ReplacementTotals {
  /** Value of the selected replacements, before their discount. */
  replacementPrice: LocalAmount;
  /** Discount on the selected replacements, as an amount. */
  replacementRedemptionPrice: LocalAmount;
  /** Number of products among the replacements. */
  cartCount: number;
}

/** Response of `replacement/selectReplacement`. If `message` is set, nothing was added. */
export interface SelectReplacementResult extends Partial<ReplacementTotals> {
  message?: string;
  /** With the message "ERROR_PRODUCT_QTY_NOT_ENOUGH": number of packages in stock. */
  currentStock?: number;
  batchDiscount?: number;
}

export interface ReplacementHeadInfo extends ReplacementTotals {
  /** Value of the goods that ran short. */
  sumShortStockAmount: LocalAmount;
  /** Discount on the replacements, in percent. */
  replacementDiscount?: number;
}

/** Response of `replacement/getUpdateReplaceListInfo`. */
export interface ReplacementListInfo extends ReplacementHeadInfo {
  /** Whether the customer can choose replacements from the products in their cart. */
  showShoppingCart: boolean;
  /** Number of packages of the requested product among the replacements. */
  replaceCartQty?: number;
}

/** Product that can replace goods that ran short. */
export interface ReplacementCard extends ProductCard {
  /** Number of packages of this product among the replacements. */
  replaceCartQty?: number;
}

/** Response of `replacement/similarItems`. The other lists of replacements return only the page. */
export interface SimilarItemsResult {
  appPage: PageData<ReplacementCard> | null;
  replacePageHeadDto: ReplacementHeadInfo;
  /** Whether the customer can choose replacements from the products in their cart. */
  showShoppingCart: boolean;
}

/** Line of an order whose goods ran short. Amounts are for one package. */
export interface ReplacementOrderItem<Money extends number = UsdAmount> {
  productId: number;
  productCode: string;
  /** HTML. */
  productName: string;
  mainImageName: string;
  unitQty: number;
  unit: string;
  /** Price before the discount, and price as charged. */
  productPrice: Money;
  salePrice: Money;
  /** Fraction of the price that remains after a promotion. */
  discount?: number;
  isPromotion?: boolean;
  /** Quantities in packages. */
  purchaseQty: number;
  readyQty: number;
  /** In grams. */
  shippingWeight?: number;
  reachTag?: boolean;
  isNickelFreeProduct?: boolean;
  isLeadFreeProduct?: boolean;
  isRoshStandardProduct?: boolean;
  isMixProduct?: boolean;
  /** 0: randomly mixed. */
  mixProductType?: number;
  categoryId2?: number;
}

/** Response of `replacement/shortOfStock`. */
export interface ShortOfStockData {
  orderItems?: {
    data: ReplacementOrderItem<LocalAmount>[] | null;
    page: { currentPage: number; pageCount: number };
  } | null;
  /** Value of the goods that ran short. */
  sumShortStockAmount: LocalAmount;
  /** Value of the selected replacements, before their discount. */
  replacementPrice: LocalAmount;
  /** Discount on the selected replacements, as an amount. */
  replacementRedemptionPrice: LocalAmount;
}

/** Shipping method for the available goods of an order. */
export interface ReplacementShippingOption {
  shipping: { id: number; name: string; receiveDays?: string; freeDuty?: boolean };
  /** Below 0 if there is no price yet. */
  totalFreight: UsdAmount;
  /** Shipping fee before discounts. */
  totalFreightWithoutRebate?: UsdAmount;
  /** Normal fee, if the shipping is free. */
  oldShippingOption?: { totalFreightWithoutRebate: UsdAmount } | null;
  isFreeShipping?: boolean;
  /** Discounts as fractions: for all customers, and for VIP customers. */
  rebate?: number;
  vipBate?: number;
  isRemoteArea?: boolean;
  /** Included in `totalFreight`. */
  remoteFreight?: UsdAmount;
  invoiceCategoryFee?: LocalAmount;
  /** In grams. */
  finalWeight?: number;
}

/** Response of `replacement/shippingMethodInReplacement`. */
export interface ReplacementShippingData {
  /** The street is in `street1` or in `address1`. */
  shippingAddress?: (CustomerAddress & { address1?: string; address2?: string }) | null;
  dataList?: ReplacementShippingOption[] | null;
  /** Id of the current shipping method. */
  checkedId?: number | string | null;
  isPoBoxAddress?: boolean;
  /** Shipping methods that don't deliver to a P.O. box. */
  poString?: string | null;
}

/** Amount that the customer has to pay or gets back. */
export interface ReplacementDifference {
  /** Untranslated text, which may contain HTML. */
  showPayTitle?: string;
  showPayAmount?: UsdAmount;
}

/** Response of `replacement/reSelectShippingMethod`. */
export interface ReselectedShipping extends ReplacementDifference {
  /** Missing if the order has no replacements. */
  cartInfo?: ReplacementCartInfo | null;
}

/** Data with which the selection of shipping methods is closed. */
export interface ReplacementShippingChoice extends ReselectedShipping {
  choosedShipId: number;
}

/** Totals and shipping method of the order with its replacements. */
export interface ReplacementCartInfo {
  deliveryId: number;
  shippingName: string;
  freight: UsdAmount;
  /** Discounts on the shipping fee as fractions: for all customers, and for VIP customers. */
  reBate?: number;
  vipRebate?: number;
  freeShipping?: boolean;
  /** If false, the customer has to select another shipping method first. */
  isMeetCurrentFreight: boolean;
  /** Whether the customer can select another shipping method although this one is free. */
  showShippingCalculate?: boolean;
  /** Shipping fee for those goods that are excluded from shipping discounts. */
  noVipfreight?: UsdAmount;
  paidTotalFee: UsdAmount;
  /** Value of the goods that ran short. */
  stockoutPrice: UsdAmount;
  /** Value of the selected replacements, the discount on them, and the difference. */
  replacementPrice: UsdAmount;
  replacementRedemption: UsdAmount;
  replacementPayablePrice: UsdAmount;
  /** Value of the available goods. */
  readyPrice: UsdAmount;
  additionalFee?: UsdAmount;
  /** All taxes. Includes `otherTaxFees`. */
  ukVat?: UsdAmount;
  otherTaxFees?: UsdAmount;
  freightRedemption?: UsdAmount;
  couponPay?: UsdAmount;
  specialOffer?: UsdAmount;
  orderPrice: UsdAmount;
}

/** Replacement in the replacement cart. Amounts are for one package. */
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
  /** 0: randomly mixed. */
  mixProductType?: number;
  categoryId2?: number;
  /** In grams. */
  weight?: number;
  unitQty: number;
  unit: string;
  /** Normal price, and price as a replacement. */
  salePrice: UsdAmount;
  orderPrice: UsdAmount;
  isPromotion?: boolean;
  /** Fraction of the price that remains after the promotion. */
  discount?: number;
  /** Quantities in packages. */
  orderQty: number;
  stock: number;
  finalMinOrder?: number;
  /** Repacking fee of the line. */
  packFee?: UsdAmount;
  /** Whether the product can't be repacked. */
  isPremium?: boolean;
}

/** Common fields of the summaries for an order whose goods ran short. */
export interface SettlementData extends ReplacementDifference {
  catFilters?: CatFilterOption[] | null;
  /** Currency in which the order was placed. */
  appCurrency: Currency;
  country?: { id: number } | null;
  countryId?: number;
  /** 0.2 for 20 %. */
  ukVatFeePercent?: number;
  isShowPayTitle?: boolean;
}

/** Response of `replacement/showReplacement`. */
export interface ReplacementCartData extends SettlementData {
  cartInfo: ReplacementCartInfo;
  replacementCarts?: ReplacementCartLine[] | null;
  replacementCartsCount: number;
  subtotal: UsdAmount;
}

/** Totals of an order in two shipments: the available goods now (`ready…`), and the others later (`unReady…`). */
export interface PartOrderInfo {
  readyDeliveryId: number;
  unReadyDeliveryId: number;
  readyShippingName: string;
  unReadyShippingName: string;
  paidTotalFee: UsdAmount;
  /** Value of the goods that ran short. */
  unReadyProductAmount: UsdAmount;
  unReadyUkVat?: UsdAmount;
  unReadyOtherTaxFees?: UsdAmount;
  /** Shipping fee for those goods that are excluded from shipping discounts. */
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

/** Response of `replacement/showPartOrder`. */
export interface PartOrderData extends SettlementData {
  partOrderInfo: PartOrderInfo;
  orderItems?: ReplacementOrderItem[] | null;
  listSubtotal: UsdAmount;
  /** Number of lines in each shipment. Sent as `invoiceCategory` with the request for shipping methods. */
  orderReadyCount: number;
  orderUnReadyCount: number;
}

/** Totals of an order if the goods that ran short are cancelled. */
export interface RefuseInfo {
  deliveryId: number;
  shippingName: string;
  paidTotalFee: UsdAmount;
  /** Value of the cancelled goods. */
  unReadyProductAmount: UsdAmount;
  productAmount: UsdAmount;
  ukVat?: UsdAmount;
  otherTaxFees?: UsdAmount;
  /** Shipping fee for those goods that are excluded from shipping discounts. */
  noVipfreight?: UsdAmount;
  freight: UsdAmount;
  additionalFee?: UsdAmount;
  couponPay?: UsdAmount;
  /** Percent. */
  couponDiscount?: number;
  orderPrice: UsdAmount;
}

/** Response of `replacement/showRefuseReplacement`. */
export interface RefuseReplacementData extends SettlementData {
  refuseInfo: RefuseInfo;
  orderItems?: ReplacementOrderItem[] | null;
  listSubtotal: UsdAmount;
  /** Number of available lines. Sent as `invoiceCategory` with the request for shipping methods. */
  orderReadyCount: number;
}
