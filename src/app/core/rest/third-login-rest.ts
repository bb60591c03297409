import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { changing } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { LoginResult } from '../records/sign-in';
import { customerParams, Id, visitorCartParams, visitorParams } from './session-params';

/** Sign-in with a social account. */
@Injectable({ providedIn: 'root' })
export class ThirdLoginRest {
  private readonly http = inject(HttpService);

  /** Signs in with a Google account. `profileText`: its profile as JSON. */
  googleCallback(profileText: string): Observable<LoginResult> {
    return this.http.post(changing`thirdLogin/googleCallback`, profileText, visitorCartParams());
  }

  /** Signs in with a Facebook account. `profileText`: its profile as JSON. */
  facebookCallback(profileText: string): Observable<LoginResult> {
    return this.http.post(changing`thirdLogin/facebookCallback`, profileText, visitorCartParams());
  }

  /** Signs in with a Twitter account. `profileText`: its profile as JSON. */
  twitterCallback(profileText: string): Observable<LoginResult> {
    return this.http.post(changing`thirdLogin/twitterCallback`, profileText, visitorCartParams());
  }

  /**
   * Links a social account to the signed-in customer. `onlyId`: the `thirdEmail` of its sign-in. `type`: number of the social
   * network.
   */
  bindToCustomer(onlyId: string, type: Id): Observable<unknown> {
    return this.http.get(changing`thirdLogin/bindToCustomer`, { onlyId, ...customerParams(), type });
  }

  /** Returns the URL at which the customer signs in to Twitter. */
  doTwitterSignin(): Observable<{ message: string }> {
    const customerId = visitorParams().cookieCustomerId;
    return this.http.post(changing`thirdLogin/doTwitterSignin`, {}, { customerId });
  }
}
