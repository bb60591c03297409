import { FilterCategoryNode, ProductListResult } from '../../../../core/records/product-list';
import { SearchCond } from '../../../../core/search/search-cond';

/** What a product list lends the filter screen. It waits at `HandOver` under the query parameter `visit`. */
export interface FilterArguments {
  /** The list's last answer: its facets and its count show until the screen has counted for itself. */
  productPageInfo?: ProductListResult;
  /** The list's own query. Applying writes the choices into it, and nothing else ever does. */
  searchCond: SearchCond;
  /** The query as it was before any filter: resetting returns to it. */
  orSearchCond: SearchCond;
  /** List of the second storefront. */
  isSelected: boolean;
  /** Runs the changed query. To be called once, after the choices have been applied. */
  callback: () => void;
}

/** The category that the list shows: the first one marked in its tree, a parent before its children. */
export function getDefault(categories: FilterCategoryNode[] | null | undefined): FilterCategoryNode | null {
  for (const node of categories ?? []) {
    const found = node.on ? node : getDefault(node.subList);
    if (found) return found;
  }
  return null;
}
