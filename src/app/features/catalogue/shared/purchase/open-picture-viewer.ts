import type { ModalController } from '../../../../core/overlay-controllers';
import { Offer } from './offer';

/** Picture of products that have none. */
const PLACEHOLDER = 'assets/zorva.svg';

/**
 * Shows the large pictures of an offer on the full screen, starting at `index`, until the customer closes them. Does
 * nothing if `tappedPicture` is the placeholder of a missing one.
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
