import type { ModalController } from '../../../../core/overlay-controllers';
import { Offer } from './offer';

const PLACEHOLDER = 'assets/zorva.svg';

/**
 * Shows the large pictures of an offer on the full screen, starting at `index`. Ignores a tap on the placeholder of a missing
 * picture.
 * @param tappedPicture URL of the tapped picture, if it is not the large one
 */
export async function openPictureViewer(
  modals: ModalController,
  { images = [], originalImges }: Offer,
  index: number,
  tappedPicture = originalImges[index],
): Promise<void> {
  if (tappedPicture.includes(PLACEHOLDER)) return;
  // missing large pictures are replaced by small ones
  const pictures = [...originalImges, ...images.slice(originalImges.length)];
  const { openPictures } = await import('../../../../shared/picture-slide/picture-slide.component');
  await openPictures(modals, { images: pictures, smallImages: images, useSmallImages: true, imgIndex: index });
}
