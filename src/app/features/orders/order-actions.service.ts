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
import { ifConfirmed, Mutation, withBaseline } from '../../shared/mutation';

/** Of orders, 0 means success. */
export const isOrderSuccess = (answer: ApiResult | null) => answer?.state === 0;

/** What a customer can do with an order, in the list as on its own page. One thing at a time. */
@Injectable()
export class OrderActions {
  private readonly change = new Mutation();
  private readonly orderRest = inject(OrderRest);
  private readonly cart = inject(CartLookup);
  private readonly navCtrl = inject(NavController);
  private readonly alerts = inject(AlertController);
  private readonly indicators = inject(LoadingController);
  private readonly toasts = inject(ToastHelper);

  pay(orderId: Id): void {
    openPage(this.navCtrl, '/payment', { orderId, payType: 0, pageForm: PAYMENTCENTER });
  }

  cancel(orderId: Id): void {
    openPage(this.navCtrl, '/order-cancel', { orderId });
  }

  /** @param reload shows how things stand now */
  confirmReceive(orderId: Id, reload: () => void): void {
    const question = 'Have you received all items and verified that everything is correct?';
    this.ask(question, () => this.receive(orderId, reload, reload));
  }

  /** Only what has arrived can be reviewed. */
  review(orderId: Id, status: OrderStatus, reload: () => void): void {
    const open = () => openPage(this.navCtrl, '/order-review', { orderId });
    if (status === OrderStatus.Finished) return open();
    this.ask('Can we change your order status to received ?', () => this.receive(orderId, open, reload, open));
  }

  /** Puts the items into the cart again. */
  reOrder(orderId: Id): void {
    const toCart = () => {
      // the shop ticks what it has just put in
      ClientInfo.instance.checkedItemIds = undefined;
      openPage(this.navCtrl, '/cart');
    };
    const { request, isDone } = withBaseline(
      this.cart.countPackages(),
      this.orderRest.reOrder(orderId),
      (packages, before) => packages > before,
    );
    this.change.run(request, {
      loading: this.indicators,
      isSuccess: isOrderSuccess,
      onSuccess: toCart,
      onRefused: () => void this.toasts.show('Sorry, these items can no longer be ordered.'),
      onUnknownOutcome: () => ifConfirmed(isDone, toCart),
    });
  }

  /** Asks the order how it stands now. */
  checkOrder(orderId: Id, asWished: (order: OrderDetail) => boolean): Observable<boolean> {
    const { customerId, currencyId } = ClientInfo.instance;
    return this.orderRest
      .getOrderDetail(orderId, customerId, currencyId)
      .pipe(map((order: OrderDetail | null) => !!order && asWished(order)));
  }

  /** @param refused else the customer hears that it is not possible */
  private receive(orderId: Id, done: () => void, reload: () => void, refused?: () => void): void {
    const isReceived = this.checkOrder(orderId, ({ status }) => status === OrderStatus.Finished);
    // whatever the shop says: what offered this is of before
    const told = (then: () => void) => () => {
      ClientInfo.instance.zvEvent.call(AppEvent.Order_Changed, orderId);
      then();
    };
    const sorry = () => {
      void this.toasts.show('Sorry, the order could not be confirmed.');
      reload();
    };
    this.change.run(this.orderRest.confirmReceive(orderId), {
      loading: this.indicators,
      isSuccess: isOrderSuccess,
      onSuccess: told(done),
      // it may have been confirmed elsewhere
      onRefused: told(refused ?? sorry),
      onUnknownOutcome: () => ifConfirmed(isReceived, told(done)),
    });
  }

  private ask(question: string, confirm: () => void): void {
    void ConfirmAlertHelper.deleteAlt(this.alerts, confirm, question.zvtranslate());
  }
}
