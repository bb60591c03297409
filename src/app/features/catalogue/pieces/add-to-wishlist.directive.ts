import { Directive, Input } from '@angular/core';
import { ProductCard } from '../../../core/records/product-card';

@Directive({ selector: '[zvAddToWishlist]' })
export class AddToWishlistDirective {
  @Input() zvAddToWishlist?: ProductCard;
  @Input() isAddWish = true;
}
