import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map, Observable } from 'rxjs';
import { OrderRest } from '../../../core/rest/order-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { openPage } from '../../../core/util/open-page';
import { Finding, whenDone } from '../../../shared/change';

/** The end of all ways: the order lacks nothing any more. */
@Injectable({ providedIn: 'root' })
export class Settled {
  private readonly orderRest = inject(OrderRest);
  private readonly navCtrl = inject(NavController);

  /** The order takes the place of the page that settled it. */
  toOrder(orderId: string): void {
    openPage(this.navCtrl, '/order-detail', { orderId }, { replaceUrl: true });
  }

  /** The answer got lost: the order itself tells whether it is settled. */
  lookUp(orderId: string): Observable<Finding> {
    const { customerId, currencyId } = ClientInfo.instance;
    const order = this.orderRest.getOrderDetail(orderId, customerId, currencyId);
    return whenDone(order.pipe(map((detail) => !!detail && !detail.requireReplacement)), () => this.toOrder(orderId));
  }
}
