import { Component, EventEmitter, inject, Output } from '@angular/core';
import { AppSharedModule } from '../../../../shared/app-shared';
import { StarsComponent } from '../../../../shared/price/stars.component';
import { describeProduct, ProductFacts } from '../../../catalogue/shared/product-facts';
import { ProductPageState } from '../product-page-state';

@Component({
  selector: 'app-product-head',
  imports: [AppSharedModule, StarsComponent],
  template: `
    @let product = state.product;
    <h1>
      @if (mark) {
        <span [class]="'zv-mark ' + mark.look">{{ mark.text }}</span>
      }
      <span [innerHTML]="product.base.name | keepHtml"></span>
    </h1>
    <p>
      <span>({{ product.base.code }})</span>
      @if (stars) {
        <zv-stars [value]="stars" />
        @if (reviews) {
          <button type="button" class="zv-reach" (click)="toReview.emit()">
            {{ reviews }} {{ 'Reviews' | zvtranslate: reviews }}
          </button>
        }
      }
    </p>
  `,
  styles: `
    h1 {
      font: var(--zv-strong);
    }
    p {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 var(--zv-2);
      margin-top: 2px;
      font: var(--zv-small);
      color: var(--zv-ink-2);
    }
    p > :first-child {
      margin-right: auto;
    }
  `,
})
export class ProductHeadComponent {
  readonly state = inject(ProductPageState);
  /** Emits on a tap on the number of reviews. */
  @Output() readonly toReview = new EventEmitter<void>();

  /** Mark before the name, such as "Hot". */
  get mark(): ProductFacts['mark'] {
    // `display` tells whether the product can be sold
    return this.state.product.base.display ? describeProduct(this.state.product, 'list').mark : undefined;
  }

  /** Undefined if the rating is too low to be shown or the product is sold out. */
  get stars(): number | undefined {
    return this.state.product.base.display ? describeProduct(this.state.product, 'list').stars : undefined;
  }

  get reviews(): number | undefined {
    return this.state.detail?.product?.totalReview ?? this.state.product.totalReview;
  }
}
