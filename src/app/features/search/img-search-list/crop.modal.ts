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

/** A cropped picture that was uploaded. */
export interface Crop {
  /** The server's key of the picture. */
  key: string;
  fileName: string;
}

/** Part of the picture that the initial frame leaves out on each side. */
const INITIAL_MARGIN_FRACTION = 0.025;

/**
 * Lets the customer crop a picture, and uploads the result. Returns undefined if they close the modal.
 * @param picture data URL
 */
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
  @Input() picture = '';

  /** Set by Ionic. */
  modal!: HTMLIonModalElement;
  /** Corners of the frame, in pixels from the top left of the shown picture. */
  frame?: CropperPosition;
  /** The picture in its original size. */
  image?: HTMLImageElement;

  @ViewChild(ImageCropperComponent) private readonly cropper?: ImageCropperComponent;

  private readonly loadingCtrl = inject(LoadingController);
  private readonly navCtrl = inject(NavController);
  private readonly toasts = inject(ToastHelper);

  close(): void {
    void this.modal.dismiss();
  }

  /** Sets the frame to almost the whole picture. */
  reset(): void {
    // sets `frame` to the whole picture
    this.cropper?.resetCropperPosition();
    const { x2, y2 } = this.frame!;
    this.frame = {
      x1: x2 * INITIAL_MARGIN_FRACTION,
      y1: y2 * INITIAL_MARGIN_FRACTION,
      x2: x2 * (1 - INITIAL_MARGIN_FRACTION),
      y2: y2 * (1 - INITIAL_MARGIN_FRACTION),
    };
  }

  /** Uploads the part inside the frame, and closes the modal after a success. */
  confirmCrop(): void {
    const region = this.image && this.cropper?.crop('base64')?.imagePosition;
    const picture = region && generateBase64WithMinSize(this.image!, region);
    // ignores further taps until the upload has ended
    if (picture) void openOnce(this, () => this.upload(picture));
  }

  /** Uploads the picture and closes the modal. After an error, shows a message and stays open. */
  private async upload(dataUrl: string): Promise<void> {
    const loading = await this.loadingCtrl.create();
    await loading.present();
    const fileName = `photo_${Date.now()}.jpg`;
    // in spite of its name, this only uploads the picture and returns the key
    const key = await ImageSearchUpload.openResult(dataUrl, loading, this.navCtrl, this.toasts, fileName);
    if (!key) return;
    await loading.dismiss();
    await this.modal.dismiss({ key, fileName } satisfies Crop);
  }
}
