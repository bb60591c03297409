import { Component, EventEmitter, Input, Output } from '@angular/core';
import { ProductCard } from '../../../core/records/product-card';
import { AppSharedModule } from '../../../shared/app-shared';
import { AddToWishlistDirective } from '../../wish-lists/shared/add-to-wishlist.directive';
import { SupplyComponent } from './supply.component';
import { SupplyList } from './supply-list';

/** Products that a project or video uses, with checkboxes. */
@Component({
  selector: 'app-used-list',
  imports: [AppSharedModule, SupplyComponent],
  template: `
    <button
      type="button"
      class="zv-go"
      role="checkbox"
      [attr.aria-checked]="supplies.selection.isAllSelected"
      (click)="supplies.selection.toggleAll()"
    >
      <zv-icon [name]="supplies.selection.isAllSelected ? 'checkmark-circle' : 'ellipse-outline'" />
      <span>{{ 'Select All' | zvtranslate }}</span>
    </button>
    @for (product of supplies.rows; track product.base.id) {
      <app-used-product [supplies]="supplies" [product]="product" (openTapped)="openTapped.emit($event)" />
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
export class SupplyListComponent {
  @Input({ required: true }) supplies!: SupplyList;
  @Output() readonly openTapped = new EventEmitter<ProductCard>();
}

@Component({
  selector: 'app-used-foot',
  imports: [AppSharedModule, AddToWishlistDirective],
  template: `
    <button
      type="button"
      class="zv-btn"
      zvAddToWishlist
      [isAddWish]="true"
      [productIds]="selectedIds"
      [disabled]="!selectedIds.length"
    >
      <span class="zv-wrap">{{ 'Add To Wish List' | zvtranslate }}</span>
    </button>
    <button type="button" class="zv-btn main" (click)="supplies.addToCart()">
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
export class SupplyFootComponent {
  @Input({ required: true }) supplies!: SupplyList;

  get selectedIds(): number[] {
    return this.supplies.selection.selectedRows.map(({ base }) => base.id);
  }
}
