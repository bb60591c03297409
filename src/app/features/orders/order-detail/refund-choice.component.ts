import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { OrderDetail } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';
import { CashRest } from '../../../core/rest/cash-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { AppSharedModule } from '../../../shared/app-shared';
import { ConfirmRepeatedTapDirective } from '../../../shared/confirm-repeated-tap.directive';
import { ifServerConfirms, Mutation, wasNotRefused } from '../../../shared/mutation';
import { OrderActions } from '../order-actions.service';

/** Lets the customer choose between a refund and a credit to the cash balance. */
@Component({
  selector: 'app-refund-choice',
  imports: [AppSharedModule, ConfirmRepeatedTapDirective],
  template: `
    @if (mayChoose) {
      <div class="zv-pair">
        <button type="button" class="zv-btn" zvConfirmRepeatedTap [disabled]="choosing.isPending" (click)="toRefund()">
          {{ 'Refund' | zvtranslate }}
        </button>
        <button
          type="button"
          class="zv-btn"
          zvConfirmRepeatedTap
          [disabled]="choosing.isPending"
          (click)="keepInCash()"
        >
          {{ 'Keep in Cash Account' | zvtranslate }}
        </button>
      </div>
    } @else if (note) {
      <p class="zv-tip good">{{ note | zvtranslate }}</p>
    }
  `,
  styles: `
    :host > * {
      margin-top: var(--zv-3);
    }
    .zv-pair {
      align-items: stretch;
    }
  `,
})
export class RefundChoiceComponent {
  @Input({ required: true }) order!: OrderDetail;
  /** Emits the changed fields of the order. */
  @Output() readonly decided = new EventEmitter<Partial<OrderDetail>>();

  readonly choosing = new Mutation();
  private readonly cashRest = inject(CashRest);
  private readonly actions = inject(OrderActions);

  /** False for orders that are shipped together: they have a `combineFlag`. */
  get mayChoose(): boolean {
    const { status, combineFlag, isSendRefundMail: wantsRefund } = this.order;
    return this.isRefundOwed && status < OrderStatus.Sent && combineFlag == null && wantsRefund == null;
  }

  /** Confirmation of the customer's choice, shown until the order is being packed. */
  get note(): string | undefined {
    const { status, isSendRefundMail: wantsRefund } = this.order;
    if (!this.isRefundOwed || status >= OrderStatus.Packing || wantsRefund == null) return undefined;
    return wantsRefund
      ? ' Your request to refund have been received, the refund will be arranged after shipment.'
      : 'Your request has been received, we will credit the balance to your cash account after order finished.';
  }

  toRefund(): void {
    this.sendChoice(true);
  }

  keepInCash(): void {
    this.sendChoice(false);
  }

  private get isRefundOwed(): boolean {
    return (this.order.priceSummary.refundYou ?? 0) > 0;
  }

  /** Requests a refund, or else a credit to the cash balance. Emits `decided` after success. */
  private sendChoice(isRefund: boolean): void {
    const { cashRest } = this;
    const { orderId } = this.order;
    const { customerId } = ClientInfo.instance;
    const request = isRefund ? cashRest.refundRequest(customerId, orderId) : cashRest.keepInCash(customerId, orderId);
    const onSuccess = () => this.decided.emit({ isSendRefundMail: isRefund });
    const isChosen = this.actions.checkOrder(orderId, ({ isSendRefundMail }) => isSendRefundMail === isRefund);
    this.choosing.run(request, {
      isSuccess: wasNotRefused,
      onSuccess,
      onUnknownOutcome: () => ifServerConfirms(isChosen, onSuccess),
    });
  }
}
