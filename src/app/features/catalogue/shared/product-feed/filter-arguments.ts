import { FilterCategoryNode, ProductListResult } from '../../../../core/records/product-list';
import { SearchCond } from '../../../../core/search/search-cond';

/** Data that a product list passes to the filter screen. */
export interface FilterArguments {
  /** First response of the list. */
  productPageInfo?: ProductListResult;
  /** Query with which the filter screen starts. */
  searchCond: SearchCond;
  /** Query from when the filter screen was first opened, for "Reset". */
  orSearchCond: SearchCond;
  /** Replaces the query of the list, and reloads the list. */
  callback: (query: SearchCond) => void;
}

/** Returns the current category, or null. If `on` is set for a parent and its children, returns the parent. */
export function getDefault(categories: FilterCategoryNode[] | null | undefined): FilterCategoryNode | null {
  for (const node of categories ?? []) {
    const found = node.on ? node : getDefault(node.subList);
    if (found) return found;
  }
  return null;
}
