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

/** Delay before a list without the order is loaded once more. */
const RELOAD_DELAY_MS = 1000;
/** Longest time until an order appears in the list. Its goods leave the cart at once. */
const MAX_LISTING_DELAY_MS = 90_000;

/** Whether an order waits for its payment. */
export const isAwaitingPayment = ({ orderStatus }: OrderSummary): boolean =>
  orderStatus === OrderStatus[OrderStatus.Pending];

/**
 * Finds out what became of an order whose response was lost: it is missing in the list that was loaded before. Create it in a
 * field initializer:
 *
 *     lost.rememberExistingOrders()  loads the list, before the order goes out
 *     lost.follow(request)       sends the order
 *     lost.search()              looks for the order when its outcome is unknown
 */
export class LostOrderSearch {
  private readonly inquiry = new OutcomePoller(
    () => this.look().pipe(switchMap((order) => this.uncover(order))),
    (order) => {
      if (order) this.onFound(order);
      else void this.toasts.show('No order has arrived so far. You can place it again.');
    },
  );
  /** Ids of the newest orders before this one went out. Undefined if the shop didn't say. */
  private before?: string[];
  /** When the order went out. */
  private sentAt = 0;
  /** Until when the shop may still be working on the order. */
  private mayTakeUntil = 0;
  /** Whether the page from which the order went out is still on top. */
  private isOnTop = createSamePageCheck();
  private customerId?: number;

  private readonly orderRest = inject(OrderRest);
  private readonly overlays = inject(Overlays);
  private readonly toasts = inject(ToastHelper);
  private readonly session = ClientInfo.instance;

  /**
   * @param onFound called with the order when it is found
   * @param isSameOrder whether a new order is this one; `isPending` while the shop may still be working on it
   * @param orderExists whether the order exists by other signs, if known; asked when the list alone can't tell
   */
  constructor(
    private readonly onFound: (order: OrderSummary) => void,
    private readonly isSameOrder: (order: OrderSummary, isPending: boolean) => boolean = () => true,
    private readonly orderExists: () => Observable<boolean | undefined> = () => of(undefined),
  ) {}

  /** Whether the outcome of the order is unknown. It stays so while the customer has to sign in again. */
  get isOutcomeUnknown(): boolean {
    return this.inquiry.isPolling && this.session.lastCustomerId === this.customerId;
  }

  /** Whether the customer waits for the result of the search. */
  get isBlocking(): boolean {
    return this.inquiry.isBlocking;
  }

  rememberExistingOrders(): Observable<unknown> {
    return defer(() => {
      this.inquiry.stop();
      this.before = undefined;
      this.mayTakeUntil = 0;
      this.isOnTop = createSamePageCheck();
      this.customerId = this.session.customerId;
      return this.newest().pipe(tap((orders) => (this.before = orders.map(({ orderId }) => String(orderId)))));
    });
  }

  trackRequest<T>(order: Observable<T>): Observable<T> {
    return order.pipe(
      tap({
        subscribe: () => (this.sentAt = Date.now()),
        error: (failure: HttpError) => {
          // the search tells the customer what became of the order
          if (failure.outcome === 'unknown') suppressErrorToast(failure);
          this.mayTakeUntil = Date.now() + maxServerTimeMs(failure);
        },
      }),
    );
  }

  /** Looks for the order. The customer can do nothing else for the first seconds. */
  search(): void {
    this.inquiry.poll();
  }

  /** Whether the order may lead on from here: not from another page, nor for another customer. */
  private get isHere(): boolean {
    return this.isOnTop() && this.session.customerId === this.customerId;
  }

  /** Emits the new order, null if there surely is none, or undefined if that isn't known yet. */
  private look(): Observable<OrderSummary | null | undefined> {
    if (!this.isHere) return of(undefined);
    const { before } = this;
    const isPending = Date.now() < this.mayTakeUntil;
    const none = isPending ? undefined : null;
    // after that time, the goods must have been taken out of the cart elsewhere
    const mayBeUnlisted = Date.now() < this.sentAt + MAX_LISTING_DELAY_MS;
    const isMeant = (order: OrderSummary) => this.isSameOrder(order, isPending);

    if (before?.length) {
      const isNew = ({ orderId }: OrderSummary) => !before.includes(String(orderId));
      return this.newest().pipe(
        // an empty list is an error of the shop: it lacks the earlier orders, too
        map((orders) => orders.find((order) => isNew(order) && isMeant(order)) ?? (orders.length ? none : undefined)),
        switchMap((found) =>
          found === null && mayBeUnlisted
            ? this.orderExists().pipe(map((isThere) => (isThere ? undefined : null)))
            : of(found),
        ),
      );
    }

    // `before` may be empty by an error of the shop, and then an old order would look new
    return this.orderExists().pipe(
      switchMap((isThere) => {
        if (isThere === false) return of(none);
        if (!isThere && !before) return of(undefined);
        const ifMissing = isThere && mayBeUnlisted ? undefined : none;
        return this.newest().pipe(
          map(([order, ...others]) => {
            // only one can be new: `before` lacked the others
            if (!isThere && others.length) return undefined;
            return order && isMeant(order) ? order : ifMissing;
          }),
          repeat({ count: 2, delay: RELOAD_DELAY_MS }),
          first((found) => found !== null, null),
        );
      }),
    );
  }

  /** Closes what lies over the page before an order leads on. The search goes on meanwhile, so that nothing can be ordered. */
  private async uncover<T>(order: T): Promise<T | undefined> {
    if (order) await this.overlays.closeAllExceptWebPage();
    return this.isHere ? order : undefined;
  }

  /** Returns the newest orders, sorted by date: in the shop's list, orders that are shipped together stand together. */
  private newest(): Observable<OrderSummary[]> {
    const { customerId, currencyId } = this.session;
    return this.orderRest
      .getAllOrder(customerId, OrderStatus.All, 1, currencyId)
      .pipe(map(({ orderBeanList }) => (orderBeanList ?? []).toSorted(byDate)));
  }
}

const byDate = (a: OrderSummary, b: OrderSummary) => `${b.placeOrderDate}`.localeCompare(`${a.placeOrderDate}`);
