import { HttpErrorResponse, HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import { catchError, from, map, Observable } from 'rxjs';
import { ClientInfo } from './client-info';
import { Identity } from './identity.service';

/** Statuses for an invalid login. The server also uses them for other reasons. */
const REFUSED_STATUSES = [401, 403];

const LOGIN_CHECK_URL = 'customer/customerInitInfo';

@Injectable()
export class LoginInterceptor implements HttpInterceptor {
  private readonly injector = inject(Injector);

  /**
   * After a 401 or 403, checks the customer's login. If the login is invalid, ends the session, may open the sign-in, and
   * returns a 401. Otherwise returns the original error.
   */
  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const { loginInfo } = ClientInfo.instance;
    return next.handle(request).pipe(
      catchError((error: HttpErrorResponse) => {
        if (!loginInfo || request.url === LOGIN_CHECK_URL || !REFUSED_STATUSES.includes(error.status)) throw error;
        return from(this.injector.get(Identity).recheckLogin(loginInfo)).pipe(
          map((isLoginValid) => {
            throw isLoginValid ? error : new HttpErrorResponse({ ...error, url: error.url ?? undefined, status: 401 });
          }),
        );
      }),
    );
  }
}
