import { ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { appVersion, deviceModel } from '../../platform/device';
import { IndexRest } from '../rest/index-rest';
import { ClientInfo } from '../session/client-info';
import { stackFrames } from './stack-frames';

@Injectable()
export class GlobalErrorHandler implements ErrorHandler {
  private readonly injector = inject(Injector);
  /** Errors that `handleError()` has rethrown. They reach this class a second time, some as `error` events. */
  private readonly rethrown = new Set<unknown>();
  /** Messages and stacks of reported errors. A template can throw the same error in each change detection. */
  private readonly reported = new Set<string>();

  constructor() {
    // Reports errors in callbacks of native plugins, which don't reach `handleError()`. Angular's own listener would also
    // report the errors that `handleError()` has rethrown.
    window.addEventListener('error', ({ error }) => {
      if (error && !this.rethrown.delete(error)) this.report(error);
    });
  }

  /** Reports a new error to the server. Rethrows every error. */
  handleError(error: unknown): void {
    if (!this.rethrown.has(error)) {
      this.rethrown.add(error);
      this.report(error);
    }
    throw error;
  }

  /** Reports the error to the server, unless one with this message and stack was reported before. */
  private report(error: unknown): void {
    const message = (error as Error | undefined)?.message || String(error);
    const stack = stackFrames(error).join(' \r\n ');
    const key = message + stack;
    if (this.reported.has(key)) return;
    this.reported.add(key);
    // the error of a failed report must not be reported
    this.send(message, location.pathname, stack).catch(() => undefined);
  }

  /** Sends an error report to the server, except from a browser, which has no app version. */
  private async send(message: string, path: string, stack: string): Promise<void> {
    const version = await appVersion();
    if (!version) return;
    const report = {
      customerId: ClientInfo.instance.customerId ?? 0,
      url: path,
      message,
      stack,
      platformType: (await deviceModel().catch(() => undefined)) ?? '',
      version,
    };
    await firstValueFrom(this.injector.get(IndexRest).jslogs(report));
  }
}
