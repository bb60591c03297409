import { CartCounts } from '../../core/records/cart';
import { CartFilters, noFilters, visibleTabs } from './cart-filters';

const mixed = { All: 3, Normal: 2, Promotion: 1 };

it.each<[string, Partial<CartFilters>, CartCounts, string]>([
  ['several kinds', {}, mixed, 'All Normal Promotion'],
  ['a single kind', {}, { All: 2, Normal: 2 }, ''],
  ['a single kind with a category filter', { category: { id: 7 } }, { All: 2, Normal: 2 }, 'All Normal'],
  ['several kinds with one selected', { tab: 'Promotion' }, mixed, 'All Normal Promotion'],
  // the server doesn't count the other lines in this tab
  ['restricted goods', { tab: 'Limite' }, { Limite: 1 }, 'All Limite'],
])('shows a tab for all lines and for each kind in the cart: %s', (_, filters, counts, tabs) => {
  const visible = visibleTabs(counts, { ...noFilters, ...filters }, 3);
  expect(visible.map(({ tab }) => tab).join(' ')).toBe(tabs);
});
