import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { ProductCard } from '../../../core/records/product-card';
import { AppSharedModule } from '../../../shared/app-shared';
import { HeartComponent } from '../../wish-lists/shared/heart.component';
import { ProductActions } from './product-actions.service';

/** Buttons beside a product row. A product that is no longer sold can only be deleted. */
@Component({
  selector: 'app-item-rail',
  imports: [AppSharedModule, HeartComponent],
  template: `
    @if (product.base.display) {
      <button [zvHeart]="product"></button>
    }
    @if (canDelete) {
      <button type="button" class="zv-tap" [attr.aria-label]="'Delete' | zvtranslate" (click)="deleted.emit()">
        <zv-icon name="trash-outline" />
      </button>
    }
    @if (product.base.display) {
      <button
        type="button"
        class="zv-tap"
        [attr.aria-label]="'Add To Cart' | zvtranslate"
        (click)="actions.addToCart(product)"
      >
        <span class="zv-add"><zv-icon name="cart-add" /></span>
      </button>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ItemRailComponent {
  @Input({ required: true }) product!: ProductCard;
  @Input() canDelete = false;
  @Output() readonly deleted = new EventEmitter<void>();

  readonly actions = inject(ProductActions);
}
