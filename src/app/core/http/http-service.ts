import { HttpClient, HttpParams } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { defer, map, Observable, timeout as limit } from 'rxjs';
import { loadLanguageDictionary } from '../i18n/server-dictionary';
import { encodeLoginInfo } from './encrypt';
import { Endpoint } from './endpoint';
import { HttpRequestRunner } from './http-request-runner';
import { withoutNulls } from './without-nulls';

export type QueryParams = Record<string, unknown>;

/**
 * The one way to the shop's server. In an answer, null is absent; a failure arrives as an `HttpError`. Nothing is sent
 * until somebody subscribes.
 */
@Injectable({ providedIn: 'root' })
export class HttpService {
  // in milliseconds, whatever the names say
  static readonly GEN_TIMEOUT_SECONDS = 20000;
  static readonly TIMEOUT_SECONDS = 90000;
  static readonly TEST_TIMEOUT_SECONDS = 10000;
  /** For whoever has a request that takes longer than all of today's. */
  static readonly LONG_TIMEOUT_SECONDS = 120000;

  static readonly encodeLoginInfo = encodeLoginInfo;

  private readonly http = inject(HttpClient);
  private readonly runner = inject(HttpRequestRunner);

  get<T>(endpoint: Endpoint, params?: QueryParams, timeout?: number): Observable<T> {
    return this.send(endpoint, timeout, () => this.http.get<T>(endpoint.path, { params: toQuery(params) }));
  }

  /** A text body travels as plain text, anything else as JSON. */
  post<T>(endpoint: Endpoint, body?: unknown, params?: QueryParams, timeout?: number): Observable<T> {
    return this.send(endpoint, timeout, () =>
      this.http.post<T>(endpoint.path, body ?? {}, { params: toQuery(params) }),
    );
  }

  /** Merges the server's texts of the current language into what is there. */
  loadLanguageDictionary(): void {
    loadLanguageDictionary(this);
  }

  private send<T>(endpoint: Endpoint, timeout: number | undefined, request: () => Observable<T>): Observable<T> {
    const patience = timeout || HttpService.GEN_TIMEOUT_SECONDS;
    const answer = defer(request).pipe(
      limit(patience),
      map((sent) => withoutNulls(sent ?? (endpoint.defaultResponse as T) ?? sent)),
    );
    return this.runner.run(answer, endpoint);
  }
}

/** Leaves out what has no value; false, 0 and empty texts are sent. A list becomes its items joined by ",". */
function toQuery(params: QueryParams = {}): HttpParams {
  const given = Object.entries(params).filter(([, value]) => value != null);
  return new HttpParams({ fromObject: Object.fromEntries(given.map(([key, value]) => [key, String(value)])) });
}
