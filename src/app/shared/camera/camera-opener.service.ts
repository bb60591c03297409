import { inject, Injectable } from '@angular/core';
import { ModalController } from '../../core/overlay-controllers';
import { openModal } from '../../core/overlays';
import { ToastHelper } from '../../core/toast-helper';
import { isNative } from '../../platform/device';
import type { CameraPreviewComponent, CameraPreviewResult } from './camera-preview.component';

type CameraProps = Partial<Pick<CameraPreviewComponent, 'forImageSearch' | 'allowMultiple' | 'maxSelection'>>;

/** The one way to the camera. It says so by itself when there is no camera or it fails. */
@Injectable({ providedIn: 'root' })
export class CameraOpener {
  private readonly modalCtrl = inject(ModalController);
  private readonly toasts = inject(ToastHelper);
  /** The phone has one camera for one modal: a second tap on the way to it is the same tap twice. */
  private isOpen = false;

  /** A search by photo. The camera uploads the photo and opens the results. */
  async openPhotoSearch(): Promise<void> {
    await this.open({ forImageSearch: true });
  }

  /** Photos to send along, as data addresses: one from the camera or up to `most` from the library, or none. */
  async pickPhotos(most = 1): Promise<string[]> {
    const { photo, photos } = await this.open({ allowMultiple: most > 1, maxSelection: most });
    return photos ?? (photo ? [photo] : []);
  }

  private async open(props: CameraProps): Promise<CameraPreviewResult> {
    if (!isNative()) {
      // for developers, who read it in a desktop browser
      await this.toasts.showColoured('warning', '请在真机 App 上运行');
      return {};
    }
    if (this.isOpen) return {};
    this.isOpen = true;
    const result = await this.useCamera(props).finally(() => (this.isOpen = false));
    if (result.error) void this.toasts.show('openCamera fail');
    return result;
  }

  private async useCamera(componentProps: CameraProps): Promise<CameraPreviewResult> {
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
