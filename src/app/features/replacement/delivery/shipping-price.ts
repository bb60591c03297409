import { OWN_FORWARDER } from '../../../core/country-and-shipping-ids';
import { UsdAmount } from '../../../core/money/amount-types';
import { ReplacementShippingOption } from '../../../core/records/replacement';
import { shippingDiscount } from '../shared/discount';

/** What sending costs in one way. */
export interface ShippingPrice {
  now: UsdAmount;
  /** Struck. */
  old?: UsdAmount;
  /** Percent off; 100 when it is free. */
  off: number;
}

/** Nothing while the shop has no price. */
export function shippingPrice(option: ReplacementShippingOption): ShippingPrice | undefined {
  const { shipping, totalFreight: now, totalFreightWithoutRebate, oldShippingOption, isFreeShipping } = option;
  if (now < 0) return undefined;
  if (Number(shipping.id) === OWN_FORWARDER) return { now, off: 0 };
  if (isFreeShipping) return { now, old: oldShippingOption?.totalFreightWithoutRebate, off: 100 };
  const off = shippingDiscount(option.rebate, option.vipBate);
  return { now, old: off ? totalFreightWithoutRebate : undefined, off };
}
