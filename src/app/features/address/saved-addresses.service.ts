import { inject, Injectable } from '@angular/core';
import { catchError, map, Observable, of, switchMap } from 'rxjs';
import { HttpError } from '../../core/http/http-error';
import { CustomerAddress } from '../../core/records/address';
import { CheckOutRest } from '../../core/rest/check-out-rest';

const TEXTS = ['firstName', 'lastName', 'phone', 'street1', 'street2', 'city', 'state', 'zip'] as const;

/** Sees to it that an address is saved once, whatever the line does. */
@Injectable({ providedIn: 'root' })
export class SavedAddresses {
  private readonly checkOutRest = inject(CheckOutRest);
  /** An answer was lost, and nobody knows yet whether the shop has the address. */
  private isInDoubt = false;

  /**
   * Sends the request that saves the address. When its answer is lost, the address is looked for among the saved ones.
   * @param found the answer for an address that is there
   */
  save<T>(address: CustomerAddress, request: Observable<T>, found: (kept: CustomerAddress) => T): Observable<T> {
    const send = request.pipe(
      catchError((failure: HttpError) => {
        if (failure.outcome !== 'unclear') throw failure;
        this.isInDoubt = true;
        return this.find(address).pipe(
          map((kept) => {
            if (!kept) throw failure;
            return found(kept);
          }),
        );
      }),
    );
    if (!this.isInDoubt) return send;
    return this.find(address).pipe(switchMap((kept) => (kept ? of(found(kept)) : send)));
  }

  private find(address: CustomerAddress): Observable<CustomerAddress | undefined> {
    return this.checkOutRest.addressList().pipe(map((saved) => saved.find((kept) => isSame(kept, address))));
  }
}

/** A new address is known by what is written on a parcel. */
function isSame(kept: CustomerAddress, { id = kept.id, countryId, ...sent }: CustomerAddress): boolean {
  return (
    id === kept.id && countryId === kept.countryId && TEXTS.every((key) => (kept[key] || '') === (sent[key] || ''))
  );
}
