import { fitTransform } from '../../../shared/camera/picture-processing';

/** The shop finds nothing in a picture of fewer bytes. */
const MIN_BYTES = 10_000;
/** Phones draw nothing on a surface with a longer side. */
const MAX_SIDE_PX = 4096;
/** Letters before the Base64 text in a JPEG's data address. */
const DATA_URL_PREFIX_LENGTH = 23;

interface Region {
  x1: number;
  y1: number;
  x2: number;
  y2: number;
}

/**
 * A part of a picture as a JPEG's data address. A small one is drawn larger until the shop can use it, or until it can't be
 * drawn any larger. Empty when there is nothing to draw.
 */
export function generateBase64WithMinSize(image: CanvasImageSource, { x1, y1, x2, y2 }: Region): string {
  const region = [x1, y1, x2 - x1, y2 - y1] as const;
  let { width, height } = fitTransform(region[2], region[3], MAX_SIDE_PX, MAX_SIDE_PX);
  let quality = 0.95;
  let address = '';
  while (width > 0 && height > 0 && Math.max(width, height) <= MAX_SIDE_PX) {
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    const surface = canvas.getContext('2d');
    if (!surface) break;
    surface.imageSmoothingQuality = 'high';
    surface.drawImage(image, ...region, 0, 0, width, height);
    address = canvas.toDataURL('image/jpeg', quality);
    if (0.75 * (address.length - DATA_URL_PREFIX_LENGTH) >= MIN_BYTES) break;
    [width, height, quality] = [Math.ceil(width * 1.5), Math.ceil(height * 1.5), 1];
  }
  return address;
}
