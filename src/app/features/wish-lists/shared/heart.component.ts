import { Component, inject } from '@angular/core';
import { translate } from '../../../core/i18n/translate';
import { ProductCard } from '../../../core/records/product-card';
import { IconComponent } from '../../../shared/icon/icon.component';
import { AddToWishlistDirective } from './add-to-wishlist.directive';

/** The heart of a product: empty it offers the customer's wish lists, full it leads to those that hold the product. */
@Component({
  selector: 'button[zvHeart]',
  imports: [IconComponent],
  hostDirectives: [{ directive: AddToWishlistDirective, inputs: ['zvAddToWishlist: zvHeart'] }],
  template: `<zv-icon [name]="isFull ? 'heart' : 'heart-outline'" />`,
  styles: `
    /* with a white edge, so that it shows on red goods, too */
    :host(.on) {
      color: var(--zv-danger);
      stroke: var(--zv-card);
      stroke-width: 72px;
      paint-order: stroke;
    }
  `,
  host: { type: 'button', class: 'zv-tap', '[class.on]': 'isFull', '[attr.aria-label]': 'label' },
})
export class HeartComponent {
  private readonly wish = inject(AddToWishlistDirective);

  get isFull(): boolean {
    return !!(this.wish.zvAddToWishlist as ProductCard).hasWish;
  }

  get label(): string {
    return translate(this.isFull ? 'Wish List' : 'Add To Wish List');
  }
}
