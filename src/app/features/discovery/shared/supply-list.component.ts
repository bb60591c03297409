import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { ProductCard } from '../../../core/records/product-card';
import { AppSharedModule } from '../../../shared/app-shared';
import { RowCheckboxComponent } from '../../../shared/ticks/row-checkbox.component';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { ProductRowComponent } from '../../catalogue/shared/product-row.component';
import { QuantityComponent } from '../../catalogue/shared/quantity.component';
import { AddToWishlistDirective } from '../../wish-lists/shared/add-to-wishlist.directive';
import { HeartComponent } from '../../wish-lists/shared/heart.component';
import { Supply, SupplyList } from './supply-list';

/** Products that a project or video uses, with checkboxes. */
@Component({
  selector: 'app-used-list',
  imports: [AppSharedModule, HeartComponent, ProductRowComponent, QuantityComponent, RowCheckboxComponent],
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
      @let canBuy = supplies.selection.isSelectable(product);
      <app-product-row
        kind="account"
        [product]="product"
        [hideFindSimilar]="!supplies.rules.hasFindSimilar"
        [ownRail]="!canBuy"
        (openTapped)="openTapped.emit($event)"
        (addTapped)="addToCart(product)"
      >
        <button
          lead
          zvRowCheckbox
          [selection]="supplies.selection"
          [row]="product"
          [name]="product.base.name | plainText"
          [style.visibility]="'visible'"
          [disabled]="!canBuy"
        ></button>
        @if (canBuy) {
          <zv-quantity [minOrder]="product.minOrder" [(qty)]="product.qty" />
        } @else {
          <em class="zv-mark">{{ 'Unavailable' | zvtranslate }}</em>
        }
        @if (!canBuy) {
          <button rail [zvHeart]="product"></button>
        }
      </app-product-row>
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
    [zvRowCheckbox]:disabled {
      color: var(--zv-ink-off);
    }
    /* the name ends with the colour and size, so don't shorten it */
    app-product-row {
      --name-lines: none;
    }
    /* above the link that covers the whole row */
    zv-quantity {
      position: relative;
    }
  `,
})
export class SupplyListComponent {
  @Input({ required: true }) supplies!: SupplyList;
  @Output() readonly openTapped = new EventEmitter<ProductCard>();

  private readonly actions = inject(ProductActions);

  /** Adds the product to the cart, and shows the result. If the stock is too small, only lowers the quantity to the stock. */
  addToCart(product: Supply): void {
    const { qty } = product;
    this.actions.addToCart(product, {
      qty,
      confirmByToast: true,
      callback: ({ stock }) => {
        // the list may have been reloaded, or the quantity changed meanwhile
        const row = this.supplies.rows.find(({ base }) => base.id === product.base.id);
        if (row?.qty === qty && stock) row.qty = Math.min(qty, stock);
      },
    });
  }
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
