import { catchError, Observable, of, throwError } from 'rxjs';
import { HttpError } from '../../core/http/http-error';
import { Customer } from '../../core/records/session';
import { CustomerRest } from '../../core/rest/customer-rest';

/** The customer as the shop has it now. None when it takes the sign-in no longer: that ends with the account or its address. */
export function fetchCustomer(rest: CustomerRest): Observable<Customer | null> {
  return rest.getCustomer().pipe(
    catchError((failure: HttpError) => {
      failure.isHandled = true;
      return failure.outcome === 'refused' ? of(null) : throwError(() => failure);
    }),
  );
}
