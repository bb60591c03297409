import type { LoadingController } from '@ionic/angular/loading-controller';
import { GalleryPhoto, nativePhotos } from '../../platform/camera';
import { processImage } from './picture-processing';

export interface PickedPhotos {
  /** Data addresses that may leave the phone. */
  photos: string[];
  /** The phone gave some of the photos, whatever became of them. */
  hasReadAny: boolean;
}

/** What the customer has picked in the phone's library, without those that can't be used. Covers the screen meanwhile. */
export async function readPhotos(
  picked: GalleryPhoto[],
  indicators: LoadingController,
  message: string,
): Promise<PickedPhotos> {
  const loading = await indicators.create({ message });
  void loading.present();
  const found: PickedPhotos = { photos: [], hasReadAny: false };
  for (const each of picked) {
    const picture = await nativePhotos
      .readAsDataUrl(each)
      .catch((error) => console.warn('A photo was left out:', error));
    if (!picture) continue;
    found.hasReadAny = true;
    const photo = await processImage(picture);
    if (photo) found.photos.push(photo);
  }
  await loading.dismiss();
  return found;
}

/** A phone tells by a failure that the customer has closed its library. */
export const wasCancelled = (error: unknown): boolean => messageOf(error).includes('cancel');

export const messageOf = (error: unknown): string => (error as Error)?.message ?? String(error ?? '');
