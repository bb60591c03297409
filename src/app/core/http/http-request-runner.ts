import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { catchError, defer, Observable, switchMap, throwError, TimeoutError, timer } from 'rxjs';
import { isOffline } from '../../platform/network';
import { Overlays } from '../overlays';
import { ToastHelper } from '../toast-helper';
import { Endpoint } from './endpoint';
import { HttpError } from './http-error';
import { restartable } from './restartable';

interface Failure extends Pick<HttpError, 'type' | 'message'> {
  /** It may pass: a read is sent again, and the page shows its error state when that fails too. */
  passing?: boolean;
  toast?: string;
}

const CHECK_NETWORK = 'Please check the network.';

const UNKNOWN: Failure = { type: 'unknown', message: 'Unknown error' };

/** What a failure means, by HTTP status; negative codes are failures without an HTTP answer. */
const FAILURES: Record<string, Failure> = {
  '-1': { type: 'network', message: 'Failed after retries', passing: true, toast: CHECK_NETWORK },
  '-6': { type: 'network', message: 'Failed after retries', passing: true, toast: CHECK_NETWORK },
  '-4': { type: 'network', message: 'Failed after retries', passing: true, toast: 'Network connection timeout.' },
  '-2': { type: 'network', message: 'Failed after retries', passing: true, toast: CHECK_NETWORK },
  '0': { type: 'notFound', message: 'Failed after retries', passing: true, toast: CHECK_NETWORK },
  '404': { type: 'notFound', message: 'Not Found after retries', passing: true },
  '500': { type: 'server', message: 'Server internal error', toast: 'Server internal error.' },
  // only for a sign-in that has expired
  '401': { ...UNKNOWN, toast: 'Authentication error! Please login again.' },
  '410': { type: 'upgrade', message: 'System upgrade' },
};
const ANY_FAILURE = 'System error!';

/** Runs requests: repeats a read once when the network failed, and sees to it that somebody tells the customer. */
@Injectable({ providedIn: 'root' })
export class HttpRequestRunner {
  readonly maxRetries = 1;
  readonly retryDelay = 1000;

  private readonly navCtrl = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly toasts = inject(ToastHelper);

  run<T>(request: Observable<T>, endpoint: Endpoint): Observable<T> {
    if (endpoint.isMutation) return this.attempt(request, endpoint, 0);
    return restartable(this.attempt(request, endpoint, this.maxRetries));
  }

  private attempt<T>(request: Observable<T>, endpoint: Endpoint, retries: number): Observable<T> {
    return defer(() => {
      const unsent = isOffline();
      return request.pipe(
        catchError((raw: unknown) => {
          const status = statusOf(raw);
          const { passing, toast = ANY_FAILURE, type, message } = FAILURES[status] ?? UNKNOWN;
          if (passing && retries > 0) {
            return timer(this.retryDelay).pipe(switchMap(() => this.attempt(request, endpoint, retries - 1)));
          }
          const outcome = unsent ? 'unsent' : outcomeOf(raw);
          const error: HttpError = { fatal: !!passing, type, status, message, raw, outcome };
          if (type === 'upgrade') void this.closeShop();
          else if (!endpoint.hidesErrorToast) this.tellUnlessShown(error, toast);
          return throwError(() => error);
        }),
      );
    });
  }

  private async closeShop(): Promise<void> {
    await this.overlays.closeAllExceptWebPage();
    await this.navCtrl.navigateRoot('/system-upgrade-tabs/home');
  }

  /** Whoever hears of the failure does so before this comes to its turn, also at the end of a promise. */
  private tellUnlessShown(error: HttpError, toast: string): void {
    setTimeout(() => {
      if (!error.isHandled) void this.toasts.show(toast);
    });
  }
}

/** The web view reports every failure without an answer as status 0: tell a time-out and a missing network apart. */
function statusOf(raw: unknown): string {
  if (raw instanceof TimeoutError) return '-4';
  if (!(raw instanceof HttpErrorResponse)) return '';
  return raw.status === 0 && isOffline() ? '-1' : String(raw.status);
}

/** A server that breaks down or sends us elsewhere, and an answer that can't be read, may well have done what was asked. */
function outcomeOf(raw: unknown): HttpError['outcome'] {
  const refused = raw instanceof HttpErrorResponse && raw.status >= 400 && raw.status < 500;
  return refused ? 'refused' : 'unknown';
}
