import { openInApp, openInSystem } from '../../platform/browser';

export class BrowserOpener {
  /** Shows a web page above the app; a mail address opens in the mail app. Anything else is not opened. */
  static open(address: string | null | undefined): void {
    if (!address) return;
    const open = /^\s*mailto:/i.test(address) ? openInSystem : openInApp;
    open(address).catch(() => undefined);
  }
}
