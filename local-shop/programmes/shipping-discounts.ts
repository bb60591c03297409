import type { CustomerShippingDiscount } from '../../src/app/core/records/account-lists';
import { FreightType } from '../../src/app/core/records/product-detail';
import type { FreightRebate } from '../../src/app/core/records/shipping';
import type { Call } from '../call';
import { dateIn } from '../dates';
import { vipDiscount } from '../vip';
import { countryOf, isNewcomer } from './newcomers';

/** A shipping discount. The cart advertises it, the checkout applies it. Amounts are in US dollars. */
export interface ShippingDiscount {
  id: number;
  /** Discount from 0 to 1. 1 means free shipping, with one method that the shop chooses. */
  rebate: number;
  minGoodsUsd?: number;
  minPackages?: number;
  /** Weight that is shipped for free. Additional weight is charged. */
  freeKilograms?: number;
  /** Ids of the countries. All if absent. */
  countryIds?: number[];
  excludedCountryIds?: number[];
  onlyFirstOrder?: boolean;
}

const [GERMANY, FRANCE, JAPAN, AMERICA] = [24, 34, 53, 103];

/** Minimum value of a first order for a free gift, and in most countries for free shipping. */
export const FIRST_ORDER_MIN_USD = 69;

const SHIPPING_DISCOUNTS: ShippingDiscount[] = [
  {
    id: 93,
    rebate: 1,
    minGoodsUsd: FIRST_ORDER_MIN_USD,
    freeKilograms: 2,
    excludedCountryIds: [AMERICA, JAPAN],
    onlyFirstOrder: true,
  },
  { id: 94, rebate: 1, minGoodsUsd: 49, freeKilograms: 2, countryIds: [JAPAN], onlyFirstOrder: true },
  { id: 92, rebate: 1, minGoodsUsd: 100, freeKilograms: 2 },
  { id: 91, rebate: 0.3, minGoodsUsd: 50 },
  { id: 95, rebate: 0.35, minPackages: 50, countryIds: [GERMANY] },
  { id: 96, rebate: 0.45, minPackages: 100, countryIds: [GERMANY] },
  { id: 97, rebate: 0.1, countryIds: [FRANCE] },
];

/**
 * Returns the discounts for a country.
 * @param isFirstOrder whether the customer has no order yet
 */
export const shippingDiscountsTo = (country: number, isFirstOrder: boolean): ShippingDiscount[] =>
  SHIPPING_DISCOUNTS.filter(
    ({ countryIds, excludedCountryIds, onlyFirstOrder }) =>
      (countryIds?.includes(country) ?? true) &&
      !excludedCountryIds?.includes(country) &&
      (isFirstOrder || !onlyFirstOrder),
  );

/** Whether an order reaches the minimums of the discount. */
export const isDiscountEarned = (
  { minGoodsUsd = 0, minPackages = 0 }: ShippingDiscount,
  order: { goods: number; packages: number },
) => order.goods >= minGoodsUsd && order.packages >= minPackages;

const validityDates = () => ({ startDate: `${dateIn(-10)} 00:00:00`, endDate: `${dateIn(50)} 23:59:59` });

/** Returns the discounts that the customer gets for larger orders. */
export const discountRecordsFor = ({ state, customer }: Call): CustomerShippingDiscount[] =>
  shippingDiscountsTo(countryOf(customer), isNewcomer({ state, customer }))
    .filter(({ minGoodsUsd, minPackages }) => minGoodsUsd || minPackages)
    .map(({ rebate, minGoodsUsd, minPackages, freeKilograms }) => ({
      freightType: minPackages ? FreightType.ByQuantity : 2,
      reBate: rebate,
      miniMum: minGoodsUsd,
      miniBatch: minPackages,
      weightLimite: freeKilograms,
      ...(rebate < 1 && { vipRatingId: customer?.vip.rating, vipRebate: vipDiscount(customer) }),
      ...validityDates(),
    }));

export function rebateRecord(discount: ShippingDiscount, shippingNames: string): FreightRebate {
  const { id, rebate, minGoodsUsd, minPackages, freeKilograms } = discount;
  return {
    id,
    reBate: rebate,
    freightType: minPackages ? 'BatchWholeOff' : undefined,
    miniMum: minGoodsUsd,
    miniBatch: minPackages,
    weightLimite: freeKilograms,
    ...validityDates(),
    shippingNames,
  };
}
