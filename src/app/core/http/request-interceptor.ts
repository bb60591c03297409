import { HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { AppConfig } from '../app-config';
import { ClientInfo } from '../session/client-info';
import { encodeLoginInfo } from './encrypt';

@Injectable()
export class RequestInterceptor implements HttpInterceptor {
  /**
   * Puts the server's URL before the path of each request, and adds the headers that identify the app, its language and the
   * customer. Prevents cached responses and redirects.
   */
  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const { lang, appfilter, loginInfo, appVersion } = ClientInfo.instance;
    return next.handle(
      request.clone({
        url: AppConfig.serverUrl + request.url,
        setHeaders: {
          'zv-key': AppConfig.zvKey,
          'zv-lang': lang,
          'zv-appfilter': appfilter,
          loginInfo: encodeLoginInfo(loginInfo),
          'app-version': appVersion,
        },
        withCredentials: true,
        cache: 'no-store',
        // a redirect could send the key and the login to another host
        redirect: 'error',
        // `validateCode` returns the image code as text, all other responses are JSON
        responseType: request.url === 'validateCode' ? 'text' : 'json',
      }),
    );
  }
}
