import { Observable } from 'rxjs';
import { suppressErrorToast } from '../http/http-error';

/** Sends a report to the server, and ignores errors. */
export function sendReport(request: Observable<unknown> | undefined): void {
  request?.subscribe({ error: suppressErrorToast });
}
