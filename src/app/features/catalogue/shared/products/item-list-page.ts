import { PAGE_IMPORTS } from '../../../../shared/page-imports';
import { ProductListAccountComponent } from '../own-list/product-list-account.component';
import { ItemQueryComponent } from './item-query.component';

/** Imports of the pages that show one of the customer's own lists. */
export const ITEM_LIST_PAGE = [...PAGE_IMPORTS, ItemQueryComponent, ProductListAccountComponent];
