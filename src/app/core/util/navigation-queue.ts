import { defer, EMPTY, Observable } from 'rxjs';

/** The last step from page to page that was asked for; none when all have ended. */
let last: Promise<unknown> | undefined;

/** Takes a step from page to page when those before it have ended. */
export function queueNavigation<T>(step: () => Promise<T>): Promise<T> {
  const turn = Promise.resolve(last).then(step);
  const end: Promise<unknown> = turn
    .catch(() => undefined)
    .then(() => {
      if (last === end) last = undefined;
    });
  last = end;
  return turn;
}

/** Whether a page is on its way. */
export const isNavigating = (): boolean => !!last;

/** Ends when no page is on its way any more. */
export async function whenNavigated(): Promise<void> {
  while (last) await last;
}

/** Does something, and ends when the page is there that it leads to: at once if it leads to none. */
export const untilNavigated = (act: () => void): Observable<unknown> =>
  defer(() => {
    const before = last;
    act();
    return last === before ? EMPTY : whenNavigated();
  });
