import { Component, inject } from '@angular/core';
import { ModalController } from '../../../../core/overlay-controllers';
import { CustomerImage } from '../../../../core/records/product-detail';
import { TrackPosition } from '../../../../core/tracking/codes';
import { AppSharedModule } from '../../../../shared/app-shared';
import { PhotoComponent } from '../../feedback/photo.component';
import { openUploadImgs } from '../../shared/upload-imgs.component';
import { ProductPageState } from '../product-page-state';
import { FeedbackPages } from './feedback-pages.service';

const PREVIEW_PHOTO_COUNT = 4;

/** Photos of what customers have made with the product. */
@Component({
  selector: 'app-photos',
  imports: [AppSharedModule, PhotoComponent],
  template: `
    <div class="zv-top">
      <h2>{{ 'Customer Images' | zvtranslate }}</h2>
      @if (photos.length > previewPhotos.length) {
        <button type="button" class="zv-link" (click)="toCustomerImgs()">{{ 'More' | zvtranslate }} &gt;&gt;</button>
      }
    </div>
    @if (photos.length) {
      <div class="photos">
        @for (photo of previewPhotos; track photo.id) {
          <app-photo [photo]="photo" [productId]="state.product.base.id" />
        }
      </div>
      <button type="button" class="zv-btn" (click)="openUpload()">{{ 'Upload Your Images' | zvtranslate }}</button>
    } @else if (state.extras.value) {
      <div class="none">
        <zv-icon name="images-outline" />
        <button type="button" [innerHTML]="'NoPictureDisplayTips1' | zvhtml" (click)="openUpload()"></button>
        <p [innerHTML]="'NoPictureDisplayTips2' | zvhtml"></p>
      </div>
    }
  `,
  styles: `
    .photos {
      display: grid;
      grid-template-columns: repeat(4, minmax(0, 1fr));
      gap: var(--zv-2);
    }
    .zv-btn {
      width: 100%;
      min-height: var(--zv-touch);
      margin-top: var(--zv-3);
    }
    .none {
      display: grid;
      justify-items: center;
      font: var(--zv-small);
      text-align: center;
      color: var(--zv-ink-2);
    }
    .none zv-icon {
      width: 40px;
      height: 40px;
      color: var(--zv-ink-3);
    }
    .none button {
      min-height: var(--zv-touch);
      font: var(--zv-text);
    }
  `,
})
export class PhotosComponent {
  readonly state = inject(ProductPageState);
  private readonly pages = inject(FeedbackPages);
  private readonly modalCtrl = inject(ModalController);

  get photos(): CustomerImage[] {
    return this.state.extras.value?.productImages ?? [];
  }

  get previewPhotos(): CustomerImage[] {
    return this.photos.slice(0, PREVIEW_PHOTO_COUNT);
  }

  toCustomerImgs(): void {
    this.pages.open('customer-imgs-list', TrackPosition.ClickPictureMore);
  }

  /** After a sign-in if necessary, tracks the tap and opens the form to upload photos. */
  openUpload(): void {
    this.pages.requireSignIn(TrackPosition.ClickPictureUpload, () => {
      void openUploadImgs(this.modalCtrl, this.state.product);
    });
  }
}
