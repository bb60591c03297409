import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { ToastController } from '@ionic/angular/toast-controller';
import { catchError, Observable, switchMap, throwError, TimeoutError, timer } from 'rxjs';
import { isOffline } from '../../platform/network';
import { translate } from '../i18n/translate';
import { Endpoint } from './endpoint';
import { HttpError } from './http-error';
import { ToastHelper } from './toast-helper';

interface Failure extends Pick<HttpError, 'type' | 'message'> {
  /** It may pass: a read is sent again, and the page shows its error state when that fails too. */
  passing?: boolean;
  toast?: string;
}

const CHECK_NETWORK = 'Please check the network.';

/** What a failure means, by HTTP status; negative codes are failures without an HTTP answer. */
const FAILURES: Record<string, Failure> = {
  '-1': { type: 'network', message: 'Failed after retries', passing: true, toast: CHECK_NETWORK },
  '-6': { type: 'network', message: 'Failed after retries', passing: true, toast: CHECK_NETWORK },
  '-4': { type: 'network', message: 'Failed after retries', passing: true, toast: 'Network connection timeout.' },
  '-2': { type: 'network', message: 'Failed after retries', passing: true },
  '0': { type: 'notFound', message: 'Failed after retries', passing: true },
  '404': { type: 'notFound', message: 'Not Found after retries', passing: true },
  '500': { type: 'server', message: 'Server internal error', toast: 'Server internal error.' },
  '410': { type: 'upgrade', message: 'System upgrade' },
};
const UNKNOWN: Failure = { type: 'unknown', message: 'Unknown error' };

/** Runs requests: repeats a read once when the network failed, tells the customer, and hands on the rest. */
@Injectable({ providedIn: 'root' })
export class HttpRequestRunner {
  readonly maxRetries = 1;
  readonly retryDelay = 1000;

  private readonly navCtrl = inject(NavController);
  private readonly toastCtrl = inject(ToastController);

  run<T>(request: Observable<T>, { changes, quiet }: Endpoint): Observable<T> {
    return this.attempt(request, changes ? 0 : this.maxRetries, !quiet);
  }

  private attempt<T>(request: Observable<T>, retries: number, tell: boolean): Observable<T> {
    return request.pipe(
      catchError((raw: unknown) => {
        const status = statusOf(raw);
        const failure = FAILURES[status] ?? UNKNOWN;
        if (tell && failure.toast) void ToastHelper.show(this.toastCtrl, translate(failure.toast));
        if (failure.passing && retries > 0) {
          return timer(this.retryDelay).pipe(switchMap(() => this.attempt(request, retries - 1, false)));
        }
        if (failure.type === 'upgrade') void this.navCtrl.navigateRoot('/system-upgrade-tabs/home');
        const { type, message } = failure;
        return throwError((): HttpError => ({ fatal: !!failure.passing, type, status, message, raw }));
      }),
    );
  }
}

/** The web view reports every failure without an answer as status 0: tell a time-out and a missing network apart. */
function statusOf(raw: unknown): string {
  if (raw instanceof TimeoutError) return '-4';
  if (!(raw instanceof HttpErrorResponse)) return '';
  return raw.status === 0 && isOffline() ? '-1' : String(raw.status);
}
