import { Observable } from 'rxjs';

/** Sends what the shop likes to know: nobody waits for it, and a failure ends here. */
export function sendReport(request: Observable<unknown> | undefined): void {
  request?.subscribe({ error: () => undefined });
}
