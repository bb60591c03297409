import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { readEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { DeliveryFeeResult } from '../records/shipping';
import { Id } from './session-params';

@Injectable({ providedIn: 'root' })
export class DeliveryFeeRest {
  private readonly http = inject(HttpService);

  /** Returns the price of a parcel for each shipping method. `weight` is in kilograms, as typed by the customer. */
  calShippingMethod(countryId: number | undefined, weight: string): Observable<DeliveryFeeResult> {
    return this.http.get(readEndpoint`deliveryFee/calShippingMethod`, { countryId, weight });
  }

  /** Not used yet. */
  getDeliveryFee(value: Id): Observable<unknown> {
    return this.http.get(readEndpoint`deliveryFee/getDeliveryFee/${value}`);
  }

  /** Not used yet. */
  getShipping(value: Id): Observable<unknown> {
    return this.http.get(readEndpoint`deliveryFee/getShipping/${value}`);
  }

  /** Not used yet. */
  getShippingFeeOption(first: Id, second: Id, third: Id): Observable<unknown> {
    return this.http.get(readEndpoint`deliveryFee/getShippingFeeOption/${first}/${second}/${third}`);
  }

  /** Not used yet. */
  getNoDeliveryCountryList(): Observable<unknown> {
    return this.http.get(readEndpoint`deliveryFee/getNoDeliveryCountryList`);
  }
}
