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

/** A longer list would be too much for a small phone. */
const MAX_ITEMS = 500;

/**
 * Recommended products that load while the customer scrolls. Place it in the scrolled content of a page, below a heading.
 * It doesn't reload when `categoryId` changes: create a new component for each category.
 */
@Component({
  selector: 'app-like-product-list',
  imports: [ProductsComponent],
  template: `
    <app-products
      isGrid
      [pager]="pager"
      [kind]="isLike ? 'like' : 'likeFull'"
      [confirmByToast]="showPop"
      (openTapped)="openProduct($event)"
      (addTapped)="addToCart($event)"
    />
  `,
  styles: `
    /* the heading above already has a margin */
    app-products {
      margin-top: calc(-1 * var(--zv-2));
    }
  `,
})
export class LikeProductListComponent {
  /** Id of the recommendation category, 0 for all. */
  @Input() categoryId = 0;
  /** Shows short cards, without stock warnings and sizes. */
  @Input({ transform: booleanAttribute }) isLike = false;
  /** Confirms adding to the cart with a toast. For pages without a cart icon. */
  @Input({ transform: booleanAttribute }) showPop = false;
  /** Whether the list is part of a cart page. */
  @Input({ transform: booleanAttribute }) isCart = false;
  /** Emits when a product was added, if `isCart` and `showPop` are set. Unused: the cart has `AddToCartService.added$`. */
  @Output() readonly clickAddCart = new EventEmitter<void>();

  readonly pager = new ProductPager((page) =>
    this.productRest.alsolike(page, this.categoryId).pipe(
      map(readPage.fromPageData),
      map(({ rows, isLast }) => ({ rows, isLast: isLast || page * rows.length >= MAX_ITEMS })),
    ),
  );

  readonly actions = inject(ProductActions);
  private readonly productRest = inject(ProductRest);

  addToCart(product: ProductCard): void {
    const onSuccess = () => this.isCart && this.showPop && this.clickAddCart.emit();
    this.actions.addToCart(product, { confirmByToast: this.showPop, onSuccess });
  }

  /** Opens the product page, and tracks the tap. */
  openProduct(product: ProductCard): void {
    const { customerId } = ClientInfo.instance;
    // in spite of its name, not only for the home tab
    const position = TrackPosition.youmayalsolikeHOME;
    AppTracker.uploadTrackInfo({ customerId, position, type: TrackType.Click });
    this.actions.open(product, TrackPosition.None);
  }
}
