import { defer, fromEvent, Observable, race, switchMap, take, timer } from 'rxjs';

/** Milliseconds in which a phone that wakes up finds its network. */
const WAKING = 3000;

/** Whether the phone knows that it has no network at all. */
export function isOffline(): boolean {
  return !navigator.onLine;
}

/** For what can wait: a phone without a network gets a moment to find one, and then asks in any case. */
export const onceOnline = <T>(request: () => Observable<T>): Observable<T> =>
  defer(() =>
    isOffline() ? race(fromEvent(window, 'online'), timer(WAKING)).pipe(take(1), switchMap(request)) : request(),
  );
