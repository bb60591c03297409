import { dematerialize, materialize, Observable, startWith, Subject, switchMap } from 'rxjs';

const restart$ = new Subject<void>();

/** Sends all pending `restartable` reads again. Call it after a change that their responses may not contain yet. */
export const restartPendingReads = (): void => restart$.next();

/** Wraps a read so that `restartPendingReads()` sends it again if data has changed while it is pending. */
export const restartable = <T>(request: Observable<T>): Observable<T> =>
  restart$.pipe(
    startWith(undefined),
    // materialized, so that the result completes with the request
    switchMap(() => request.pipe(materialize())),
    dematerialize(),
  );
