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

interface ErrorInfo extends Pick<HttpError, 'type' | 'message'> {
  /** Whether a read is retried after this error. */
  isTemporary?: boolean;
  toast?: string;
}

const CHECK_NETWORK = 'Please check the network.';

const UNKNOWN_ERROR: ErrorInfo = { type: 'unknown', message: 'Unknown error' };

/** By `HttpError.status`. -2 and -6 don't occur yet. */
const ERRORS: Record<string, ErrorInfo> = {
  '-1': { type: 'network', message: 'Failed after retries', isTemporary: true, toast: CHECK_NETWORK },
  '-6': { type: 'network', message: 'Failed after retries', isTemporary: true, toast: CHECK_NETWORK },
  '-4': { type: 'network', message: 'Failed after retries', isTemporary: true, toast: 'Network connection timeout.' },
  '-2': { type: 'network', message: 'Failed after retries', isTemporary: true, toast: CHECK_NETWORK },
  '0': { type: 'notFound', message: 'Failed after retries', isTemporary: true, toast: CHECK_NETWORK },
  '404': { type: 'notFound', message: 'Not Found after retries', isTemporary: true },
  '500': { type: 'server', message: 'Server internal error', toast: 'Server internal error.' },
  '401': { ...UNKNOWN_ERROR, toast: 'Authentication error! Please login again.' },
  '410': { type: 'upgrade', message: 'System upgrade' },
};
const DEFAULT_TOAST = 'System error!';

@Injectable({ providedIn: 'root' })
export class HttpRequestRunner {
  readonly maxRetries = 1;
  /** In milliseconds. */
  readonly retryDelay = 1000;

  private readonly navCtrl = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly toasts = inject(ToastHelper);

  /** Sends the request. Retries a read once after a temporary error. By default, shows errors to the customer. */
  run<T>(request: Observable<T>, endpoint: Endpoint): Observable<T> {
    if (endpoint.isMutation) return this.attempt(request, endpoint, 0);
    return restartable(this.attempt(request, endpoint, this.maxRetries));
  }

  /**
   * Sends the request, and retries it after a temporary error while there are `retriesLeft`. Fails with an `HttpError`, and
   * shows a toast unless the endpoint or the caller prevents it. During a system upgrade, opens the page about it instead.
   */
  private attempt<T>(request: Observable<T>, endpoint: Endpoint, retriesLeft: number): Observable<T> {
    return defer(() => {
      const wasOffline = isOffline();
      return request.pipe(
        catchError((raw: unknown) => {
          const status = statusOf(raw);
          const { isTemporary, toast = DEFAULT_TOAST, type, message } = ERRORS[status] ?? UNKNOWN_ERROR;
          if (isTemporary && retriesLeft > 0) {
            return timer(this.retryDelay).pipe(switchMap(() => this.attempt(request, endpoint, retriesLeft - 1)));
          }
          // still offline: otherwise the request may have reached the server
          const outcome = wasOffline && status === '-1' ? 'unsent' : outcomeOf(raw);
          const error: HttpError = { fatal: !!isTemporary, type, status, message, raw, outcome };
          if (type === 'upgrade') void this.openUpgradePage();
          else if (!endpoint.hidesErrorToast) this.showToastUnlessHandled(error, toast);
          return throwError(() => error);
        }),
      );
    });
  }

  private async openUpgradePage(): Promise<void> {
    await this.overlays.closeAllExceptInAppBrowser();
    await this.navCtrl.navigateRoot('/system-upgrade-tabs/home');
  }

  private showToastUnlessHandled(error: HttpError, toast: string): void {
    // later, so that callers that await a promise can set `isHandled` first
    setTimeout(() => {
      if (!error.isHandled) void this.toasts.show(toast);
    });
  }
}

/**
 * Returns the HTTP status. Without a response, returns "-4" after a timeout, "-1" if the phone is offline, or else "0". Empty
 * for errors of other kinds.
 */
function statusOf(raw: unknown): string {
  if (raw instanceof TimeoutError) return '-4';
  if (!(raw instanceof HttpErrorResponse)) return '';
  // the status is 0 for every error without a response
  return raw.status === 0 && isOffline() ? '-1' : String(raw.status);
}

/** "refused" only for the statuses 400 to 499: after any other error, the request may still have been carried out. */
function outcomeOf(raw: unknown): HttpError['outcome'] {
  const isRefused = raw instanceof HttpErrorResponse && raw.status >= 400 && raw.status < 500;
  return isRefused ? 'refused' : 'unknown';
}
