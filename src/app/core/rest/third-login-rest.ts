import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { changing } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { LoginResult } from '../records/sign-in';
import { customer, Id, visitor, visitorCart } from './session-values';

/** Signing in with a social account. The profiles travel as JSON texts. */
@Injectable({ providedIn: 'root' })
export class ThirdLoginRest {
  private readonly http = inject(HttpService);

  googleCallback(profileText: string): Observable<LoginResult> {
    return this.http.post(changing`thirdLogin/googleCallback`, profileText, visitorCart());
  }

  facebookCallback(profileText: string): Observable<LoginResult> {
    return this.http.post(changing`thirdLogin/facebookCallback`, profileText, visitorCart());
  }

  twitterCallback(profileText: string): Observable<LoginResult> {
    return this.http.post(changing`thirdLogin/twitterCallback`, profileText, visitorCart());
  }

  bindToCustomer(onlyId: string, type: Id): Observable<unknown> {
    return this.http.get(changing`thirdLogin/bindToCustomer`, { onlyId, ...customer(), type });
  }

  /** Answers the address where the customer signs in. */
  doTwitterSignin(): Observable<{ message: string }> {
    const customerId = visitor().cookieCustomerId;
    return this.http.post(changing`thirdLogin/doTwitterSignin`, {}, { customerId });
  }
}
