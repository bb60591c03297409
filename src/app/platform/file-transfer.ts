import { FileTransfer } from '@capacitor/file-transfer';
import { isNative, platformName } from './device';
import { cacheFolder } from './files';
import { nativeHttp } from './native-http';

export type Headers = Record<string, string>;

/** An archive may take long to be packed, and long to come over a bad line. */
const TIMEOUTS_MS = { connectTimeout: 120_000, readTimeout: 3_600_000 };
/** An iPhone has one limit, the first that it is given, for the whole way of a file. */
const IPHONE_TIMEOUTS_MS = { download: { readTimeout: TIMEOUTS_MS.readTimeout }, upload: { readTimeout: 300_000 } };
const isIphone = () => platformName() === 'ios';

/** A file that has moved more often is sent round in circles. */
const MAX_REDIRECTS = 3;

/**
 * Files to and from a server, by the phone's own client. Any answer but a success is a failure. Left alone the client would
 * follow a redirect to any host, with all headers that it was given.
 */
export const fileTransfer = {
  /** Posts a file of the phone as the one part "file" of a form and answers the text that comes back. */
  async upload(address: string, file: string, headers: Headers): Promise<string> {
    const { responseCode, response = '' } = await FileTransfer.uploadFile({
      url: address,
      path: pathOf(file),
      headers,
      disableRedirects: true,
      ...(isIphone() && IPHONE_TIMEOUTS_MS.upload),
    });
    if (!/^2\d\d$/.test(responseCode)) throw new Error(`The server answered ${responseCode}.`);
    return response;
  },

  /**
   * Saves what lies at the address and answers where, ready to be shared. The bytes go straight to the disk: an archive
   * of pictures is too much for the memory of a web view. Each place where the file may lie gets the headers that are for it.
   */
  async download(address: string, name: string, headersFor: (address: string) => Headers): Promise<string> {
    if (!isNative()) return fetchFile(address, headersFor(address));
    const file = await cacheFolder.uriOf(name);
    // an older iPhone takes none that isn't encoded throughout
    const url = await findFile(new URL(address).href, headersFor);
    const options = { url, path: pathOf(file), headers: headersFor(url), disableRedirects: true };
    await FileTransfer.downloadFile({ ...options, ...(isIphone() ? IPHONE_TIMEOUTS_MS.download : TIMEOUTS_MS) });
    // a full disk leaves the customer the copy in the cache
    await cacheFolder.copyToDataFolder(name).catch((error) => console.warn('File stays in the cache:', error));
    return file;
  },
};

/** An Android phone would save a server's word that the file lies elsewhere as the file. */
async function findFile(url: string, headersFor: (url: string) => Headers, moves = MAX_REDIRECTS): Promise<string> {
  // a server that doesn't let itself be asked may still give the file
  const answer = await nativeHttp.send({ url, method: 'HEAD', headers: headersFor(url) }).catch(() => undefined);
  const place = answer && answer.status >= 300 && answer.status < 400 && answer.header('location');
  if (!place) return url;
  if (!moves) throw new Error('The file is sent round in circles.');
  return findFile(new URL(place, url).href, headersFor, moves - 1);
}

/** Addresses are encoded, but Android's client takes what stands behind "file://" for the path as it is. */
const pathOf = (file: string) => (platformName() === 'android' ? decodeURIComponent(file) : file);

async function fetchFile(address: string, headers: Headers): Promise<string> {
  const answer = await fetch(address, { headers, redirect: 'error' });
  if (!answer.ok) throw new Error(`The server answered ${answer.status}.`);
  return URL.createObjectURL(await answer.blob());
}
