import { Ticks } from './ticks';

it('ticks all rows that have a box, and forgets rows that have left', () => {
  const [sold, gone, other] = [{ canBuy: true }, { canBuy: false }, { canBuy: true }];
  const list = { rows: [sold, gone, other] };
  const ticks = new Ticks(list, ({ canBuy }) => canBuy);
  ticks.toggle(sold);
  expect([ticks.rows, ticks.all]).toEqual([[sold], false]);
  ticks.toggleAll();
  expect([ticks.rows, ticks.all]).toEqual([[sold, other], true]);
  list.rows = [gone, other];
  expect([ticks.rows, ticks.all]).toEqual([[other], true]);
  ticks.toggleAll();
  expect([ticks.rows, ticks.all]).toEqual([[], false]);
});
