import { from, lastValueFrom, ObservableInput } from 'rxjs';

/** Nobody waits longer than this for what the app can do without. */
const MAX_WAIT_MS = 5000;

/** The answer; nothing when it fails or lets us wait. A late one still does what it does by itself. */
export function resultInTime<T>(asked: ObservableInput<T>): Promise<T | undefined> {
  const answer = lastValueFrom(from(asked)).catch(() => undefined);
  return Promise.race([answer, new Promise<undefined>((resolve) => setTimeout(resolve, MAX_WAIT_MS))]);
}
