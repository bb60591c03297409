import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { OrderSummary, PaymentReview } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';
import { AppSharedModule } from '../../../shared/app-shared';
import { CopyButtonComponent } from '../shared/copy-button.component';
import { StatusBadgeComponent } from '../shared/status-badge.component';
import { OrderClockComponent } from './order-clock.component';
import { readyRate } from './ready-rate';

/** An order as the list keeps it. */
export interface ListedOrder extends OrderSummary {
  /** Moment until which it can be paid. */
  payBefore: number;
  /** Page of the list that it came with. */
  page: number;
}

/** What the customer wants of an order. */
export type OrderAction =
  | 'view'
  | 'receive'
  | 'ticket'
  | 'pay'
  | 'review'
  | 'reOrder'
  | 'cancel'
  | 'customInvoice'
  | 'realInvoice'
  | 'onTime'
  | 'coupon';

const PAYMENT_REVIEWS: Partial<Record<PaymentReview, { text: string; colour: string }>> = {
  PROGRESS: { text: 'Under Review', colour: 'wait' },
  SUCCEEDED: { text: 'Review succeeded', colour: 'good' },
  FAILED: { text: 'Review failed', colour: 'bad' },
};

/** One order of the list. It stands in an article, so that the first one to pay can be told from the others. */
@Component({
  selector: 'article[appOrderCard]',
  imports: [AppSharedModule, CopyButtonComponent, OrderClockComponent, StatusBadgeComponent],
  templateUrl: './order-card.component.html',
  styleUrl: './order-card.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'zv-part' },
})
export class OrderCardComponent {
  @Input({ required: true }) order!: ListedOrder;
  /** The filter in force: a list of orders to review shows less. */
  @Input() filter = OrderStatus.All;
  @Output() readonly wish = new EventEmitter<OrderAction>();

  get status(): OrderStatus {
    return OrderStatus[this.order.orderStatus as keyof typeof OrderStatus];
  }

  /** In the list of orders to review only the review counts. */
  get isFull(): boolean {
    return this.filter !== OrderStatus.Review;
  }

  get readyRate(): string {
    return readyRate(this.order);
  }

  get isLate(): boolean {
    return (this.order.preSellCompensateAmount ?? 0) > 0 && !this.order.isRedPerson;
  }

  get paymentReview(): { text: string; colour: string } | undefined {
    return this.isFull && this.filter < OrderStatus.Sent ? PAYMENT_REVIEWS[this.order.orderReviewStatus] : undefined;
  }

  /** What is short, or what no longer is. */
  get tip(): string | undefined {
    if (!this.order.isRequireReplace) return undefined;
    if (this.status === OrderStatus.Preparing) return 'Replacement';
    return [OrderStatus.Prepared, OrderStatus.Packing].includes(this.status) ? 'Ready Rate:100%' : undefined;
  }

  get hasInvoices(): boolean {
    return !!this.order.showCustomInvoice && !this.order.isCouponGiftOrder && this.isFull;
  }

  /** A finished order has the final one. */
  get hasCustomInvoice(): boolean {
    return !(this.order.showInvoice && this.filter === OrderStatus.Finished);
  }
}
