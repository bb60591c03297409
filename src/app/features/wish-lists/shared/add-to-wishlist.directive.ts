import { ChangeDetectorRef, Directive, EventEmitter, inject, Input, OnDestroy, Output } from '@angular/core';
import { ProductCard } from '../../../core/records/product-card';
import type { AddWishlistPopResult } from './add-wishlist-pop.component';
import { WishHeart } from './wish-heart.service';

export interface WishChoice extends AddWishlistPopResult {
  productIds: number[];
}

/** Opens the customer's wish lists on a tap. The value is the product. For several products, set only `productIds`. */
@Directive({ selector: '[zvAddToWishlist]', host: { '(click)': 'onClick($event)' } })
export class AddToWishlistDirective implements OnDestroy {
  @Input() zvAddToWishlist?: ProductCard | '';
  /** True to add the products to lists, false to open a list that contains them. By default, the opposite of `hasWish`. */
  @Input() isAddWish?: boolean;
  @Input() productIds?: number[];
  /** Emits when the products were added or a list was chosen. */
  @Output() readonly clickSuccess = new EventEmitter<WishChoice>();

  private readonly wishHeart = inject(WishHeart);
  private readonly changeDetector = inject(ChangeDetectorRef);

  private get product(): ProductCard | undefined {
    return this.zvAddToWishlist || undefined;
  }

  constructor() {
    this.wishHeart.hearts.add(this);
  }

  ngOnDestroy(): void {
    this.wishHeart.hearts.delete(this);
  }

  /** Sets `hasWish` of the product, if `productIds` contains its id. */
  setHasWish(productIds: number[], hasWish: boolean): void {
    if (!this.product || !productIds.includes(this.product.base.id)) return;
    this.product.hasWish = hasWish;
    // the card of the product may use OnPush
    this.changeDetector.markForCheck();
  }

  /**
   * Lets the customer add the products to lists, or opens a list with them: see `isAddWish`. Visitors sign in first. Emits
   * the choice.
   */
  async onClick(event: Event): Promise<void> {
    event.stopPropagation();
    const { product } = this;
    const productIds = this.productIds?.length ? this.productIds : product ? [product.base.id] : [];
    if (!productIds.length) return;
    const choice = await this.wishHeart.openWishLists(productIds, this.isAddWish ?? !product?.hasWish);
    if (choice) this.clickSuccess.emit({ ...choice, productIds });
  }
}
