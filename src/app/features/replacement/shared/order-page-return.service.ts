import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { map, Observable } from 'rxjs';
import { orDefault } from '../../../core/http/http-error';
import { OrderDetail } from '../../../core/records/order';
import { OrderRest } from '../../../core/rest/order-rest';
import { Id } from '../../../core/rest/session-params';
import { ClientInfo } from '../../../core/session/client-info';
import { AppEvent } from '../../../core/session/event-bus';
import { ToastHelper } from '../../../core/toast-helper';
import { openPage } from '../../../core/util/open-page';
import { createSamePageCheck } from '../../../core/util/same-page-check';
import { CheckedOutcome, ifServerConfirms } from '../../../shared/mutation';
import { withLoadingIndicator } from '../../../shared/with-loading-indicator';
import { ORDER_CHANGED_TEXT } from './codes';

/** Returns to the page of an order when it is settled: its missing goods are replaced, cancelled or sent later. */
@Injectable({ providedIn: 'root' })
export class OrderPageReturn {
  private readonly orderRest = inject(OrderRest);
  private readonly navCtrl = inject(NavController);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastHelper);
  private readonly loadingCtrl = inject(LoadingController);
  /** The order page from which the customer came. */
  private orderPage?: { orderId: Id; url: string };

  /** Remembers the order page, to return to it. */
  registerOrderPage(orderId: Id): void {
    this.orderPage = { orderId, url: this.router.url };
  }

  /** Notifies other pages that the order has changed. Returns to its page, which reloads, or opens it. */
  returnToOrder(orderId: Id): void {
    ClientInfo.instance.zvEvent.call(AppEvent.Order_Changed, orderId);
    // not to the previous page, which may offer replacements that the order no longer accepts
    if (this.orderPage?.orderId === orderId) void this.navCtrl.navigateBack(this.orderPage.url);
    else openPage(this.navCtrl, '/order-detail', { orderId }, { replaceUrl: true });
  }

  /** For `onUnknownOutcome` of a `Mutation`: returns to the order if it is settled. */
  checkOutcome(orderId: string): Observable<CheckedOutcome> {
    return ifServerConfirms(this.isSettled(orderId), () => this.returnToOrder(orderId));
  }

  /**
   * Called when the server has refused a request. If the order is already settled, shows a message and calls `showOrder`,
   * otherwise calls `showReason`.
   */
  onRefused(orderId: Id, showReason: () => void, showOrder = () => this.returnToOrder(orderId)): void {
    const isSamePage = createSamePageCheck();
    withLoadingIndicator(this.loadingCtrl, this.isSettled(orderId).pipe(orDefault(false))).subscribe((isSettled) => {
      if (!isSamePage()) return;
      if (!isSettled) return showReason();
      // every other request for this order would be refused, too
      void this.toasts.show(ORDER_CHANGED_TEXT);
      showOrder();
    });
  }

  /** Emits whether the order needs no decision about missing goods any more. */
  private isSettled(orderId: Id): Observable<boolean> {
    const { customerId, currencyId } = ClientInfo.instance;
    return this.orderRest
      .getOrderDetail(orderId, customerId, currencyId)
      .pipe(map((order: OrderDetail | null) => !!order && !order.requireReplacement));
  }
}
