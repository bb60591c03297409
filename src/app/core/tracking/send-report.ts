import { Observable } from 'rxjs';
import { keepQuiet } from '../http/http-error';

/** Sends what the shop likes to know: nobody waits for it, and a failure ends here. */
export function sendReport(request: Observable<unknown> | undefined): void {
  request?.subscribe({ error: keepQuiet });
}
