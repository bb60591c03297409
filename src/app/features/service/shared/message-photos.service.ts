import { inject, Injectable } from '@angular/core';
import { ClientInfo } from '../../../core/session/client-info';
import { ToastHelper } from '../../../core/toast-helper';
import { CameraOpener } from '../../../shared/camera/camera-opener.service';
import { PhotoUploads } from '../../../shared/camera/photo-uploads';

/** Photos that go with a message to the shop. One that did not arrive stays, and goes along with the next try. */
@Injectable({ providedIn: 'root' })
export class MessagePhotos {
  private readonly info = ClientInfo.instance;
  private readonly camera = inject(CameraOpener);
  private readonly toasts = inject(ToastHelper);

  createUploads({ failed = 'upload camera image fail', most = () => this.info.maxSendPictureNum } = {}): PhotoUploads {
    return new PhotoUploads('ticket/upload?fileName=', most, () => void this.toasts.show(failed));
  }

  /** Lets the customer take or choose some, and ends when they have been uploaded. */
  async add(photos: PhotoUploads, atATime = photos.remainingCount): Promise<void> {
    if (photos.remainingCount <= 0) return this.refuse();
    const pictures = await this.camera.pickPhotos(atATime);
    await photos.add(pictures.map((dataUrl) => ({ dataUrl })));
  }

  /** The shop's text names its usual limit. */
  private refuse(): void {
    const text = 'Please upload no more than 5 pictures each time.'.zvtranslate();
    void this.toasts.show(text.replace('5', String(this.info.maxSendPictureNum)));
  }
}
