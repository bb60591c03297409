import { appVersion } from '../../platform/device';
import { fileTransfer, Headers } from '../../platform/file-transfer';
import { shareSheet } from '../../platform/share';
import { AppConfig } from '../app-config';
import { encodeLoginInfo } from '../http/encrypt';
import { ClientInfo } from '../session/client-info';
import { isWebSiteHost } from '../settings';
import { ToastHelper } from '../toast-helper';

export class FileDownloadHelper {
  /**
   * Downloads a file and opens the share sheet for it, even if the customer has left the page meanwhile. Shows a toast if the
   * file can't be downloaded.
   * @param onDone called after the download, with whether it has succeeded
   */
  static async saveInBackground(
    url: string | null | undefined,
    fileName: string | null | undefined,
    acceptHeader: string,
    toasts: ToastHelper,
    onDone?: (saved: boolean) => void,
  ): Promise<void> {
    const fail = (message: string) => {
      onDone?.(false);
      void toasts.show(message);
    };
    if (!url) return fail('Invalid download URL');
    const name = cleanName(fileName);
    // phones download nothing by HTTP, unless a developer's server uses it
    const file = await save(url.replace(/^http:/i, new URL(AppConfig.serverUrl).protocol), name, acceptHeader);
    if (!file) return fail('File download error!');
    onDone?.(true);
    await shareSheet
      .open({ title: name, text: name, url: file })
      .catch((error) => console.warn('Share failed:', error));
  }
}

/** Downloads a file and returns its URI on the phone, or undefined after an error. */
async function save(url: string, name: string, acceptHeader: string): Promise<string | undefined> {
  try {
    const version = await appVersion().catch(() => undefined);
    return await fileTransfer.download(url, name, (url) => headersFor(url, acceptHeader, version));
  } catch (error) {
    console.warn('Download failed:', error);
    return undefined;
  }
}

/** Returns the last part of `path` without invalid characters, or a new name if nothing is left. */
function cleanName(path: string | null | undefined): string {
  const last = decode(path?.split('/').pop() ?? '');
  const name = last.replace(/[\s<>:"/\\|?*]/g, '');
  return /[^.]/.test(name) ? name : `file_${Date.now()}`;
}

/** Decodes a URL-encoded name. Returns an invalid name unchanged. */
function decode(name: string): string {
  try {
    return decodeURIComponent(name);
  } catch {
    return name;
  }
}

/**
 * Returns the headers of a download. Only the shop's own hosts get the API key and the customer's login, and only from an
 * installed app, which has a `version`.
 */
export function headersFor(url: string, acceptHeader: string, version: string | undefined): Headers {
  if (!version || !isOfShop(url)) return { Accept: acceptHeader };
  const { lang, loginInfo } = ClientInfo.instance;
  return {
    Accept: acceptHeader,
    'zv-key': AppConfig.zvKey,
    'zv-lang': lang || 'en',
    'app-version': version,
    ...(loginInfo && { loginInfo: encodeLoginInfo(loginInfo) }),
  };
}

/** Whether the URL belongs to the shop. Requires HTTPS, except for the configured server, which can be a local one. */
function isOfShop(url: string): boolean {
  const { origin, protocol, hostname } = new URL(url);
  const server = new URL(AppConfig.serverUrl);
  if (origin === server.origin) return true;
  return protocol === 'https:' && (hostname === server.hostname || isWebSiteHost(hostname));
}
