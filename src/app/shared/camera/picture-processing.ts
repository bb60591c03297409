/** A picture's new size, and where its points go: the six numbers of a canvas transform. */
export interface ImageTransform {
  width: number;
  height: number;
  transform: [number, number, number, number, number, number];
}

const SEARCH_MAX_PX = 1024;
/** Others can read a receipt in it, and it still gets through a bad line. */
const UPLOAD_MAX_PX = 2048;

/**
 * Mirrors a picture of the front camera. On an upright screen a picture that lies on its side gets a quarter turn as well.
 */
export function frontCameraTransform(width: number, height: number, uprightScreen: boolean): ImageTransform {
  return uprightScreen && height <= width
    ? { width: height, height: width, transform: [0, -1, -1, 0, height, width] }
    : { width, height, transform: [-1, 0, 0, 1, width, 0] };
}

/** Shrinks a picture into a box, and never enlarges it. */
export function fitTransform(width: number, height: number, maxWidth: number, maxHeight = Infinity): ImageTransform {
  const factor = Math.min(maxWidth / width, maxHeight / height, 1);
  // a side that fits exactly must not lose a pixel to rounding
  const [newWidth, newHeight] = [width, height].map((side) => Math.floor(side * factor + 1e-6));
  return { width: newWidth, height: newHeight, transform: [newWidth / width, 0, 0, newHeight / height, 0, 0] };
}

/** The same picture when it can't be read. */
export async function fixFrontCameraOrientationBeforeCrop(picture: string): Promise<string> {
  const upright = window.innerHeight > window.innerWidth;
  return (await redraw(picture, 0.95, (width, height) => frontCameraTransform(width, height, upright))) ?? picture;
}

/** The same picture when it is not wider than the limit or can't be read. */
export async function scaleImage(picture: string, maxWidth: number): Promise<string> {
  const smaller = (width: number, height: number) =>
    width > maxWidth ? fitTransform(width, height, maxWidth) : undefined;
  return (await redraw(picture, 0.9, smaller)) ?? picture;
}

/**
 * A picture that may leave the phone: small enough, and without the place where it was taken, which only the drawing leaves
 * behind. None when it can't be read.
 */
export function processImage(picture: string, isForSearch = false): Promise<string | undefined> {
  return isForSearch ? processImageForSearch(picture) : fit(picture, UPLOAD_MAX_PX);
}

/** The photo search needs less of it. */
export const processImageForSearch = (picture: string): Promise<string | undefined> => fit(picture, SEARCH_MAX_PX);

const fit = (picture: string, limit: number) =>
  redraw(picture, 0.85, (width, height) => fitTransform(width, height, limit, limit));

type Plan = (width: number, height: number) => ImageTransform | undefined;

async function redraw(picture: string, quality: number, plan: Plan): Promise<string | undefined> {
  try {
    const image = new Image();
    image.src = picture;
    await image.decode();
    const drawing = plan(image.naturalWidth, image.naturalHeight);
    return drawing && draw(image, drawing, quality);
  } catch (error) {
    console.warn('A picture could not be processed:', error);
    return undefined;
  }
}

function draw(image: HTMLImageElement, { width, height, transform }: ImageTransform, quality: number): string {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  const surface = canvas.getContext('2d', { colorSpace: 'srgb', willReadFrequently: false })!;
  surface.imageSmoothingQuality = 'high';
  surface.setTransform(...transform);
  surface.drawImage(image, 0, 0);
  return canvas.toDataURL('image/jpeg', quality);
}
