import { LocalAmount, UsdAmount } from '../money/amount-types';

/** One way in which an order can travel. */
export interface ShippingMethod {
  deliveryId: number;
  /** The carrier's service behind it, 0 when the shop chooses one. */
  shippingId: number;
  deliveryName: string;
  /** Such as "3-5". */
  workingDays?: string;
  fee: LocalAmount;
  /** Before discounts. */
  feeOld?: LocalAmount;
  feeUsd: UsdAmount;
  /** Contained in the fee: weight above the limit of a discount, or the work of sending free of charge. */
  overWeightFee?: LocalAmount;
  handFee?: LocalAmount;
  /** For goods that have no shipping discount. */
  shippingCostFee?: LocalAmount;
  /** Discounts in percent. */
  rebate?: number;
  vipRebate?: number;
  freightRebateId?: number;
  remoteFee?: LocalAmount;
  /** For customs papers of several lines. */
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
  /** The shop proposes it. */
  checked?: boolean;
  embargo?: boolean;
  poBoxDisabled?: boolean;
  /** The shop pays customs. */
  freeDuty?: boolean;
  freeShipping?: boolean;
  remoteArea?: boolean;
}

export interface ShippingMethodHint {
  /** Only companies can have it. */
  showRmCompTip?: boolean;
  /** Names of methods that go instead. */
  otherMethods?: string;
  orderCutoffDate?: string;
  countryName?: string;
  estimateDispatchDate?: string;
  estimateArrivalDate?: string;
}

/** Taxes beside the value-added tax. */
export interface OtherTaxSetting {
  /** Ids with commas between them, "-1" for every method. */
  deliveryIds?: string;
  currencyId: number;
  /** In that currency. */
  fee: number;
}

/** What a method declares to customs unless the customer says otherwise. */
export interface DeclarationDefaults {
  goodsValue?: LocalAmount;
  goodsValuePercent?: number;
  shippingValue?: LocalAmount;
  shippingValuePercent?: number;
  includeShippingFee?: boolean;
  /** The least and the most that may be declared. */
  minPrice?: LocalAmount;
  limitPrice?: LocalAmount;
  /** The customer can't change it. */
  noCustomizable?: boolean;
}

/** The best shipping discount for a method. */
export interface FreightRebate {
  id: number;
  /** The part of the cost that is taken off; 1 is free shipping. */
  reBate: number;
  /** Kilograms that it reaches to; none or 0 for any weight. */
  weightLimite?: number | null;
  /** "BatchWholeOff" when it goes by the quantity. */
  freightType?: string;
  miniMum?: UsdAmount;
  miniBatch?: number;
  minWeight?: number;
  /** For a kilogram that travels free. */
  fee?: UsdAmount;
  startDate?: string;
  endDate?: string;
  shippingNames?: string;
}

/** A shipping discount to one country, and what it is for. */
export interface FreightActivity {
  newCustomers?: boolean;
  selectCustomers?: boolean;
  /** It goes by the quantity, in the steps of `sameBatchActivities`. */
  batchWholeOffPromote?: boolean;
  /** It has no minimum. */
  wholeOffPromote?: boolean;
  sameBatchActivities?: { reBate?: number; miniBatch: number }[] | null;
  freightRebate?: FreightRebate | null;
  /** Names of the methods, perhaps on several lines. */
  showShippingNames?: string;
  containSeaFreight?: boolean;
  containRailwayFreight?: boolean;
  /** In grams. */
  seaFreightMinWeight?: number;
  railwayFreightMinWeight?: number;
}

export interface DeliveryFeeResult {
  shippingMethodByWeight?: DeliveryFeeMethod[] | null;
  /** Ships and aeroplanes have notes of their own. */
  seaOrAirFreightFlag?: boolean;
}

export interface DeliveryFeeMethod {
  name: string;
  freeDuty?: boolean;
  /** Such as "3-5". */
  receiveDays: string;
  totalFreight: UsdAmount;
}
