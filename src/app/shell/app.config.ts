import {
  FetchBackend,
  HTTP_INTERCEPTORS,
  HttpBackend,
  provideHttpClient,
  withFetch,
  withInterceptorsFromDi,
  withNoXsrfProtection,
} from '@angular/common/http';
import { ApplicationConfig, ErrorHandler, inject, provideZoneChangeDetection } from '@angular/core';
import { provideRouter, RouteReuseStrategy } from '@angular/router';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { NavController } from '@ionic/angular/nav-controller';
import { GlobalErrorHandler } from '../core/errors/global-error-handler';
import { PhoneBackend } from '../core/http/phone-backend';
import { RequestInterceptor } from '../core/http/request-interceptor';
import { LoginInterceptor } from '../core/session/login-interceptor';
import { phoneHttp } from '../platform/phone-http';
import { appRoutes } from './app.routes';
import { provideIonic } from './provide-ionic';
import { SteadyNavController } from './steady-nav-controller';

/** Everything that exists once for the whole run. */
export const appConfig: ApplicationConfig = {
  providers: [
    provideZoneChangeDetection({ eventCoalescing: true }),
    provideIonic({
      hardwareBackButton: true,
      scrollAssist: false,
      scrollPadding: false,
      animated: !matchMedia('(prefers-reduced-motion: reduce)').matches,
    }),
    provideRouter(appRoutes),
    // the shop lies elsewhere, and an iPhone stands still while the page reads its cookies
    provideHttpClient(withFetch(), withInterceptorsFromDi(), withNoXsrfProtection()),
    { provide: HttpBackend, useFactory: () => inject<HttpBackend>(phoneHttp.isThere ? PhoneBackend : FetchBackend) },
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    { provide: NavController, useClass: SteadyNavController },
    { provide: ErrorHandler, useClass: GlobalErrorHandler },
    { provide: HTTP_INTERCEPTORS, useClass: LoginInterceptor, multi: true },
    { provide: HTTP_INTERCEPTORS, useClass: RequestInterceptor, multi: true },
  ],
};
