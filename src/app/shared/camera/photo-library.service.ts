import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { translate } from '../../core/i18n/translate';
import { ToastHelper } from '../../core/toast-helper';
import { GalleryPhoto, nativePhotos } from '../../platform/camera';
import { isNative } from '../../platform/device';
import { messageOf, readPhotos, wasCancelled } from './picked-photos';

/** Lets the customer pick photos in the phone's library, without the camera. */
@Injectable({ providedIn: 'root' })
export class PhotoLibrary {
  private readonly indicators = inject(LoadingController);
  private readonly toasts = inject(ToastHelper);

  private isOpen = false;

  /**
   * Lets the customer pick photos, and returns the readable ones as data URLs. If there are more than `maxCount`, or all are
   * unreadable, shows a message and returns an empty list.
   */
  async pick(maxCount: number): Promise<string[]> {
    const picked = await this.open(maxCount);
    if (!picked.length) return [];
    if (picked.length > maxCount) return this.showError('You can only select up to {0} more image(s).', maxCount);
    const message = translate('Processing {0} image(s)...', picked.length);
    const { photos, wasAnyFileRead } = await readPhotos(picked, this.indicators, message);
    if (photos.length) return photos;
    return this.showError(
      wasAnyFileRead ? 'Failed to process images. Please try again.' : 'Failed to read any images. Please try again.',
    );
  }

  /**
   * Opens the library, and returns the picked photos, which are not read yet. After an error, or in a browser, shows a toast
   * and returns an empty list.
   * @param maxCount some phones ignore it
   */
  private async open(maxCount: number): Promise<GalleryPhoto[]> {
    if (!isNative()) {
      await this.toasts.showColoured('warning', 'Please run on a real device');
      return [];
    }
    if (this.isOpen) return [];
    this.isOpen = true;
    try {
      return await nativePhotos.pickPhotos(maxCount, /* quality */ 90);
    } catch (error) {
      if (wasCancelled(error)) return [];
      const reason = messageOf(error) || translate('Unknown error');
      return this.showError(translate('Failed to open gallery: ') + reason);
    } finally {
      this.isOpen = false;
    }
  }

  private showError(message: string, maxCount?: number): [] {
    void this.toasts.show(message, maxCount);
    return [];
  }
}
