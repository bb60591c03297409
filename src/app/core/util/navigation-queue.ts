import { defer, EMPTY, Observable } from 'rxjs';

/** Undefined when all navigations have finished. */
let lastNavigation: Promise<unknown> | undefined;

/** Starts a navigation when all earlier ones have succeeded or failed, and returns its result. */
export function queueNavigation<T>(navigate: () => Promise<T>): Promise<T> {
  const result = Promise.resolve(lastNavigation).then(navigate);
  const finished: Promise<unknown> = result
    .catch(() => undefined)
    .then(() => {
      if (lastNavigation === finished) lastNavigation = undefined;
    });
  lastNavigation = finished;
  return result;
}

export const isNavigating = (): boolean => !!lastNavigation;

export async function whenNavigated(): Promise<void> {
  while (lastNavigation) await lastNavigation;
}

/**
 * Returns an observable that calls `act`, and completes when the navigation started by `act` has ended, or at once if `act`
 * starts no navigation.
 */
export const untilNavigated = (act: () => void): Observable<unknown> =>
  defer(() => {
    const before = lastNavigation;
    act();
    return lastNavigation === before ? EMPTY : whenNavigated();
  });
