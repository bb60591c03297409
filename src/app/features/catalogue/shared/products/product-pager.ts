import { Observable } from 'rxjs';
import { ListPage, ListPager } from '../../../../shared/list-pager';
import { cardOf, CardRecord, isRenderableOrUnsold } from '../../../../shared/product-cards';
import { ChosenCategory } from '../category-filter/cat-filter.component';

/** Filter of most of the customer's lists. */
export interface ItemQuery {
  /** Code or name of an item. */
  text: string;
  category: ChosenCategory;
}

const ALL_ITEMS: ItemQuery = { text: '', category: {} };

/** Loads the rows of <app-products>: products, or records that contain a product. */
export class ProductPager<T extends CardRecord, Q extends object = ItemQuery> extends ListPager<T, Q> {
  constructor(
    load: (page: number, query: Q) => Observable<ListPage<T>>,
    query?: Q,
    /** By default the id of the product. Lists that may contain a product twice need another key. */
    keyOf: (row: T) => unknown = (row) => cardOf(row).base.id,
  ) {
    super(load, keyOf, query ?? (ALL_ITEMS as object as Q));
  }

  /** Removes deleted rows, and loads the rows that follow. If the chosen category is empty then, shows all categories. */
  override remove(isDeleted: (row: T) => boolean): void {
    super.remove(isDeleted);
    const { category } = this.query as Partial<ItemQuery>;
    if (category?.id && this.isComplete && !this.rows.length)
      this.updateQuery({ category: {} } as Partial<ItemQuery> as Partial<Q>);
  }

  /** Products that are no longer sold may lack a price. They stay in the customer's lists, to be deleted there. */
  protected override isRenderable(row: T): boolean {
    return super.isRenderable(row) && isRenderableOrUnsold(cardOf(row));
  }

  protected override mergeRow(shown: T, loaded: T): T {
    return updateInPlace(shown, loaded);
  }
}

/** Replaces the data of the shown row, and returns that row. It keeps its place on the screen and its selection. */
export function updateInPlace<T extends object>(shown: T, loaded: T): T {
  for (const name of Object.keys(shown)) if (!(name in loaded)) delete shown[name as keyof T];
  return Object.assign(shown, loaded);
}
