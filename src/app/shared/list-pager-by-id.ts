import { ListPager } from './list-pager';

export class ListPagerById<T extends { id: unknown }, Q extends object = object> extends ListPager<T, Q> {
  protected override keyOf({ id }: T): unknown {
    return id;
  }
}
