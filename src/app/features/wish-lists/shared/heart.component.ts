import { Component, inject } from '@angular/core';
import { translate } from '../../../core/i18n/translate';
import { ProductCard } from '../../../core/records/product-card';
import { IconComponent } from '../../../shared/icon/icon.component';
import { AddToWishlistDirective } from './add-to-wishlist.directive';

@Component({
  selector: 'button[zvHeart]',
  imports: [IconComponent],
  hostDirectives: [{ directive: AddToWishlistDirective, inputs: ['zvAddToWishlist: zvHeart'] }],
  template: `<zv-icon [name]="isFull ? 'heart' : 'heart-outline'" />`,
  styles: `
    /* the white outline sets the heart off from red products */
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
  private readonly addToWishlist = inject(AddToWishlistDirective);

  get isFull(): boolean {
    return !!(this.addToWishlist.zvAddToWishlist as ProductCard).hasWish;
  }

  get label(): string {
    return translate(this.isFull ? 'Wish List' : 'Add To Wish List');
  }
}
