import { FileTransfer } from '@capacitor/file-transfer';
import { isNative } from './device';
import { cacheAddress, keepFile } from './files';

export type Headers = Record<string, string>;

/** An archive may take long to be packed, and long to come over a bad line. */
const PATIENCE = { connectTimeout: 120_000, readTimeout: 3_600_000 };

/** Posts a file of the phone as the one part "file" of a form and answers the text that comes back. */
export async function uploadFile(address: string, file: string, headers: Headers): Promise<string> {
  const { responseCode, response = '' } = await FileTransfer.uploadFile({ url: address, path: file, headers });
  if (!/^2\d\d$/.test(responseCode)) throw new Error(`The server answered ${responseCode}.`);
  return response;
}

/**
 * Saves what lies at the address and answers where, ready to be shared. The bytes go straight to the disk: an archive of
 * pictures is too much for the memory of a web view.
 */
export async function downloadFile(address: string, name: string, headers: Headers): Promise<string> {
  if (!isNative()) return fetchFile(address, headers);
  const file = await cacheAddress(name);
  await FileTransfer.downloadFile({ url: address, path: file, headers, ...PATIENCE });
  // a full disk leaves the customer the copy in the cache
  await keepFile(name).catch((error) => console.warn('File stays in the cache:', error));
  return file;
}

async function fetchFile(address: string, headers: Headers): Promise<string> {
  const answer = await fetch(address, { headers });
  if (!answer.ok) throw new Error(`The server answered ${answer.status}.`);
  return URL.createObjectURL(await answer.blob());
}
