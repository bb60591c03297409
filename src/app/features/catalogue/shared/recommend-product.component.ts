import { booleanAttribute, Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { ProductCard } from '../../../core/records/product-card';
import { ClientInfo } from '../../../core/session/client-info';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { renderableProducts } from '../../../shared/product-cards';
import { ProductActions } from './product-actions.service';
import { ProductCardComponent } from './product-card.component';

/** Recommended products in two columns. The page loads them and adds the heading. */
@Component({
  selector: 'app-recommend-product',
  imports: [ProductCardComponent],
  template: `
    @for (product of productList; track product.base.id) {
      <app-product-card
        [product]="product"
        kind="like"
        (openTapped)="toDetail(product)"
        (addTapped)="addToCart(product)"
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
export class RecommendProductComponent {
  @Input({ transform: renderableProducts }) productList: ProductCard[] = [];
  /** Confirms adding to the cart with a toast. For pages without a cart icon. */
  @Input({ transform: booleanAttribute }) isCart = false;
  /** Emits when a product was added, if `isCart` is set. */
  @Output() readonly clickAddCart = new EventEmitter<void>();

  readonly actions = inject(ProductActions);

  addToCart(product: ProductCard): void {
    const onSuccess = () => this.isCart && this.clickAddCart.emit();
    this.actions.addToCart(product, { confirmByToast: this.isCart, onSuccess });
  }

  /** Opens the product page, and tracks the tap. */
  toDetail(product: ProductCard): void {
    const { customerId } = ClientInfo.instance;
    AppTracker.uploadTrackInfo({ customerId, position: TrackPosition.None, type: TrackType.Click });
    this.actions.open(product, TrackPosition.None);
  }
}
