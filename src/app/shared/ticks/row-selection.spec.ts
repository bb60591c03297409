import { RowSelection } from './row-selection';

it('ticks all rows that have a box, and forgets rows that have left', () => {
  const [sold, gone, other] = [true, false, true].map((canBuy, id) => ({ id, canBuy }));
  const list = { rows: [sold, gone, other], keyOf: ({ id }: typeof sold) => id };
  const ticks = new RowSelection(list, ({ canBuy }) => canBuy);
  ticks.toggle(sold);
  expect([ticks.selectedRows, ticks.isAllSelected]).toEqual([[sold], false]);
  ticks.toggleAll();
  expect([ticks.selectedRows, ticks.isAllSelected]).toEqual([[sold, other], true]);
  // loaded anew
  list.rows = [{ ...gone }, { ...other }];
  expect([ticks.selectedRows, ticks.isAllSelected]).toEqual([[other], true]);
  ticks.toggleAll();
  expect([ticks.selectedRows, ticks.isAllSelected]).toEqual([[], false]);
});
