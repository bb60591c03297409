import { CartCounts, CartTab } from '../../core/records/cart';
import { ChosenCategory } from '../catalogue/shared/category-filter/cat-filter.component';

/** "Stock" shows all lines. Requests contain the index, so the order must stay. */
export const STOCK_FILTERS = ['Stock', 'In Stock', 'Pre-Order', 'Limited Quantity'];

const TABS = [
  { tab: 'All', label: 'All Items', count: 'All' },
  { tab: 'Normal', label: 'Regular Items', count: 'Normal' },
  { tab: 'Promotion', label: 'Promotion Items', count: 'Promotion' },
  { tab: 'NoShippingDiscount', label: 'No Shipping Discount', count: 'FreightExcludeProduct' },
  { tab: 'Limite', label: 'Shipping Restriction', count: 'Limite' },
] as const satisfies { tab: CartTab; label: string; count: keyof CartCounts }[];

export interface CartFilters {
  tab: CartTab;
  category: ChosenCategory;
  /** Index in `STOCK_FILTERS`. Null until the customer has chosen. */
  inStock: number | null;
}

export const noFilters: CartFilters = { tab: 'All', category: {}, inStock: null };

export const isFiltered = ({ tab, category, inStock }: CartFilters) => tab !== 'All' || !!category.id || !!inStock;

/**
 * Returns the tabs that contain lines, and the selected tab even if it is empty. Returns an empty array if all lines are of
 * one kind and no filter is active.
 * @param total number of all lines, which `counts` lacks while the tab "Shipping Restriction" is selected
 */
export function visibleTabs(counts: CartCounts | undefined, filters: CartFilters, total: number) {
  const knownCounts = filters.tab === 'Limite' ? { ...counts, All: total } : counts;
  const nonEmptyTabs = TABS.filter(({ tab, count }) => tab === filters.tab || (knownCounts?.[count] ?? 0) > 0);
  return nonEmptyTabs.length > 2 || isFiltered(filters) ? nonEmptyTabs : [];
}
