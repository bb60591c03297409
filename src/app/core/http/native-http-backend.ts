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

/** Sends requests through the phone's own HTTP client, and reports errors as Angular's backend for browsers does. */
@Injectable({ providedIn: 'root' })
export class NativeHttpBackend implements HttpBackend {
  handle(request: HttpRequest<unknown>): Observable<HttpEvent<unknown>> {
    return defer(() => this.send(request));
  }

  /** Sends the request. All errors are `HttpErrorResponse`s, with status 0 if there was no response. */
  private async send(request: HttpRequest<unknown>): Promise<HttpEvent<unknown>> {
    const { method, urlWithParams: url, responseType } = request;
    const response = await nativeHttp
      .send({ url, method, headers: headersOf(request), data: bodyOf(request) })
      .catch((error) => {
        throw new HttpErrorResponse({ error, url, status: 0 });
      });
    const { status } = response;
    const responseInfo = { url, status, headers: new HttpHeaders(response.headers) };
    if (status < 200 || status >= 300) throw new HttpErrorResponse({ ...responseInfo, error: response.text() });
    try {
      return new HttpResponse({ ...responseInfo, body: responseType === 'text' ? response.text() : response.json() });
    } catch (error) {
      throw new HttpErrorResponse({ ...responseInfo, error });
    }
  }
}

/** Returns the request's headers, with those that Angular's backend for browsers would add. */
function headersOf(request: HttpRequest<unknown>): Record<string, string> {
  // without a content type, the phone's client sends no body
  const type = request.detectContentTypeHeader();
  const ownHeaders = request.headers.keys().map((name) => [name, request.headers.get(name) ?? '']);
  return {
    // some servers label a text with the first type, and iPhones can't read a text that is labelled as JSON
    accept: request.responseType === 'text' ? 'text/plain, */*' : 'application/json, text/plain, */*',
    // like browsers: without a charset, some servers read a text as Latin-1
    ...(type && { 'content-type': type === 'text/plain' ? `${type};charset=UTF-8` : type }),
    ...Object.fromEntries(ownHeaders),
  };
}

/** Only JSON and text: files are uploaded by `fileTransfer`. */
const bodyOf = (request: HttpRequest<unknown>) => (request.body == null ? undefined : String(request.serializeBody()));
