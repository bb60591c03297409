import { inject } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { map, Observable, of, switchMap } from 'rxjs';
import { announce } from '../../../core/announce';
import { ApiResult } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { ifServerConfirms, Mutation, wasNotRefused } from '../../../shared/mutation';
import { WishHeart } from './wish-heart.service';
import { WishLists } from './wish-lists.service';

/** Removes products from a wish list. Create it in a field initializer. */
export class WishRemoval {
  private readonly productRest = inject(ProductRest);
  private readonly lists = inject(WishLists);
  private readonly hearts = inject(WishHeart);
  private readonly loading = inject(LoadingController);
  private readonly removing = new Mutation();

  /**
   * Sends `removalRequest`, which removes the products from the list `dirId`. After a success, removes their rows. Use it
   * after a move to another list. To delete products, use `moveToRecycleBin()`.
   */
  remove(removalRequest: Observable<ApiResult>, productIds: number[], dirId: number, onRemoved?: () => void): void {
    const onSuccess = () => {
      announce('Removed');
      this.lists.changes$.next({ dirIds: [dirId], removedProductIds: productIds });
      onRemoved?.();
    };
    // one request removes all products, so it is enough to check the first
    const isRemoved = this.productRest
      .getWishLists(productIds[0])
      .pipe(map(({ data }) => !data?.some(([id]) => id === dirId)));
    this.removing.run(removalRequest, {
      loading: this.loading,
      onSuccess,
      onUnknownOutcome: () => ifServerConfirms(isRemoved, onSuccess),
    });
  }

  /**
   * Adds the products to the recycle bin, then removes them from the list `dirId` as `remove()` does, and empties their
   * hearts. If the first step fails, the products stay on the list.
   */
  moveToRecycleBin(
    removalRequest: Observable<ApiResult>,
    productIds: number[],
    dirId: number,
    onRemoved?: () => void,
  ): void {
    const addedToBin = this.productRest.addRecycleBinWish(productIds, dirId);
    const movingRequest = addedToBin.pipe(
      switchMap((response) => (wasNotRefused(response) ? removalRequest : of(response as ApiResult))),
    );
    this.remove(movingRequest, productIds, dirId, () => {
      this.hearts.markDeleted(productIds);
      onRemoved?.();
    });
  }
}
