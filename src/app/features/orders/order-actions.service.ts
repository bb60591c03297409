import { inject, Injectable } from '@angular/core';
import { AlertController } from '@ionic/angular/alert-controller';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { map, Observable } from 'rxjs';
import { OrderDetail } from '../../core/records/order';
import { OrderStatus } from '../../core/records/order-status';
import { PAYMENTCENTER } from '../../core/records/payment';
import { ApiResult } from '../../core/response-state';
import { OrderRest } from '../../core/rest/order-rest';
import { Id } from '../../core/rest/session-params';
import { ClientInfo } from '../../core/session/client-info';
import { AppEvent } from '../../core/session/event-bus';
import { ToastHelper } from '../../core/toast-helper';
import { openPage } from '../../core/util/open-page';
import { CartLookup } from '../../shared/cart/cart-lookup';
import { ConfirmAlertHelper } from '../../shared/confirm/confirm-alert-helper';
import { ifServerConfirms, Mutation, withBaseline } from '../../shared/mutation';

/** For requests that change an order: success is state 0, not `Success`. */
export const isOrderSuccess = (response: ApiResult | null) => response?.state === 0;

/** What the buttons of an order do, in the order list and on the order page. */
@Injectable()
export class OrderActions {
  private readonly mutation = new Mutation();
  private readonly orderRest = inject(OrderRest);
  private readonly cart = inject(CartLookup);
  private readonly navCtrl = inject(NavController);
  private readonly alerts = inject(AlertController);
  private readonly indicators = inject(LoadingController);
  private readonly toasts = inject(ToastHelper);

  /** Opens the payment page without a preselected method. */
  openPayment(orderId: Id): void {
    openPage(this.navCtrl, '/payment', { orderId, payType: 0, pageForm: PAYMENTCENTER });
  }

  openCancellation(orderId: Id): void {
    openPage(this.navCtrl, '/order-cancel', { orderId });
  }

  /** Asks whether the order was received. If so, reports that to the server, notifies other pages and calls `reload`. */
  confirmReceive(orderId: Id, reload: () => void): void {
    const question = 'Have you received all items and verified that everything is correct?';
    const showError = () => {
      void this.toasts.show('Sorry, the order could not be confirmed.');
      reload();
    };
    this.askToConfirm(question, () => this.reportReceived(orderId, reload, showError));
  }

  /**
   * Opens the review page. If the order isn't finished, first asks whether it was received, and reports that to the
   * server. The page opens even if the server refuses.
   */
  startReview(orderId: Id, status: OrderStatus): void {
    const openReview = () => openPage(this.navCtrl, '/order-review', { orderId });
    if (status === OrderStatus.Finished) return openReview();
    this.askToConfirm('Can we change your order status to received ?', () =>
      this.reportReceived(orderId, openReview, openReview),
    );
  }

  /** Puts the order's items into the cart again, and opens the cart with all items selected. A refusal shows a message. */
  reOrder(orderId: Id): void {
    const toCart = () => {
      // without a selection, the server selects all items
      ClientInfo.instance.checkedItemIds = undefined;
      openPage(this.navCtrl, '/cart');
    };
    const { request, isDone: hasMorePackages } = withBaseline(
      this.cart.countPackages(),
      this.orderRest.reOrder(orderId),
      (count, countBefore) => count > countBefore,
    );
    this.mutation.run(request, {
      loading: this.indicators,
      isSuccess: isOrderSuccess,
      onSuccess: toCart,
      onRefused: () => void this.toasts.show('Sorry, these items can no longer be ordered.'),
      onUnknownOutcome: () => ifServerConfirms(hasMorePackages, toCart),
    });
  }

  /** Loads the order, and emits whether it exists and meets the condition. */
  checkOrder(orderId: Id, condition: (order: OrderDetail) => boolean): Observable<boolean> {
    const { customerId, currencyId } = ClientInfo.instance;
    return this.orderRest
      .getOrderDetail(orderId, customerId, currencyId)
      .pipe(map((order: OrderDetail | null) => !!order && condition(order)));
  }

  /** Reports to the server that the order was received. Notifies other pages, even after a refusal. */
  private reportReceived(orderId: Id, onSuccess: () => void, onRefused: () => void): void {
    const isReceived = this.checkOrder(orderId, ({ status }) => status === OrderStatus.Finished);
    // after a refusal, the order may have been confirmed on another device
    const notifyAnd = (callback: () => void) => () => {
      ClientInfo.instance.zvEvent.call(AppEvent.Order_Changed, orderId);
      callback();
    };
    this.mutation.run(this.orderRest.confirmReceive(orderId), {
      loading: this.indicators,
      isSuccess: isOrderSuccess,
      onSuccess: notifyAnd(onSuccess),
      onRefused: notifyAnd(onRefused),
      onUnknownOutcome: () => ifServerConfirms(isReceived, notifyAnd(onSuccess)),
    });
  }

  private askToConfirm(question: string, onConfirm: () => void): void {
    void ConfirmAlertHelper.deleteAlt(this.alerts, onConfirm, question.zvtranslate());
  }
}
