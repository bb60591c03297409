import { fileTransfer, Headers } from '../../platform/file-transfer';
import { cacheFolder } from '../../platform/files';
import { AppConfig } from '../app-config';
import { ClientInfo } from '../session/client-info';

export interface FileUploadOptions {
  /** A data address, or the path of a file on the phone. */
  imageData: string;
  /** The whole address, with the file's name in its query. */
  uploadUrl: string;
  fileName?: string;
  headers?: Headers;
}

export interface FileUploadResult {
  success: boolean;
  /** The server's name for the file; empty when it gave none. */
  response?: string;
  error?: string;
}

export class FileUpload {
  /** Uploads one picture. It never throws: callers look at `success` and `response`. */
  static async uploadFile(options: FileUploadOptions): Promise<FileUploadResult> {
    const { imageData, uploadUrl, fileName = `photo_${Date.now()}.jpg`, headers = shopHeaders() } = options;
    try {
      const file = imageData.startsWith('data:') ? await saveData(imageData, fileName) : imageData;
      return { success: true, response: readName(await fileTransfer.upload(uploadUrl, file, headers)) };
    } catch (error) {
      console.error('Upload failed:', error);
      return { success: false, error: (error as Error).message ?? String(error) };
    }
  }
}

function shopHeaders(): Headers {
  const { lang, appfilter } = ClientInfo.instance;
  return { 'zv-key': AppConfig.zvKey, 'zv-lang': lang, 'zv-appfilter': appfilter };
}

function saveData(address: string, fileName: string): Promise<string> {
  const base64 = address.slice(address.indexOf(',') + 1);
  console.log(`${fileName}: ${((base64.length * 0.75) / 1024 / 1024).toFixed(2)} MB`);
  return cacheFolder.write(fileName, base64);
}

/** What stands in front of the shop in a hotel's network answers every upload with a page of its own. */
const NAME = /^[^\s<>]+$/;

/** The name stands alone, as JSON text, or in a record: there under `response` in quotes of its own, `data` or `key`. */
function readName(answer: string): string {
  const content = parse(answer);
  const { response, data, key } = (content ?? {}) as Partial<Record<string, string>>;
  const name = typeof content === 'string' ? content : response?.replace(/^"(.*)"$/, '$1') || data || key || '';
  return NAME.test(name) ? name : '';
}

function parse(answer: string): unknown {
  try {
    return JSON.parse(answer);
  } catch {
    console.warn('The upload was answered in plain text.');
    return answer;
  }
}
