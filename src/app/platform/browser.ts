import {
  DefaultAndroidWebViewOptions,
  DefaultWebViewOptions,
  InAppBrowser,
  ToolbarPosition,
} from '@capacitor/inappbrowser';
import { isNative, platformName } from './device';
import { parseUrl } from './parse-url';

const STORE_SCHEMES = ['market:', 'itms-apps:'];

/**
 * Opens a web page above the app, under a bar with a close button, or in a new window of the browser. Ignores all URLs except
 * `http:` and `https:`.
 */
export async function openInAppBrowser(address: string): Promise<void> {
  const url = allowedUrl(address, 'https:', 'http:');
  if (!url) return;
  await (isNative() ? openInWebView(url) : openWindow(url));
}

/** Opens a web page in a web view above the app. Only for phones. The caller must know that the URL is safe. */
export async function openInWebView(url: string): Promise<void> {
  await InAppBrowser.openInWebView({
    url,
    options: {
      ...DefaultWebViewOptions,
      toolbarPosition: ToolbarPosition.TOP,
      closeButtonText: 'X',
      showURL: false,
      showNavigationButtons: false,
      leftToRight: platformName() !== 'android',
      // the cookies also hold the app's own session with the server
      clearCache: false,
      clearSessionCache: false,
      // an isolated window has other cookies, and Android may close the app behind it
      android: { ...DefaultAndroidWebViewOptions, isIsolated: false },
    },
  });
}

/** Closes the web page above the app, if there is one. */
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

/** Returns the URL if it has one of these schemes. URLs of the server and of links must not run code or open other apps. */
function allowedUrl(address: string, ...schemes: string[]): string | undefined {
  const url = parseUrl(address);
  return url && schemes.includes(url.protocol) ? url.href : undefined;
}
