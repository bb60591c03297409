import { Component, inject, Input, ViewChild } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { CropperPosition, ImageCropperComponent } from 'ngx-image-cropper';
import type { ModalController } from '../../../core/overlay-controllers';
import { openModal, openOnce } from '../../../core/overlays';
import { ToastHelper } from '../../../core/toast-helper';
import { AppSharedModule } from '../../../shared/app-shared';
import { ImageSearchUpload } from '../../../shared/image-search/image-search-upload';
import { generateBase64WithMinSize } from './crop-picture';

/** The part of a picture that the shop has got. */
export interface Crop {
  key: string;
  fileName: string;
}

/** At the start the frame leaves this much of the picture outside, at each edge. */
const INITIAL_MARGIN_FRACTION = 0.025;

/** Lets the customer cut a part out of a picture, and uploads it. Answers nothing when the customer leaves. */
export function openCrop(modals: ModalController, picture: string): Promise<Crop | undefined> {
  return openModal(modals, { component: CropModal, componentProps: { picture }, cssClass: 'cropper-modal' });
}

@Component({
  selector: 'app-crop',
  imports: [AppSharedModule, ImageCropperComponent],
  templateUrl: './crop.modal.html',
  styleUrl: './crop.modal.css',
})
export class CropModal {
  /** Its data address. */
  @Input() picture = '';

  /** Set by the framework. */
  modal!: HTMLIonModalElement;
  /** The frame, in pixels of the screen. */
  frame?: CropperPosition;
  /** The picture as it is, once it is there. */
  image?: HTMLImageElement;

  @ViewChild(ImageCropperComponent) private readonly cropper?: ImageCropperComponent;

  private readonly loadings = inject(LoadingController);
  private readonly navCtrl = inject(NavController);
  private readonly toasts = inject(ToastHelper);

  close(): void {
    void this.modal.dismiss();
  }

  reset(): void {
    // puts the frame around the whole picture
    this.cropper?.resetCropperPosition();
    const { x2, y2 } = this.frame!;
    this.frame = {
      x1: x2 * INITIAL_MARGIN_FRACTION,
      y1: y2 * INITIAL_MARGIN_FRACTION,
      x2: x2 * (1 - INITIAL_MARGIN_FRACTION),
      y2: y2 * (1 - INITIAL_MARGIN_FRACTION),
    };
  }

  confirmCrop(): void {
    const region = this.image && this.cropper?.crop('base64')?.imagePosition;
    const picture = region && generateBase64WithMinSize(this.image!, region);
    if (picture) void openOnce(this, () => this.upload(picture));
  }

  private async upload(picture: string): Promise<void> {
    const loading = await this.loadings.create();
    await loading.present();
    const fileName = `photo_${Date.now()}.jpg`;
    const key = await ImageSearchUpload.openResult(picture, loading, this.navCtrl, this.toasts, fileName);
    if (!key) return;
    await loading.dismiss();
    await this.modal.dismiss({ key, fileName } satisfies Crop);
  }
}
