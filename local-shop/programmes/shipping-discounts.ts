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
  from?: number;
  /** Least number of packages. */
  packages?: number;
  /** Kilograms that are free; what is above them is charged. */
  kilograms?: number;
  /** Countries by their id; all when absent. */
  to?: number[];
  notTo?: number[];
  onlyFirst?: boolean;
}

const [GERMANY, FRANCE, JAPAN, AMERICA] = [24, 34, 53, 103];

/** What a first order must be worth for its gift, and for free shipping nearly everywhere. */
export const FIRST_ORDER_MIN_USD = 69;

const OFFERS: ShippingDiscount[] = [
  { id: 93, rebate: 1, from: FIRST_ORDER_MIN_USD, kilograms: 2, notTo: [AMERICA, JAPAN], onlyFirst: true },
  { id: 94, rebate: 1, from: 49, kilograms: 2, to: [JAPAN], onlyFirst: true },
  { id: 92, rebate: 1, from: 100, kilograms: 2 },
  { id: 91, rebate: 0.3, from: 50 },
  { id: 95, rebate: 0.35, packages: 50, to: [GERMANY] },
  { id: 96, rebate: 0.45, packages: 100, to: [GERMANY] },
  { id: 97, rebate: 0.1, to: [FRANCE] },
];

/** What a country has, for somebody who has ordered before or not. */
export const shippingDiscountsTo = (country: number, isFirst: boolean): ShippingDiscount[] =>
  OFFERS.filter(
    ({ to, notTo, onlyFirst }) =>
      (to?.includes(country) ?? true) && !notTo?.includes(country) && (isFirst || !onlyFirst),
  );

/** An order like this has earned the offer. */
export const isDiscountEarned = (
  { from = 0, packages = 0 }: ShippingDiscount,
  order: { goods: number; packages: number },
) => order.goods >= from && order.packages >= packages;

const validity = () => ({ startDate: `${dateIn(-10)} 00:00:00`, endDate: `${dateIn(50)} 23:59:59` });

/** What the checkout takes off shipping for this customer once an order is large enough. */
export const discountRecordsFor = ({ state, customer }: Call): CustomerShippingDiscount[] =>
  shippingDiscountsTo(countryOf(customer), isNewcomer({ state, customer }))
    .filter(({ from, packages }) => from || packages)
    .map(({ rebate, from, packages, kilograms }) => ({
      freightType: packages ? FreightType.ByQuantity : 2,
      reBate: rebate,
      miniMum: from,
      miniBatch: packages,
      weightLimite: kilograms,
      ...(rebate < 1 && { vipRatingId: customer?.vip.rating, vipRebate: vipDiscount(customer) }),
      ...validity(),
    }));

/** The offer as the app knows it. */
export function rebateRecord(offer: ShippingDiscount, shippingNames: string): FreightRebate {
  const { id, rebate, from, packages, kilograms } = offer;
  return {
    id,
    reBate: rebate,
    freightType: packages ? 'BatchWholeOff' : undefined,
    miniMum: from,
    miniBatch: packages,
    weightLimite: kilograms,
    ...validity(),
    shippingNames,
  };
}
