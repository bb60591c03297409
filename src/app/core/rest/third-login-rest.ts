import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { LoginResult } from '../records/sign-in';
import { customerParams, Id, visitorCartParams, visitorParams } from './session-params';

/** Sign-in with a social account. */
@Injectable({ providedIn: 'root' })
export class ThirdLoginRest {
  private readonly http = inject(HttpService);

  googleCallback(profileJson: string): Observable<LoginResult> {
    return this.http.post(writeEndpoint`thirdLogin/googleCallback`, profileJson, visitorCartParams());
  }

  facebookCallback(profileJson: string): Observable<LoginResult> {
    return this.http.post(writeEndpoint`thirdLogin/facebookCallback`, profileJson, visitorCartParams());
  }

  twitterCallback(profileJson: string): Observable<LoginResult> {
    return this.http.post(writeEndpoint`thirdLogin/twitterCallback`, profileJson, visitorCartParams());
  }

  /**
   * Links a social account to the signed-in customer. `onlyId`: `thirdEmail` of the sign-in response. `type`: number of the
   * social network.
   */
  bindToCustomer(onlyId: string, type: Id): Observable<unknown> {
    return this.http.get(writeEndpoint`thirdLogin/bindToCustomer`, { onlyId, ...customerParams(), type });
  }

  /** Returns the URL at which the customer signs in to Twitter. */
  doTwitterSignin(): Observable<{ message: string }> {
    const customerId = visitorParams().cookieCustomerId;
    return this.http.post(writeEndpoint`thirdLogin/doTwitterSignin`, {}, { customerId });
  }
}
