import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { changing } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { LoginResult } from '../records/sign-in';
import { customerParams, Id, visitorCartParams, visitorParams } from './session-params';

/** Signing in with a social account. The profiles travel as JSON texts. */
@Injectable({ providedIn: 'root' })
export class ThirdLoginRest {
  private readonly http = inject(HttpService);

  googleCallback(profileText: string): Observable<LoginResult> {
    return this.http.post(changing`thirdLogin/googleCallback`, profileText, visitorCartParams());
  }

  facebookCallback(profileText: string): Observable<LoginResult> {
    return this.http.post(changing`thirdLogin/facebookCallback`, profileText, visitorCartParams());
  }

  twitterCallback(profileText: string): Observable<LoginResult> {
    return this.http.post(changing`thirdLogin/twitterCallback`, profileText, visitorCartParams());
  }

  bindToCustomer(onlyId: string, type: Id): Observable<unknown> {
    return this.http.get(changing`thirdLogin/bindToCustomer`, { onlyId, ...customerParams(), type });
  }

  /** Answers the address where the customer signs in. */
  doTwitterSignin(): Observable<{ message: string }> {
    const customerId = visitorParams().cookieCustomerId;
    return this.http.post(changing`thirdLogin/doTwitterSignin`, {}, { customerId });
  }
}
