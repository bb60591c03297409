import { openInAppBrowser, openInSystemApp } from '../../platform/browser';
import { parseUrl } from '../../platform/parse-url';
import { isWebSiteHost } from '../settings';
import { CommonUtils } from './common-utils';

export class BrowserOpener {
  /**
   * Opens a web page above the app, a mail address in the mail app, or a page of the app store. Ignores all other addresses. A
   * relative URL belongs to the shop's web site.
   */
  static open(address: string | null | undefined): void {
    const url = address && parseUrl(address, CommonUtils.getSiteWeb());
    if (!url) return;
    // Android would hand an "http:" link to the shop back to the app, which switches to the link's language and currency
    if (isWebSiteHost(url.hostname)) url.protocol = 'https:';
    const open = url.protocol.startsWith('http') ? openInAppBrowser : openInSystemApp;
    open(url.href).catch(() => undefined);
  }

  /**
   * From now on, opens tapped web links above the app, not in its place. Links to a part of the same page scroll there.
   */
  static interceptLinks(): void {
    document.addEventListener('click', (event) => {
      const link = (event.target as Element).closest(':is(a, area)[href]');
      const address = link?.getAttribute('href');
      // ignore links that their page has handled, and other schemes, such as `tel:` and `mailto:`
      if (event.defaultPrevented || address == null || /^\s*(?!http)[a-z][a-z\d+.-]*:/i.test(address)) return;
      event.preventDefault();
      if (!address.startsWith('#')) return this.open(address);
      const targets = [...(link!.closest('.ion-page')?.querySelectorAll('[id]') ?? [])];
      targets.find(({ id }) => id === address.slice(1))?.scrollIntoView({ behavior: 'smooth' });
    });
  }
}
