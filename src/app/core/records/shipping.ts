import { LocalAmount, UsdAmount } from '../money/amount-types';

/** Shipping method for an order. */
export interface ShippingMethod {
  deliveryId: number;
  /** Id of the carrier's service, 0 if the shop selects it. */
  shippingId: number;
  deliveryName: string;
  /** Working days, such as "3-5". */
  workingDays?: string;
  fee: LocalAmount;
  /** Fee before discounts. */
  feeOld?: LocalAmount;
  feeUsd: UsdAmount;
  /** Parts of the fee: for the weight above the limit of a discount, and for handling a free shipment. */
  overWeightFee?: LocalAmount;
  handFee?: LocalAmount;
  /** Shipping fee for those goods that are excluded from shipping discounts. */
  shippingCostFee?: LocalAmount;
  /** Discounts in percent. */
  rebate?: number;
  vipRebate?: number;
  freightRebateId?: number;
  remoteFee?: LocalAmount;
  /** Fee for customs documents with several lines. */
  invoiceCategoryFee?: LocalAmount;
  otherTaxFees?: UsdAmount;
  vatOtherFeeSettings?: OtherTaxSetting | null;
  /** In grams. */
  weight: number;
  status: ShippingMethodStatus;
  clue: ShippingMethodHint;
  defaultInvoice?: DeclarationDefaults;
}

export interface ShippingMethodStatus {
  /** Whether it is selected by default. */
  checked?: boolean;
  embargo?: boolean;
  poBoxDisabled?: boolean;
  /** Whether the shop pays the customs duties. */
  freeDuty?: boolean;
  freeShipping?: boolean;
  remoteArea?: boolean;
}

export interface ShippingMethodHint {
  /** Whether only companies can use this method. */
  showRmCompTip?: boolean;
  /** Names of alternative shipping methods. */
  otherMethods?: string;
  orderCutoffDate?: string;
  countryName?: string;
  estimateDispatchDate?: string;
  estimateArrivalDate?: string;
}

/** Taxes in addition to the value-added tax. */
export interface OtherTaxSetting {
  /** Ids of the shipping methods, separated by commas. "-1" means all. */
  deliveryIds?: string;
  currencyId: number;
  /** In the currency `currencyId`. */
  fee: number;
}

/** Default declaration to customs for a shipping method. */
export interface DeclarationDefaults {
  goodsValue?: LocalAmount;
  /** Declared value in percent of the price of the goods. */
  goodsValuePercent?: number;
  shippingValue?: LocalAmount;
  /** Declared shipping cost in percent of the shipping fee. */
  shippingValuePercent?: number;
  includeShippingFee?: boolean;
  /** Minimum and maximum of the declared value. */
  minPrice?: LocalAmount;
  limitPrice?: LocalAmount;
  /** Whether the customer can't change the declaration. */
  noCustomizable?: boolean;
}

/** Best shipping discount for a shipping method. */
export interface FreightRebate {
  id: number;
  /** Discount as a fraction. 1 is free shipping. */
  reBate: number;
  /** Weight limit in kilograms. Without a value or with 0 there is no limit. */
  weightLimite?: number | null;
  /** "BatchWholeOff" if the discount depends on the quantity. */
  freightType?: string;
  /** Minimum amount, number of packages and weight of the order. */
  miniMum?: UsdAmount;
  miniBatch?: number;
  minWeight?: number;
  /** Handling fee for each kilogram that is shipped free. */
  fee?: UsdAmount;
  startDate?: string;
  endDate?: string;
  shippingNames?: string;
}

/** Shipping discount for a country, and its conditions. */
export interface FreightActivity {
  newCustomers?: boolean;
  selectCustomers?: boolean;
  /** Whether the discount depends on the quantity, by the steps of `sameBatchActivities`. */
  batchWholeOffPromote?: boolean;
  /** Whether the discount has no minimum order. */
  wholeOffPromote?: boolean;
  /** `reBate` is the discount as a fraction, `miniBatch` the minimum number of packages for it. */
  sameBatchActivities?: { reBate?: number; miniBatch: number }[] | null;
  freightRebate?: FreightRebate | null;
  /** Names of the shipping methods, perhaps on several lines. */
  showShippingNames?: string;
  containSeaFreight?: boolean;
  containRailwayFreight?: boolean;
  /** In grams. */
  seaFreightMinWeight?: number;
  railwayFreightMinWeight?: number;
}

export interface DeliveryFeeResult {
  shippingMethodByWeight?: DeliveryFeeMethod[] | null;
  /** Whether to show the notes on sea and air freight. */
  seaOrAirFreightFlag?: boolean;
}

export interface DeliveryFeeMethod {
  name: string;
  freeDuty?: boolean;
  /** Working days, such as "3-5". */
  receiveDays: string;
  totalFreight: UsdAmount;
}
