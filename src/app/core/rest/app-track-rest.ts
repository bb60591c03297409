import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { withoutErrorToast, writeEndpoint } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { PageLoadRecord, TrackInfo } from '../records/reports';

@Injectable({ providedIn: 'root' })
export class AppTrackRest {
  private readonly http = inject(HttpService);

  uploadAppTrackInfo(record: TrackInfo): Observable<unknown> {
    return this.http.post(withoutErrorToast(writeEndpoint`index/uploadAppTrackInfo`), record);
  }

  pageLoadTracking(record: PageLoadRecord): Observable<unknown> {
    return this.http.post(withoutErrorToast(writeEndpoint`index/pageLoadTracking`), record);
  }
}
