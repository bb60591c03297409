import { Component, EventEmitter, Input, Output } from '@angular/core';
import { ProductCard } from '../../../core/records/product-card';
import { AppSharedModule } from '../../../shared/app-shared';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { PriceComponent } from '../../../shared/price/price.component';
import { FindSimilarComponent } from '../../catalogue/shared/find-similar.component';
import { discountText } from '../../catalogue/shared/product-facts';

/** A search tip: a product that the customer has bought before, with its prices by quantity. */
@Component({
  selector: 'app-bought-product',
  imports: [AppSharedModule, FindSimilarComponent, LazyImageDirective, PriceComponent],
  template: `
    <div class="zv-pic">
      <img [data-original]="product.base.image" alt="" />
    </div>
    <div class="about">
      <button
        type="button"
        class="name"
        [innerHTML]="product.base.name | keepHtml"
        (click)="openTapped.emit()"
      ></button>
      @for (tier of product.price.step; track tier.num) {
        <span class="tier">
          <span>{{ tier.step }}</span>
          <zv-price [amount]="tier.now" />
        </span>
      } @empty {
        <zv-price [amount]="product.price.now" [unit]="product.base" />
        @if (product.price.discount) {
          <span class="zv-note">
            <s>{{ product.price.old | money: true }}</s>
            @if (product.price.promotion) {
              <span class="zv-off">{{ discountText(product.price.discount) }}</span>
            }
          </span>
        }
      }
    </div>
    <app-find-similar [p]="product" />
  `,
  styleUrls: ['../../catalogue/shared/product-view.css', './bought-product.component.css'],
})
export class BoughtProductComponent {
  @Input({ required: true }) product!: ProductCard;
  @Output() readonly openTapped = new EventEmitter<void>();

  readonly discountText = discountText;
}
