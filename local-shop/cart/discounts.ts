import type { BatchWholeOffPromote, CartFreightActivity, CartFreightRebate } from '../../src/app/core/records/cart';
import type { CartOwner } from '../call';
import { countryOf, isNewcomer } from '../programmes/newcomers';
import { isDiscountEarned, type ShippingDiscount, shippingDiscountsTo } from '../programmes/shipping-discounts';

/** Percent off the whole order from a number of packages on. */
export const QUANTITY_DISCOUNTS: BatchWholeOffPromote[] = [
  { startBatch: 200, discount: 5 },
  { startBatch: 500, discount: 8 },
];

const rebateOf = ({ minGoodsUsd = 0, rebate, freeKilograms }: ShippingDiscount): CartFreightRebate => ({
  minPrice: minGoodsUsd,
  rebate,
  weightLimite: freeKilograms,
});

export const orderDiscount = (packages: number): number =>
  QUANTITY_DISCOUNTS.findLast(({ startBatch }) => startBatch <= packages)?.discount ?? 0;

/** Returns the quantity and shipping discounts that the cart has reached, and the next better ones. */
export function cartDiscounts(packages: number, goods: number, owner: CartOwner): CartFreightActivity {
  const reached = QUANTITY_DISCOUNTS.findLast(({ startBatch }) => startBatch <= packages);
  const next = QUANTITY_DISCOUNTS.find(({ startBatch }) => startBatch > packages);
  const shipping = shippingDiscountsTo(countryOf(owner.customer), isNewcomer(owner)).sort(
    (a, b) => a.rebate - b.rebate,
  );
  const best = shipping.findLast((discount) => isDiscountEarned(discount, { goods, packages }));
  const better = shipping.filter(({ minGoodsUsd = 0, rebate }) => minGoodsUsd > goods && rebate > (best?.rebate ?? 0));
  return {
    openBatchWholeOff: true,
    batchWholeOffPromotes: [reached, next].filter((discount) => !!discount),
    showOneBatch: !reached,
    zvRebate: better.map(rebateOf).sort((a, b) => a.minPrice - b.minPrice),
    selectedRebate: best && rebateOf(best),
  };
}
