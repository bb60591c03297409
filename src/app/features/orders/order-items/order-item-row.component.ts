import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { OrderItem } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { isLate } from './pre-order-notice';

/** `shipping` explains the shipping discounts, and `aboutReports` the test reports. */
export type ItemAction = 'view' | 'shipping' | 'replace' | 'images' | 'upload' | 'report' | 'aboutReports';

export interface ItemOrder {
  orderId: string;
  status: OrderStatus;
  /** For late items. */
  isCompensationExcluded: boolean;
  requireReplacement: boolean;
  isGiftCardOrder: boolean;
}

/** `itemStatus` of cancelled items. Higher numbers mean back orders. */
const CANCELLED_STATUS = 12;

/** A tap outside the buttons opens the item as it was when ordered. */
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

  /** Shown instead of the quantities, for cancelled items and back orders. */
  get statusText(): string | undefined {
    const { itemStatus } = this.item;
    if (itemStatus < CANCELLED_STATUS) return undefined;
    return itemStatus === CANCELLED_STATUS ? 'Cancelled' : 'Back Order';
  }

  get hasShortage(): boolean {
    return !this.statusText && this.order.requireReplacement && this.item.readyQty < this.item.orderQty;
  }

  get hasImages(): boolean {
    return [OrderStatus.Sent, OrderStatus.Finished].includes(this.order.status);
  }
}
