import { dematerialize, materialize, Observable, startWith, Subject, switchMap } from 'rxjs';

const restart$ = new Subject<void>();

/** Sends all pending `restartable` reads again. Call it after a change of data that their responses may lack. */
export const restartPendingReads = (): void => restart$.next();

/** Wraps a read so that `restartPendingReads()` sends it again if data has changed while it is pending. */
export const restartable = <T>(request: Observable<T>): Observable<T> =>
  restart$.pipe(
    startWith(undefined),
    switchMap(() => request.pipe(materialize())),
    dematerialize(),
  );
