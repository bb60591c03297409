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
  /** One header, by its name in small letters; empty when there is none. */
  header(name: string): string;
  /** What the body says as JSON; throws when it is none. */
  json(): unknown;
  text(): string;
}

/** A connection that nobody waits for any more ends by itself. */
const READ_TIMEOUT_MS = 90_000;

/**
 * The phone's own HTTP client, which no rule about foreign origins holds back. Left alone it would follow a redirect to
 * any host, with all headers that it was given, and might take an old answer for a new one.
 */
export const nativeHttp = {
  /** A browser has none. */
  get isAvailable(): boolean {
    return isNative() && Capacitor.isPluginAvailable('CapacitorHttp');
  },

  async send(request: NativeRequest): Promise<NativeResponse> {
    const answer = await CapacitorHttp.request({
      ...request,
      headers: { ...request.headers, 'cache-control': 'no-cache, no-store', pragma: 'no-cache' },
      disableRedirects: true,
      readTimeout: READ_TIMEOUT_MS,
    });
    const { status, headers, data } = answer;
    const header = (name: string) => headerOf(answer, name);
    return { status, headers, header, json: () => parseJsonBody(answer), text: () => String(data ?? '') };
  },
};

const headerOf = ({ headers }: HttpResponse, name: string) =>
  Object.entries(headers).find(([key]) => key.toLowerCase() === name)?.[1] ?? '';

/** Where JSON can't be read, an iPhone answers what it has to say of that, in its owner's language. No answer of the shop is so. */
const COMPLAINT = /^[^<]{20,}[.。]$/;
/** An Android phone answers it as it came. */
const RECORD = /^\s*[{[]/;

/** The client has read an answer already when its type is JSON, and only then. */
export function parseJsonBody(answer: HttpResponse): unknown {
  const { data } = answer;
  if (typeof data !== 'string') return data;
  if (!data || headerOf(answer, 'content-length') === '0') return null;
  if (!headerOf(answer, 'content-type').includes('application/json')) return JSON.parse(data);
  const isAndroid = platformName() === 'android';
  if ((isAndroid ? RECORD : COMPLAINT).test(data)) throw new SyntaxError(data);
  // Android takes the quotes off a text and leaves its escapes in it; one with line separators keeps its quotes
  return isAndroid ? JSON.parse(data.startsWith('"') ? data : `"${data}"`) : data;
}
