import { OWN_FORWARDER } from '../../../core/country-and-shipping-ids';
import { UsdAmount } from '../../../core/money/amount-types';
import { toPercent } from '../../../core/money/multiply';
import { ReplacementShippingOption } from '../../../core/records/replacement';
import { shippingDiscount } from '../../../shared/money-lines/money-line';

export interface ShippingPrice {
  now: UsdAmount;
  /** Price without the discount. Shown crossed out. */
  old?: UsdAmount;
  /** Discount in percent. 100 if shipping is free. */
  discount: number;
}

/** Returns the price of a shipping method and its discount, or undefined if the server has no price. */
export function shippingPrice(option: ReplacementShippingOption): ShippingPrice | undefined {
  const { shipping, totalFreight: now, totalFreightWithoutRebate, oldShippingOption, isFreeShipping } = option;
  if (now < 0) return undefined;
  if (Number(shipping.id) === OWN_FORWARDER) return { now, discount: 0 };
  if (isFreeShipping) return { now, old: oldShippingOption?.totalFreightWithoutRebate, discount: 100 };
  const discount = shippingDiscount(toPercent(option.rebate), toPercent(option.vipBate));
  return { now, old: discount ? totalFreightWithoutRebate : undefined, discount };
}
