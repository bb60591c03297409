import { inject, Injectable } from '@angular/core';
import { ClientInfo } from '../../../core/session/client-info';
import { ToastHelper } from '../../../core/toast-helper';
import { CameraOpener } from '../../../shared/camera/camera-opener.service';
import { PhotoUploads } from '../../../shared/camera/photo-uploads';

/**
 * Adds photos to messages to customer service. A photo that failed to upload stays and is uploaded again when the message is
 * sent.
 */
@Injectable({ providedIn: 'root' })
export class MessagePhotos {
  private readonly info = ClientInfo.instance;
  private readonly camera = inject(CameraOpener);
  private readonly toasts = inject(ToastHelper);

  createUploads({
    errorText = 'upload camera image fail',
    maxCount = () => this.info.maxSendPictureNum,
  } = {}): PhotoUploads {
    return new PhotoUploads('ticket/upload?fileName=', maxCount, () => void this.toasts.show(errorText));
  }

  /**
   * Lets the customer take or select photos, and uploads them.
   * @param maxSelected how many can be selected at once
   */
  async add(photos: PhotoUploads, maxSelected = photos.remainingCount): Promise<void> {
    if (photos.remainingCount <= 0) return this.showLimit();
    const pictures = await this.camera.pickPhotos(maxSelected);
    await photos.add(pictures.map((dataUrl) => ({ dataUrl })));
  }

  /**
   * Shows that the maximum is reached. The translated text contains the usual limit, which is replaced by the current one.
   */
  private showLimit(): void {
    const text = 'Please upload no more than 5 pictures each time.'.zvtranslate();
    void this.toasts.show(text.replace('5', String(this.info.maxSendPictureNum)));
  }
}
