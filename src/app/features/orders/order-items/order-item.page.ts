import { Component, inject } from '@angular/core';
import { ActivatedRoute, Routes } from '@angular/router';
import { OrderItemSnapshot } from '../../../core/records/order';
import { OrderRest } from '../../../core/rest/order-rest';
import { openPage } from '../../../core/util/open-page';
import { BasePage } from '../../../shared/base/base-page';
import { ZvCarouselComponent } from '../../../shared/carousel/carousel.component';
import { LazyImageDirective } from '../../../shared/directives/lazy-image.directive';
import { PAGE_IMPORTS } from '../../../shared/page-imports';
import { RecordLoader } from '../../../shared/record-loader';

/** Sent by the server if an item has no picture. */
const PLACEHOLDER = 'assets/zorva.svg';

/** Shows an item as it was when it was ordered. */
@Component({
  selector: 'app-order-item',
  imports: [...PAGE_IMPORTS, LazyImageDirective, ZvCarouselComponent],
  templateUrl: './order-item.page.html',
  styleUrl: './order-item.page.css',
})
export class OrderItemPage extends BasePage {
  private readonly query = inject(ActivatedRoute).snapshot.queryParams;
  readonly orderId: string = this.query['orderId'] ?? '';
  readonly itemDetail = new RecordLoader<OrderItemSnapshot>(() =>
    this.orderRest.getItemDetail(this.orderId, this.query['itemId']),
  );
  private readonly orderRest = inject(OrderRest);

  constructor() {
    super();
    this.onSessionChange(() => this.itemDetail.load('session-changed'));
  }

  /** Reloads the item, since its product may no longer be sold. */
  ionViewWillEnter(): void {
    this.itemDetail.load('refresh');
  }

  /** Opens the pictures of the item, starting with this one. Ignores the placeholder. */
  async showBigImage(image: string): Promise<void> {
    const images = this.itemDetail.value?.images ?? [];
    if (!image || image.includes(PLACEHOLDER)) return;
    const { openPictures } = await import('../../../shared/picture-slide/picture-slide.component');
    const pictures = { images, smallImages: images, useSmallImages: true, imgIndex: images.indexOf(image) };
    await openPictures(this.modalCtrl, pictures);
  }

  toProduct(productId: number): void {
    openPage(this.navCtrl, '/product/detail', { productId });
  }
}

/** Routes of the page. */
export const OrderItemPageModule: Routes = [{ path: '', component: OrderItemPage }];
