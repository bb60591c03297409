import { Component, EventEmitter, Input, Output } from '@angular/core';
import { ProductCard } from '../../../core/records/product-card';
import { AppSharedModule } from '../../../shared/app-shared';
import { AddToWishlistDirective } from '../../wish-lists/shared/add-to-wishlist.directive';
import { UsedProductComponent } from './used-product.component';
import { UsedProducts } from './used-products';

/** List of the products that a project or a video uses, with a checkbox to select all. */
@Component({
  selector: 'app-used-list',
  imports: [AppSharedModule, UsedProductComponent],
  template: `
    <button
      type="button"
      class="zv-go"
      role="checkbox"
      [attr.aria-checked]="goods.selection.isAllSelected"
      (click)="goods.selection.toggleAll()"
    >
      <zv-icon [name]="goods.selection.isAllSelected ? 'checkmark-circle' : 'ellipse-outline'" />
      <span>{{ 'Select All' | zvtranslate }}</span>
    </button>
    @for (product of goods.rows; track product.base.id) {
      <app-used-product [goods]="goods" [product]="product" (opened)="opened.emit($event)" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .zv-go {
      padding-left: var(--zv-3);
      box-shadow: inset 0 -1px var(--zv-line);
    }
    .zv-go[aria-checked='true'] zv-icon {
      color: var(--zv-green);
    }
  `,
})
export class UsedListComponent {
  @Input({ required: true }) goods!: UsedProducts;
  @Output() readonly opened = new EventEmitter<ProductCard>();
}

/** Foot of a page with an `app-used-list`: buttons that put the selected products on a wish list or into the cart. */
@Component({
  selector: 'app-used-foot',
  imports: [AppSharedModule, AddToWishlistDirective],
  template: `
    <button type="button" class="zv-btn" zvAddToWishlist [isAddWish]="true" [productIds]="ids" [disabled]="!ids.length">
      <span class="zv-wrap">{{ 'Add To Wish List' | zvtranslate }}</span>
    </button>
    <button type="button" class="zv-btn main" (click)="goods.addToCart()">
      <span class="zv-wrap">{{ 'Add To Cart' | zvtranslate }}</span>
    </button>
  `,
  styles: `
    .zv-btn {
      flex: 1 1 0;
      min-width: 0;
      padding: var(--zv-1) var(--zv-2);
    }
  `,
  host: { class: 'zv-foot', role: 'toolbar' },
})
export class UsedFootComponent {
  @Input({ required: true }) goods!: UsedProducts;

  get ids(): number[] {
    return this.goods.selection.selectedRows.map(({ base }) => base.id);
  }
}
