import { RowSelection } from './row-selection';

it('ticks all rows that have a box, and forgets rows that have left', () => {
  const [first, withoutCheckbox, third] = [true, false, true].map((canBuy, id) => ({ id, canBuy }));
  const list = { rows: [first, withoutCheckbox, third], keyOf: ({ id }: typeof first) => id };
  const selection = new RowSelection(list, ({ canBuy }) => canBuy);
  selection.toggle(first);
  expect([selection.selectedRows, selection.isAllSelected]).toEqual([[first], false]);
  selection.toggleAll();
  expect([selection.selectedRows, selection.isAllSelected]).toEqual([[first, third], true]);
  // loaded anew
  list.rows = [{ ...withoutCheckbox }, { ...third }];
  expect([selection.selectedRows, selection.isAllSelected]).toEqual([[third], true]);
  selection.toggleAll();
  expect([selection.selectedRows, selection.isAllSelected]).toEqual([[], false]);
});
