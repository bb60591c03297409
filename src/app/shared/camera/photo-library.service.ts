import { inject, Injectable } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';
import { translate } from '../../core/i18n/translate';
import { ToastHelper } from '../../core/toast-helper';
import { GalleryPhoto, nativePhotos } from '../../platform/camera';
import { isNative } from '../../platform/device';
import { messageOf, readPhotos, wasCancelled } from './picked-photos';

/** The photos on the phone, without its camera. Whoever gets none hears why, unless she has closed the library. */
@Injectable({ providedIn: 'root' })
export class PhotoLibrary {
  private readonly indicators = inject(LoadingController);
  private readonly toasts = inject(ToastHelper);

  /** The phone takes a moment to open it, and a second tap would ask for another one. */
  private isOpen = false;

  /** Up to so many, as data addresses. */
  async pick(most: number): Promise<string[]> {
    const picked = await this.open(most);
    if (!picked.length) return [];
    // not every phone keeps to the limit
    if (picked.length > most) return this.none('You can only select up to {0} more image(s).', most);
    const message = translate('Processing {0} image(s)...', picked.length);
    const { photos, hasReadAny: wereRead } = await readPhotos(picked, this.indicators, message);
    if (photos.length) return photos;
    return this.none(
      wereRead ? 'Failed to process images. Please try again.' : 'Failed to read any images. Please try again.',
    );
  }

  private async open(most: number): Promise<GalleryPhoto[]> {
    if (!isNative()) {
      await this.toasts.showColoured('warning', 'Please run on a real device');
      return [];
    }
    if (this.isOpen) return [];
    this.isOpen = true;
    try {
      return await nativePhotos.pickPhotos(most, 90);
    } catch (error) {
      if (wasCancelled(error)) return [];
      const reason = messageOf(error) || translate('Unknown error');
      return this.none(translate('Failed to open gallery: ') + reason);
    } finally {
      this.isOpen = false;
    }
  }

  private none(why: string, most?: number): [] {
    void this.toasts.show(why, most);
    return [];
  }
}
