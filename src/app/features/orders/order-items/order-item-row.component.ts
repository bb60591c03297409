import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { OrderItem } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { isLate } from './pre-order-notice';

export type ItemAction = 'view' | 'shipping' | 'replace' | 'images' | 'upload' | 'report' | 'aboutReports';

/** Fields of the order that its item rows need. */
export interface ItemOrder {
  orderId: string;
  status: OrderStatus;
  isRedPerson: boolean;
  requireReplacement: boolean;
  isCouponGiftOrder: boolean;
}

/** `itemStatus` of cancelled items. Higher ones are back orders. */
const CANCELLED_STATUS = 12;

/** Row of an ordered item. A tap outside its buttons opens the item as it was when ordered. */
@Component({
  selector: 'app-order-item-row',
  imports: [AppSharedModule, LazyImageDirective],
  templateUrl: './order-item-row.component.html',
  styleUrl: './order-item-row.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderItemRowComponent {
  @Input({ required: true }) item!: OrderItem;
  @Input({ required: true }) order!: ItemOrder;
  /** Whether to show how long the item took to be ready. */
  @Input() showsStockingTime = false;
  @Input() isDownloading = false;
  @Output() readonly actionSelected = new EventEmitter<ItemAction>();

  readonly isLate = isLate;

  /** Status of a cancelled item or a back order, shown instead of the quantities. Undefined for all others. */
  get statusText(): string | undefined {
    const { itemStatus } = this.item;
    if (itemStatus < CANCELLED_STATUS) return undefined;
    return itemStatus === CANCELLED_STATUS ? 'Cancelled' : 'Back Order';
  }

  /** Whether to offer replacements, since less is ready than was ordered. */
  get hasShortage(): boolean {
    return !this.statusText && this.order.requireReplacement && this.item.readyQty < this.item.orderQty;
  }

  /** Whether pictures of the item can be downloaded: once the order was sent. */
  get hasImages(): boolean {
    return [OrderStatus.Sent, OrderStatus.Finished].includes(this.order.status);
  }
}
