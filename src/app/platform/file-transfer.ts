import { FileTransfer } from '@capacitor/file-transfer';
import { isNative, platformName } from './device';
import { cacheFolder } from './files';
import { nativeHttp } from './native-http';

export type Headers = Record<string, string>;

/** Long, since the server may have to create an archive first. */
const TIMEOUTS_MS = { connectTimeout: 120_000, readTimeout: 3_600_000 };
/** On iOS, `readTimeout` limits the whole transfer, but only if `connectTimeout` is missing. */
const IPHONE_TIMEOUTS_MS = { download: { readTimeout: TIMEOUTS_MS.readTimeout }, upload: { readTimeout: 300_000 } };
const isIphone = () => platformName() === 'ios';

const MAX_REDIRECTS = 3;

/**
 * Transfers files with the phone's own HTTP client, since archives of pictures are too large for the memory of a web view.
 * Fails for every error status. The client must not follow redirects itself: it would send the login to other hosts, too.
 */
export const fileTransfer = {
  /** Uploads a file of the phone as the form field "file". Returns the text of the response. */
  async upload(address: string, fileUri: string, headers: Headers): Promise<string> {
    const { responseCode, response = '' } = await FileTransfer.uploadFile({
      url: address,
      path: pathOf(fileUri),
      headers,
      disableRedirects: true,
      ...(isIphone() && IPHONE_TIMEOUTS_MS.upload),
    });
    if (!/^2\d\d$/.test(responseCode)) throw new Error(`The server answered ${responseCode}.`);
    return response;
  },

  /**
   * Downloads a file into the phone's cache and a permanent folder, and returns its URI in the cache. In a browser, returns
   * a `blob:` URL.
   * @param headersFor returns the headers for the address and for each redirect
   */
  async download(address: string, name: string, headersFor: (address: string) => Headers): Promise<string> {
    if (!isNative()) return fetchFile(address, headersFor(address));
    const file = await cacheFolder.uriOf(name);
    // older iPhones only accept fully encoded URLs
    const url = await resolveRedirects(new URL(address).href, headersFor);
    const options = { url, path: pathOf(file), headers: headersFor(url), disableRedirects: true };
    await FileTransfer.downloadFile({ ...options, ...(isIphone() ? IPHONE_TIMEOUTS_MS.download : TIMEOUTS_MS) });
    // keep a copy where the phone never deletes it. If the disk is full, the file in the cache can still be shared
    await cacheFolder.copyToDataFolder(name).catch((error) => console.warn('File stays in the cache:', error));
    return file;
  },
};

/**
 * Returns the URL to which all redirects lead. Fails after too many. Android's client would save a redirect response as the
 * file.
 */
async function resolveRedirects(
  url: string,
  headersFor: (url: string) => Headers,
  redirectsLeft = MAX_REDIRECTS,
): Promise<string> {
  // some servers reject HEAD requests, but still send the file
  const response = await nativeHttp.send({ url, method: 'HEAD', headers: headersFor(url) }).catch(() => undefined);
  const location = response && response.status >= 300 && response.status < 400 && response.header('location');
  if (!location) return url;
  if (!redirectsLeft) throw new Error('The file is sent round in circles.');
  return resolveRedirects(new URL(location, url).href, headersFor, redirectsLeft - 1);
}

/** Android's client expects file URIs without URL encoding. */
const pathOf = (fileUri: string) => (platformName() === 'android' ? decodeURIComponent(fileUri) : fileUri);

/** Downloads a file into memory, and returns its `blob:` URL. */
async function fetchFile(address: string, headers: Headers): Promise<string> {
  const response = await fetch(address, { headers, redirect: 'error' });
  if (!response.ok) throw new Error(`The server answered ${response.status}.`);
  return URL.createObjectURL(await response.blob());
}
