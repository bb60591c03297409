import { RowSelection } from './row-selection';

it('selects all selectable rows, and drops rows that are no longer in the list', () => {
  const [first, withoutCheckbox, third] = [true, false, true].map((canBuy, id) => ({ id, canBuy }));
  const list = { rows: [first, withoutCheckbox, third], keyOf: ({ id }: typeof first) => id };
  const selection = new RowSelection(list, ({ canBuy }) => canBuy);
  selection.toggle(first);
  expect([selection.selectedRows, selection.isAllSelected]).toEqual([[first], false]);
  selection.toggleAll();
  expect([selection.selectedRows, selection.isAllSelected]).toEqual([[first, third], true]);
  // after a reload
  list.rows = [{ ...withoutCheckbox }, { ...third }];
  expect([selection.selectedRows, selection.isAllSelected]).toEqual([[third], true]);
  selection.toggleAll();
  expect([selection.selectedRows, selection.isAllSelected]).toEqual([[], false]);
});
