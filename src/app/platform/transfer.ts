import { FileTransfer, type FileTransferError } from '@capacitor/file-transfer';
import { isNative } from './device';
import { cacheFolder } from './files';

export type Headers = Record<string, string>;

/** An archive may take long to be packed, and long to come over a bad line. */
const PATIENCE = { connectTimeout: 120_000, readTimeout: 3_600_000 };

/** A file that has moved more often is sent round in circles. */
const MOVES = 3;

/**
 * Files to and from a server, by the phone's own client. Any answer but a success is a failure. Left alone the client would
 * follow a redirect to any host, with all headers that it was given.
 */
export const transfer = {
  /** Posts a file of the phone as the one part "file" of a form and answers the text that comes back. */
  async upload(address: string, file: string, headers: Headers): Promise<string> {
    const { responseCode, response = '' } = await FileTransfer.uploadFile({
      url: address,
      path: file,
      headers,
      disableRedirects: true,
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
    const file = await cacheFolder.addressOf(name);
    await fetchTo(file, address, headersFor);
    // a full disk leaves the customer the copy in the cache
    await cacheFolder.keep(name).catch((error) => console.warn('File stays in the cache:', error));
    return file;
  },
};

async function fetchTo(path: string, url: string, headersFor: (url: string) => Headers, moves = MOVES): Promise<void> {
  try {
    await FileTransfer.downloadFile({ url, path, headers: headersFor(url), disableRedirects: true, ...PATIENCE });
  } catch (failure) {
    const place = placeIn((failure as { data?: FileTransferError }).data);
    if (!place || !moves) throw failure;
    await fetchTo(path, new URL(place, url).href, headersFor, moves - 1);
  }
}

/** Where the file has moved, as the server's answer says. */
function placeIn(answer?: FileTransferError): string | undefined {
  return Object.entries(answer?.headers ?? {}).find(([name]) => name.toLowerCase() === 'location')?.[1];
}

async function fetchFile(address: string, headers: Headers): Promise<string> {
  const answer = await fetch(address, { headers, redirect: 'error' });
  if (!answer.ok) throw new Error(`The server answered ${answer.status}.`);
  return URL.createObjectURL(await answer.blob());
}
