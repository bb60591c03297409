import { ClientInfo } from '../../core/session/client-info';
import { CartSelection } from './cart-selection.service';

const session = ClientInfo.instance;

it('selects all lines at first, then only what the customer chose and lines that were added', () => {
  const selection = new CartSelection();
  // added before the cart was opened
  session.checkedItemIds = [3];
  expect(selection.ids).toBeUndefined();
  selection.syncWithCart([1, 2, 3]);
  expect(session.checkedItemIds).toEqual([1, 2, 3]);

  selection.toggle(2);
  // line 1 was removed, line 4 was added
  selection.syncWithCart([4, 2, 3]);
  expect(session.checkedItemIds).toEqual([4, 3]);
  expect(selection.hasAll([4, 3])).toBe(true);
  expect(selection.hasAll([4, 2, 3])).toBe(false);

  selection.setAllSelected(true);
  expect(session.checkedItemIds).toEqual([4, 2, 3]);
  selection.setAllSelected(false);
  selection.syncWithCart([4, 2, 3]);
  expect(session.checkedItemIds).toEqual([]);
  selection.selectAll();
  selection.syncWithCart([4, 2, 3]);
  expect(session.checkedItemIds).toEqual([4, 2, 3]);
});

it.each<[string, number[] | undefined, number[]]>([
  ['the lines that the visitor had selected', [12], [12]],
  ['all lines if the visitor had selected all of theirs', [12, 13], [11, 12, 13]],
  ['all lines if the server did not send the selection', undefined, [11, 12, 13]],
  ['all lines if the visitor had no cart', [], [11, 12, 13]],
])('selects after a sign-in %s', (_, visitorCheckedCartIds, selected) => {
  const selection = new CartSelection();
  selection.syncWithCart([1, 2]);
  Object.assign(session, { checkedItemIds: undefined, visitorCheckedCartIds });
  selection.adoptVisitorSelection();
  selection.syncWithCart([11, 12, 13]);
  expect(session.checkedItemIds).toEqual(selected);
  // has no effect the second time
  selection.adoptVisitorSelection();
  selection.syncWithCart([11, 12, 13, 14]);
  expect(session.checkedItemIds).toEqual([...selected, 14]);
});

it('selects only what the visitor wanted to order after a sign-in on the way to the checkout', () => {
  const selection = new CartSelection();
  selection.syncWithCart([1]);
  Object.assign(session, { checkedItemIds: undefined, visitorCheckedCartIds: [12] });
  selection.adoptVisitorSelection([1]);
  selection.syncWithCart([11, 12]);
  expect(session.checkedItemIds).toEqual([12]);
});
