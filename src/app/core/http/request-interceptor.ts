import { HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { AppConfig } from '../app-config';
import { ClientInfo } from '../session/client-info';
import { encodeLoginInfo } from './encrypt';

/** Turns a path into an address of the shop's server and says who is asking. */
@Injectable()
export class RequestInterceptor implements HttpInterceptor {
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
        // an old answer must never pass for today's, nor a redirect carry the key and the login to somebody else
        cache: 'no-store',
        redirect: 'error',
        // the picture of the image code is the one answer that is not JSON
        responseType: request.url === 'validateCode' ? 'text' : 'json',
      }),
    );
  }
}
