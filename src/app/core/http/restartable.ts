import { dematerialize, materialize, Observable, startWith, Subject, switchMap } from 'rxjs';

const outdated = new Subject<void>();

/** Sends all pending `restartable` reads again. Called after a change of hearts: responses made before would show the old ones. */
export const restartPendingReads = (): void => outdated.next();

/** Wraps a read so that `restartPendingReads()` sends it again while it is pending. */
export const restartable = <T>(request: Observable<T>): Observable<T> =>
  outdated.pipe(
    startWith(undefined),
    switchMap(() => request.pipe(materialize())),
    dematerialize(),
  );
