import type { LoadingController } from '@ionic/angular/loading-controller';
import { GalleryPhoto, nativePhotos } from '../../platform/camera';
import { processImage } from './picture-processing';

export interface PickedPhotos {
  /** Data URLs without location data. */
  photos: string[];
  /** Whether at least one file could be read, even if it could not be decoded. */
  wasAnyFileRead: boolean;
}

/**
 * Reads and shrinks photos from the phone's library, under a loading indicator with the message. Leaves out unreadable
 * photos.
 */
export async function readPhotos(
  picked: GalleryPhoto[],
  indicators: LoadingController,
  message: string,
): Promise<PickedPhotos> {
  const loading = await indicators.create({ message });
  void loading.present();
  const result: PickedPhotos = { photos: [], wasAnyFileRead: false };
  for (const galleryPhoto of picked) {
    const dataUrl = await nativePhotos
      .readAsDataUrl(galleryPhoto)
      .catch((error) => console.warn('A photo was left out:', error));
    if (!dataUrl) continue;
    result.wasAnyFileRead = true;
    const photo = await processImage(dataUrl);
    if (photo) result.photos.push(photo);
  }
  await loading.dismiss();
  return result;
}

/** Whether the error only means that the customer has closed the library. */
export const wasCancelled = (error: unknown): boolean => messageOf(error).includes('cancel');

export const messageOf = (error: unknown): string => (error as Error)?.message ?? String(error ?? '');
