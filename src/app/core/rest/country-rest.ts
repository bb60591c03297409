import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { reading } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { Country } from '../records/address';

@Injectable({ providedIn: 'root' })
export class CountryRest {
  private readonly http = inject(HttpService);

  getAllCountry(): Observable<Country[]> {
    return this.http.get(reading`country/getAllCountry`);
  }

  /** `message` is the JSON text of a list of names, or of null for a country without such a list. */
  provinces(countryId: number): Observable<{ message?: string }> {
    return this.http.get(reading`country/provinces/${countryId}`);
  }
}
