import { catchError, Observable, of, throwError } from 'rxjs';
import { HttpError } from '../../core/http/http-error';
import { Customer } from '../../core/records/session';
import { CustomerRest } from '../../core/rest/customer-rest';

/**
 * Loads the customer's record. Emits null if the server refuses it, because the account was deleted or its e-mail address has
 * changed. No error causes a toast.
 */
export function fetchCustomer(rest: CustomerRest): Observable<Customer | null> {
  return rest.getCustomer().pipe(
    catchError((error: HttpError) => {
      error.isHandled = true;
      return error.outcome === 'refused' ? of(null) : throwError(() => error);
    }),
  );
}
