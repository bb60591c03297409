import { PAGE_IMPORTS } from '../../../../shared/page-imports';
import { ProductListAccountComponent } from '../own-list/product-list-account.component';
import { ItemQueryComponent } from './item-query.component';

/** What a page with one of the customer's own lists is made of. */
export const ITEM_LIST_PAGE = [...PAGE_IMPORTS, ItemQueryComponent, ProductListAccountComponent];
