import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { readEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { Currency } from '../records/session';

@Injectable({ providedIn: 'root' })
export class SettingRest {
  private readonly http = inject(HttpService);

  getCurrencies(): Observable<Currency[]> {
    return this.http.get(readEndpoint`settings/getCurrencies`);
  }

  /** Returns a page as HTML. The text after the last "#" is not part of the page. */
  html(pageKey: string): Observable<string> {
    return this.http.get(readEndpoint`settings/html/${pageKey}`, { version: 1.1, from: 'app' });
  }
}
