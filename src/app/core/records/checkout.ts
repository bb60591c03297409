import { LocalAmount, UsdAmount } from '../money/amount-types';
import { PageData, ResponseState } from '../response-state';
import { CustomerAddress } from './address';
import type { AllKindsOfId } from './all-kinds-of-id';
import { CartLine } from './cart';
import { FreightRebate, ShippingMethod } from './shipping';

/** Whether the cart can be ordered, and with which addresses. */
export interface CheckCartResult {
  res: { state: ResponseState };
  address?: CustomerAddress | null;
  billAddress?: CustomerAddress | null;
  allKindsOfId?: Partial<AllKindsOfId> | null;
  /** Shipping methods for parcels of little worth. */
  under140TipIds?: number[] | null;
}

/** How many of the ordered lines are of each kind. */
export type CheckoutCounts = Partial<
  Record<'Normal' | 'Promotion' | 'Closeout' | 'FreightExcludeProduct' | 'PerOrder' | 'Limite', number>
>;

export interface CheckoutItemsResult {
  /** A shop may leave out an empty one. */
  zvPageData?: PageData<CartLine>;
  /** Lines of the second storefront. */
  selectedPageData?: PageData<CartLine> | null;
  checkedProductQtyMap?: CheckoutCounts | null;
  unAvailableList?: UnavailableItem[] | null;
  showNoShippingDiscountTip?: boolean;
}

/** A line that was sold out meanwhile. */
export interface UnavailableItem {
  id: number;
  product: { mainImageName: string; name: string; code: string };
}

export interface ShippingMethodListResult {
  zvShippingMethod?: ShippingMethod[] | null;
  zvInvoice?: AddressTaxes | null;
  otherClue?: {
    /** The goods of both storefronts travel together, and count together. */
    togetherFreight?: boolean;
    /** Australia's goods and services tax applies. */
    gstStatus?: boolean;
  };
  totalPrice: OrderAmounts;
  /** Methods that demand an EORI number: ids with commas between them, "-1" for all. */
  taxSetting?: { delivery?: string } | null;
  usaTariffSetting?: UsaTariffSetting | null;
  cheapestRebateId?: number | null;
  cheapestDeliveryId?: number | null;
  /** Lines that not every method takes. */
  limitProduct?: number;
  /** By the id of the method. */
  minFreightRebateMap?: Record<string, FreightRebate> | null;
  totalBatch?: number;
  vipRatingId?: number;
  vipRebate?: number;
}

/** What customs want to know at this address. */
export interface AddressTaxes {
  /** Kind of the main number: "EORI", "FISCAL", "NPWP", "VAT", "None". */
  type?: string;
  anotherTaxType?: string;
  /** Methods whose fee is declared along, with a comma around each id. */
  feeOnMethod?: string;
}

export interface OrderAmounts {
  /** Items. */
  count: number;
  /** Goods before discounts. */
  product: LocalAmount;
  save?: LocalAmount;
  /** In percent. */
  discount?: number;
  /** Goods after discounts. */
  needPayProductAmount: LocalAmount;
  /** Goods that count for shipping discounts. */
  noVolumeProductAmount?: UsdAmount;
  /** Additional fees, such as repacking. */
  fee?: LocalAmount;
  specialOffer?: LocalAmount;
  /** The customer's cash. */
  balance?: LocalAmount;
  productUsd?: UsdAmount;
  zvProductUsd?: UsdAmount;
  selectedProductUsd?: UsdAmount;
  invoiceSetting?: VatSetting | null;
  /** Units per US dollar. */
  audRate?: number;
  eurRate?: number;
  chfRate?: number;
}

/** The value-added tax at an address. Method ids come with commas between them. */
export interface VatSetting {
  /** 0.2 is 20 %. */
  feePercent: number;
  /** Units per US dollar of the currency in which the threshold is. */
  rate: number;
  /** Above this the carrier collects the tax, and not the shop. */
  lowerThanAmount: number;
  /** Methods with which companies pay none. */
  deliveryIds?: string | null;
  /** Methods with which those pay none who have a tax number. */
  taxAvoidVatDeliveryIds?: string | null;
  /** Whoever has a tax number pays none. */
  taxCodeAvoidVat?: boolean;
}

/** Customs of the United States. Amounts are in US dollars; method ids come with commas between them. */
export interface UsaTariffSetting {
  /** Customers are told what duty to expect. */
  usTariff?: boolean;
  uSTariffShippingId?: string;
  /** The shop collects the duty for small packages. */
  openSmallPackageDuty?: boolean;
  smallPackageDutyRate?: number;
  smallPackageDutyFee?: UsdAmount;
  smallPackageDutyShippingIds?: string;
  /** Which side of `uSTariffCommentsMoney` is spared the full procedure: 1 below it, 2 above it. */
  usTariffCommentsCond?: number;
  uSTariffCommentsMoney?: UsdAmount;
  /** In percent. */
  uSTariffDuty?: number;
  /** The fee for processing, in percent. */
  uSTariffMPF?: number;
  uSTariffMPFMin?: UsdAmount;
  uSTariffMPFMax?: UsdAmount;
  /** The least for the customs bond. */
  uSTariffDB?: UsdAmount | string;
  /** Kinds of goods by the customs tariff. */
  uSTariffHsItems?: number;
  uSTariffAndDHL?: string;
  uSTariffAndUPS?: string;
  uSTariffAndFedEx?: string;
  /** Kinds of goods that each carrier clears without charge, and what another one costs. */
  uSTariffAndDHLQuantity?: number;
  uSTariffAndUPSQuantity?: number;
  uSTariffAndFedExQuantity?: number;
  uSTariffAndDHLMoney?: UsdAmount;
  uSTariffAndUPSMoney?: UsdAmount;
  uSTariffAndFedExMoney?: UsdAmount;
  uSTariffOthers?: UsdAmount | string;
}

/** Kinds of tax numbers, as orders name them. */
export enum TaxType {
  None = 0,
  VAT = 1,
  EORI = 2,
  FISCAL = 3,
  ID_CART = 4,
  ABN = 5,
  CCIC = 6,
}

/** An order as the checkout sends it. */
export interface CreateOrderRequest {
  customerId?: number;
  currencyId: number;
  selectedCart?: string;
  useCash: boolean;
  /** An approved payment with PayPal. */
  paymentMethodNonce?: string;
  payerID?: string;
  zvOtherInfo: {
    couponValue?: UsdAmount;
    couponCode?: string;
    /** With commas between them. */
    giftCodes?: string;
    checkedItemIds: number[];
  };
  wqOtherInfo: Record<string, never>;
  zvShippingInfo: OrderShippingInfo | null;
  zvInvoiceInfo: OrderInvoiceInfo | null;
  cheapestId?: number | null;
  cheapestDeliveryId?: number | null;
  defaultDeliveryId: number | null;
}

export interface OrderShippingInfo {
  shippingId: number;
  shippingFee: LocalAmount;
  overWeightFee?: LocalAmount;
  freeShipping?: boolean;
  /** Percent of the fee that is declared to customs. */
  shippingFeeRate: number;
  freightRebateId: number | null;
}

export interface OrderInvoiceInfo {
  vatCode?: string;
  anotherCPFCode?: string;
  /** Percent of the goods' worth that is declared. */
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
  /** The number of the new order; its thousands may be parted. */
  message?: string;
  cartNum?: number;
  batchDiscount?: number;
}
