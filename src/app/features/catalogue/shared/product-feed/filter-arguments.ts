import { FilterCategoryNode, ProductListResult } from '../../../../core/records/product-list';
import { SearchCond } from '../../../../core/search/search-cond';

/** Data that a product list passes to the filter screen: `PageArguments` holds it under the query parameter `visit`. */
export interface FilterArguments {
  /** Last response of the list. Its filters and product count are shown until the filter screen has loaded its own. */
  productPageInfo?: ProductListResult;
  /** Query of the list. The filter screen only changes it when the customer applies the choices. */
  searchCond: SearchCond;
  /** Copy of the query from when the filter screen was first opened. "Reset" restores its choices. */
  orSearchCond: SearchCond;
  /** Whether the list belongs to the second storefront. */
  isSelected: boolean;
  /** Loads the list with the changed query. Call it once, after the choices have been written into `searchCond`. */
  callback: () => void;
}

/**
 * Returns the current category of the list, or null if there is none: the first one in the tree with `on`, a parent before
 * its children.
 */
export function getDefault(categories: FilterCategoryNode[] | null | undefined): FilterCategoryNode | null {
  for (const node of categories ?? []) {
    const found = node.on ? node : getDefault(node.subList);
    if (found) return found;
  }
  return null;
}
