import {
  DefaultAndroidWebViewOptions,
  DefaultWebViewOptions,
  InAppBrowser,
  ToolbarPosition,
} from '@capacitor/inappbrowser';
import { isNative, platformName } from './device';
import { parseUrl } from './parse-url';

const STORES = ['market:', 'itms-apps:'];

/** Shows a web page above the app, under a bar that closes it; in a desktop browser in a new window. */
export async function openInAppBrowser(address: string): Promise<void> {
  const url = allowed(address, 'https:', 'http:');
  if (!url) return;
  await (isNative() ? openInWebView(url) : openWindow(url));
}

/** The phone's window for web pages. */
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
      // the app's own session with the shop lives in the same cookies
      clearCache: false,
      clearSessionCache: false,
      // Android would give the window a process of its own, with other cookies, and might end the app behind it
      android: { ...DefaultAndroidWebViewOptions, isIsolated: false },
    },
  });
}

/** Closes the web page above the app, if there is one. */
export async function closeInAppBrowser(): Promise<void> {
  if (isNative()) await InAppBrowser.close().catch(() => undefined);
}

/** Opens a web page in the phone's own browser, a mail address in its mail app, a page of its app store there. */
export async function openInSystemApp(address: string): Promise<void> {
  const url = allowed(address, 'https:', 'http:', 'mailto:', ...(isNative() ? STORES : []));
  if (!url) return;
  // the shell hands an address that is no web page to the system
  if (!url.startsWith('http')) window.open(url, '_self');
  else if (isNative()) await InAppBrowser.openInExternalBrowser({ url });
  else openWindow(url);
}

function openWindow(url: string): void {
  window.open(url, '_blank', 'noopener');
}

/** Addresses come from the server and from links: only these schemes may be opened, never code or another app. */
function allowed(address: string, ...schemes: string[]): string | undefined {
  const url = parseUrl(address);
  return url && schemes.includes(url.protocol) ? url.href : undefined;
}
