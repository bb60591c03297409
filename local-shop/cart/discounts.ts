import type { BatchWholeOffPromote, CartFreightActivity, CartFreightRebate } from '../../src/app/core/records/cart';
import { countryOf, isNewcomer } from '../programmes/newcomers';
import { isReached, offersTo, type ShippingOffer } from '../programmes/shipping-offers';
import type { Owner } from './bill';

/** Percent off all goods, by their packages. */
export const BY_QUANTITY: BatchWholeOffPromote[] = [
  { startBatch: 200, discount: 5 },
  { startBatch: 500, discount: 8 },
];

const rebateOf = ({ from = 0, rebate, kilograms }: ShippingOffer): CartFreightRebate => ({
  minPrice: from,
  rebate,
  weightLimite: kilograms,
});

export const orderDiscount = (packages: number): number =>
  BY_QUANTITY.findLast(({ startBatch }) => startBatch <= packages)?.discount ?? 0;

/** The discounts that the cart has reached, and the next ones. */
export function activityOf(packages: number, goods: number, owner: Owner): CartFreightActivity {
  const reached = BY_QUANTITY.findLast(({ startBatch }) => startBatch <= packages);
  const next = BY_QUANTITY.find(({ startBatch }) => startBatch > packages);
  const shipping = offersTo(countryOf(owner.customer), isNewcomer(owner)).sort((a, b) => a.rebate - b.rebate);
  const best = shipping.findLast((offer) => isReached(offer, { goods, packages }));
  const better = shipping.filter(({ from = 0, rebate }) => from > goods && rebate > (best?.rebate ?? 0));
  return {
    openBatchWholeOff: true,
    batchWholeOffPromotes: [reached, next].filter((step) => !!step),
    showOneBatch: !reached,
    zvRebate: better.map(rebateOf).sort((a, b) => a.minPrice - b.minPrice),
    selectedRebate: best && rebateOf(best),
  };
}
