import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { OrderSummary, PaymentReview } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';
import { AppSharedModule } from '../../../shared/app-shared';
import { PayClockComponent } from '../../payment/shared/pay-clock.component';
import { CopyButtonComponent } from '../shared/copy-button.component';
import { StatusBadgeComponent } from '../shared/status-badge.component';
import { readyRate } from './ready-rate';

/** `ticket` opens the messages to customer service and `onTime` explains the on-time service. */
export type OrderAction =
  | 'view'
  | 'receive'
  | 'ticket'
  | 'pay'
  | 'review'
  | 'reOrder'
  | 'cancel'
  | 'customsInvoice'
  | 'finalInvoice'
  | 'onTime'
  | 'coupon';

const PAYMENT_REVIEWS: Partial<Record<PaymentReview, { text: string; colour: string }>> = {
  PROGRESS: { text: 'Under Review', colour: 'wait' },
  SUCCEEDED: { text: 'Review succeeded', colour: 'good' },
  FAILED: { text: 'Review failed', colour: 'bad' },
};

/** The host is an `<article>`, so that screen readers and tests can tell the orders apart. */
@Component({
  selector: 'article[appOrderCard]',
  imports: [AppSharedModule, CopyButtonComponent, PayClockComponent, StatusBadgeComponent],
  templateUrl: './order-card.component.html',
  styleUrl: './order-card.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'zv-part' },
})
export class OrderCardComponent {
  @Input({ required: true }) order!: OrderSummary;
  /** Status filter of the list. */
  @Input() filter = OrderStatus.All;
  @Output() readonly actionSelected = new EventEmitter<OrderAction>();

  get status(): OrderStatus {
    return OrderStatus[this.order.orderStatus as keyof typeof OrderStatus];
  }

  /** False in the list of orders to review. */
  get showsAllDetails(): boolean {
    return this.filter !== OrderStatus.Review;
  }

  get readyRate(): string {
    return readyRate(this.order);
  }

  /** Whether the customer got a coupon because the order was late. Customers with `isRedPerson` get no coupon. */
  get hasDelayCoupon(): boolean {
    return (this.order.preSellCompensateAmount ?? 0) > 0 && !this.order.isRedPerson;
  }

  /** State of the shop's review of the payment. Undefined in lists that are filtered by "Sent" or a later status. */
  get paymentReview(): { text: string; colour: string } | undefined {
    return this.showsAllDetails && this.filter < OrderStatus.Sent
      ? PAYMENT_REVIEWS[this.order.orderReviewStatus]
      : undefined;
  }

  /** Text about a shortage: replacements can be selected, or all items are ready. */
  get shortageText(): string | undefined {
    if (!this.order.isRequireReplace) return undefined;
    if (this.status === OrderStatus.Preparing) return 'Replacement';
    return [OrderStatus.Prepared, OrderStatus.Packing].includes(this.status) ? 'Ready Rate:100%' : undefined;
  }

  /** Orders of gift cards (`isCouponGiftOrder`) have no invoices. */
  get hasInvoices(): boolean {
    return !!this.order.showCustomInvoice && !this.order.isCouponGiftOrder && this.showsAllDetails;
  }

  /** In the list of finished orders, the final invoice replaces the customs invoice. */
  get hasCustomsInvoice(): boolean {
    return !(this.order.showInvoice && this.filter === OrderStatus.Finished);
  }
}
