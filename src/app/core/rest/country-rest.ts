import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { readEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { Country } from '../records/address';

@Injectable({ providedIn: 'root' })
export class CountryRest {
  private readonly http = inject(HttpService);

  getAllCountry(): Observable<Country[]> {
    return this.http.get(readEndpoint`country/getAllCountry`);
  }

  /** Returns the country's provinces. `message` is a list of names as JSON, or "null" if the country has no such list. */
  provinces(countryId: number): Observable<{ message?: string }> {
    return this.http.get(readEndpoint`country/provinces/${countryId}`);
  }
}
