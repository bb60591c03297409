import { translateHtml } from '../../../core/i18n/translate';
import { CartFreightActivity, CartStatistic } from '../../../core/records/cart';
import { orderTip } from './order-tip';

const first = { startBatch: 100, discount: 5 };
const second = { startBatch: 300, discount: 8 };
const freeShipping = { minPrice: 100, rebate: 1, weightLimite: 2 };

const batches = (...batchWholeOffPromotes: (typeof first)[]) => ({ openBatchWholeOff: true, batchWholeOffPromotes });

it.each<[string, CartFreightActivity, string | undefined, string]>([
  ['there is no promotion', {}, undefined, ''],
  [
    'the first quantity is not reached yet',
    { ...batches(first), showOneBatch: true },
    'Buy 100 qty to get a 5% discount! ',
    'more',
  ],
  [
    'the last quantity is reached',
    batches(second),
    'Congratulations, your order has already received a 8% discount! ',
    '',
  ],
  [
    'the discount of a quantity is missing',
    { openBatchWholeOff: true, showOneBatch: true, batchWholeOffPromotes: [{ startBatch: 10 }] as (typeof first)[] },
    undefined,
    '',
  ],
  [
    'the first quantity is reached, the second one is not',
    batches(first, second),
    'Buy 300 qty to get a 8% discount! ',
    'more',
  ],
  [
    'free shipping is not reached yet, which has priority over a quantity',
    { ...batches(first, second), zvRebate: [freeShipping] },
    "Add <span class='amount'>US $12.40</span> more (with weight &lt; 2kg) to get FREE shipping ! ",
    'more',
  ],
  [
    'free shipping with a handling fee is not reached yet',
    { zvRebate: [{ minPrice: 100, rebate: 1, handlingFee: 0.5 }] },
    "Add <span class='amount'>US $12.40</span> more to get FREE shipping (handling fee: US $0.50/kg) ! ",
    'more',
  ],
  [
    'a shipping discount is not reached yet',
    { zvRebate: [{ minPrice: 100, rebate: 0.3 }] },
    "Add <span class='amount'>US $12.40</span> more to get 30% off shipping ! ",
    'more',
  ],
  [
    'an amount is reached although the server lists it as not reached',
    { zvRebate: [{ ...freeShipping, minPrice: 80 }] },
    undefined,
    '',
  ],
  ['less than a cent is missing', { zvRebate: [{ ...freeShipping, minPrice: 87.604 }] }, undefined, ''],
  [
    'a shipping discount is reached',
    { selectedRebate: { minPrice: 50, rebate: 0.3 } },
    "Congratulations! You've got 30% off shipping.",
    '',
  ],
  [
    'free shipping is reached',
    { selectedRebate: { ...freeShipping, weightLimite: 2.5 } },
    "Congratulations! You've got FREE shipping.",
    '',
  ],
  [
    'the parcel is too heavy',
    { selectedRebate: freeShipping },
    'Free shipping is limited to 2 kg, you will be charged the overweight fee for excess weight. ',
    'help',
  ],
])('shows the right tip when %s', (_, freightActivity, text, links) => {
  const tip = orderTip({ freightActivity, noVolumeProductAmount: 87.6, totalWeight: 2500 } as CartStatistic);
  expect(tip && translateHtml(tip.text, ...tip.args)).toBe(text);
  expect([tip?.more && 'more', tip?.help && 'help'].filter(Boolean).join()).toBe(links);
});
