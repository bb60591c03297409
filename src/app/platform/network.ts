import { defer, fromEvent, Observable, race, switchMap, take, tap, timer } from 'rxjs';

/** Time in which a phone that wakes up finds its network. */
const MAX_OFFLINE_WAIT_MS = 3000;

let hasTimedOut = false;

/** Whether the phone has no network at all. If false, the server may still be unreachable. */
export function isOffline(): boolean {
  return !navigator.onLine;
}

/** Sends the request. If the phone is offline, sends it when the network returns, or after a short time in any case. */
export const waitForNetwork = <T>(request: () => Observable<T>): Observable<T> =>
  defer(() => {
    if (!isOffline()) return request();
    const timeout = timer(MAX_OFFLINE_WAIT_MS).pipe(tap(() => (hasTimedOut = true)));
    return race(fromEvent(window, 'online'), timeout).pipe(take(1), switchMap(request));
  });

/** Calls back each time the network returns after a request has waited for it in vain. */
export function onLateReconnect(callback: () => void): void {
  addEventListener('online', () => {
    if (hasTimedOut) callback();
    hasTimedOut = false;
  });
}
