import { inject, Injectable } from '@angular/core';
import { catchError, concatMap, map, Observable, of, throwError, timer } from 'rxjs';
import { HttpError } from '../../../core/http/http-error';
import { CreateOrderResult } from '../../../core/records/checkout';
import { OrderStatus } from '../../../core/records/order-status';
import { ResponseState } from '../../../core/response-state';
import { CheckOutRest } from '../../../core/rest/check-out-rest';
import { OrderRest } from '../../../core/rest/order-rest';
import { ClientInfo } from '../../../core/session/client-info';

/** The shop may still be at it when the phone asks for the first time. */
const PATIENCE = [0, 1000, 2000];

/** Finds out what became of an order whose answer was lost. */
@Injectable({ providedIn: 'root' })
export class LostOrder {
  private readonly checkOutRest = inject(CheckOutRest);
  private readonly orderRest = inject(OrderRest);
  private readonly session = ClientInfo.instance;

  /** Answers as the shop would have, or nothing when there is no order. Fails as long as nobody can tell. */
  find(lineIds: number[]): Observable<CreateOrderResult | undefined> {
    return this.ask(lineIds, 0).pipe(
      catchError((failure: HttpError) => {
        // the page says so, with a way to ask again
        failure.shown = true;
        return throwError(() => failure);
      }),
    );
  }

  /** An order takes its lines out of the cart: while they are there, there is none. */
  private ask(lineIds: number[], attempt: number): Observable<CreateOrderResult | undefined> {
    const { customerId, currencyId } = this.session;
    const request = { page: 1, selectedPage: 1, customerId, currencyId, zvCkCartIds: lineIds };
    return timer(PATIENCE[attempt]).pipe(
      concatMap(() => this.checkOutRest.loadCheckoutItems(request)),
      concatMap(({ zvPageData }) => {
        if (!zvPageData.datas.length) return this.newest();
        return attempt + 1 < PATIENCE.length ? this.ask(lineIds, attempt + 1) : of(undefined);
      }),
    );
  }

  private newest(): Observable<CreateOrderResult | undefined> {
    const { customerId, currencyId } = this.session;
    return this.orderRest.getAllOrder(customerId, OrderStatus.All, 1, currencyId).pipe(
      map(({ orderBeanList }) => {
        const order = orderBeanList?.[0];
        if (!order) return undefined;
        const isDue = order.orderStatus === OrderStatus[OrderStatus.Pending];
        return { state: isDue ? ResponseState.OrderToPay : ResponseState.OrderPaid, message: String(order.orderId) };
      }),
    );
  }
}
