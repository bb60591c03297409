import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { OrderItem } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { isLate } from './pre-order-notice';

/** What the customer wants of an ordered item. */
export type ItemAction = 'view' | 'shipping' | 'replace' | 'images' | 'upload' | 'report' | 'aboutReports';

/** What holds for all items of the order. */
export interface ItemOrder {
  orderId: string;
  status: OrderStatus;
  isRedPerson: boolean;
  requireReplacement: boolean;
  isCouponGiftOrder: boolean;
}

const CANCELLED = 12;

/** One item of an order. A tap beside its buttons shows it as it was. */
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
  /** Among pre-order items the time counts that they took. */
  @Input() showsDays = false;
  /** Its files are on their way. */
  @Input() isBusy = false;
  @Output() readonly wish = new EventEmitter<ItemAction>();

  readonly isLate = isLate;

  /** What stands in place of the quantities. */
  get state(): string | undefined {
    const { itemStatus } = this.item;
    if (itemStatus < CANCELLED) return undefined;
    return itemStatus === CANCELLED ? 'Cancelled' : 'Back Order';
  }

  get isShort(): boolean {
    return !this.state && this.order.requireReplacement && this.item.readyQty < this.item.orderQty;
  }

  get hasImages(): boolean {
    return [OrderStatus.Sent, OrderStatus.Finished].includes(this.order.status);
  }
}
