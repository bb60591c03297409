import { inject } from '@angular/core';
import { concatMap, defer, map, Observable, of, switchMap, tap } from 'rxjs';
import { SLOW_REQUEST_TIMEOUT_MS } from '../core/http/endpoint';
import { HttpError, suppressErrorToast } from '../core/http/http-error';
import { Overlays } from '../core/overlays';
import { OrderSummary } from '../core/records/order';
import { OrderStatus } from '../core/records/order-status';
import { OrderRest } from '../core/rest/order-rest';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';
import { createSamePageCheck } from '../core/util/same-page-check';
import { hasServerEnded, MAX_BOOKING_MS, OutcomePoller } from './outcome-poller';

export const isAwaitingPayment = ({ orderStatus }: OrderSummary): boolean =>
  orderStatus === OrderStatus[OrderStatus.Pending];

/**
 * Finds out whether an order was placed when its response was lost: looks for an order that was missing in the list before.
 * Create it in a field initializer, and call one after the other:
 *
 *     lost.rememberExistingOrders()  loads the list, before the order is sent
 *     lost.trackRequest(request)     sends the order
 *     lost.search()                  looks for the order, if its outcome is unknown
 */
export class LostOrderSearch {
  private readonly poller = new OutcomePoller(
    () => this.findOrder().pipe(switchMap((order) => this.closeOverlays(order))),
    (order) => {
      if (order) this.onFound(order);
      else void this.toasts.show('No order has arrived so far. You can place it again.');
    },
  );
  /** Ids of the newest orders before the sent one. Empty if they could not be loaded. */
  private existingIds: string[] = [];
  /** Time until which the order may still be missing in the list. */
  private pendingUntil = 0;
  private isSamePage = createSamePageCheck();
  private customerId?: number;

  private readonly orderRest = inject(OrderRest);
  private readonly overlays = inject(Overlays);
  private readonly toasts = inject(ToastHelper);
  private readonly session = ClientInfo.instance;

  /**
   * @param isSameOrder whether a new order is the one that was sent. `isPending`: the server may still be working on it, until
   * `pendingUntil`
   * @param hasOtherSigns emits whether there are other signs of the order, such as an emptied cart; undefined if unknown.
   * Only asked if the earlier list was empty or could not be loaded, or if the order is not listed in time.
   */
  constructor(
    private readonly onFound: (order: OrderSummary) => void,
    private readonly isSameOrder: (order: OrderSummary, isPending: boolean, pendingUntil: number) => boolean = () =>
      true,
    private readonly hasOtherSigns: () => Observable<boolean | undefined> = () => of(undefined),
  ) {}

  /** Stays true while the customer has to sign in again. */
  get isOutcomeUnknown(): boolean {
    return this.poller.isPolling && this.session.lastCustomerId === this.customerId;
  }

  get isBlocking(): boolean {
    return this.poller.isBlocking;
  }

  /**
   * Returns a request that loads and remembers the newest orders, so that `search()` can recognize a new one. Subscribing to
   * it ends an earlier search.
   */
  rememberExistingOrders(): Observable<unknown> {
    return defer(() => {
      this.poller.stop();
      this.existingIds = [];
      this.pendingUntil = 0;
      this.isSamePage = createSamePageCheck();
      this.customerId = this.session.customerId;
      return this.loadNewestOrders().pipe(
        tap((orders) => (this.existingIds = orders.map(({ orderId }) => String(orderId)))),
      );
    });
  }

  /**
   * Wraps the request that sends the order, and remembers how long the server may still be working on it. If the response is
   * lost, no error toast appears, since `search()` shows the outcome.
   */
  trackRequest<T>(request: Observable<T>): Observable<T> {
    return request.pipe(
      tap({
        error: (error: HttpError) => {
          if (error.outcome === 'unknown') suppressErrorToast(error);
          if (!hasServerEnded(error)) this.pendingUntil = Date.now() + SLOW_REQUEST_TIMEOUT_MS;
        },
      }),
    );
  }

  /**
   * Looks for the order, at first under a loading indicator. Then closes all overlays and calls `onFound`, or shows that
   * there is no order.
   */
  search(): void {
    // not when the customer looks again: on a slow line, each tap would delay the outcome
    if (!this.poller.isPolling) this.pendingUntil = Math.max(this.pendingUntil, Date.now() + MAX_BOOKING_MS);
    this.poller.poll();
  }

  /** Whether the page and the customer that sent the order are still the current ones. */
  private get isCurrent(): boolean {
    return this.isSamePage() && this.session.customerId === this.customerId;
  }

  /** Emits the new order, null if it surely wasn't placed, or undefined if that isn't known yet. */
  private findOrder(): Observable<OrderSummary | null | undefined> {
    if (!this.isCurrent) return of(undefined);
    const { existingIds } = this;
    const isPending = Date.now() < this.pendingUntil;
    // unknown (undefined) while the order may still appear in the list
    const notPlaced = isPending ? undefined : null;
    const mayBeListedLate = Date.now() < this.pendingUntil + SLOW_REQUEST_TIMEOUT_MS;
    const isNew = (order: OrderSummary) =>
      !existingIds.includes(String(order.orderId)) && this.isSameOrder(order, isPending, this.pendingUntil);
    // after an error `existingIds` is empty, and an old order would look new, so other signs must confirm it
    const hasSigns$ = existingIds.length ? of(true) : this.hasOtherSigns();
    return hasSigns$.pipe(
      // load the list afterwards, so that its newest order is the one that has emptied the cart
      concatMap((hasSigns) => this.loadNewestOrders().pipe(map((orders) => ({ hasSigns, orders })))),
      map(({ hasSigns, orders }) => {
        if (hasSigns === false) return notPlaced;
        // any of several orders may be the new one
        if (hasSigns === undefined && orders.length > 1) return undefined;
        // without an earlier list, only the newest order can have emptied the cart, unless that one is not listed yet
        const candidates = existingIds.length ? orders : orders.slice(0, 1).filter(mayBeNew);
        // an empty list is an error of the server if there were orders before
        return candidates.find(isNew) ?? (existingIds.length && !orders.length ? undefined : notPlaced);
      }),
      // the server may list an order late, although its products have already left the cart
      switchMap((order) =>
        order === null && mayBeListedLate
          ? this.hasOtherSigns().pipe(map((hasSigns) => (hasSigns ? undefined : null)))
          : of(order),
      ),
    );
  }

  /**
   * If the order was found, closes all overlays, since `onFound` opens a page. Returns undefined if the customer has left the
   * page or signed out meanwhile. No other order can be placed before this has ended.
   */
  private async closeOverlays<T>(order: T): Promise<T | undefined> {
    if (order) await this.overlays.closeAllExceptInAppBrowser();
    return this.isCurrent ? order : undefined;
  }

  /** Loads the first list page of the orders, latest first. The server's list is grouped by shipment. */
  private loadNewestOrders(): Observable<OrderSummary[]> {
    const { customerId, currencyId } = this.session;
    return this.orderRest
      .getAllOrder(customerId, OrderStatus.All, 1, currencyId)
      .pipe(map(({ orderBeanList }) => (orderBeanList ?? []).toSorted(byDateDescending)));
  }
}

/** Whether the order may just have been placed: it is not packed, sent or cancelled yet. */
const mayBeNew = ({ orderStatus }: OrderSummary): boolean =>
  !(OrderStatus[orderStatus as keyof typeof OrderStatus] >= OrderStatus.Packing);

const byDateDescending = (a: OrderSummary, b: OrderSummary) =>
  `${b.placeOrderDate}`.localeCompare(`${a.placeOrderDate}`);
