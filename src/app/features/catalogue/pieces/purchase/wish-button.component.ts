import { Component, Input } from '@angular/core';
import { ProductCard } from '../../../../core/records/product-card';
import { AppSharedModule } from '../../../../shared/app-shared';
import { AddToWishlistDirective } from '../add-to-wishlist.directive';

/** The heart in the foot of a product. */
@Component({
  selector: 'app-wish-button',
  imports: [AddToWishlistDirective, AppSharedModule],
  template: `
    <button
      type="button"
      class="zv-tap"
      [class.on]="product.hasWish"
      [zvAddToWishlist]="product"
      [isAddWish]="!product.hasWish"
      [attr.aria-label]="(product.hasWish ? 'Wish List' : 'Add To Wish List') | zvtranslate"
    >
      <zv-icon [name]="product.hasWish ? 'heart' : 'heart-outline'" />
    </button>
  `,
  styles: `
    button {
      color: var(--zv-ink-2);
    }
    .on {
      color: var(--zv-danger);
    }
  `,
})
export class WishButtonComponent {
  @Input({ required: true }) product!: ProductCard;
}
