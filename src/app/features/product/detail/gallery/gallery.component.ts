import { Component, inject, ViewChild } from '@angular/core';
import { plainText } from '../../../../core/html';
import { ModalController } from '../../../../core/overlay-controllers';
import { TrackPosition } from '../../../../core/tracking/codes';
import { AppSharedModule } from '../../../../shared/app-shared';
import { ZvCarouselComponent } from '../../../../shared/carousel/carousel.component';
import { LazyImageDirective } from '../../../../shared/directives/lazy-image.directive';
import { PointTasks } from '../../../../shared/point-tasks.service';
import { discountText } from '../../../catalogue/shared/product-facts';
import { openPictureViewer } from '../../../catalogue/shared/purchase/open-picture-viewer';
import { SimilarSearch } from '../../../catalogue/shared/similar/similar-search.service';
import { ProductPageState } from '../product-page-state';
import { VideoComponent } from './video.component';

const IN_GALLERY = [1, 3];

/** The product's pictures, and what can be done with them. */
@Component({
  selector: 'app-gallery',
  imports: [AppSharedModule, LazyImageDirective, VideoComponent, ZvCarouselComponent],
  templateUrl: './gallery.component.html',
  styleUrl: './gallery.component.css',
})
export class GalleryComponent {
  readonly visit = inject(ProductPageState);
  /** Address of the video that plays over the pictures. */
  playing?: string;

  private readonly modalCtrl = inject(ModalController);
  private readonly similar = inject(SimilarSearch);
  private readonly pointTasks = inject(PointTasks);

  @ViewChild(ZvCarouselComponent) private readonly carousel?: ZvCarouselComponent<string>;

  get badge(): string | undefined {
    const { discount } = this.visit.price;
    return discount ? discountText(discount) : undefined;
  }

  get isGift(): boolean {
    return !!this.visit.product.isFreeProduct && this.visit.qty === 1;
  }

  get hasVideo(): boolean {
    const { videoUrl, videoLocation = 0 } = this.visit.detail ?? {};
    return !!videoUrl && IN_GALLERY.includes(videoLocation);
  }

  showBigImage(index: number): void {
    void openPictureViewer(this.modalCtrl, this.visit.offer!, index);
  }

  share(): void {
    const title = plainText(this.visit.product.base.name);
    void this.pointTasks.shareAndReport({
      title,
      text: title,
      url: this.visit.detail!.url,
      dialogTitle: 'Share Product',
    });
  }

  /** Things that look like the picture in sight. */
  toSimilarItems(): void {
    this.visit.position = TrackPosition.SimilarItemsdetailMORE;
    this.similar.searchByPicture(this.visit.offer!.originalImges[this.carousel?.index ?? 0]);
  }
}
