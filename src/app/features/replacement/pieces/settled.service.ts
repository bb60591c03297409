import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map, Observable } from 'rxjs';
import { OrderRest } from '../../../core/rest/order-rest';
import { Id } from '../../../core/rest/session-values';
import { ClientInfo } from '../../../core/session/client-info';
import { openPage } from '../../../core/util/open-page';
import { Finding, whenDone } from '../../../shared/change';

/** The end of all ways: the order lacks nothing any more. */
@Injectable({ providedIn: 'root' })
export class Settled {
  private readonly orderRest = inject(OrderRest);
  private readonly navCtrl = inject(NavController);
  private readonly router = inject(Router);
  /** The order's own page, from which the customer set out. */
  private start?: { orderId: Id; address: string; clear: () => void };

  /** Said by the page of an order when it is in sight. */
  startFrom(orderId: Id, clear: () => void): void {
    this.start = { orderId, address: this.router.url, clear };
  }

  /** The order is another one now: its page offers nothing of before until it has loaded anew. */
  forget(orderId: Id): void {
    if (this.start?.orderId === orderId) this.start.clear();
  }

  /** Back to the order: what lies between offers goods that it takes no more. */
  toOrder(orderId: string): void {
    this.forget(orderId);
    if (this.start?.orderId === orderId) void this.navCtrl.navigateBack(this.start.address);
    else openPage(this.navCtrl, '/order-detail', { orderId }, { replaceUrl: true });
  }

  /** The answer got lost: the order itself tells whether it is settled. */
  lookUp(orderId: string): Observable<Finding> {
    const { customerId, currencyId } = ClientInfo.instance;
    const order = this.orderRest.getOrderDetail(orderId, customerId, currencyId);
    return whenDone(order.pipe(map((detail) => !!detail && !detail.requireReplacement)), () => this.toOrder(orderId));
  }
}
