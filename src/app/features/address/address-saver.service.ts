import { inject, Injectable } from '@angular/core';
import { catchError, map, Observable, of, Subject, switchMap, tap } from 'rxjs';
import { HttpError, markErrorsUnsent, rejectEmpty } from '../../core/http/http-error';
import { CustomerAddress } from '../../core/records/address';
import { CheckOutRest } from '../../core/rest/check-out-rest';
import { checkOutcome } from '../../shared/mutation';

/** All texts of an address that customers can enter. */
const COMPARED_FIELDS = [
  'firstName',
  'lastName',
  'companyName',
  'phone',
  'fax',
  'street1',
  'street2',
  'city',
  'state',
  'zip',
  'shortCode',
  'cPFCode',
  'anotherCPFCode',
] as const;

/** Saves addresses, and prevents duplicates after a lost response. */
@Injectable({ providedIn: 'root' })
export class AddressSaver {
  private readonly checkOutRest = inject(CheckOutRest);
  /** Emits after each save: an open address book is outdated then. */
  readonly saved$ = new Subject<void>();

  /** Whether it is unknown if the last new address was saved. */
  private isLastAddUnconfirmed = false;

  /**
   * Saves the address with `request`, and emits the response and `saved$`. After a lost response, looks for the address on
   * the server: at once, and before another attempt to add it.
   * @param toResponse returns the response for an address that was found, or undefined if not all was saved as requested
   */
  save<T>(
    address: CustomerAddress,
    request: Observable<T>,
    toResponse: (saved: CustomerAddress) => T | undefined,
  ): Observable<T> {
    const isNew = !address.id;
    const findSaved = this.checkOutRest.addressList().pipe(
      map((addresses) => addresses.find((saved) => isSameAddress(saved, address))),
      map((saved) => saved && toResponse(saved)),
    );
    const send = request.pipe(
      rejectEmpty(),
      catchError((error: HttpError) => {
        if (error.outcome !== 'unknown') throw error;
        this.isLastAddUnconfirmed ||= isNew;
        return resolveLostResponse(findSaved, error);
      }),
    );
    const findOrSend = findSaved.pipe(
      markErrorsUnsent(),
      switchMap((response) => (response ? of(response) : send)),
    );
    // an existing address can be saved twice without harm
    return (isNew && this.isLastAddUnconfirmed ? findOrSend : send).pipe(
      tap(() => {
        this.isLastAddUnconfirmed &&= !isNew;
        this.saved$.next();
      }),
    );
  }
}

/** Emits the response if the server has saved the address after all. Otherwise fails with the error. */
function resolveLostResponse<T>(findSaved: Observable<T | undefined>, error: HttpError): Observable<T> {
  error.isHandled = true;
  return checkOutcome(findSaved).pipe(
    map((response) => {
      if (!response) throw error;
      return response;
    }),
  );
}

/** Whether the saved address has the id, country and texts of the sent address. A new address has no id to compare. */
function isSameAddress(saved: CustomerAddress, { id = saved.id, countryId, ...sent }: CustomerAddress): boolean {
  return (
    id === saved.id &&
    countryId === saved.countryId &&
    COMPARED_FIELDS.every((key) => (saved[key] || '') === (sent[key] || ''))
  );
}
