import { ChangeDetectorRef, Directive, EventEmitter, inject, Input, OnDestroy, Output } from '@angular/core';
import { ProductCard } from '../../../core/records/product-card';
import type { AddWishlistPopResult } from './add-wishlist-pop.component';
import { WishHeart } from './wish-heart.service';

export interface WishChoice extends AddWishlistPopResult {
  productIds: number[];
}

/**
 * Makes a heart or button lead to the customer's wish lists. Its value is the product; a button for several products has
 * none and names their ids.
 */
@Directive({ selector: '[zvAddToWishlist]', host: { '(click)': 'tap($event)' } })
export class AddToWishlistDirective implements OnDestroy {
  @Input() zvAddToWishlist?: ProductCard | '';
  /** False leads to the lists that hold the product; unless told, its heart decides. */
  @Input() isAddWish?: boolean;
  @Input() productIds?: number[];
  @Output() readonly clickSuccess = new EventEmitter<WishChoice>();

  private readonly heart = inject(WishHeart);

  private readonly changes = inject(ChangeDetectorRef);

  private get product(): ProductCard | undefined {
    return this.zvAddToWishlist || undefined;
  }

  constructor() {
    this.heart.hearts.add(this);
  }

  ngOnDestroy(): void {
    this.heart.hearts.delete(this);
  }

  get kept(): number | undefined {
    return this.product?.hasWish ? this.product.base.id : undefined;
  }

  mark(productIds: number[], hasWish: boolean): void {
    if (!this.product || !productIds.includes(this.product.base.id)) return;
    this.product.hasWish = hasWish;
    // its card may only follow its inputs
    this.changes.markForCheck();
  }

  async tap(event: Event): Promise<void> {
    event.stopPropagation();
    const { product } = this;
    const productIds = this.productIds?.length ? this.productIds : product ? [product.base.id] : [];
    if (!productIds.length) return;
    const choice = await this.heart.openWishLists(productIds, this.isAddWish ?? !product?.hasWish);
    if (choice) this.clickSuccess.emit({ ...choice, productIds });
  }
}
