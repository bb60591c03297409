import { DestroyRef, inject } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { concat, defer, EMPTY, finalize, first, Observable, repeat, Subject, takeUntil, timer } from 'rxjs';
import { HttpError, orDefault } from '../core/http/http-error';
import { withLoadingIndicator } from './with-loading-indicator';

/** Duration of the loading indicator, and its maximum while a check waits for a response. */
const [BLOCK_MS, MAX_BLOCK_MS] = [3000, 10_000];

/** Sent by a gateway when the server is slow or away. The server may still be working on the request. */
const GATEWAY_STATUSES = ['502', '503', '504'];

/** How long a new order or payment may be missing in later responses, although the server has ended its work on it. */
export const MAX_BOOKING_MS = 3000;

/** Whether the server has ended its work on a request that failed with this error. */
export const hasServerEnded = ({ status }: HttpError): boolean =>
  Number(status) > 0 && !GATEWAY_STATUSES.includes(status);

/**
 * Finds out the outcome of a change that spends money, when its response was lost. Repeats a check until its result is
 * certain. Create it in a field initializer.
 */
export class OutcomePoller<T> {
  isPolling = false;
  /** Whether the loading indicator covers the screen. */
  isBlocking = false;

  private readonly indicators = inject(LoadingController);
  private readonly stopped$ = new Subject<void>();

  /** @param check emits undefined if the outcome isn't certain yet */
  constructor(
    private readonly check: () => Observable<T | undefined>,
    private readonly onResult: (result: T) => void,
  ) {
    inject(DestroyRef).onDestroy(() => this.stop());
  }

  /**
   * Starts to check, and calls `onResult` with the first certain result.
   * @param isBlocking whether to cover the screen with a loading indicator for the first seconds
   */
  poll(isBlocking = true): void {
    // wait longer for a slow response when the customer looks again, since `stop()` cancels the pending check
    const maxBlockMs = this.isPolling ? 2 * MAX_BLOCK_MS : MAX_BLOCK_MS;
    this.stop();
    this.isPolling = true;
    this.isBlocking = isBlocking;
    const checks = defer(this.check).pipe(
      orDefault(undefined),
      // more often at first, so that a customer who is waiting does not pay or order again
      repeat({ delay: (count) => timer(Math.min(count, 5) * 1000) }),
    );
    const blockedUntil = Date.now() + BLOCK_MS;
    const firstChecks = checks.pipe(
      first((result) => result !== undefined || Date.now() >= blockedUntil),
      takeUntil(timer(maxBlockMs)),
    );
    const blocking = withLoadingIndicator(this.indicators, firstChecks).pipe(finalize(() => (this.isBlocking = false)));
    concat(isBlocking ? blocking : EMPTY, checks)
      .pipe(
        first((result) => result !== undefined),
        takeUntil(this.stopped$),
      )
      .subscribe((result) => {
        this.stop();
        this.onResult(result!);
      });
  }

  /** Stops checking without a result, and closes the loading indicator. */
  stop(): void {
    this.stopped$.next();
    this.isPolling = this.isBlocking = false;
  }
}
