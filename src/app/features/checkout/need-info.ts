import { LocalAmount, UsdAmount } from '../../core/money/amount-types';
import { CustomerAddress } from '../../core/records/address';
import { AllKindsOfId } from '../../core/records/all-kinds-of-id';
import { AddressTaxes, OrderAmounts, ShippingMethodListResult, UsaTariffSetting } from '../../core/records/checkout';
import { Currency } from '../../core/records/session';
import { FreightRebate, ShippingMethod } from '../../core/records/shipping';

/** All that the choice of a shipping method and its papers depend on. A new one comes with every answer of the shop. */
export interface ShippingMethodNeedInfo {
  address: CustomerAddress;
  currency: Currency;
  shippingMethodList: ShippingMethod[];
  invoice: AddressTaxes;
  /** Australia's goods and services tax applies. */
  gstStatus: boolean;
  taxSetting?: ShippingMethodListResult['taxSetting'];
  allKindsOfId: AllKindsOfId;
  under140TipIds: number[];
  totalPrice: OrderAmounts;
  /** By the id of the method. */
  minFreightRebateMap: Record<string, FreightRebate>;
  vipRebate?: number;
  vipRatingId?: number;
  /** What the goods cost, and what customs are told unless the customer says otherwise. */
  productAmount: UsdAmount;
  productAmountRate: LocalAmount;
  /** The goods of both storefronts travel together. */
  togetherFreight: boolean;
  usaTariffSetting?: UsaTariffSetting | null;
  /** Lines that not every method takes. */
  hasLimitProduct: number;
}
