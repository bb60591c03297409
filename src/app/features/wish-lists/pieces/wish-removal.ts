import { inject } from '@angular/core';
import { map, Observable } from 'rxjs';
import { ApiResult } from '../../../core/response-state';
import { ProductRest } from '../../../core/rest/product-rest';
import { Change, wasNotRefused, whenDone } from '../../../shared/change';

/** Takes products off a wish list. It is made where a class has its fields. */
export class WishRemoval {
  private readonly productRest = inject(ProductRest);
  private readonly removing = new Change();
  private readonly binning = new Change();

  /** `left` runs when the shop has taken them off, and gets what it said of them. */
  run(request: Observable<ApiResult>, ids: number[], dirId: number, left: (answered?: unknown) => void): void {
    const isOff = this.productRest
      .getWishLists(ids[0])
      .pipe(map(({ data }) => !data?.some(([list]) => list === dirId)));
    this.removing.run(request, {
      done: ({ data }) => left(data),
      unclear: () => whenDone(isOff, left),
    });
  }

  /** Keeps them in the recycle bin. Only then the customer may be led there. */
  toBin(ids: unknown, dirId: number, kept: () => void): void {
    this.binning.run(this.productRest.addRecycleBinWish(ids, dirId), {
      isDone: wasNotRefused,
      done: kept,
      unclear: () => undefined,
    });
  }
}
