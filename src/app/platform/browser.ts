import {
  DefaultAndroidWebViewOptions,
  DefaultWebViewOptions,
  InAppBrowser,
  ToolbarPosition,
} from '@capacitor/inappbrowser';
import { isNative, platformName } from './device';
import { parseUrl } from './parse-url';

const STORE_SCHEMES = ['market:', 'itms-apps:', 'itms-appss:'];

/**
 * Opens a web page above the app, with a close button. In a browser, opens a new window instead. Ignores URLs that don't
 * start with `http:` or `https:`.
 */
export async function openInAppBrowser(address: string): Promise<void> {
  const url = allowedUrl(address, 'https:', 'http:');
  if (!url) return;
  // phones load unencrypted pages only in their browser, not inside an app
  if (url.startsWith('http:')) return openInSystemApp(url);
  await (isNative() ? openInWebView(url) : openWindow(url));
}

/** Opens a web page in a web view above the app. Only for phones, and for URLs that are known to be safe. */
export async function openInWebView(url: string): Promise<void> {
  await InAppBrowser.openInWebView({
    url,
    options: {
      ...DefaultWebViewOptions,
      toolbarPosition: ToolbarPosition.TOP,
      closeButtonText: 'X',
      showURL: false,
      showNavigationButtons: false,
      // changes the side of the close button
      leftToRight: platformName() !== 'android',
      // keep the cookies, which also hold the app's own session with the server
      clearCache: false,
      clearSessionCache: false,
      // an isolated window has separate cookies, and Android may close the app behind it
      android: { ...DefaultAndroidWebViewOptions, isIsolated: false },
    },
  });
}

export async function closeInAppBrowser(): Promise<void> {
  if (isNative()) await InAppBrowser.close().catch(() => undefined);
}

/**
 * Opens a web page in the phone's browser, a mail address in its mail app, or a page of its app store. Ignores all other
 * URLs.
 */
export async function openInSystemApp(address: string): Promise<void> {
  const url = allowedUrl(address, 'https:', 'http:', 'mailto:', ...(isNative() ? STORE_SCHEMES : []));
  if (!url) return;
  // the native shell passes URLs with other schemes to the system
  if (!url.startsWith('http')) window.open(url, '_self');
  else if (isNative()) await InAppBrowser.openInExternalBrowser({ url });
  else openWindow(url);
}

function openWindow(url: string): void {
  window.open(url, '_blank', 'noopener');
}

/** Returns the URL if it has one of these schemes. Other schemes could run code or open other apps. */
function allowedUrl(address: string, ...schemes: string[]): string | undefined {
  const url = parseUrl(address);
  return url && schemes.includes(url.protocol) ? url.href : undefined;
}
