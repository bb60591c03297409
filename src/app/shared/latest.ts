import { DestroyRef, inject } from '@angular/core';
import { defer, EMPTY, finalize, Observable, Subject, takeUntil } from 'rxjs';

/**
 * Of several requests for the same thing only the newest one's answer counts: it ends the one before. And a page that has
 * gone neither shows nor opens anything. It is made where a class has its fields.
 */
export class Latest {
  /** An answer is on its way. */
  busy = false;

  private readonly newer = new Subject<void>();

  constructor() {
    inject(DestroyRef).onDestroy(() => this.drop());
  }

  of<T>(request: Observable<T>): Observable<T> {
    return defer(() => {
      this.newer.next();
      this.busy = true;
      return request.pipe(
        takeUntil(this.newer),
        finalize(() => (this.busy = false)),
      );
    });
  }

  /** The answer under way, if any, no longer counts. */
  drop(): void {
    this.newer.next();
  }
}

/** Spending money and changing the cart: a second tap does nothing until the first one has its answer. */
export class TapGuard {
  busy = false;

  once<T>(request: Observable<T>): Observable<T> {
    return defer(() => {
      if (this.busy) return EMPTY;
      this.busy = true;
      return request.pipe(finalize(() => (this.busy = false)));
    });
  }
}
