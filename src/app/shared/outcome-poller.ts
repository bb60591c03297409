import { DestroyRef, inject } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import {
  BehaviorSubject,
  catchError,
  concat,
  defer,
  filter,
  finalize,
  map,
  Observable,
  of,
  race,
  Subscription,
  switchMap,
  take,
  takeUntil,
  timer,
} from 'rxjs';
import { SLOW_REQUEST_TIMEOUT_MS } from '../core/http/endpoint';
import { HttpError } from '../core/http/http-error';
import { withLoadingIndicator } from './with-loading-indicator';

/** Default duration of the loading indicator, and longest time that a pending check delays the next one. */
const RESPONSE_WAIT_MS = 4000;
const MAX_POLL_DELAY_MS = 10_000;

/** Sent by a gateway when the server is slow or away. The server may still be working on the request. */
const GATEWAY_STATUSES = ['502', '503', '504'];

/** Returns how long the server may still be working on a change that failed with this error: 0 if it has responded. */
export function maxServerTimeMs({ status }: HttpError): number {
  return Number(status) > 0 && !GATEWAY_STATUSES.includes(status) ? 0 : SLOW_REQUEST_TIMEOUT_MS;
}

/**
 * Finds out the outcome of a change that spends money, when its response was lost. Repeats a check until its result is
 * certain. Create it in a field initializer.
 */
export class OutcomePoller<T> {
  isPolling = false;
  /** Whether the loading indicator covers the screen. */
  isBlocking = false;

  private readonly indicators = inject(LoadingController);
  private lastCheckNumber = 0;
  /** The newest check that has ended, and its result if that is certain. */
  private readonly newestResult$ = new BehaviorSubject<{ check: number; result?: T }>({ check: 0 });
  private nextCheckTimer?: Subscription;
  private resultSubscription?: Subscription;

  /** @param check emits undefined if the outcome isn't certain yet */
  constructor(
    private readonly check: () => Observable<T | undefined>,
    private readonly onResult: (result: T) => void,
  ) {
    inject(DestroyRef).onDestroy(() => this.stop());
  }

  /**
   * Starts to check, and calls `onResult` with the first certain result. A further call sends another check at once. Pending
   * checks continue, since on a slow network they may end first.
   * @param blockMs duration of the loading indicator, up to twice as long while a check is pending; 0 for no indicator
   */
  poll(blockMs = RESPONSE_WAIT_MS): void {
    this.resultSubscription?.unsubscribe();
    this.isPolling = true;
    this.isBlocking = blockMs > 0;
    this.sendCheck();
    const certainResult = this.newestResult$.pipe(
      map(({ result }) => result),
      filter((result) => result !== undefined),
      take(1),
    );
    const blocking = withLoadingIndicator(
      this.indicators,
      certainResult.pipe(takeUntil(this.waitForCheck(blockMs, blockMs))),
    ).pipe(finalize(() => (this.isBlocking = false)));
    this.resultSubscription = (blockMs ? concat(blocking, certainResult) : certainResult)
      .pipe(take(1))
      .subscribe((result) => {
        this.stop();
        this.onResult(result);
      });
  }

  /** Stops checking without a result, and closes the loading indicator. */
  stop(): void {
    this.resultSubscription?.unsubscribe();
    this.nextCheckTimer?.unsubscribe();
    // cancels the pending checks
    this.newestResult$.next({ check: ++this.lastCheckNumber });
    this.isPolling = this.isBlocking = false;
  }

  /** Sends a check now, and repeats it after growing delays, of which `delayMs` is the first. */
  private sendCheck(delayMs = 1000): void {
    const checkNumber = ++this.lastCheckNumber;
    this.nextCheckTimer?.unsubscribe();
    this.nextCheckTimer = this.waitForCheck(delayMs, RESPONSE_WAIT_MS).subscribe(() =>
      this.sendCheck(Math.min(MAX_POLL_DELAY_MS, delayMs + 1000)),
    );
    // the result of an earlier check is outdated once a later one has ended
    const laterCheckEnded = this.newestResult$.pipe(filter(({ check }) => check > checkNumber));
    defer(this.check)
      .pipe(
        catchError((error: HttpError) => {
          error.isHandled = true;
          return of(undefined);
        }),
        takeUntil(laterCheckEnded),
      )
      .subscribe((result) => this.newestResult$.next({ check: checkNumber, result }));
  }

  /** Emits after `ms`. If a check of the outcome is pending then, waits for its end, but at most `moreMs` longer. */
  private waitForCheck(ms: number, moreMs: number): Observable<unknown> {
    const lastEnded = timer(ms).pipe(
      map(() => this.lastCheckNumber),
      switchMap((last) => this.newestResult$.pipe(filter(({ check }) => check >= last))),
    );
    return race(lastEnded, timer(ms + moreMs));
  }
}
