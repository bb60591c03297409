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

/** Values of `videoLocation` that place the video in the gallery. */
const GALLERY_VIDEO_LOCATIONS = [1, 3];

@Component({
  selector: 'app-gallery',
  imports: [AppSharedModule, LazyImageDirective, VideoComponent, ZvCarouselComponent],
  templateUrl: './gallery.component.html',
  styleUrl: './gallery.component.css',
})
export class GalleryComponent {
  readonly state = inject(ProductPageState);
  /** URL of the video that plays in front of the pictures. */
  playingUrl?: string;

  private readonly modalCtrl = inject(ModalController);
  private readonly similar = inject(SimilarSearch);
  private readonly pointTasks = inject(PointTasks);

  @ViewChild(ZvCarouselComponent) private readonly carousel?: ZvCarouselComponent<string>;

  get badge(): string | undefined {
    const { discount } = this.state.price;
    return discount ? discountText(discount) : undefined;
  }

  /** Of a free product, only a single package is free. */
  get isGift(): boolean {
    return !!this.state.product.isFreeProduct && this.state.qty === 1;
  }

  get hasVideo(): boolean {
    const { videoUrl, videoLocation = 0 } = this.state.detail ?? {};
    return !!videoUrl && GALLERY_VIDEO_LOCATIONS.includes(videoLocation);
  }

  showBigImage(index: number): void {
    void openPictureViewer(this.modalCtrl, this.state.offer!, index);
  }

  /** Opens the share sheet. If sharing earns points, a toast shows them. */
  share(): void {
    const title = plainText(this.state.product.base.name);
    void this.pointTasks.shareAndReport({
      title,
      text: title,
      url: this.state.detail!.url,
      dialogTitle: 'Share Product',
    });
  }

  /** Searches for products that look like the current picture. Also sets the tracking code for a later "Add To Cart". */
  toSimilarItems(): void {
    this.state.position = TrackPosition.SimilarItemsdetailMORE;
    this.similar.searchByPicture(this.state.offer!.originalImges[this.carousel?.index ?? 0]);
  }
}
