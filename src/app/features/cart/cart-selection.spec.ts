import { ClientInfo } from '../../core/session/client-info';
import { CartSelection } from './cart-selection.service';

const info = ClientInfo.instance;

it('ticks all lines at first, then follows the customer and the cart', () => {
  const ticks = new CartSelection();
  // added to the cart before anybody saw it
  info.checkedItemIds = [3];
  expect(ticks.ids).toBeUndefined();
  ticks.syncWithCart([1, 2, 3]);
  expect(info.checkedItemIds).toEqual([1, 2, 3]);

  ticks.toggle(2);
  // line 1 has gone, line 4 has come
  ticks.syncWithCart([4, 2, 3]);
  expect(info.checkedItemIds).toEqual([4, 3]);
  expect(ticks.hasAll([4, 3])).toBe(true);
  expect(ticks.hasAll([4, 2, 3])).toBe(false);

  ticks.toggleAll(true);
  expect(info.checkedItemIds).toEqual([4, 2, 3]);
  ticks.toggleAll(false);
  ticks.syncWithCart([4, 2, 3]);
  expect(info.checkedItemIds).toEqual([]);
  ticks.selectAll();
  ticks.syncWithCart([4, 2, 3]);
  expect(info.checkedItemIds).toEqual([4, 2, 3]);
});

it.each<[string, number[] | undefined, number[]]>([
  ['what the visitor had ticked', [12], [12]],
  ['everything when the shop did not say', undefined, [11, 12, 13]],
  ['everything when the visitor had no cart', [], [11, 12, 13]],
])('after a sign-in ticks %s', (_, visitorCheckedCartIds, ticked) => {
  const ticks = new CartSelection();
  ticks.syncWithCart([1, 2]);
  Object.assign(info, { checkedItemIds: undefined, visitorCheckedCartIds });
  ticks.adoptVisitorSelection();
  ticks.syncWithCart([11, 12, 13]);
  expect(info.checkedItemIds).toEqual(ticked);
  // once
  ticks.adoptVisitorSelection();
  ticks.syncWithCart([11, 12, 13, 14]);
  expect(info.checkedItemIds).toEqual([...ticked, 14]);
});
