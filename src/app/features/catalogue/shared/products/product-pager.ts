import { Observable } from 'rxjs';
import { ListPage, ListPager } from '../../../../shared/list-pager';
import { cardOf, CardRecord, isRenderable } from '../../../../shared/product-cards';
import { ChosenCategory } from '../category-filter/cat-filter.component';

/** What most of the customer's lists can be searched for. */
export interface ItemQuery {
  /** Code or name of an item. */
  text: string;
  category: ChosenCategory;
}

const ALL_ITEMS: ItemQuery = { text: '', category: {} };

/**
 * Products, or records that hold one, for <app-products>. The loader gets the page and the question:
 *
 *     readonly pager = new ProductPager((page, { text }) =>
 *       this.accountRest.canceledProducts(page, text).pipe(map(readPage.data)),
 *     );
 */
export class ProductPager<T extends CardRecord, Q extends object = ItemQuery> extends ListPager<T, Q> {
  constructor(
    load: (page: number, asked: Q) => Observable<ListPage<T>>,
    asked?: Q,
    /** For a list that may name a product twice. */
    private readonly key: (row: T) => unknown = (row) => cardOf(row).base.id,
  ) {
    super(load, asked ?? (ALL_ITEMS as object as Q));
  }

  /** When the last one of a category has gone, all others show: the list is not empty. */
  override remove(isGone: (row: T) => boolean): void {
    super.remove(isGone);
    const { category } = this.query as Partial<ItemQuery>;
    if (category?.id && this.isComplete && !this.rows.length)
      this.updateQuery({ category: {} } as Partial<ItemQuery> as Partial<Q>);
  }

  protected override isRenderable(row: T): boolean {
    return super.isRenderable(row) && isRenderable(cardOf(row));
  }

  override keyOf(row: T): unknown {
    return this.key(row);
  }

  protected override mergeRow(known: T, fresh: T): T {
    return updateInPlace(known, fresh);
  }
}

/** The row stays the same one, with its place on the screen and its tick. */
export function updateInPlace<T extends object>(known: T, fresh: T): T {
  for (const name of Object.keys(known)) if (!(name in fresh)) delete known[name as keyof T];
  return Object.assign(known, fresh);
}
