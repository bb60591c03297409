import { ErrorHandler, inject, Injectable, Injector } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { appVersion, deviceModel } from '../../platform/device';
import { IndexRest } from '../rest/index-rest';
import { ClientInfo } from '../session/client-info';
import { stackFrames } from './stack-frames';

/** Tells the shop of errors that nobody caught, and leaves them uncaught. */
@Injectable()
export class GlobalErrorHandler implements ErrorHandler {
  private readonly injector = inject(Injector);
  /** Thrown on: each may come by here again, and ends at the window. */
  private readonly underWay = new Set<unknown>();
  /** What the shop has heard in this run. A template that throws does so at every refresh, and each answer brings one. */
  private readonly told = new Set<string>();

  constructor() {
    // What the phone itself calls runs outside of Angular, and its errors come only here. Angular's own listeners for
    // them would bring back each error that was thrown on.
    window.addEventListener('error', ({ error }) => {
      if (error && !this.underWay.delete(error)) this.report(error);
    });
  }

  handleError(error: unknown): void {
    if (!this.underWay.has(error)) {
      this.underWay.add(error);
      this.report(error);
    }
    throw error;
  }

  private report(error: unknown): void {
    const message = (error as Error | undefined)?.message || String(error);
    const stack = stackFrames(error).join(' \r\n ');
    const fault = message + stack;
    if (this.told.has(fault)) return;
    this.told.add(fault);
    // a report that fails is no error to report
    this.send(message, location.pathname, stack).catch(() => undefined);
  }

  private async send(message: string, url: string, stack: string): Promise<void> {
    const version = await appVersion();
    if (!version) return;
    const report = {
      customerId: ClientInfo.instance.customerId ?? 0,
      url,
      message,
      stack,
      platformType: (await deviceModel().catch(() => undefined)) ?? '',
      version,
    };
    await firstValueFrom(this.injector.get(IndexRest).jslogs(report));
  }
}
