import { inject, Injectable } from '@angular/core';
import { catchError, forkJoin, map, Observable, of, shareReplay, throwError } from 'rxjs';
import { CANARY_ISLANDS, GREAT_BRITAIN, NORWAY } from '../../core/country-and-shipping-ids';
import { HttpError, orDefault } from '../../core/http/http-error';
import { CheckOutRest } from '../../core/rest/check-out-rest';
import { CountryRest } from '../../core/rest/country-rest';
import { CountryRules } from './shared/rules/address-fields';

/** Countries with customs rules like the EU's that are missing in the server's list. */
const COUNTRIES_WITH_EU_RULES = [GREAT_BRITAIN, NORWAY, CANARY_ISLANDS];

@Injectable({ providedIn: 'root' })
export class CountryRulesLoader {
  private readonly checkOutRest = inject(CheckOutRest);
  private readonly countryRest = inject(CountryRest);
  private readonly euCountryIds = this.checkOutRest.loadCountryZip().pipe(
    map(({ euCountryIds }) => [...euCountryIds, ...COUNTRIES_WITH_EU_RULES]),
    shareReplay(1),
  );

  /**
   * Loads a country's address rules and states, and the ids of all countries with EU customs rules. What the server can't
   * provide is empty. Fails without a connection.
   */
  load(countryId: number): Observable<CountryRules> {
    return forkJoin({
      rules: this.checkOutRest.searchShippingAddressSetting(countryId).pipe(
        // this endpoint returns 0 for success
        map(({ state: responseState, data }) => (responseState === 0 && data) || {}),
        // without a connection, the form shows an error instead of fields without rules
        catchError((error: HttpError) => (error.fatal ? throwError(() => error) : of({}))),
      ),
      provinces: this.countryRest.provinces(countryId).pipe(
        map(({ message: json }) => parseProvinces(json)),
        orDefault(null),
      ),
      euCountryIds: this.euCountryIds.pipe(orDefault([])),
    });
  }
}

/** Returns the names of the states, or null if the list is missing, empty or invalid. */
function parseProvinces(json = 'null'): string[] | null {
  try {
    const names: string[] | null = JSON.parse(json);
    return names?.length ? names : null;
  } catch (error) {
    console.warn('data parsing failed:', error);
    return null;
  }
}
