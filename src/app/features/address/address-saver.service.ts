import { inject, Injectable } from '@angular/core';
import { catchError, map, Observable, of, Subject, switchMap, tap } from 'rxjs';
import { HttpError, markErrorsUnsent, rejectEmpty } from '../../core/http/http-error';
import { CustomerAddress } from '../../core/records/address';
import { CheckOutRest } from '../../core/rest/check-out-rest';
import { checkOutcome } from '../../shared/mutation';

/** All that a customer can write into an address. */
const TEXTS = [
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
  private isInDoubt = false;

  /**
   * Sends the request that saves the address. When its answer is lost, the address is looked for among the saved ones.
   * @param found the answer for an address that is there; nothing when something else that was asked for is missing
   */
  save<T>(
    address: CustomerAddress,
    request: Observable<T>,
    found: (kept: CustomerAddress) => T | undefined,
  ): Observable<T> {
    const isNew = !address.id;
    const look = this.checkOutRest.addressList().pipe(
      map((saved) => saved.find((kept) => isSame(kept, address))),
      map((kept) => kept && found(kept)),
    );
    const send = request.pipe(
      rejectEmpty(),
      catchError((failure: HttpError) => {
        if (failure.outcome !== 'unknown') throw failure;
        this.isInDoubt ||= isNew;
        return clearedUp(look, failure);
      }),
      tap(() => {
        this.isInDoubt &&= !isNew;
        this.saved$.next();
      }),
    );
    // once more does no harm to an address that the shop knows
    if (!isNew || !this.isInDoubt) return send;
    return look.pipe(
      markErrorsUnsent(),
      switchMap((answer) => (answer ? of(answer) : send)),
    );
  }
}

function clearedUp<T>(look: Observable<T | undefined>, failure: HttpError): Observable<T> {
  failure.isHandled = true;
  return checkOutcome(look).pipe(
    map((answer) => {
      if (!answer) throw failure;
      return answer;
    }),
  );
}

function isSame(kept: CustomerAddress, { id = kept.id, countryId, ...sent }: CustomerAddress): boolean {
  return (
    id === kept.id && countryId === kept.countryId && TEXTS.every((key) => (kept[key] || '') === (sent[key] || ''))
  );
}
