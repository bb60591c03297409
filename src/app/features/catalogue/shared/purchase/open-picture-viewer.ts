import type { ModalController } from '../../../../core/overlay-controllers';
import { Offer } from './offer';

/** Marks a product that has no picture. */
const PLACEHOLDER = 'assets/zorva.svg';

/**
 * Shows the pictures over the whole screen, beginning with this one.
 * @param tapped the picture under the finger, where that is not the large one
 */
export async function openPictureViewer(
  modals: ModalController,
  { images = [], originalImges }: Offer,
  index: number,
  tapped = originalImges[index],
): Promise<void> {
  if (tapped.includes(PLACEHOLDER)) return;
  // a small one stands in for a large one that is missing
  const pictures = [...originalImges, ...images.slice(originalImges.length)];
  const { openPictures } = await import('../../../../shared/picture-slide/picture-slide.component');
  await openPictures(modals, { images: pictures, smallImages: images, useSmallImages: true, imgIndex: index });
}
