import { HttpErrorResponse, HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { inject, Injectable, Injector } from '@angular/core';
import { catchError, from, map, Observable } from 'rxjs';
import { ClientInfo } from './client-info';
import { Identity } from './identity.service';

/** How the shop refuses those whom it doesn't know, and others. */
const REFUSALS = [401, 403];

/** This request asks that very question. */
const START = 'customer/customerInitInfo';

/**
 * Finds out whether a refusal means that the sign-in has expired. Then the customer is asked for a new one, and the caller
 * gets a 401.
 */
@Injectable()
export class LoginInterceptor implements HttpInterceptor {
  private readonly injector = inject(Injector);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const { loginInfo } = ClientInfo.instance;
    return next.handle(request).pipe(
      catchError((failure: HttpErrorResponse) => {
        if (!loginInfo || request.url === START || !REFUSALS.includes(failure.status)) throw failure;
        return from(this.injector.get(Identity).recheckLogin(loginInfo)).pipe(
          map((isKnown) => {
            throw isKnown ? failure : new HttpErrorResponse({ ...failure, url: failure.url ?? undefined, status: 401 });
          }),
        );
      }),
    );
  }
}
