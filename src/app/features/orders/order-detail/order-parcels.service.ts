import { inject, Injectable } from '@angular/core';
import { OrderItemGroup, OrderTrackPackage } from '../../../core/records/order';
import { OrderRest } from '../../../core/rest/order-rest';
import { Id } from '../../../core/rest/session-params';
import { ClientInfo } from '../../../core/session/client-info';
import { RecordLoader } from '../../../shared/record-loader';
import { LoadReason } from '../../../shared/stale-data-policy';

/** Parcels without data are null, so that the positions match the groups of items. */
type Parcels = (OrderTrackPackage | null)[];

@Injectable()
export class OrderParcels {
  readonly parcels = new RecordLoader<Parcels>(
    () => this.fetchParcels(),
    (parcels) => {
      // load the items again, now grouped by parcel
      if (productIdsOf(parcels).length) this.items.load('refresh');
    },
  );
  readonly items = new RecordLoader<OrderItemGroup[]>(() => this.fetchItems());

  private orderId: Id = '';
  private readonly orderRest = inject(OrderRest);

  /** Loads the parcels of the order, and its items, grouped by parcel if that is known. */
  load(orderId: Id, reason: LoadReason): void {
    this.orderId = orderId;
    this.parcels.load(reason);
    this.items.load(reason);
  }

  /** Returns the parcel number for a group of items, or undefined if there is only one group. */
  parcelNumberOf(groupIndex: number): number | undefined {
    return (this.items.value?.length ?? 0) > 1 ? this.parcels.value?.[groupIndex]?.packageNumber : undefined;
  }

  /** Emits all parcels of the order. The required 1 doesn't select a parcel. */
  private fetchParcels() {
    const { customerId } = ClientInfo.instance;
    return this.orderRest.newTracking(this.orderId, customerId, 1);
  }

  private fetchItems() {
    return this.orderRest.getAllItemProductInfo(this.orderId, productIdsOf(this.parcels.value ?? []));
  }
}

/** Returns the product ids of each parcel as a text, "0" for a parcel without ids. Empty if no parcel has ids. */
export function productIdsOf(parcels: (Pick<OrderTrackPackage, 'productIds'> | null)[]): string[] {
  return parcels.some((parcel) => parcel?.productIds) ? parcels.map((parcel) => parcel?.productIds || '0') : [];
}
