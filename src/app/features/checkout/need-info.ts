import { LocalAmount, UsdAmount } from '../../core/money/amount-types';
import { CustomerAddress } from '../../core/records/address';
import { AllKindsOfId } from '../../core/records/all-kinds-of-id';
import { AddressTaxes, OrderAmounts, ShippingMethodListResult, UsaTariffSetting } from '../../core/records/checkout';
import { Currency } from '../../core/records/session';
import { FreightRebate, ShippingMethod } from '../../core/records/shipping';

/** The data of the order on which shipping costs, taxes and customs rules depend. */
export interface ShippingMethodNeedInfo {
  address: CustomerAddress;
  currency: Currency;
  shippingMethodList: ShippingMethod[];
  /** Which tax numbers customs require. */
  invoice: AddressTaxes;
  /** Whether Australia's goods and services tax applies. */
  gstStatus: boolean;
  /** Tells which shipping methods require an EORI number. */
  taxSetting?: ShippingMethodListResult['taxSetting'];
  /** The server's lists of countries and shipping methods with customs rules. */
  allKindsOfId: AllKindsOfId;
  /** Ids of shipping methods with a limit for the declared value: 140 US dollars to Canada, otherwise 130. */
  under140TipIds: number[];
  /** All amounts of the order, and the customer's cash balance. */
  totalPrice: OrderAmounts;
  /** Best shipping discounts, by method id. */
  minFreightRebateMap: Record<string, FreightRebate>;
  vipRebate?: number;
  vipRatingId?: number;
  /** Price of the goods, which is also the highest value that can be declared to customs. */
  productAmount: UsdAmount;
  /** An amount, not a rate: `productAmount` in the customer's currency. */
  productAmountRate: LocalAmount;
  /** Whether the goods of both storefronts are shipped together. */
  togetherFreight: boolean;
  usaTariffSetting?: UsaTariffSetting | null;
  /** Number of cart lines that can't be shipped with every method. */
  hasLimitProduct: number;
}
