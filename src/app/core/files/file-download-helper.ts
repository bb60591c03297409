import { appVersion } from '../../platform/device';
import { fileTransfer, Headers } from '../../platform/file-transfer';
import { shareSheet } from '../../platform/share';
import { AppConfig } from '../app-config';
import { encodeLoginInfo } from '../http/encrypt';
import { ClientInfo } from '../session/client-info';
import { settings } from '../settings';
import { ToastHelper } from '../toast-helper';

export class FileDownloadHelper {
  /**
   * Nobody waits for it: the share sheet opens when the file has come, wherever the customer is by then. `onDone` is
   * told once whether the file is there.
   */
  static async saveInBackground(
    address: string | null | undefined,
    fileName: string | null | undefined,
    accept: string,
    toasts: ToastHelper,
    onDone?: (saved: boolean) => void,
  ): Promise<void> {
    const fail = (message: string) => {
      onDone?.(false);
      void toasts.show(message);
    };
    if (!address) return fail('Invalid download URL');
    const name = cleanName(fileName);
    const file = await save(address, name, accept);
    if (!file) return fail('File download error!');
    onDone?.(true);
    await shareSheet
      .open({ title: name, text: name, url: file })
      .catch((error) => console.warn('Share failed:', error));
  }
}

/** Where the file lies now; nowhere when it did not come. */
async function save(address: string, name: string, accept: string): Promise<string | undefined> {
  try {
    const version = await appVersion().catch(() => undefined);
    return await fileTransfer.download(address, name, (place) => headersFor(place, accept, version));
  } catch (error) {
    console.warn('Download failed:', error);
    return undefined;
  }
}

/** The last part of the name as given, without what a file system does not take. */
function cleanName(given: string | null | undefined): string {
  const last = decode(given?.split('/').pop() ?? '');
  const name = last.replace(/[\s<>:"/\\|?*]/g, '');
  return /[^.]/.test(name) ? name : `file_${Date.now()}`;
}

function decode(name: string): string {
  try {
    return decodeURIComponent(name);
  } catch {
    return name;
  }
}

/** Who is asking is the shop's business alone: a file that lies elsewhere is fetched without a word about the customer. */
export function headersFor(address: string, accept: string, version: string | undefined): Headers {
  if (!version || !isOfShop(address)) return { Accept: accept };
  const { lang, loginInfo } = ClientInfo.instance;
  return {
    Accept: accept,
    'zv-key': AppConfig.zvKey,
    'zv-lang': lang || 'en',
    'app-version': version,
    ...(loginInfo && { loginInfo: encodeLoginInfo(loginInfo) }),
  };
}

/** Only over HTTPS, where nobody listens on the way; a shop on the developer's own machine has none. */
function isOfShop(address: string): boolean {
  const { origin, protocol, hostname } = new URL(address);
  const server = new URL(AppConfig.serverUrl);
  if (origin === server.origin) return true;
  const ours = hostname === server.hostname || `.${hostname}`.endsWith(`.${settings.webDomain}`);
  return protocol === 'https:' && ours;
}
