import { booleanAttribute, Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { ProductCard } from '../../../core/records/product-card';
import { ClientInfo } from '../../../core/session/client-info';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { renderableProducts } from '../../../shared/product-cards';
import { ProductActions } from './product-actions.service';
import { ProductCardComponent } from './product-card.component';

/** Recommended products as cards, two to a row. The page has chosen them and puts its own heading above. */
@Component({
  selector: 'app-recommend-product',
  imports: [ProductCardComponent],
  template: `
    @for (product of productList; track product.base.id) {
      <app-product-card
        [product]="product"
        kind="like"
        (opened)="toDetail(product)"
        (added)="add(product)"
        (sizesRequested)="actions.quickView(product, { byToast: isCart })"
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
  /** Confirms an add with a toast, where no cart icon is in sight. */
  @Input({ transform: booleanAttribute }) isCart = false;
  /** Something has come from here into the cart around it. The app's own cart hears of all that comes. */
  @Output() readonly clickAddCart = new EventEmitter<void>();

  readonly actions = inject(ProductActions);

  add(product: ProductCard): void {
    const done = () => this.isCart && this.clickAddCart.emit();
    this.actions.add(product, { byToast: this.isCart, done });
  }

  toDetail(product: ProductCard): void {
    const { customerId } = ClientInfo.instance;
    AppTracker.uploadTrackInfo({ customerId, position: TrackPosition.None, type: TrackType.Click });
    this.actions.open(product, TrackPosition.None);
  }
}
