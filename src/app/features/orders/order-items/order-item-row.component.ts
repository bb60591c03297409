import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { OrderItem } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { isLate } from './pre-order-notice';

export type ItemAction =
  'view' | 'explainShipping' | 'replace' | 'downloadImages' | 'uploadPhotos' | 'downloadReport' | 'explainReports';

export interface ItemOrder {
  orderId: string;
  status: OrderStatus;
  /** Whether the customer gets no coupon for late items. */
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
  /** Disables the download buttons. */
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

  get canDownloadImages(): boolean {
    return [OrderStatus.Sent, OrderStatus.Finished].includes(this.order.status);
  }
}
