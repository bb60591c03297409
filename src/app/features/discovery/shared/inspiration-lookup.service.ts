import { inject, Injectable } from '@angular/core';
import { map, Observable } from 'rxjs';
import { IndexRest } from '../../../core/rest/index-rest';
import { ClientInfo } from '../../../core/session/client-info';

interface SavedState {
  isSaved: boolean;
  likeCount?: number;
}

@Injectable({ providedIn: 'root' })
export class InspirationLookup {
  private readonly rest = inject(IndexRest);

  /** Loads whether the project is saved, and its number of likes. Emits undefined if the server sends no such project. */
  projectState(id: number): Observable<SavedState | undefined> {
    return this.rest.inspirationDetail(id, ClientInfo.instance.currencyId).pipe(
      map((detail) => detail?.project),
      map((found) => found && { isSaved: !!found.customerLike, likeCount: found.likeCount }),
    );
  }

  /** Loads whether the video is saved, and its number of likes. Emits undefined if the server sends no such video. */
  videoState(id: number): Observable<SavedState | undefined> {
    return this.rest.videoList().pipe(
      map((response) =>
        Object.values(response?.data ?? {})
          .flat()
          .find((video) => video?.id === id),
      ),
      map((found) => found && { isSaved: !!found.isFavorited, likeCount: found.likeCount }),
    );
  }
}
