import { Component, EventEmitter, inject, Input, OnChanges, Output, SimpleChanges } from '@angular/core';
import { ProductCard } from '../../../../core/records/product-card';
import { ProductActions } from '../product-actions.service';
import { ProductCardComponent } from '../product-card.component';
import { ListKind } from '../product-facts';

/**
 * Product cards in two columns. Every other one goes left, so a list that grows by a page keeps its cards where they are:
 * give it a new array with the old products in front.
 */
@Component({
  selector: 'app-product-list-grid',
  imports: [ProductCardComponent],
  template: `
    @for (column of columns; track $index) {
      <div>
        @for (product of column; track product.base.id) {
          <app-product-card
            [product]="product"
            [kind]="kind"
            [noSimilar]="isSimiler"
            [usePriceNow]="isReplace"
            (opened)="open($event)"
            (added)="add($event)"
            (sizes)="showSizes($event)"
          />
        }
      </div>
    }
  `,
  styleUrl: './product-list-grid.component.css',
})
export class ProductListGridComponent implements OnChanges {
  @Input({ required: true }) products: ProductCard[] = [];
  @Input() kind: ListKind = 'grid';
  /** Confirms an add with a toast instead of the bubble under the cart icon. */
  @Input() showPop = false;
  /** The list shows similar things already: its cards don't offer to find some. */
  @Input() isSimiler = false;
  /** Substitutes for an order: the page decides what a tap does. */
  @Input() isReplace = false;

  @Output() readonly replaceDetail = new EventEmitter<ProductCard>();
  @Output() readonly replaceCart = new EventEmitter<ProductCard>();
  @Output() readonly showProductModal = new EventEmitter<ProductCard>();

  columns: ProductCard[][] = [];

  private readonly actions = inject(ProductActions);

  ngOnChanges({ products }: SimpleChanges): void {
    if (products) this.columns = [0, 1].map((side) => this.products.filter((_, i) => i % 2 === side));
  }

  open(product: ProductCard): void {
    if (this.isReplace) this.replaceDetail.emit(product);
    else this.actions.open(product);
  }

  add(product: ProductCard): void {
    if (this.isReplace) this.replaceCart.emit(product);
    else this.actions.add(product, { byToast: this.showPop });
  }

  showSizes(product: ProductCard): void {
    if (this.isReplace) this.showProductModal.emit(product);
    else void this.actions.quickView(product, { byToast: this.showPop });
  }
}
