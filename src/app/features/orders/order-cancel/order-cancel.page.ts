import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { map } from 'rxjs';
import { OrderStatus } from '../../../core/records/order-status';
import { OrderRest } from '../../../core/rest/order-rest';
import { AppEvent } from '../../../core/session/event-bus';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { ConfirmRepeatedTapDirective } from '../../../shared/confirm-repeated-tap.directive';
import { ifServerConfirms, Mutation } from '../../../shared/mutation';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { PendingPayments } from '../../payment/shared/pending-payments.service';
import { isOrderSuccess } from '../order-actions.service';

const OTHER = 'Other';

@Component({
  selector: 'app-order-cancel',
  imports: [...PAGE_IMPORTS, ConfirmRepeatedTapDirective],
  templateUrl: './order-cancel.page.html',
  styleUrl: './order-cancel.page.css',
})
export class OrderCancelPage extends BasePage {
  readonly orderId: string = inject(ActivatedRoute).snapshot.queryParams['orderId'] ?? '';
  /** Sent to the server in English. */
  readonly reasons = [
    "I don't want it any more",
    'False or repetitive order',
    'High price of the item',
    'High delivery cost',
    'Delivery address or method needs changing',
    'Payment failed',
    'Item exchange or new item adding',
    OTHER,
  ];
  reason = this.reasons[0];
  /** Text for "Other". */
  otherCancelMsg = '';

  readonly cancelling = new Mutation();
  private readonly orderRest = inject(OrderRest);
  private readonly pendingPayments = inject(PendingPayments);
  private readonly indicators = inject(LoadingController);

  get isShowOtherMsg(): boolean {
    return this.reason === OTHER;
  }

  /** Cancels the order for the selected reason, and then opens the list of cancelled orders. A refusal shows a message. */
  cancelOrder(): void {
    const reason = this.isShowOtherMsg ? `${OTHER}:${this.otherCancelMsg}` : this.reason;
    const { customerId, currencyId } = this.clientInfo;
    const isCancelled = this.orderRest
      .getOrderDetail(this.orderId, customerId, currencyId)
      .pipe(map((order) => order?.status === OrderStatus.Cancelled));
    this.cancelling.run(this.orderRest.cancelOrder(this.orderId, reason), {
      loading: this.indicators,
      isSuccess: isOrderSuccess,
      onSuccess: () => this.onCancelled(),
      onRefused: () => void this.toasts.show('Sorry, this order can no longer be cancelled.'),
      onUnknownOutcome: () => ifServerConfirms(isCancelled, () => this.onCancelled()),
    });
  }

  /** Notifies the other pages, and replaces this page by the list of cancelled orders. */
  private onCancelled(): void {
    // nothing is due any more, which would look as if a payment had arrived
    this.pendingPayments.save(this.orderId, []);
    this.clientInfo.zvEvent.call(AppEvent.Order_Changed, this.orderId);
    const params = { cancelledOrderId: this.orderId, orderStatus: OrderStatus.Cancelled };
    openPage(this.navCtrl, '/order-list', params, { replaceUrl: true });
  }
}

/** Routes of the page. */
export const OrderCancelPageModule: Routes = [{ path: '', component: OrderCancelPage }];
