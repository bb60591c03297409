import { fitTransform, frontCameraTransform, ImageTransform } from './picture-processing';

/** The new size, and the new position of the upper left corner. */
const sizeAndCorner = ({ width, height, transform }: ImageTransform) => [width, height, ...transform.slice(4)];

it.each([
  // size, is the screen upright; new size, new position of the corner
  [960, 720, true, [720, 960, 720, 960]],
  [800, 800, true, [800, 800, 800, 800]],
  [720, 960, true, [720, 960, 720, 0]],
  [960, 720, false, [960, 720, 960, 0]],
])('mirrors a front picture of %d × %d, and turns it on an upright screen (%s)', (width, height, upright, expected) => {
  expect(sizeAndCorner(frontCameraTransform(width, height, upright))).toEqual(expected);
});

it.each([
  [1920, 1080, 1080, Infinity, 1080, 607],
  [2000, 3000, 1080, Infinity, 1080, 1620],
  [3000, 2000, 1024, 1024, 1024, 682],
  [1080, 1440, 1024, 1024, 768, 1024],
  [960, 720, 1024, 1024, 960, 720],
])('fits %d × %d into %d × %d', (width, height, maxWidth, maxHeight, newWidth, newHeight) => {
  expect(sizeAndCorner(fitTransform(width, height, maxWidth, maxHeight)).slice(0, 2)).toEqual([newWidth, newHeight]);
});

it('never loses a pixel of the side that fits exactly', () => {
  const widths = Array.from({ length: 5000 }, (_, i) => fitTransform(1025 + i, 700, 1024).width);
  expect(new Set(widths)).toEqual(new Set([1024]));
});
