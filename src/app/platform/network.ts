import { defer, fromEvent, Observable, race, switchMap, take, tap, timer } from 'rxjs';

/** Milliseconds in which a phone that wakes up finds its network. */
const MAX_OFFLINE_WAIT_MS = 3000;

/** Somebody waited for a network in vain. */
let isLate = false;

/** Whether the phone knows that it has no network at all. */
export function isOffline(): boolean {
  return !navigator.onLine;
}

/** For what can wait: a phone without a network gets a moment to find one, and then asks in any case. */
export const waitForNetwork = <T>(request: () => Observable<T>): Observable<T> =>
  defer(() => {
    if (!isOffline()) return request();
    const tooLate = timer(MAX_OFFLINE_WAIT_MS).pipe(tap(() => (isLate = true)));
    return race(fromEvent(window, 'online'), tooLate).pipe(take(1), switchMap(request));
  });

/** Calls back when there is a network again for which somebody waited in vain. */
export function onLateReconnect(came: () => void): void {
  addEventListener('online', () => {
    if (isLate) came();
    isLate = false;
  });
}
