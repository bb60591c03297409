import {
  HttpBackend,
  HttpErrorResponse,
  HttpEvent,
  HttpHeaders,
  HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { Injectable } from '@angular/core';
import { defer, Observable } from 'rxjs';
import { nativeHttp } from '../../platform/native-http';

/** Sends the app's requests through the phone's own HTTP client, and tells failures as a browser's would be told. */
@Injectable({ providedIn: 'root' })
export class NativeHttpBackend implements HttpBackend {
  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    return defer(() => this.send(request));
  }

  private async send(request: HttpRequest<unknown>): Promise<HttpEvent<unknown>> {
    const { method, urlWithParams: url, responseType } = request;
    const answer = await nativeHttp
      .send({ url, method, headers: headersOf(request), data: bodyOf(request) })
      .catch((error) => {
        throw new HttpErrorResponse({ error, url, status: 0 });
      });
    const { status } = answer;
    const told = { url, status, headers: new HttpHeaders(answer.headers) };
    if (status < 200 || status >= 300) throw new HttpErrorResponse({ ...told, error: answer.text() });
    try {
      return new HttpResponse({ ...told, body: responseType === 'text' ? answer.text() : answer.json() });
    } catch (error) {
      throw new HttpErrorResponse({ ...told, error });
    }
  }
}

/** Without its type the client would send no body. */
function headersOf(request: HttpRequest<unknown>): Record<string, string> {
  const type = request.detectContentTypeHeader();
  const given = request.headers.keys().map((name) => [name, request.headers.get(name) ?? '']);
  return {
    accept: 'application/json, text/plain, */*',
    ...(type && { 'content-type': type }),
    ...Object.fromEntries(given),
  };
}

/** Uploads take another way: what goes here is JSON or text. */
const bodyOf = (request: HttpRequest<unknown>) => (request.body == null ? undefined : String(request.serializeBody()));
