import { booleanAttribute, Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { map } from 'rxjs';
import { ProductCard } from '../../../core/records/product-card';
import { ProductRest } from '../../../core/rest/product-rest';
import { ClientInfo } from '../../../core/session/client-info';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { readPage } from '../../../shared/list-pager';
import { ProductActions } from './product-actions.service';
import { ProductPager } from './products/product-pager';
import { ProductsComponent } from './products/products.component';

/** More than anybody looks through, and few enough for a small phone. */
const MAX_ITEMS = 500;

/**
 * What this customer may also like, page by page without end. It stands in the scrolled content of a page, under the
 * page's own heading, and begins when it is made: for another category make a new one.
 */
@Component({
  selector: 'app-like-product-list',
  imports: [ProductsComponent],
  template: `
    <app-products
      isGrid
      [pager]="pager"
      [kind]="isLike ? 'like' : 'likeFull'"
      [byToast]="showPop"
      (opened)="open($event)"
      (added)="add($event)"
    />
  `,
  styles: `
    /* the heading above has its own distance */
    app-products {
      margin-top: calc(-1 * var(--zv-2));
    }
  `,
})
export class LikeProductListComponent {
  /** Products of one recommendation category; 0 stands for all. */
  @Input() categoryId = 0;
  /** Short cards, without stock warnings and sizes. */
  @Input({ transform: booleanAttribute }) isLike = false;
  /** Confirms an add with a toast, where no cart icon is in sight. */
  @Input({ transform: booleanAttribute }) showPop = false;
  /** Stands in the cart. */
  @Input({ transform: booleanAttribute }) isCart = false;
  /** Something has come from here into the cart around it. The app's own cart hears of all that comes. */
  @Output() readonly clickAddCart = new EventEmitter<void>();

  readonly pager = new ProductPager((page) =>
    this.productRest.alsolike(page, this.categoryId).pipe(
      map(readPage.fromPageData),
      map(({ rows, isLast }) => ({ rows, isLast: isLast || page * rows.length >= MAX_ITEMS })),
    ),
  );

  readonly actions = inject(ProductActions);
  private readonly productRest = inject(ProductRest);

  add(product: ProductCard): void {
    const done = () => this.isCart && this.showPop && this.clickAddCart.emit();
    this.actions.add(product, { byToast: this.showPop, done });
  }

  open(product: ProductCard): void {
    const { customerId } = ClientInfo.instance;
    const position = TrackPosition.youmayalsolikeHOME;
    AppTracker.uploadTrackInfo({ customerId, position, type: TrackType.Click });
    this.actions.open(product, TrackPosition.None);
  }
}
