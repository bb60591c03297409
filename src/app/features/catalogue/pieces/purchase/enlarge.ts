import type { ModalController } from '../../../../core/overlay-controllers';
import { Offer } from './offer';

/** Marks a product that has no picture. */
const PLACEHOLDER = 'assets/zorva.svg';

/** Shows the pictures over the whole screen, beginning with this one. */
export async function enlarge(modals: ModalController, { images, originalImges }: Offer, index: number): Promise<void> {
  if (originalImges[index].includes(PLACEHOLDER)) return;
  const { openPictures } = await import('../../../../shared/picture-slide/picture-slide.component');
  await openPictures(modals, { images: originalImges, smallImages: images, useSmallImages: true, imgIndex: index });
}
