import { dematerialize, materialize, Observable, startWith, Subject, switchMap } from 'rxjs';

const outdated = new Subject<void>();

/** The customer has just kept or given up something: what the shop put together before shows the hearts as they were. */
export const outdateAnswers = (): void => outdated.next();

/** Whoever still waits for an answer when a heart changes asks again. */
export const afresh = <T>(request: Observable<T>): Observable<T> =>
  outdated.pipe(
    startWith(undefined),
    switchMap(() => request.pipe(materialize())),
    dematerialize(),
  );
