import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { readEndpoint, withDefault, writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { CashAccountResult } from '../records/rewards';
import { CustomerId, Id } from './session-params';

/** The customer's cash balance: money that the shop owes them. */
@Injectable({ providedIn: 'root' })
export class CashRest {
  private readonly http = inject(HttpService);

  cashAccount(page: number, customerId: CustomerId, currencyId: number): Observable<CashAccountResult> {
    return this.http.get(withDefault(readEndpoint`customer/cashAccount`, { balance: 0 }), {
      page,
      customerId,
      currencyId,
    });
  }

  /** Asks the shop to pay out the refund of an order or the whole balance. */
  refundRequest(customerId: CustomerId, orderId?: Id): Observable<unknown> {
    return this.http.get(writeEndpoint`customer/refundRequest`, { customerId, orderId });
  }

  /** Leaves the refund of an order in the cash balance. */
  keepInCash(customerId: CustomerId, orderId: Id): Observable<unknown> {
    return this.http.get(writeEndpoint`customer/keepInCash`, { customerId, orderId });
  }

  getBalance(customerId: CustomerId, currencyId: number): Observable<number> {
    return this.http.get(withDefault(readEndpoint`customer/getBalance`, 0), { customerId, currencyId });
  }
}
