import { translateHtml } from '../../../core/i18n/translate';
import { CartFreightActivity, CartStatistic } from '../../../core/records/cart';
import { orderTip } from './order-tip';

const first = { startBatch: 100, discount: 5 };
const second = { startBatch: 300, discount: 8 };
const free = { minPrice: 100, rebate: 1, weightLimite: 2 };

const batches = (...batchWholeOffPromotes: (typeof first)[]) => ({ openBatchWholeOff: true, batchWholeOffPromotes });

it.each<[string, CartFreightActivity, string | undefined, string]>([
  ['nothing runs', {}, undefined, ''],
  [
    'the first quantity is ahead',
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
    'nobody says how much the quantity saves',
    { openBatchWholeOff: true, showOneBatch: true, batchWholeOffPromotes: [{ startBatch: 10 }] as (typeof first)[] },
    undefined,
    '',
  ],
  ['one is reached, one ahead', batches(first, second), 'Buy 300 qty to get a 8% discount! ', 'more'],
  [
    'free shipping is ahead, and comes first',
    { ...batches(first, second), zvRebate: [free] },
    "Add <span class='amount'>US $12.40</span> more (with weight &lt; 2kg) to get FREE shipping ! ",
    'more',
  ],
  [
    'free shipping at a fee is ahead',
    { zvRebate: [{ minPrice: 100, rebate: 1, handlingFee: 0.5 }] },
    "Add <span class='amount'>US $12.40</span> more to get FREE shipping (handling fee: US $0.50/kg) ! ",
    'more',
  ],
  [
    'a part of the shipping is ahead',
    { zvRebate: [{ minPrice: 100, rebate: 0.3 }] },
    "Add <span class='amount'>US $12.40</span> more to get 30% off shipping ! ",
    'more',
  ],
  [
    'an amount that is reached though the shop says otherwise',
    { zvRebate: [{ ...free, minPrice: 80 }] },
    undefined,
    '',
  ],
  ['not a whole cent is missing', { zvRebate: [{ ...free, minPrice: 87.604 }] }, undefined, ''],
  [
    'a part is reached',
    { selectedRebate: { minPrice: 50, rebate: 0.3 } },
    "Congratulations! You've got 30% off shipping.",
    '',
  ],
  [
    'free shipping is reached',
    { selectedRebate: { ...free, weightLimite: 2.5 } },
    "Congratulations! You've got FREE shipping.",
    '',
  ],
  [
    'the parcel is too heavy',
    { selectedRebate: free },
    'Free shipping is limited to 2 kg, you will be charged the overweight fee for excess weight. ',
    'help',
  ],
])('%s', (_, freightActivity, text, ways) => {
  const tip = orderTip({ freightActivity, noVolumeProductAmount: 87.6, totalWeight: 2500 } as CartStatistic);
  expect(tip && translateHtml(tip.text, ...tip.args)).toBe(text);
  expect([tip?.more && 'more', tip?.help && 'help'].filter(Boolean).join()).toBe(ways);
});
