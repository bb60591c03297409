import { Ticks } from './ticks';

it('ticks all rows that have a box, and forgets rows that have left', () => {
  const [sold, gone, other] = [true, false, true].map((canBuy, id) => ({ id, canBuy }));
  const list = { rows: [sold, gone, other], keyOf: ({ id }: typeof sold) => id };
  const ticks = new Ticks(list, ({ canBuy }) => canBuy);
  ticks.toggle(sold);
  expect([ticks.rows, ticks.all]).toEqual([[sold], false]);
  ticks.toggleAll();
  expect([ticks.rows, ticks.all]).toEqual([[sold, other], true]);
  // loaded anew
  list.rows = [{ ...gone }, { ...other }];
  expect([ticks.rows, ticks.all]).toEqual([[other], true]);
  ticks.toggleAll();
  expect([ticks.rows, ticks.all]).toEqual([[], false]);
});
