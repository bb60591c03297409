import { Observable } from 'rxjs';
import { suppressErrorToast } from '../http/http-error';

/** Sends what the shop likes to know: nobody waits for it, and a failure ends here. */
export function sendReport(request: Observable<unknown> | undefined): void {
  request?.subscribe({ error: suppressErrorToast });
}
