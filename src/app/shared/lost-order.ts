import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, concat, defer, first, map, Observable, of, switchMap, tap, throwError, timer } from 'rxjs';
import { HttpError, keepQuiet } from '../core/http/http-error';
import { Overlays } from '../core/overlays';
import { OrderSummary } from '../core/records/order';
import { OrderStatus } from '../core/records/order-status';
import { OrderRest } from '../core/rest/order-rest';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';
import { Inquiry, mayStillTake } from './inquiry';

/** Milliseconds until the shop is asked once more. */
const PATIENCE = 1000;

/** It waits for its payment. */
export const isDue = ({ orderStatus }: OrderSummary): boolean => orderStatus === OrderStatus[OrderStatus.Pending];

/**
 * Finds out what became of an order whose answer was lost: it was not there before it went out. It is made where a class has
 * its fields:
 *
 *     lost.lookBefore()          before the order goes out
 *     lost.follow(request)       the order
 *     lost.search()              when its end is unclear
 */
export class LostOrder {
  private readonly inquiry = new Inquiry(
    () => this.look(),
    (found) => void this.found(found),
  );
  /** The newest orders before this one went out; unknown when the shop didn't say. */
  private before?: string[];
  /** Moment until which the shop may still be making the order. */
  private mayTakeUntil = 0;
  /** The page and the customer that it was ordered by. */
  private address = '';
  private customerId?: number;

  private readonly orderRest = inject(OrderRest);
  private readonly router = inject(Router);
  private readonly overlays = inject(Overlays);
  private readonly toasts = inject(ToastHelper);
  private readonly session = ClientInfo.instance;

  /**
   * @param arrived gets the order, once it is there
   * @param isMeant whether a new order is this one; it also hears whether the shop may still be at it
   * @param isThere tells by other signs whether there is one, for when nobody knows of orders before it
   */
  constructor(
    private readonly arrived: (order: OrderSummary) => void,
    private readonly isMeant: (order: OrderSummary, isAtIt: boolean) => boolean = () => true,
    private readonly isThere: () => Observable<boolean | undefined> = () => of(undefined),
  ) {}

  /** The order went out, and nobody knows whether it arrived. */
  get isUnclear(): boolean {
    return this.inquiry.isOpen && this.isSameCustomer;
  }

  /** The customer waits for the answer. */
  get isBusy(): boolean {
    return this.inquiry.isBusy;
  }

  lookBefore(): Observable<unknown> {
    return defer(() => {
      this.inquiry.close();
      this.before = undefined;
      this.address = this.router.url;
      this.customerId = this.session.customerId;
      return this.newest().pipe(tap((orders) => (this.before = orders.map(({ orderId }) => String(orderId)))));
    });
  }

  follow<T>(order: Observable<T>): Observable<T> {
    return defer(() => {
      this.mayTakeUntil = 0;
      return order;
    }).pipe(
      catchError((failure: HttpError) => {
        // the customer hears what became of the order, once that is known
        if (failure.outcome === 'unclear') keepQuiet(failure);
        this.mayTakeUntil = Date.now() + mayStillTake(failure);
        return throwError(() => failure);
      }),
    );
  }

  /** Asks the shop whether the order exists, before the customer can do anything else. */
  search(): void {
    this.inquiry.ask();
  }

  private get isSameCustomer(): boolean {
    return this.session.customerId === this.customerId;
  }

  /** The new order, or null once there surely is none. */
  private look(): Observable<OrderSummary | null | undefined> {
    const { before, mayTakeUntil, address } = this;
    // another page lies over this one, and an order leads away from what is in sight
    if (this.router.url !== address || !this.isSameCustomer) return of(undefined);
    const isAtIt = Date.now() < mayTakeUntil;
    const none = isAtIt ? undefined : null;
    const isMeant = (order: OrderSummary) => this.isMeant(order, isAtIt);
    const isNew = ({ orderId }: OrderSummary) => !before?.includes(String(orderId));
    const newOne = this.newest().pipe(
      map((orders) => {
        // whoever had none has one at most: the others had not come before
        if (!before?.length && orders.length > 1) return undefined;
        // whoever had some has them still
        if (before?.length && !orders.length) return undefined;
        return latest(orders.filter(isNew).filter(isMeant)) ?? none;
      }),
    );
    if (before?.length) return newOne;
    // whoever has no orders may get the same answer as somebody whose orders didn't come: then an old one would look new
    return this.isThere().pipe(
      switchMap((isThere) => {
        if (isThere === undefined) return before ? askTwice(newOne) : of(undefined);
        if (!isThere) return of(none);
        return this.newest().pipe(
          map(latest),
          map((order) => (order && isMeant(order) ? order : undefined)),
        );
      }),
    );
  }

  private async found(order: OrderSummary | null): Promise<void> {
    if (!order) return this.toasts.show('No order has arrived so far. You can place it again.');
    await this.overlays.close();
    this.arrived(order);
  }

  private newest(): Observable<OrderSummary[]> {
    const { customerId, currencyId } = this.session;
    const orders = this.orderRest.getAllOrder(customerId, OrderStatus.All, 1, currencyId);
    return orders.pipe(map(({ orderBeanList }) => orderBeanList ?? []));
  }
}

/** Whoever has none as yet may get an empty list by mistake, too: only a second one says that there is none. */
const askTwice = <T>(question: Observable<T>): Observable<T | null> =>
  concat(question, timer(PATIENCE).pipe(switchMap(() => question))).pipe(first((found) => found !== null, null));

/** Orders that travel together stand together, so the first one in the list may be an old one. */
const latest = (orders: OrderSummary[]): OrderSummary | undefined =>
  orders.toSorted((a, b) => `${b.placeOrderDate}`.localeCompare(`${a.placeOrderDate}`))[0];
