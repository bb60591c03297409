import { fileTransfer, Headers } from '../../platform/file-transfer';
import { cacheFolder } from '../../platform/files';
import { AppConfig } from '../app-config';
import { ClientInfo } from '../session/client-info';

export interface FileUploadOptions {
  /** Data URL, or path of a file on the phone. */
  imageData: string;
  /** Absolute URL. Its query proposes a name for the file on the server. */
  uploadUrl: string;
  /** Name of the temporary file for a data URL. */
  fileName?: string;
  headers?: Headers;
}

export interface FileUploadResult {
  success: boolean;
  /** Name of the file on the server, or empty. */
  response?: string;
  error?: string;
}

export class FileUpload {
  /** Uploads a picture, and returns its name on the server. Errors are in the result, never thrown. */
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

/** Saves the data in the cache folder, and returns the URI of the file. */
function saveData(dataUrl: string, fileName: string): Promise<string> {
  const base64 = dataUrl.slice(dataUrl.indexOf(',') + 1);
  console.log(`${fileName}: ${((base64.length * 0.75) / 1024 / 1024).toFixed(2)} MB`);
  return cacheFolder.write(fileName, base64);
}

/** Matches file names, but not the login page of a public Wi-Fi, which may answer instead of the server. */
const VALID_NAME = /^[^\s<>]+$/;

/** Returns the file name from the response, which has several forms. Empty if there is no valid name. */
function readName(body: string): string {
  const content = parse(body.trim());
  const { response, data, key } = (content ?? {}) as Partial<Record<string, string>>;
  // the field `response` may have additional quotes
  const name = typeof content === 'string' ? content : response?.replace(/^"(.*)"$/, '$1') || data || key || '';
  return VALID_NAME.test(name) ? name : '';
}

/** Returns the parsed JSON, or the response itself if it is plain text. */
function parse(response: string): unknown {
  try {
    return JSON.parse(response);
  } catch {
    console.warn('The upload was answered in plain text.');
    return response;
  }
}
