import { inject } from '@angular/core';
import { defer, first, map, Observable, of, repeat, switchMap, tap } from 'rxjs';
import { HttpError, suppressErrorToast } from '../core/http/http-error';
import { Overlays } from '../core/overlays';
import { OrderSummary } from '../core/records/order';
import { OrderStatus } from '../core/records/order-status';
import { OrderRest } from '../core/rest/order-rest';
import { ClientInfo } from '../core/session/client-info';
import { ToastHelper } from '../core/toast-helper';
import { createSamePageCheck } from '../core/util/same-page-check';
import { maxServerTimeMs, OutcomePoller } from './outcome-poller';

/** Delay before a second search, if the new order was missing. */
const RELOAD_DELAY_MS = 1000;
/** Longest time until the server lists a new order. */
const MAX_LISTING_DELAY_MS = 90_000;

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
  /** Ids of the newest orders before the sent one. Undefined if they could not be loaded. */
  private existingIds?: string[];
  private sentAt = 0;
  /** Time until which the server may still be working on the order. */
  private pendingUntil = 0;
  private isSamePage = createSamePageCheck();
  private customerId?: number;

  private readonly orderRest = inject(OrderRest);
  private readonly overlays = inject(Overlays);
  private readonly toasts = inject(ToastHelper);
  private readonly session = ClientInfo.instance;

  /**
   * @param isSameOrder whether a new order is the one that was sent. `isPending`: the server may still be working on it
   * @param orderExists emits whether there are other signs of the order, such as an emptied cart; undefined if unknown
   */
  constructor(
    private readonly onFound: (order: OrderSummary) => void,
    private readonly isSameOrder: (order: OrderSummary, isPending: boolean) => boolean = () => true,
    private readonly orderExists: () => Observable<boolean | undefined> = () => of(undefined),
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
      this.existingIds = undefined;
      this.pendingUntil = 0;
      this.isSamePage = createSamePageCheck();
      this.customerId = this.session.customerId;
      return this.loadNewestOrders().pipe(
        tap((orders) => (this.existingIds = orders.map(({ orderId }) => String(orderId)))),
      );
    });
  }

  /**
   * Wraps the request that sends the order, and remembers how long the order may still be missing in the list. If the
   * response is lost, no error toast appears, since `search()` shows the outcome.
   */
  trackRequest<T>(request: Observable<T>): Observable<T> {
    return request.pipe(
      tap({
        subscribe: () => (this.sentAt = Date.now()),
        error: (error: HttpError) => {
          if (error.outcome === 'unknown') suppressErrorToast(error);
          this.pendingUntil = Date.now() + maxServerTimeMs(error);
        },
      }),
    );
  }

  /**
   * Looks for the order, at first under a loading indicator. Then closes all overlays and calls `onFound`, or shows that
   * there is no order.
   */
  search(): void {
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
    // unknown (undefined) while the server may still be working on the order
    const notPlaced = isPending ? undefined : null;
    // an order that is not listed after this time doesn't exist, even if the cart was emptied
    const mayBeUnlisted = Date.now() < this.sentAt + MAX_LISTING_DELAY_MS;
    const isSame = (order: OrderSummary) => this.isSameOrder(order, isPending);

    if (existingIds?.length) {
      const isNew = ({ orderId }: OrderSummary) => !existingIds.includes(String(orderId));
      return this.loadNewestOrders().pipe(
        // an empty list is an error of the server, since the existing orders are missing, too
        map(
          (orders) => orders.find((order) => isNew(order) && isSame(order)) ?? (orders.length ? notPlaced : undefined),
        ),
        switchMap((found) =>
          found === null && mayBeUnlisted
            ? this.orderExists().pipe(map((exists) => (exists ? undefined : null)))
            : of(found),
        ),
      );
    }

    // `existingIds` may be empty by an error of the server, and then an old order would look new
    return this.orderExists().pipe(
      switchMap((exists) => {
        if (exists === false) return of(notPlaced);
        if (!exists && !existingIds) return of(undefined);
        const ifNotListed = exists && mayBeUnlisted ? undefined : notPlaced;
        return this.loadNewestOrders().pipe(
          map(([order, ...others]) => {
            // several orders now and none before: the earlier list was wrong, so the new order can't be identified
            if (!exists && others.length) return undefined;
            return order && isSame(order) ? order : ifNotListed;
          }),
          repeat({ count: 2, delay: RELOAD_DELAY_MS }),
          first((found) => found !== null, null),
        );
      }),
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

const byDateDescending = (a: OrderSummary, b: OrderSummary) =>
  `${b.placeOrderDate}`.localeCompare(`${a.placeOrderDate}`);
