import { DestroyRef, inject } from '@angular/core';
import { defer, EMPTY, finalize, Observable, Subject, takeUntil } from 'rxjs';

/**
 * Runs one request at a time: a new request cancels the pending one, and so does the end of the component. Create it in a field
 * initializer.
 */
export class Latest {
  /** True while a request is pending. */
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

  /** Cancels the pending request, if any. */
  drop(): void {
    this.newer.next();
  }
}

/** Ignores further requests while one is pending, so that a double tap sends nothing twice. */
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
