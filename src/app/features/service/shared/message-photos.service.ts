import { inject, Injectable } from '@angular/core';
import { ClientInfo } from '../../../core/session/client-info';
import { ToastHelper } from '../../../core/toast-helper';
import { CameraOpener } from '../../../shared/camera/camera-opener.service';
import { PhotoUploads } from '../../../shared/camera/photo-uploads';

@Injectable({ providedIn: 'root' })
export class MessagePhotos {
  private readonly info = ClientInfo.instance;
  private readonly camera = inject(CameraOpener);
  private readonly toasts = inject(ToastHelper);

  /** Returns the empty photo list of a new message. */
  createUploads({
    errorText = 'upload camera image fail',
    maxCount = () => this.info.maxSendPictureNum,
  } = {}): PhotoUploads {
    return new PhotoUploads('ticket/upload?fileName=', maxCount, () => void this.toasts.show(errorText));
  }

  /**
   * Lets the customer take or select photos, and uploads them. If the message is full, only shows a toast.
   * @param maxSelected how many photos can be selected at once
   */
  async selectPhotos(photos: PhotoUploads, maxSelected = photos.remainingCount): Promise<void> {
    if (photos.remainingCount <= 0) return this.showLimit();
    const pictures = await this.camera.pickPhotos(maxSelected);
    await photos.add(pictures.map((dataUrl) => ({ dataUrl })));
  }

  /** Shows the maximum number of photos. The translated text always says 5, which is replaced. */
  private showLimit(): void {
    const text = 'Please upload no more than 5 pictures each time.'.zvtranslate();
    void this.toasts.show(text.replace('5', String(this.info.maxSendPictureNum)));
  }
}
