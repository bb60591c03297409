import { inject, Injectable } from '@angular/core';
import { OrderItemGroup, OrderTrackPackage } from '../../../core/records/order';
import { OrderRest } from '../../../core/rest/order-rest';
import { Id } from '../../../core/rest/session-params';
import { ClientInfo } from '../../../core/session/client-info';
import { RecordLoader } from '../../../shared/record-loader';
import { LoadReason } from '../../../shared/stale-data-policy';

/** Of some parcel the shop may know nothing. It keeps its place among the others. */
type Parcels = (OrderTrackPackage | null)[];

/** An order travels in one or more parcels. Its goods show at once, and parcel by parcel when the carriers have answered. */
@Injectable()
export class OrderParcels {
  readonly parcels = new RecordLoader<Parcels>(
    () => this.askParcels(),
    (parcels) => {
      if (productIdsOf(parcels).length) this.goods.load('refresh');
    },
  );
  readonly goods = new RecordLoader<OrderItemGroup[]>(() => this.askGoods());

  private orderId: Id = '';
  private readonly orderRest = inject(OrderRest);

  load(orderId: Id, why: LoadReason): void {
    this.orderId = orderId;
    this.parcels.load(why);
    this.goods.load(why);
  }

  /** The parcel that a group of goods travels in; the only group is the whole order. */
  packOf(group: number): number | undefined {
    return (this.goods.value?.length ?? 0) > 1 ? this.parcels.value?.[group]?.packageNumber : undefined;
  }

  private askParcels() {
    const { customerId } = ClientInfo.instance;
    return this.orderRest.newTracking(this.orderId, customerId, 1);
  }

  private askGoods() {
    return this.orderRest.getAllItemProductInfo(this.orderId, productIdsOf(this.parcels.value ?? []));
  }
}

/** One entry for each parcel, or none when the shop names no products at all. */
export function productIdsOf(parcels: (Pick<OrderTrackPackage, 'productIds'> | null)[]): string[] {
  return parcels.some((parcel) => parcel?.productIds) ? parcels.map((parcel) => parcel?.productIds || '0') : [];
}
