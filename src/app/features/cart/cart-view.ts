import { CartCounts, CartTab } from '../../core/records/cart';
import { ChosenCategory } from '../catalogue/shared/category-filter/cat-filter.component';

/** Choices of the stock filter: the shop knows each by its place here. */
export const STOCK_FILTERS = ['Stock', 'In Stock', 'Pre-Order', 'Limited Quantity'];

const TABS = [
  { tab: 'All', label: 'All Items', count: 'All' },
  { tab: 'Normal', label: 'Regular Items', count: 'Normal' },
  { tab: 'Promotion', label: 'Promotion Items', count: 'Promotion' },
  { tab: 'NoShippingDiscount', label: 'No Shipping Discount', count: 'FreightExcludeProduct' },
  { tab: 'Limite', label: 'Shipping Restriction', count: 'Limite' },
] as const satisfies { tab: CartTab; label: string; count: keyof CartCounts }[];

/** Which of the lines the customer wants to see. */
export interface CartView {
  tab: CartTab;
  category: ChosenCategory;
  /** Place in `STOCKS`; nothing until the customer has chosen. */
  inStock: number | null;
}

export const unfilteredView: CartView = { tab: 'All', category: {}, inStock: null };

export const isFiltered = ({ tab, category, inStock }: CartView) => tab !== 'All' || !!category.id || !!inStock;

/**
 * The kinds of lines that the cart holds. With only one kind there is nothing to choose, unless the way back to all of them.
 * Beside the lines with a shipping restriction the shop counts no others: then `total` says whether there are any.
 */
export function visibleTabs(counts: CartCounts | undefined, view: CartView, total: number) {
  const known = view.tab === 'Limite' ? { ...counts, All: total } : counts;
  const present = TABS.filter(({ tab, count }) => tab === view.tab || (known?.[count] ?? 0) > 0);
  return present.length > 2 || isFiltered(view) ? present : [];
}
