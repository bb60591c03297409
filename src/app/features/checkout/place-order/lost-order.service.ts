import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { filled } from '../../../core/http/http-error';
import { OrderSummary } from '../../../core/records/order';
import { OrderStatus } from '../../../core/records/order-status';
import { CreateOrderResult } from '../../../core/records/checkout';
import { ResponseState } from '../../../core/response-state';
import { OrderRest } from '../../../core/rest/order-rest';
import { ClientInfo } from '../../../core/session/client-info';

/** Finds out what became of an order whose answer was lost: it is newer than all that were there before it went out. */
@Injectable({ providedIn: 'root' })
export class LostOrder {
  private readonly orderRest = inject(OrderRest);
  private readonly session = ClientInfo.instance;

  /** The numbers of the newest orders. */
  numbers(): Observable<string[]> {
    return this.newest().pipe(map((orders) => orders.map(({ orderId }) => String(orderId))));
  }

  /** Answers as the shop would have, or nothing when there is no new order. */
  find(before: string[]): Observable<CreateOrderResult | undefined> {
    return this.newest().pipe(
      map(([order]) => (order && !before.includes(String(order.orderId)) ? resultOf(order) : undefined)),
    );
  }

  private newest(): Observable<OrderSummary[]> {
    const { customerId, currencyId } = this.session;
    return this.orderRest.getAllOrder(customerId, OrderStatus.All, 1, currencyId).pipe(
      filled(),
      map(({ orderBeanList }) => orderBeanList ?? []),
    );
  }
}

function resultOf({ orderId, orderStatus }: OrderSummary): CreateOrderResult {
  const isDue = orderStatus === OrderStatus[OrderStatus.Pending];
  return { state: isDue ? ResponseState.OrderToPay : ResponseState.OrderPaid, message: String(orderId) };
}
