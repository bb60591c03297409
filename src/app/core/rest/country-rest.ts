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

  /** Returns the provinces of a country: `message` is a JSON list of their names, or "null". */
  provinces(countryId: number): Observable<{ message?: string }> {
    return this.http.get(readEndpoint`country/provinces/${countryId}`);
  }
}
