import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { IndexRest } from '../../../core/rest/index-rest';
import { ClientInfo } from '../../../core/session/client-info';

interface Found {
  isSaved: boolean;
  likeCount?: number;
}

/** Asks the shop whether the customer has saved something. Nothing when it doesn't know the thing. */
@Injectable({ providedIn: 'root' })
export class InspirationLookup {
  private readonly rest = inject(IndexRest);

  project(id: number): Observable<Found | undefined> {
    return this.rest.inspirationDetail(id, ClientInfo.instance.currencyId).pipe(
      map((detail) => detail?.project),
      map((found) => found && { isSaved: !!found.customerLike, likeCount: found.likeCount }),
    );
  }

  video(id: number): Observable<Found | undefined> {
    return this.rest.videoList().pipe(
      map((answer) =>
        Object.values(answer?.data ?? {})
          .flat()
          .find((video) => video?.id === id),
      ),
      map((found) => found && { isSaved: !!found.isFavorited, likeCount: found.likeCount }),
    );
  }
}
