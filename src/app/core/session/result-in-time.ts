import { from, lastValueFrom, ObservableInput } from 'rxjs';

const MAX_WAIT_MS = 5000;

/** Returns the result, or undefined after an error or 5 seconds. The request continues, and its operators still run. */
export function resultInTime<T>(request: ObservableInput<T>): Promise<T | undefined> {
  const result = lastValueFrom(from(request)).catch(() => undefined);
  return Promise.race([result, new Promise<undefined>((resolve) => setTimeout(resolve, MAX_WAIT_MS))]);
}
