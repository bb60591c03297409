import type { CustomerShippingDiscount } from '../../src/app/core/records/account-lists';
import { FreightType } from '../../src/app/core/records/product-detail';
import type { FreightRebate } from '../../src/app/core/records/shipping';
import type { Call } from '../call';
import { dateIn } from '../dates';
import { vipDiscount } from '../vip';
import { countryOf, isNewcomer } from './newcomers';

/**
 * A shipping discount of the shop: the cart advertises it, the checkout applies it, and the list of offers explains it.
 * Discounts are parts of the cost; 1 is free shipping, by the one way that the shop chooses. Amounts are in US dollars.
 */
export interface ShippingDiscount {
  id: number;
  rebate: number;
  /** Least worth of the goods. Without one, and without packages, the offer holds for every order. */
  minGoodsUsd?: number;
  /** Least number of packages. */
  minPackages?: number;
  /** Kilograms that are free; what is above them is charged. */
  freeKilograms?: number;
  /** Countries by their id; all when absent. */
  countryIds?: number[];
  excludedCountryIds?: number[];
  onlyFirstOrder?: boolean;
}

const [GERMANY, FRANCE, JAPAN, AMERICA] = [24, 34, 53, 103];

/** What a first order must be worth for its gift, and for free shipping nearly everywhere. */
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

/** What a country has, for somebody who has ordered before or not. */
export const shippingDiscountsTo = (country: number, isFirst: boolean): ShippingDiscount[] =>
  SHIPPING_DISCOUNTS.filter(
    ({ countryIds, excludedCountryIds, onlyFirstOrder }) =>
      (countryIds?.includes(country) ?? true) && !excludedCountryIds?.includes(country) && (isFirst || !onlyFirstOrder),
  );

/** An order like this has earned the offer. */
export const isDiscountEarned = (
  { minGoodsUsd = 0, minPackages = 0 }: ShippingDiscount,
  order: { goods: number; packages: number },
) => order.goods >= minGoodsUsd && order.packages >= minPackages;

const validityDates = () => ({ startDate: `${dateIn(-10)} 00:00:00`, endDate: `${dateIn(50)} 23:59:59` });

/** What the checkout takes off shipping for this customer once an order is large enough. */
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

/** The offer as the app knows it. */
export function rebateRecord(offer: ShippingDiscount, shippingNames: string): FreightRebate {
  const { id, rebate, minGoodsUsd, minPackages, freeKilograms } = offer;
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
