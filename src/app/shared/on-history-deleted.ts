import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import { restartPendingReads } from '../core/http/restartable';
import { ProductCard } from '../core/records/product-card';

const forgotten = new Subject<number[]>();

/** Called after products were deleted from the browsing history. */
export function notifyHistoryDeleted(productIds: number[]): void {
  forgotten.next(productIds);
  restartPendingReads();
}

/**
 * Keeps a list of recently viewed products up to date, also on a page below: calls `drop` with a function that returns a list
 * without the deleted products. Call it in a constructor.
 */
export function onHistoryDeleted(drop: (left: (viewed?: ProductCard[]) => ProductCard[]) => void): void {
  forgotten
    .pipe(takeUntilDestroyed())
    .subscribe((ids) => drop((viewed = []) => viewed.filter((product) => !ids.includes(product?.base?.id))));
}
