import { Capacitor, CapacitorHttp, HttpResponse } from '@capacitor/core';
import { isNative, platformName } from './device';

export interface PhoneRequest {
  url: string;
  method: string;
  headers: Record<string, string>;
  data?: string;
}

export interface PhoneAnswer {
  status: number;
  headers: Record<string, string>;
  /** What the body says as JSON; throws when it is none. */
  json(): unknown;
  text(): string;
}

/** A connection that nobody waits for any more ends by itself. */
const LONGEST = 90_000;

/**
 * The phone's own HTTP client, which no rule about foreign origins holds back. Left alone it would follow a redirect to
 * any host, with all headers that it was given, and might take an old answer for a new one.
 */
export const phoneHttp = {
  /** A browser has none. */
  get isThere(): boolean {
    return isNative() && Capacitor.isPluginAvailable('CapacitorHttp');
  },

  async send(request: PhoneRequest): Promise<PhoneAnswer> {
    const answer = await CapacitorHttp.request({
      ...request,
      headers: { ...request.headers, 'cache-control': 'no-cache, no-store', pragma: 'no-cache' },
      disableRedirects: true,
      readTimeout: LONGEST,
    });
    const { status, headers, data } = answer;
    return { status, headers, json: () => read(answer), text: () => String(data ?? '') };
  },
};

/** The client has read an answer already when its type is JSON, and only then. */
function read({ data, headers }: HttpResponse): unknown {
  if (typeof data !== 'string') return data;
  const header = (name: string) => Object.entries(headers).find(([key]) => key.toLowerCase() === name)?.[1] ?? '';
  if (!data || header('content-length') === '0') return null;
  if (!header('content-type').includes('application/json')) return JSON.parse(data);
  // Android takes the quotes off a text and leaves its escapes in it; what it can't read it hands on as it is
  return platformName() === 'android' ? JSON.parse(`"${data}"`) : data;
}
