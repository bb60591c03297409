import { CartCounts } from '../../core/records/cart';
import { CartView, unfilteredView, visibleTabs } from './cart-view';

const mixed = { All: 3, Normal: 2, Promotion: 1 };

it.each<[string, Partial<CartView>, CartCounts, string]>([
  ['several kinds', {}, mixed, 'All Normal Promotion'],
  ['a single kind', {}, { All: 2, Normal: 2 }, ''],
  ['a single kind, narrowed', { category: { id: 7 } }, { All: 2, Normal: 2 }, 'All Normal'],
  ['one kind in view', { tab: 'Promotion' }, mixed, 'All Normal Promotion'],
  // the shop counts no others there
  ['restricted goods', { tab: 'Limite' }, { Limite: 1 }, 'All Limite'],
])('offers the way to all lines and to each kind: %s', (_, view, counts, tabs) => {
  const found = visibleTabs(counts, { ...unfilteredView, ...view }, 3);
  expect(found.map(({ tab }) => tab).join(' ')).toBe(tabs);
});
