import { Component, inject, Input } from '@angular/core';
import { ClientInfo } from '../../../core/session/client-info';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { PriceComponent } from '../../../shared/price/price.component';
import { StarsComponent } from '../../../shared/price/stars.component';
import { FindSimilarComponent } from '../../catalogue/shared/find-similar.component';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { ListKind } from '../../catalogue/shared/product-facts';
import { ProductView } from '../../catalogue/shared/product-view';
import { QuantityComponent } from '../../catalogue/shared/quantity.component';
import { HeartComponent } from '../../wish-lists/shared/heart.component';
import { Supply, SupplyList } from './supply-list';

@Component({
  selector: 'app-used-product',
  imports: [
    AppSharedModule,
    FindSimilarComponent,
    HeartComponent,
    LazyImageDirective,
    PriceComponent,
    QuantityComponent,
    StarsComponent,
  ],
  templateUrl: './supply.component.html',
  styleUrl: '../../catalogue/shared/line-view.css',
  host: { '[class.gone]': '!canBuy' },
})
export class SupplyComponent extends ProductView<Supply> {
  @Input({ required: true }) supplies!: SupplyList;
  override kind: ListKind = 'account';

  readonly info = ClientInfo.instance;
  protected override readonly isRow = true;
  private readonly actions = inject(ProductActions);

  get canBuy(): boolean {
    return this.supplies.selection.isSelectable(this.product);
  }

  get isSelected(): boolean {
    return this.supplies.selection.isSelected(this.product);
  }

  /** Adds the product to the cart, and shows the result. If the stock is too small, only lowers the quantity to the stock. */
  addToCart(): void {
    const { product } = this;
    const { qty } = product;
    this.actions.addToCart(product, {
      qty,
      confirmByToast: true,
      callback: ({ stock }) => {
        // the list may have been reloaded, or the quantity changed meanwhile
        const row = this.supplies.rows.find(({ base }) => base.id === product.base.id);
        if (row?.qty === qty && stock) row.qty = stock;
      },
    });
  }
}
