import { HttpRequest, HttpResponse } from '@angular/common/http';
import { lastValueFrom } from 'rxjs';
import { nativeHttp, NativeRequest, NativeResponse } from '../../platform/native-http';
import { NativeHttpBackend } from './native-http-backend';

const PICTURE = '/9j/4AAQSkZJRg==';

/**
 * Simulates an iPhone, whose client returns an error message in place of invalid JSON, and a server that labels any text with
 * the type that the client prefers.
 */
async function sendFromIphone({ headers }: NativeRequest): Promise<NativeResponse> {
  const isJson = headers['accept'].startsWith('application/json');
  const text = isJson ? 'The data couldn’t be read because it isn’t in the correct format.' : PICTURE;
  return { status: 200, headers: {}, header: () => '', json: () => text, text: () => text };
}

it('gets the image code, which is plain text, also on an iPhone', async () => {
  vi.spyOn(nativeHttp, 'send').mockImplementation(sendFromIphone);
  const request = new HttpRequest('GET', 'https://shop.test/validateCode', { responseType: 'text' });
  const response = (await lastValueFrom(new NativeHttpBackend().handle(request))) as HttpResponse<string>;
  expect(response.body).toBe(PICTURE);
});

it('tells the server how texts are encoded, such as the reason for a cancellation', async () => {
  const send = vi.spyOn(nativeHttp, 'send').mockImplementation(sendFromIphone);
  const request = new HttpRequest('POST', 'https://shop.test/order/cancel/7', 'Other:zu spät für Ostern');
  await lastValueFrom(new NativeHttpBackend().handle(request));
  expect(send.mock.lastCall![0].headers['content-type']).toBe('text/plain;charset=UTF-8');
});
