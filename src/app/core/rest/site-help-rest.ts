import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { ApiResult } from '../response-state';

/** Messages to customer service, which replies by e-mail. Also for visitors. */
@Injectable({ providedIn: 'root' })
export class SiteHelpRest {
  private readonly http = inject(HttpService);

  /**
   * Sends a message to customer service. State 0 means success. `fileNames`: original file names. `fileTemps`: names on the
   * server.
   */
  saveHelpUs(
    email: string,
    aboutProduct: boolean,
    aboutMedia: boolean,
    content: string,
    fileNames: string[],
    fileTemps: string[],
  ): Observable<ApiResult> {
    const message = { email, aboutProduct, aboutMedia, content, fileNames, fileTemps };
    return this.http.post(writeEndpoint`help/saveHelpUs`, message);
  }
}
