/** New size of a picture, and the six numbers of the canvas transform that draws it. */
export interface ImageTransform {
  width: number;
  height: number;
  transform: [number, number, number, number, number, number];
}

/** Longest side of a picture for the photo search. */
const SEARCH_MAX_PX = 1024;
/** Longest side of other uploads. Large enough to read a receipt, small enough for a slow network. */
const UPLOAD_MAX_PX = 2048;

/**
 * Returns the transform that mirrors a picture of the front camera. If the screen is upright and the picture is not, it then
 * turns the picture clockwise.
 */
export function frontCameraTransform(width: number, height: number, isScreenUpright: boolean): ImageTransform {
  return isScreenUpright && height <= width
    ? { width: height, height: width, transform: [0, -1, -1, 0, height, width] }
    : { width, height, transform: [-1, 0, 0, 1, width, 0] };
}

/** Returns the transform that fits a picture into a box. Never enlarges the picture. */
export function fitTransform(width: number, height: number, maxWidth: number, maxHeight = Infinity): ImageTransform {
  const factor = Math.min(maxWidth / width, maxHeight / height, 1);
  // a side that fits exactly must not lose a pixel to rounding
  const [newWidth, newHeight] = [width, height].map((side) => Math.floor(side * factor + 1e-6));
  return { width: newWidth, height: newHeight, transform: [newWidth / width, 0, 0, newHeight / height, 0, 0] };
}

/** Mirrors a photo of the front camera, and turns it if needed. Returns the same photo if it can't be read. */
export async function fixFrontCameraOrientationBeforeCrop(dataUrl: string): Promise<string> {
  const isScreenUpright = window.innerHeight > window.innerWidth;
  return (
    (await transformPicture(dataUrl, 0.95, (width, height) => frontCameraTransform(width, height, isScreenUpright))) ??
    dataUrl
  );
}

/** Shrinks a picture to `maxWidth`. Returns the same picture if it is not wider, or can't be read. */
export async function scaleImage(dataUrl: string, maxWidth: number): Promise<string> {
  const getTransform = (width: number, height: number) =>
    width > maxWidth ? fitTransform(width, height, maxWidth) : undefined;
  return (await transformPicture(dataUrl, 0.9, getTransform)) ?? dataUrl;
}

/**
 * Shrinks a picture for upload, for a photo search even more, and removes its location data. Returns undefined if it can't be
 * read.
 */
export function processImage(dataUrl: string, isForSearch = false): Promise<string | undefined> {
  return isForSearch ? processImageForSearch(dataUrl) : fitInto(dataUrl, UPLOAD_MAX_PX);
}

export const processImageForSearch = (dataUrl: string): Promise<string | undefined> => fitInto(dataUrl, SEARCH_MAX_PX);

/** Also redraws a picture that is small enough, since that removes its location data. */
const fitInto = (dataUrl: string, maxSize: number) =>
  transformPicture(dataUrl, 0.85, (width, height) => fitTransform(width, height, maxSize, maxSize));

type GetTransform = (width: number, height: number) => ImageTransform | undefined;

/**
 * Redraws a picture, and returns the data URL of a JPEG. Returns undefined if the picture can't be read, or if `getTransform`
 * returns undefined.
 * @param quality from 0 to 1
 */
async function transformPicture(
  dataUrl: string,
  quality: number,
  getTransform: GetTransform,
): Promise<string | undefined> {
  try {
    const image = new Image();
    image.src = dataUrl;
    await image.decode();
    const transform = getTransform(image.naturalWidth, image.naturalHeight);
    return transform && toJpegDataUrl(image, transform, quality);
  } catch (error) {
    console.warn('A picture could not be processed:', error);
    return undefined;
  }
}

/** Draws the transformed image, and returns it as a data URL. */
function toJpegDataUrl(image: HTMLImageElement, { width, height, transform }: ImageTransform, quality: number): string {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  const context = canvas.getContext('2d', { colorSpace: 'srgb', willReadFrequently: false })!;
  context.imageSmoothingQuality = 'high';
  context.setTransform(...transform);
  context.drawImage(image, 0, 0);
  return canvas.toDataURL('image/jpeg', quality);
}
