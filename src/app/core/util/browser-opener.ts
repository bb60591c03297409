import { openInAppBrowser, openInSystemApp } from '../../platform/browser';
import { parseUrl } from '../../platform/parse-url';
import { CommonUtils } from './common-utils';

export class BrowserOpener {
  /**
   * Shows a web page above the app; a mail address opens in the mail app. Anything else is not opened. A short address is one
   * on the shop's web site, whatever the app's own address is.
   */
  static open(address: string | null | undefined): void {
    const url = address && parseUrl(address, CommonUtils.getSiteWeb());
    if (!url) return;
    const open = url.protocol === 'mailto:' ? openInSystemApp : openInAppBrowser;
    open(url.href).catch(() => undefined);
  }

  /**
   * A link in a text of the shop would replace the app: here it opens above it, unless its page has followed it. One to a place
   * in the same text would begin the app anew.
   */
  static interceptLinks(): void {
    document.addEventListener('click', (tap) => {
      const link = (tap.target as Element).closest(':is(a, area)[href]');
      const address = link?.getAttribute('href');
      // a phone number is the phone's business
      if (tap.defaultPrevented || address == null || /^\s*(?!http)[a-z][a-z\d+.-]*:/i.test(address)) return;
      tap.preventDefault();
      if (!address.startsWith('#')) return this.open(address);
      const places = [...(link!.closest('.ion-page')?.querySelectorAll('[id]') ?? [])];
      places.find(({ id }) => id === address.slice(1))?.scrollIntoView({ behavior: 'smooth' });
    });
  }
}
