import { Component, inject } from '@angular/core';
import { ProductDetailDataResult } from '../../../core/records/product-detail';
import { AppTracker } from '../../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../../core/tracking/codes';
import { openPage } from '../../../core/util/open-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { BasePage } from '../../../shared/base/base-page';
import { onViewedProductsDeleted } from '../../../shared/on-viewed-products-deleted';
import { RecommendProductComponent } from '../../catalogue/shared/recommend-product.component';
import { ProductPageState } from './product-page-state';

const SECTIONS: [title: string, list: keyof ProductDetailDataResult][] = [
  ['Similar Items', 'similarProducts'],
  ['Special Bargains For You', 'specialProducts'],
  ['Recently Viewed', 'recentlyVieweds'],
  ['Top Selling in this category', 'hotSellProducts'],
  ['Customers Who Bought This Item Also Bought', 'alsoBoughtProducts'],
  ['Big sale in this category', 'closeoutProducts'],
  ['New arrival in this category', 'categoryNewProducts'],
];

@Component({
  selector: 'app-recommendations',
  imports: [AppSharedModule, RecommendProductComponent],
  template: `
    @for (section of sections; track section[1]) {
      @let products = state.recommendations.value?.[section[1]];
      @if (products?.length) {
        <div class="zv-head">
          <h2>{{ section[0] | zvtranslate }}</h2>
          @if (section[1] === 'recentlyVieweds') {
            <button type="button" class="zv-more" (click)="toHistoryBrowsing()">
              {{ 'More' | zvtranslate }}&gt;&gt;
            </button>
          }
        </div>
        @defer (on viewport) {
          <app-recommend-product [productList]="products!" />
        } @placeholder {
          <div [style.--rows]="products!.length / 2"></div>
        }
      }
    }
  `,
  styles: `
    /* about the height of the cards that will replace it */
    div:not(.zv-head) {
      height: calc(var(--rows) * 302px);
    }
  `,
})
export class RecommendationsComponent extends BasePage {
  readonly state = inject(ProductPageState);
  readonly sections = SECTIONS;

  constructor() {
    super();
    onViewedProductsDeleted((filterOutDeleted) => {
      const { value } = this.state.recommendations;
      if (value) value.recentlyVieweds = filterOutDeleted(value.recentlyVieweds);
    });
  }

  /** Tracks the tap, and opens the recently viewed products after a sign-in if necessary. */
  toHistoryBrowsing(): void {
    const position = TrackPosition.RecentlyViewedDETAILMORE;
    AppTracker.uploadTrackInfo({ customerId: this.clientInfo.customerId, position, type: TrackType.Click });
    this.checkLogin(() => openPage(this.navCtrl, 'history-browsing', { position }));
  }
}
