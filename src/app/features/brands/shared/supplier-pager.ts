import { SupplierInfo } from '../../../core/records/supplier';
import { ListPager } from '../../../shared/list-pager';

export class SupplierPager<Q extends object = object> extends ListPager<SupplierInfo, Q> {
  override keyOf({ supplierId }: SupplierInfo): number {
    return supplierId;
  }
}
