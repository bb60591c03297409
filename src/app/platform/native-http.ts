import { Capacitor, CapacitorHttp, HttpResponse } from '@capacitor/core';
import { isNative, platformName } from './device';

export interface NativeRequest {
  url: string;
  method: string;
  headers: Record<string, string>;
  data?: string;
}

export interface NativeResponse {
  status: number;
  headers: Record<string, string>;
  /** Returns a header, or an empty text. `name` must be in lower case. */
  header(name: string): string;
  json(): unknown;
  text(): string;
}

/** Ends connections for which the app no longer waits. */
const READ_TIMEOUT_MS = 90_000;

/**
 * The phone's own HTTP client, which isn't restricted by CORS. It must not cache responses, nor follow redirects: it would
 * send the login to other hosts, too.
 */
export const nativeHttp = {
  get isAvailable(): boolean {
    return isNative() && Capacitor.isPluginAvailable('CapacitorHttp');
  },

  /** Returns the response, whatever its status. Fails only if no response arrives. */
  async send(request: NativeRequest): Promise<NativeResponse> {
    const response = await CapacitorHttp.request({
      ...request,
      headers: { ...request.headers, 'cache-control': 'no-cache, no-store', pragma: 'no-cache' },
      disableRedirects: true,
      readTimeout: READ_TIMEOUT_MS,
    });
    const { status, headers, data } = response;
    const header = (name: string) => headerOf(response, name);
    return { status, headers, header, json: () => parseJsonBody(response), text: () => String(data ?? '') };
  },
};

const headerOf = ({ headers }: HttpResponse, name: string) =>
  Object.entries(headers).find(([key]) => key.toLowerCase() === name)?.[1] ?? '';

/** Matches the message that iOS returns in place of invalid JSON, in any language. No text of the server looks like this. */
const IOS_PARSE_ERROR = /^[^<]{20,}[.。]$/;
/** Matches invalid JSON on Android, which returns it unparsed. */
const UNPARSED_JSON = /^\s*[{[]/;

/** Returns the parsed body, or null if it is empty. Throws an error if it is no valid JSON. */
export function parseJsonBody(response: HttpResponse): unknown {
  const { data } = response;
  // already parsed by the client
  if (typeof data !== 'string') return data;
  if (!data || headerOf(response, 'content-length') === '0') return null;
  if (!headerOf(response, 'content-type').includes('application/json')) return JSON.parse(data);
  const isAndroid = platformName() === 'android';
  if ((isAndroid ? UNPARSED_JSON : IOS_PARSE_ERROR).test(data)) throw new SyntaxError(data);
  // Android removes the quotes of a JSON string, but keeps its escapes. Strings with line separators keep their quotes.
  return isAndroid ? JSON.parse(data.startsWith('"') ? data : `"${data}"`) : data;
}
