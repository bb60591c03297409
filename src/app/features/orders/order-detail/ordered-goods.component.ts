import { Component, inject, Input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { OrderDetail, OrderItemGroup } from '../../../core/records/order';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { OrderParcels } from './order-parcels.service';
import { parcelTitle } from './parcel-title';

/** Shows the first pictures of each parcel's items. */
@Component({
  selector: 'app-ordered-goods',
  imports: [AppSharedModule, LazyImageDirective],
  template: `
    @for (group of groups; track $index) {
      @if (groups.length > 1) {
        <h3>{{ title($index) }}</h3>
      }
      @if (group.productImages?.length) {
        <button type="button" class="zv-peek" (click)="openItemList($index)">
          @for (picture of group.productImages!.slice(0, 3); track $index) {
            <span class="zv-pic"><img [data-original]="picture" alt="" /></span>
          }
          <b>{{ '{0} items' | zvtranslate: group.productImages!.length }} &gt;</b>
        </button>
      }
    }
    @if (parcels.items.error) {
      <zv-load-error (retry)="parcels.items.load('first-load')" />
    }
  `,
  styles: `
    h3 {
      margin: var(--zv-3) 0 var(--zv-2);
      font: var(--zv-small);
      font-weight: 600;
    }
    h3:first-child {
      margin-top: 0;
    }
    .zv-peek {
      width: 100%;
    }
    b {
      grid-column: -2;
      font: var(--zv-small);
      font-weight: 600;
      text-align: right;
    }
  `,
})
export class OrderedGoodsComponent {
  @Input({ required: true }) order!: OrderDetail;

  readonly parcels = inject(OrderParcels);
  private readonly navCtrl = inject(NavController);

  get groups(): OrderItemGroup[] {
    return this.parcels.items.value ?? [];
  }

  title(groupIndex: number): string {
    return parcelTitle('items', groupIndex + 1);
  }

  /** Opens the page with the items of a parcel, or of the whole order if there is only one group. */
  openItemList(groupIndex: number): void {
    const { orderId, status, priceSummary, isRedPerson, requireReplacement, isCouponGiftOrder } = this.order;
    openPage(this.navCtrl, '/order-item-list', {
      orderId,
      status,
      money: priceSummary.preSellCompensateAmount,
      isRedPerson: String(!!isRedPerson),
      requireReplacement: String(!!requireReplacement),
      isCouponGiftOrder: String(!!isCouponGiftOrder),
      pack: this.parcels.parcelNumberOf(groupIndex),
      title: 'Items Ordered',
    });
  }
}
