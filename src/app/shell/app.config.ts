/*
 * Sets up the providers of the application: change detection, Ionic, routes, HTTP and replacements
 * for some framework services. An HTTP request passes `LoginInterceptor` first and
 * `RequestInterceptor` second, in the order of their entries, and then reaches the `HttpBackend`
 * chosen here; the response comes back through them in reverse.
 */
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
import { NativeHttpBackend } from '../core/http/native-http-backend';
import { RequestInterceptor } from '../core/http/request-interceptor';
import { LoginInterceptor } from '../core/session/login-interceptor';
import { nativeHttp } from '../platform/native-http';
import { appRoutes } from './app.routes';
import { provideIonic } from './provide-ionic';
import { QueuedNavController } from './queued-nav-controller';

/**
 * Built once, when the module loads. A change of the reduced-motion setting therefore takes effect
 * at the next start.
 */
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
    // the server has another origin, so an XSRF token is useless; reading cookies for it would block the page on iOS
    provideHttpClient(withFetch(), withInterceptorsFromDi(), withNoXsrfProtection()),
    {
      provide: HttpBackend,
      // This entry must stay below `provideHttpClient`: `withFetch` also binds `HttpBackend`, and
      // the last provider of a token wins. `isAvailable` is read once, when the backend is first
      // injected.
      useFactory: () => inject<HttpBackend>(nativeHttp.isAvailable ? NativeHttpBackend : FetchBackend),
    },
    { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
    { provide: NavController, useClass: QueuedNavController },
    { provide: ErrorHandler, useClass: GlobalErrorHandler },
    { provide: HTTP_INTERCEPTORS, useClass: LoginInterceptor, multi: true },
    { provide: HTTP_INTERCEPTORS, useClass: RequestInterceptor, multi: true },
  ],
};
