/*
 * Offers the template the gifts and the free sample from `info`, the record that the parent passes
 * in. The getters read it on each access, so they follow when the parent replaces it, and until it
 * arrives there are no gifts and no sample. The component loads nothing itself: it hands the
 * sample to the cart service, and leaves help pages to the parent through `helpTapped`.
 */
import { Component, EventEmitter, inject, Input, Output } from '@angular/core';
import { NewUserInfo } from '../../../core/records/new-user';
import { ProductCard } from '../../../core/records/product-card';
import { ClientInfo } from '../../../core/session/client-info';
import type { HelpPage } from '../../../core/util/help-page';
import { AppSharedModule } from '../../../shared/app-shared';
import { AddToCartService } from '../../../shared/cart/add-to-cart.service';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { PairCarouselComponent } from '../../../shared/pair-carousel/pair-carousel.component';
import { PriceComponent } from '../../../shared/price/price.component';
import { ProductActions } from '../../catalogue/shared/product-actions.service';
import { discountText } from '../../catalogue/shared/product-facts';
import { ProductRowComponent } from '../../catalogue/shared/product-row.component';
import { PictureCaptionComponent } from '../picture-caption/picture-caption.component';

@Component({
  selector: 'app-benefits',
  imports: [
    AppSharedModule,
    LazyImageDirective,
    PairCarouselComponent,
    PictureCaptionComponent,
    PriceComponent,
    ProductRowComponent,
  ],
  templateUrl: './benefits.component.html',
  styleUrls: ['./tile.css', './benefits.component.css'],
})
export class BenefitsComponent {
  @Input() info?: NewUserInfo;

  @Output() readonly helpTapped = new EventEmitter<HelpPage>();

  readonly freeText = discountText(100);
  readonly clientInfo = ClientInfo.instance;
  readonly actions = inject(ProductActions);
  private readonly cart = inject(AddToCartService);

  /** The customer chooses one of these gifts on the cart page. They can't be added here. */
  get gifts(): ProductCard[] {
    return this.info?.underOne ?? [];
  }

  /** Free sample, which can be added to the cart here. */
  get freeProduct(): ProductCard | undefined {
    // Only the first entry counts. An empty list gives undefined, like a missing one.
    return this.info?.freeGift?.[0];
  }

  /**
   * False as long as either is missing, and so also before `info` has arrived.
   */
  get hasGiftsAndSample(): boolean {
    return !!this.gifts.length && !!this.freeProduct;
  }

  /** Adds the smallest quantity that the offer allows. */
  clickAddToCart(product: ProductCard): void {
    // With a minimum of 3, one tap adds 3 pieces. If the record doesn't define a minimum, it adds
    // 1.
    const { id, onlyForYouMinBatchQty = 1 } = product.base;
    this.cart.addWithToast({ productId: id, product, qty: onlyForYouMinBatchQty });
  }
}
