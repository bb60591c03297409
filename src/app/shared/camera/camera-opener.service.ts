import { inject, Injectable } from '@angular/core';
import { ModalController } from '../../core/overlay-controllers';
import { openModal } from '../../core/overlays';
import { ToastHelper } from '../../core/toast-helper';
import { isNative } from '../../platform/device';
import type { CameraPreviewComponent, CameraPreviewResult } from './camera-preview.component';

type CameraProps = Partial<Pick<CameraPreviewComponent, 'forImageSearch' | 'allowMultiple' | 'maxSelection'>>;

@Injectable({ providedIn: 'root' })
export class CameraOpener {
  private readonly modalCtrl = inject(ModalController);
  private readonly toasts = inject(ToastHelper);
  private isOpen = false;

  /** Opens the camera, uploads the photo and opens the results. */
  async openPhotoSearch(): Promise<void> {
    await this.open({ forImageSearch: true });
  }

  /**
   * Opens the camera. Returns the data URLs of one photo from the camera, or of up to `maxCount` from the phone's library.
   * Returns an empty list if the customer has closed the modal, or after an error.
   */
  async pickPhotos(maxCount = 1): Promise<string[]> {
    const { photo, photos } = await this.open({ allowMultiple: maxCount > 1, maxSelection: maxCount });
    return photos ?? (photo ? [photo] : []);
  }

  /**
   * Opens the camera modal, and returns its result when it is closed. Shows a toast if the camera failed. In a browser, only
   * shows a toast.
   */
  private async open(props: CameraProps): Promise<CameraPreviewResult> {
    if (!isNative()) {
      // "Please run the app on a phone": only for developers, in a desktop browser
      await this.toasts.showColoured('warning', '请在真机 App 上运行');
      return {};
    }
    if (this.isOpen) return {};
    this.isOpen = true;
    const result = await this.openCameraModal(props).finally(() => (this.isOpen = false));
    if (result.error) void this.toasts.show('openCamera fail');
    return result;
  }

  /** Opens the camera modal, and returns the data with which it was dismissed, or `{}`. */
  private async openCameraModal(componentProps: CameraProps): Promise<CameraPreviewResult> {
    const { CameraPreviewComponent } = await import('./camera-preview.component');
    const result = await openModal<CameraPreviewResult>(this.modalCtrl, {
      component: CameraPreviewComponent,
      componentProps,
      cssClass: 'camera-modal',
      showBackdrop: false,
      label: 'Camera'.zvtranslate(),
    });
    return result ?? {};
  }
}
