import { HttpClient, HttpParams } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { defer, map, Observable, timeout } from 'rxjs';
import { loadLanguageDictionary } from '../i18n/server-dictionary';
import { encodeLoginInfo } from './encrypt';
import { Endpoint, SLOW_REQUEST_TIMEOUT_MS } from './endpoint';
import { HttpRequestRunner } from './http-request-runner';
import { withoutNulls } from './without-nulls';

export type QueryParams = Record<string, unknown>;

/**
 * Sends a request each time the returned observable is subscribed to. Errors are `HttpError`s. Fields that are null are
 * removed from responses, except those in `NULLABLE_FIELDS`.
 */
@Injectable({ providedIn: 'root' })
export class HttpService {
  /** Default timeout, in milliseconds. */
  static readonly GEN_TIMEOUT_SECONDS = 20000;
  /** In milliseconds. */
  static readonly TIMEOUT_SECONDS = SLOW_REQUEST_TIMEOUT_MS;
  /** Timeout of `getIsRuCountry()`, in milliseconds. */
  static readonly TEST_TIMEOUT_SECONDS = 10000;
  /** In milliseconds. Not used yet. */
  static readonly LONG_TIMEOUT_SECONDS = 120000;

  static readonly encodeLoginInfo = encodeLoginInfo;

  private readonly http = inject(HttpClient);
  private readonly runner = inject(HttpRequestRunner);

  get<T>(endpoint: Endpoint, params?: QueryParams): Observable<T> {
    return this.send(endpoint, () => this.http.get<T>(endpoint.path, { params: toQuery(params) }));
  }

  /** Sends a text body as plain text and any other as JSON. */
  post<T>(endpoint: Endpoint, body?: unknown, params?: QueryParams): Observable<T> {
    return this.send(endpoint, () => this.http.post<T>(endpoint.path, body ?? {}, { params: toQuery(params) }));
  }

  /** Loads the texts of the current language, and sets the language of the document. */
  loadLanguageDictionary(): void {
    loadLanguageDictionary(this);
  }

  /** Adds timeout, default response, removal of nulls, retries of reads and error handling to a request. */
  private send<T>(endpoint: Endpoint, request: () => Observable<T>): Observable<T> {
    const response = defer(request).pipe(
      timeout(endpoint.timeoutMs ?? HttpService.GEN_TIMEOUT_SECONDS),
      map((body) => withoutNulls(body ?? (endpoint.defaultResponse as T) ?? body)),
    );
    return this.runner.run(response, endpoint);
  }
}

/** Leaves out only null and undefined. Joins the items of a list with ",". */
function toQuery(params: QueryParams = {}): HttpParams {
  const defined = Object.entries(params).filter(([, value]) => value != null);
  return new HttpParams({ fromObject: Object.fromEntries(defined.map(([key, value]) => [key, String(value)])) });
}
