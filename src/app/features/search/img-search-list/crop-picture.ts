import { fitTransform } from '../../../shared/camera/picture-processing';

/** The server's photo search finds nothing with a smaller picture. */
const MIN_BYTES = 10_000;
/** Phones draw nothing on a larger canvas. */
const MAX_SIDE_PX = 4096;
/** Length of `data:image/jpeg;base64,`. */
const DATA_URL_PREFIX_LENGTH = 23;

interface Region {
  x1: number;
  y1: number;
  x2: number;
  y2: number;
}

/**
 * Returns a region of a picture as the data URL of a JPEG, scaled to a suitable size for the photo search. Returns an empty
 * text if the region is empty.
 */
export function generateBase64WithMinSize(image: CanvasImageSource, { x1, y1, x2, y2 }: Region): string {
  const region = [x1, y1, x2 - x1, y2 - y1] as const;
  let { width, height } = fitTransform(region[2], region[3], MAX_SIDE_PX, MAX_SIDE_PX);
  let quality = 0.95;
  let dataUrl = '';
  while (width > 0 && height > 0 && Math.max(width, height) <= MAX_SIDE_PX) {
    const canvas = Object.assign(document.createElement('canvas'), { width, height });
    const context = canvas.getContext('2d');
    if (!context) break;
    context.imageSmoothingQuality = 'high';
    context.drawImage(image, ...region, 0, 0, width, height);
    dataUrl = canvas.toDataURL('image/jpeg', quality);
    // four characters of Base64 stand for three bytes
    if (0.75 * (dataUrl.length - DATA_URL_PREFIX_LENGTH) >= MIN_BYTES) break;
    [width, height, quality] = [Math.ceil(width * 1.5), Math.ceil(height * 1.5), 1];
  }
  return dataUrl;
}
