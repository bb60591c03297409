import { LocalAmount, UsdAmount } from '../money/amount-types';
import { PageData, ResponseState } from '../response-state';
import { CustomerAddress } from './address';
import type { AllKindsOfId } from './all-kinds-of-id';
import { CartLine } from './cart';
import { FreightRebate, ShippingMethod } from './shipping';

/** Whether the cart can be ordered, and the addresses for the order. */
export interface CheckCartResult {
  res: { state: ResponseState };
  address?: CustomerAddress | null;
  billAddress?: CustomerAddress | null;
  allKindsOfId?: Partial<AllKindsOfId> | null;
  /** Ids of shipping methods for parcels of low value. */
  under140TipIds?: number[] | null;
}

/** Number of ordered lines of each kind. */
export type CheckoutCounts = Partial<
  Record<'Normal' | 'Promotion' | 'Closeout' | 'FreightExcludeProduct' | 'PerOrder' | 'Limite', number>
>;

export interface CheckoutItemsResult {
  /** May be missing if it is empty. */
  zvPageData?: PageData<CartLine>;
  /** Cart lines of the second storefront. */
  selectedPageData?: PageData<CartLine> | null;
  checkedProductQtyMap?: CheckoutCounts | null;
  unAvailableList?: UnavailableItem[] | null;
  showNoShippingDiscountTip?: boolean;
}

/** Cart line that is sold out meanwhile. */
export interface UnavailableItem {
  id: number;
  product: { mainImageName: string; name: string; code: string };
}

export interface ShippingMethodListResult {
  zvShippingMethod?: ShippingMethod[] | null;
  zvInvoice?: AddressTaxes | null;
  otherClue?: {
    /** Whether the goods of both storefronts are shipped together. Their values are added up then. */
    togetherFreight?: boolean;
    /** Whether Australia's goods and services tax applies. */
    gstStatus?: boolean;
  };
  totalPrice: OrderAmounts;
  /** Ids of the shipping methods that require an EORI number, separated by commas. "-1" means all. */
  taxSetting?: { delivery?: string } | null;
  usaTariffSetting?: UsaTariffSetting | null;
  /** Id of the best shipping discount. */
  cheapestRebateId?: number | null;
  cheapestDeliveryId?: number | null;
  /** Number of lines that some shipping methods exclude. */
  limitProduct?: number;
  /** Best shipping discount by the id of the shipping method. */
  minFreightRebateMap?: Record<string, FreightRebate> | null;
  /** Number of packages. */
  totalBatch?: number;
  vipRatingId?: number;
  vipRebate?: number;
}

/** Numbers that customs require for this address. */
export interface AddressTaxes {
  /** Type of the main number: "EORI", "FISCAL", "NPWP", "VAT" or "None". */
  type?: string;
  anotherTaxType?: string;
  /** Ids of the shipping methods whose fee is declared as well, each one between commas. */
  feeOnMethod?: string;
}

export interface OrderAmounts {
  /** Number of items. */
  count: number;
  /** Value of the goods before discounts. */
  product: LocalAmount;
  save?: LocalAmount;
  /** In percent. */
  discount?: number;
  /** Value of the goods after discounts. */
  needPayProductAmount: LocalAmount;
  /** Value of the goods that count for shipping discounts. */
  noVolumeProductAmount?: UsdAmount;
  /** Additional fees, for instance for repacking. */
  fee?: LocalAmount;
  specialOffer?: LocalAmount;
  /** The customer's cash balance. */
  balance?: LocalAmount;
  productUsd?: UsdAmount;
  zvProductUsd?: UsdAmount;
  selectedProductUsd?: UsdAmount;
  /** Rules for the value-added tax. */
  invoiceSetting?: VatSetting | null;
  /** Exchange rates: units per US dollar. */
  audRate?: number;
  eurRate?: number;
  chfRate?: number;
}

/** Value-added tax for an address. Ids of shipping methods are separated by commas. */
export interface VatSetting {
  /** Tax rate as a fraction: 0.2 is 20 %. */
  feePercent: number;
  /** Exchange rate of the currency of `lowerThanAmount`, in units per US dollar. */
  rate: number;
  /** Up to this value of the goods the shop collects the tax, above it the carrier. */
  lowerThanAmount: number;
  /** Shipping methods for which companies pay no tax. */
  deliveryIds?: string | null;
  /** Shipping methods for which customers with a tax number pay no tax. */
  taxAvoidVatDeliveryIds?: string | null;
  /** Whether customers with a tax number pay no tax. */
  taxCodeAvoidVat?: boolean;
}

/** Customs rules of the United States. Amounts are in US dollars. Ids of shipping methods are separated by commas. */
export interface UsaTariffSetting {
  /** Whether the expected duty is shown to the customer. */
  usTariff?: boolean;
  /** Shipping methods for which the duty is shown. */
  uSTariffShippingId?: string;
  /** Whether the shop collects the duty for small packages. */
  openSmallPackageDuty?: boolean;
  smallPackageDutyRate?: number;
  smallPackageDutyFee?: UsdAmount | string;
  smallPackageDutyShippingIds?: string;
  /** Which orders don't need the full customs procedure: 1: those below `uSTariffCommentsMoney`, 2: those above it. */
  usTariffCommentsCond?: number | string;
  uSTariffCommentsMoney?: UsdAmount;
  /** In percent. */
  uSTariffDuty?: number;
  /** Merchandise processing fee, in percent. */
  uSTariffMPF?: number;
  uSTariffMPFMin?: UsdAmount;
  uSTariffMPFMax?: UsdAmount;
  /** Minimum fee for the customs bond. */
  uSTariffDB?: UsdAmount | string;
  /** Number of different tariff codes in the order. */
  uSTariffHsItems?: number;
  /** Shipping methods of each carrier. */
  uSTariffAndDHL?: string;
  uSTariffAndUPS?: string;
  uSTariffAndFedEx?: string;
  /** Number of tariff codes that each carrier clears without a charge, and the fee for each further one. */
  uSTariffAndDHLQuantity?: number;
  uSTariffAndUPSQuantity?: number;
  uSTariffAndFedExQuantity?: number;
  uSTariffAndDHLMoney?: UsdAmount;
  uSTariffAndUPSMoney?: UsdAmount;
  uSTariffAndFedExMoney?: UsdAmount;
  /** Other fees. */
  uSTariffOthers?: UsdAmount | string;
}

/** Types of tax numbers in orders. */
export enum TaxType {
  None = 0,
  VAT = 1,
  EORI = 2,
  FISCAL = 3,
  /** Number of the customer's identity card. */
  ID_CART = 4,
  /** Australian business number. */
  ABN = 5,
  /** Number that the customs of Korea require. */
  CCIC = 6,
}

/** Order that the checkout sends to the server. */
export interface CreateOrderRequest {
  customerId?: number;
  currencyId: number;
  /** Whether the order comes from the cart of the second storefront, as a text. */
  selectedCart?: string;
  useCash: boolean;
  /** Payment that the customer has approved at PayPal. */
  paymentMethodNonce?: string;
  payerID?: string;
  zvOtherInfo: {
    couponValue?: UsdAmount;
    couponCode?: string;
    /** Separated by commas. */
    giftCodes?: string;
    checkedItemIds: number[];
  };
  /** Always empty. */
  wqOtherInfo: Record<string, never>;
  zvShippingInfo: OrderShippingInfo | null;
  zvInvoiceInfo: OrderInvoiceInfo | null;
  /** Id of the best shipping discount. */
  cheapestId?: number | null;
  cheapestDeliveryId?: number | null;
  /** Id of the first shipping method in the list. */
  defaultDeliveryId: number | null;
}

export interface OrderShippingInfo {
  shippingId: number;
  shippingFee: LocalAmount;
  overWeightFee?: LocalAmount;
  freeShipping?: boolean;
  /** Part of the shipping fee that is declared to customs, in percent. */
  shippingFeeRate: number;
  freightRebateId: number | null;
}

export interface OrderInvoiceInfo {
  vatCode?: string;
  anotherCPFCode?: string;
  /** Part of the goods' value that is declared to customs, in percent. */
  invoiceRate: number;
  goodsValue: LocalAmount;
  includeShippingFee: boolean;
  freightValue: UsdAmount;
  freightValuePercent: number;
  orderComments?: string;
  entityName?: string;
  companyName?: string;
  gstFee: LocalAmount;
  vatFee: LocalAmount;
  agentName?: string;
  agentPhone?: string;
  agentEmail?: string;
}

export interface CreateOrderResult {
  state: ResponseState;
  /** Number of the new order. May contain thousands separators. */
  message?: string;
  cartNum?: number;
  batchDiscount?: number;
}
