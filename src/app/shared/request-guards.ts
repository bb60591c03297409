import { DestroyRef, inject } from '@angular/core';
import { defer, EMPTY, finalize, Observable, Subject, takeUntil } from 'rxjs';

/**
 * Cancels the pending request when a new one starts, and when the component is destroyed. Create it in a field initializer.
 */
export class LatestRequest {
  isPending = false;

  private readonly cancelled$ = new Subject<void>();

  constructor() {
    inject(DestroyRef).onDestroy(() => this.cancel());
  }

  /** Wraps a request: subscribing to it cancels the pending one. */
  switchTo<T>(request: Observable<T>): Observable<T> {
    return defer(() => {
      this.cancelled$.next();
      this.isPending = true;
      return request.pipe(
        takeUntil(this.cancelled$),
        finalize(() => (this.isPending = false)),
      );
    });
  }

  cancel(): void {
    this.cancelled$.next();
  }
}

/** Ignores further requests while one is pending, so that a double tap doesn't send a change twice. */
export class SubmitGuard {
  isPending = false;

  /** Wraps a request: while another one is pending, subscribing to it sends nothing and completes at once. */
  exhaust<T>(request: Observable<T>): Observable<T> {
    return defer(() => {
      if (this.isPending) return EMPTY;
      this.isPending = true;
      return request.pipe(finalize(() => (this.isPending = false)));
    });
  }
}
