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
import { ToastHelper } from '../../../core/toast-helper';
import { openPage } from '../../../core/util/open-page';
import { createSamePageCheck } from '../../../core/util/same-page-check';
import { ifConfirmed, Resolution } from '../../../shared/mutation';
import { withLoadingIndicator } from '../../../shared/with-loading-indicator';
import { ORDER_CHANGED_TEXT } from './codes';

/** The end of all ways: the order lacks nothing any more. */
@Injectable({ providedIn: 'root' })
export class ReplacementExit {
  private readonly orderRest = inject(OrderRest);
  private readonly navCtrl = inject(NavController);
  private readonly router = inject(Router);
  private readonly toasts = inject(ToastHelper);
  private readonly loadingCtrl = inject(LoadingController);
  /** The order's own page, from which the customer set out. */
  private orderPage?: { orderId: Id; url: string; clear: () => void };

  /** Said by the page of an order when it is in sight. */
  registerOrderPage(orderId: Id, clear: () => void): void {
    this.orderPage = { orderId, url: this.router.url, clear };
  }

  /** The order is another one now: its page offers nothing of before until it has loaded anew. */
  clearOrderPage(orderId: Id): void {
    if (this.orderPage?.orderId === orderId) this.orderPage.clear();
  }

  /** Back to the order: what lies between offers goods that it takes no more. */
  returnToOrder(orderId: Id): void {
    this.clearOrderPage(orderId);
    if (this.orderPage?.orderId === orderId) void this.navCtrl.navigateBack(this.orderPage.url);
    else openPage(this.navCtrl, '/order-detail', { orderId }, { replaceUrl: true });
  }

  /** The answer got lost: the order itself tells whether it is settled. */
  checkOutcome(orderId: string): Observable<Resolution> {
    return ifConfirmed(this.isSettled(orderId), () => this.returnToOrder(orderId));
  }

  /**
   * The shop has said no. What was missing may have come in meanwhile: then the customer sees the order as it is now, since
   * no way out of before can work any more.
   *
   * @param showReason tells her why not
   * @param showOrder where she has the order before her already
   */
  onRefused(orderId: Id, showReason: () => void, showOrder = () => this.returnToOrder(orderId)): void {
    const isSamePage = createSamePageCheck();
    withLoadingIndicator(this.loadingCtrl, this.isSettled(orderId).pipe(orDefault(false))).subscribe((isSettled) => {
      if (!isSamePage()) return;
      if (!isSettled) return showReason();
      void this.toasts.show(ORDER_CHANGED_TEXT);
      showOrder();
    });
  }

  private isSettled(orderId: Id): Observable<boolean> {
    const { customerId, currencyId } = ClientInfo.instance;
    return this.orderRest
      .getOrderDetail(orderId, customerId, currencyId)
      .pipe(map((order: OrderDetail | null) => !!order && !order.requireReplacement));
  }
}
