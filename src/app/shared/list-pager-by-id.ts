import { ListPager } from './list-pager';

/** A `ListPager` for rows with a unique `id`. */
export class ListPagerById<T extends { id: unknown }, Q extends object = object> extends ListPager<T, Q> {
  protected override keyOf({ id }: T): unknown {
    return id;
  }
}
