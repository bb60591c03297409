import { inject } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { map, Observable, of, switchMap } from 'rxjs';
import { announce } from '../../../core/announce';
import { ApiResult } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { ifConfirmed, Mutation, wasNotRefused } from '../../../shared/mutation';
import { WishHeart } from './wish-heart.service';
import { WishLists } from './wish-lists.service';

/** Takes products off a wish list. It is made where a class has its fields. */
export class WishRemoval {
  private readonly productRest = inject(ProductRest);
  private readonly lists = inject(WishLists);
  private readonly hearts = inject(WishHeart);
  private readonly loading = inject(LoadingController);
  private readonly removing = new Mutation();

  /** For products that are safe elsewhere. `left` runs when the shop has taken them off, and so have the pages of the list. */
  remove(request: Observable<ApiResult>, ids: number[], dirId: number, left?: () => void): void {
    const done = () => {
      announce('Deleted');
      this.hearts.refreshHearts(ids);
      this.lists.changes$.next({ dirIds: [dirId], removedProductIds: ids });
      left?.();
    };
    const isOff = this.productRest
      .getWishLists(ids[0])
      .pipe(map(({ data }) => !data?.some(([list]) => list === dirId)));
    this.removing.run(request, {
      loading: this.loading,
      onSuccess: done,
      onUnknownOutcome: () => ifConfirmed(isOff, done),
    });
  }

  /** They are in the recycle bin before they leave their list. */
  moveToRecycleBin(request: Observable<ApiResult>, ids: number[], dirId: number, left?: () => void): void {
    const kept = this.productRest.addRecycleBinWish(ids, dirId);
    const moving = kept.pipe(switchMap((answer) => (wasNotRefused(answer) ? request : of(answer as ApiResult))));
    this.remove(moving, ids, dirId, left);
  }
}
