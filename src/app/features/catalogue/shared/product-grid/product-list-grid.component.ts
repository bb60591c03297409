import { Component, inject, Input } from '@angular/core';
import { ProductCard } from '../../../../core/records/product-card';
import { renderableProducts } from '../../../../shared/product-cards';
import { ProductActions } from '../product-actions.service';
import { ProductCardComponent } from '../product-card.component';
import { ListKind } from '../product-facts';

/** A few product cards in two columns. For lists that load more while scrolling, use <app-products>. */
@Component({
  selector: 'app-product-list-grid',
  imports: [ProductCardComponent],
  template: `
    @for (product of products; track product.base.id) {
      <app-product-card
        [product]="product"
        [kind]="kind"
        (openTapped)="actions.open(product)"
        (addTapped)="actions.addToCart(product)"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: var(--zv-2);
      padding: 0 var(--zv-3);
    }
  `,
})
export class ProductListGridComponent {
  @Input({ required: true, transform: renderableProducts }) products: ProductCard[] = [];
  @Input({ required: true }) kind!: ListKind;

  readonly actions = inject(ProductActions);
}
