import { Component, Input } from '@angular/core';
import { NewCartData } from '../../core/records/cart';
import { AppTracker } from '../../core/tracking/app-tracker';
import { TrackPosition, TrackType } from '../../core/tracking/codes';
import { openPage } from '../../core/util/open-page';
import { AppSharedModule } from '../../shared/app-shared';
import { BasePage } from '../../shared/base/base-page';
import { onViewedProductsDeleted } from '../../shared/on-viewed-products-deleted';
import { RecommendProductComponent } from '../catalogue/shared/recommend-product.component';

interface Block {
  title: string;
  list: keyof NewCartData;
  more?: () => void;
}

/** Recommended products below the lines of the cart. */
@Component({
  selector: 'app-cart-recommendations',
  imports: [AppSharedModule, RecommendProductComponent],
  template: `
    @for (block of blocks; track block.list) {
      @if (data[block.list]; as products) {
        @if (products.length) {
          <div class="zv-head">
            <h2>{{ block.title | zvtranslate }}</h2>
            @if (block.more; as more) {
              <button type="button" class="zv-more zv-reach" (click)="more()">
                {{ 'More' | zvtranslate }} &gt;&gt;
              </button>
            }
          </div>
          <app-recommend-product isCart [productList]="products" />
        }
      }
    }
  `,
})
export class CartRecommendationsComponent extends BasePage {
  @Input({ required: true }) data!: NewCartData;

  readonly blocks: Block[] = [
    { title: 'Recently Viewed', list: 'recentlyVieweds', more: () => this.toHistoryBrowsing() },
    { title: 'Customers Who Bought This Item Also Bought', list: 'alsoBoughtProducts' },
    { title: 'Recent Favorites', list: 'favoritesProducs', more: () => this.toRecentFavorites() },
    { title: 'You May Also Like', list: 'likeProducts', more: () => openPage(this.navCtrl, 'you-may-also-like') },
  ];

  constructor() {
    super();
    onViewedProductsDeleted((removeDeleted) => (this.data.recentlyVieweds = removeDeleted(this.data.recentlyVieweds)));
  }

  /** Tracks the tap, and opens the recently viewed products. Visitors must sign in first. */
  private toHistoryBrowsing(): void {
    const position = TrackPosition.RecentlyViewedCARTMORE;
    AppTracker.uploadTrackInfo({ customerId: this.clientInfo.customerId, position, type: TrackType.Click });
    this.checkLogin(() => openPage(this.navCtrl, 'history-browsing', { position }));
  }

  /** Opens the wish lists. Visitors must sign in first. */
  private toRecentFavorites(): void {
    this.checkLogin(() => openPage(this.navCtrl, 'wish-list'));
  }
}
