import type { BatchWholeOffPromote, CartFreightActivity, CartFreightRebate } from '../../src/app/core/records/cart';

/** Percent off all goods, by their packages. */
const BY_QUANTITY: BatchWholeOffPromote[] = [
  { startBatch: 200, discount: 5 },
  { startBatch: 500, discount: 8 },
];

/** Off the shipping cost, by the worth of the goods in US dollars. */
const BY_AMOUNT: CartFreightRebate[] = [
  { minPrice: 50, rebate: 0.3 },
  { minPrice: 100, rebate: 1, weightLimite: 2 },
];

export const orderDiscount = (packages: number): number =>
  BY_QUANTITY.findLast(({ startBatch }) => startBatch <= packages)?.discount ?? 0;

/** The discounts that the cart has reached, and the next ones. */
export function activityOf(packages: number, goods: number): CartFreightActivity {
  const reached = BY_QUANTITY.findLast(({ startBatch }) => startBatch <= packages);
  const next = BY_QUANTITY.find(({ startBatch }) => startBatch > packages);
  return {
    openBatchWholeOff: true,
    batchWholeOffPromotes: [reached, next].filter((step) => !!step),
    showOneBatch: !reached,
    zvRebate: BY_AMOUNT.filter(({ minPrice }) => minPrice > goods),
    selectedRebate: BY_AMOUNT.findLast(({ minPrice }) => minPrice <= goods),
  };
}
