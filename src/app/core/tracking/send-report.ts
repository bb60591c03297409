import { Observable } from 'rxjs';
import { suppressErrorToast } from '../http/http-error';

/** Ignores errors. */
export function sendReport(request: Observable<unknown> | undefined): void {
  request?.subscribe({ error: suppressErrorToast });
}
