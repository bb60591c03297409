import { inject, Injectable } from '@angular/core';
import { catchError, map, Observable, of, Subject, switchMap, tap } from 'rxjs';
import { HttpError, markErrorsUnsent, rejectEmpty } from '../../core/http/http-error';
import { CustomerAddress } from '../../core/records/address';
import { CheckOutRest } from '../../core/rest/check-out-rest';
import { checkOutcome } from '../../shared/mutation';

/** All that a customer can write into an address. */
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

/** Sees to it that an address is saved once, whatever the line does. */
@Injectable({ providedIn: 'root' })
export class AddressSaver {
  private readonly checkOutRest = inject(CheckOutRest);
  /** A page below may still show the address as it was. */
  readonly saved$ = new Subject<void>();

  /** The answer for a new address was lost, and nobody knows yet whether the shop has it. */
  private mayNewAddressExist = false;

  /**
   * Sends the request that saves the address. When its answer is lost, the address is looked for among the saved ones.
   * @param toResponse the answer for an address that is there; nothing when something else that was asked for is missing
   */
  save<T>(
    address: CustomerAddress,
    request: Observable<T>,
    toResponse: (saved: CustomerAddress) => T | undefined,
  ): Observable<T> {
    const isNew = !address.id;
    const findSaved = this.checkOutRest.addressList().pipe(
      map((saved) => saved.find((saved) => isSame(saved, address))),
      map((saved) => saved && toResponse(saved)),
    );
    const send = request.pipe(
      rejectEmpty(),
      catchError((error: HttpError) => {
        if (error.outcome !== 'unknown') throw error;
        this.mayNewAddressExist ||= isNew;
        return resolveLostResponse(findSaved, error);
      }),
      tap(() => {
        this.mayNewAddressExist &&= !isNew;
        this.saved$.next();
      }),
    );
    // once more does no harm to an address that the shop knows
    if (!isNew || !this.mayNewAddressExist) return send;
    return findSaved.pipe(
      markErrorsUnsent(),
      switchMap((response) => (response ? of(response) : send)),
    );
  }
}

function resolveLostResponse<T>(findSaved: Observable<T | undefined>, error: HttpError): Observable<T> {
  error.isHandled = true;
  return checkOutcome(findSaved).pipe(
    map((response) => {
      if (!response) throw error;
      return response;
    }),
  );
}

function isSame(saved: CustomerAddress, { id = saved.id, countryId, ...sent }: CustomerAddress): boolean {
  return (
    id === saved.id &&
    countryId === saved.countryId &&
    COMPARED_FIELDS.every((key) => (saved[key] || '') === (sent[key] || ''))
  );
}
