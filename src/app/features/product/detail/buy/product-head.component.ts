import { Component, EventEmitter, inject, Output } from '@angular/core';
import { AppSharedModule } from '../../../../shared/app-shared';
import { StarsComponent } from '../../../../shared/price/stars.component';
import { describeProduct, ProductFacts } from '../../../catalogue/shared/product-facts';
import { ProductPageState } from '../product-page-state';

/** What the product is called, and how customers rate it. */
@Component({
  selector: 'app-product-head',
  imports: [AppSharedModule, StarsComponent],
  template: `
    @let product = visit.product;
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
  readonly visit = inject(ProductPageState);
  @Output() readonly toReview = new EventEmitter<void>();

  get mark(): ProductFacts['mark'] {
    return this.visit.product.base.display ? describeProduct(this.visit.product, 'list').mark : undefined;
  }

  /** Only a good rating is worth a word. */
  get stars(): number | undefined {
    return this.visit.product.base.display ? describeProduct(this.visit.product, 'list').stars : undefined;
  }

  get reviews(): number | undefined {
    return this.visit.detail?.product?.totalReview ?? this.visit.product.totalReview;
  }
}
