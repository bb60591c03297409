import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { changing } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { ApiResult } from '../response-state';

/** Letters to customer service from anybody; the answer comes by e-mail. */
@Injectable({ providedIn: 'root' })
export class SiteHelpRest {
  private readonly http = inject(HttpService);

  /** State 0 means success. */
  saveHelpUs(
    email: string,
    aboutProduct: boolean,
    aboutMedia: boolean,
    content: string,
    fileNames: string[],
    fileTemps: string[],
  ): Observable<ApiResult> {
    const letter = { email, aboutProduct, aboutMedia, content, fileNames, fileTemps };
    return this.http.post(changing`help/saveHelpUs`, letter);
  }
}
