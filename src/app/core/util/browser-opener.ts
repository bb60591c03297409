import { openInApp, openInSystem } from '../../platform/browser';
import { CommonUtils } from './common-utils';

export class BrowserOpener {
  /** Shows a web page above the app; a mail address opens in the mail app. Anything else is not opened. */
  static open(address: string | null | undefined): void {
    if (!address) return;
    const open = /^\s*mailto:/i.test(address) ? openInSystem : openInApp;
    open(address).catch(() => undefined);
  }

  /**
   * A link in a text of the shop would replace the app: here it opens above it, unless its page has followed it. A short
   * address is one on the shop's web site.
   */
  static takeLinks(): void {
    document.addEventListener('click', (tap) => {
      const link = (tap.target as Element).closest<HTMLAnchorElement>('a[href]:not([href^="#"])');
      if (tap.defaultPrevented || !link?.protocol.startsWith('http')) return;
      tap.preventDefault();
      this.open(new URL(link.getAttribute('href')!, CommonUtils.getSiteWeb()).href);
    });
  }
}
