import { FileTransfer } from '@capacitor/file-transfer';
import { isNative } from './device';
import { cacheFolder } from './files';

export type Headers = Record<string, string>;

/** An archive may take long to be packed, and long to come over a bad line. */
const PATIENCE = { connectTimeout: 120_000, readTimeout: 3_600_000 };

/** Files to and from a server, by the phone's own client. Any answer but a success is a failure. */
export const transfer = {
  /** Posts a file of the phone as the one part "file" of a form and answers the text that comes back. */
  async upload(address: string, file: string, headers: Headers): Promise<string> {
    const { responseCode, response = '' } = await FileTransfer.uploadFile({ url: address, path: file, headers });
    if (!/^2\d\d$/.test(responseCode)) throw new Error(`The server answered ${responseCode}.`);
    return response;
  },

  /**
   * Saves what lies at the address and answers where, ready to be shared. The bytes go straight to the disk: an archive
   * of pictures is too much for the memory of a web view.
   */
  async download(address: string, name: string, headers: Headers): Promise<string> {
    if (!isNative()) return fetchFile(address, headers);
    const file = await cacheFolder.addressOf(name);
    await FileTransfer.downloadFile({ url: address, path: file, headers, ...PATIENCE });
    // a full disk leaves the customer the copy in the cache
    await cacheFolder.keep(name).catch((error) => console.warn('File stays in the cache:', error));
    return file;
  },
};

async function fetchFile(address: string, headers: Headers): Promise<string> {
  const answer = await fetch(address, { headers });
  if (!answer.ok) throw new Error(`The server answered ${answer.status}.`);
  return URL.createObjectURL(await answer.blob());
}
