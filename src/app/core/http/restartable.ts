import { dematerialize, materialize, Observable, startWith, Subject, switchMap } from 'rxjs';

const restart$ = new Subject<void>();

/** Sends all pending `restartable` reads again. Called after a change of hearts: pending responses may show the old ones. */
export const restartPendingReads = (): void => restart$.next();

/** Wraps a read so that `restartPendingReads()` sends it again while it is pending. */
export const restartable = <T>(request: Observable<T>): Observable<T> =>
  restart$.pipe(
    startWith(undefined),
    switchMap(() => request.pipe(materialize())),
    dematerialize(),
  );
