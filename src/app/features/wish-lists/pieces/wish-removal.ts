import { inject } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { map, Observable, of, switchMap } from 'rxjs';
import { ApiResult } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { say } from '../../../core/say';
import { Change, wasNotRefused, whenDone } from '../../../shared/change';
import { WishHeart } from './wish-heart.service';
import { WishLists } from './wish-lists.service';

/** Takes products off a wish list. It is made where a class has its fields. */
export class WishRemoval {
  private readonly productRest = inject(ProductRest);
  private readonly lists = inject(WishLists);
  private readonly hearts = inject(WishHeart);
  private readonly loading = inject(LoadingController);
  private readonly removing = new Change();

  /** For products that are safe elsewhere. `left` runs when the shop has taken them off, and so have the pages of the list. */
  run(request: Observable<ApiResult>, ids: number[], dirId: number, left?: () => void): void {
    const done = () => {
      say('Deleted');
      this.hearts.refresh(ids);
      this.lists.changes$.next({ dirIds: [dirId], gone: ids });
      left?.();
    };
    const isOff = this.productRest
      .getWishLists(ids[0])
      .pipe(map(({ data }) => !data?.some(([list]) => list === dirId)));
    this.removing.run(request, { cover: this.loading, done, unclear: () => whenDone(isOff, done) });
  }

  /** They are in the recycle bin before they leave their list. */
  toBin(request: Observable<ApiResult>, ids: number[], dirId: number, left?: () => void): void {
    const kept = this.productRest.addRecycleBinWish(ids, dirId);
    const moving = kept.pipe(switchMap((answer) => (wasNotRefused(answer) ? request : of(answer as ApiResult))));
    this.run(moving, ids, dirId, left);
  }
}
