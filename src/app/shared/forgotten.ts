import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import { outdateAnswers } from '../core/http/afresh';
import { ProductCard } from '../core/records/product-card';

const forgotten = new Subject<number[]>();

/** The customer has deleted these from what she has looked at. */
export function forget(productIds: number[]): void {
  forgotten.next(productIds);
  outdateAnswers();
}

/** Takes them from a strip of what was looked at, also on a page below. `drop` gets what is left of a list. For constructors. */
export function followForgotten(drop: (left: (viewed?: ProductCard[]) => ProductCard[]) => void): void {
  forgotten
    .pipe(takeUntilDestroyed())
    .subscribe((ids) => drop((viewed = []) => viewed.filter((product) => !ids.includes(product?.base?.id))));
}
