import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import { restartPendingReads } from '../core/http/restartable';
import { ProductCard } from '../core/records/product-card';

const deletedIds$ = new Subject<number[]>();

/**
 * Call it after products were deleted from the browsing history. Removes them from the lists that use
 * `onViewedProductsDeleted()`, and restarts pending reads, which may still contain them.
 */
export function notifyViewedProductsDeleted(productIds: number[]): void {
  deletedIds$.next(productIds);
  restartPendingReads();
}

/**
 * Calls `removeDeleted` after products were deleted from the browsing history. Call it in a constructor:
 *
 *     onViewedProductsDeleted((withoutDeleted) => (this.viewed = withoutDeleted(this.viewed)));
 */
export function onViewedProductsDeleted(
  removeDeleted: (withoutDeleted: (viewed?: ProductCard[]) => ProductCard[]) => void,
): void {
  deletedIds$
    .pipe(takeUntilDestroyed())
    .subscribe((ids) => removeDeleted((viewed = []) => viewed.filter((product) => !ids.includes(product?.base?.id))));
}
