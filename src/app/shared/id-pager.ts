import { ListPager } from './list-pager';

/** Rows that the shop numbers. */
export class IdPager<T extends { id: unknown }, Q extends object = object> extends ListPager<T, Q> {
  protected override keyOf({ id }: T): unknown {
    return id;
  }
}
