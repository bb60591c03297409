import { type Box, findFreeOffset } from './find-free-offset';

const box = (left: number, top: number, width: number, height = width): Box => ({
  left,
  top,
  right: left + width,
  bottom: top + height,
});

/** Place of the help button on a phone of 390 by 844 pixels. */
const HELP = box(330, 564, 50);

/** Hearts and cart icons of the rows of a list. */
const ICONS = [411, 548].flatMap((top) => [box(352, 110 + top, 24), box(352, 191 + top, 24)]);

it.each<[what: string, offset: number | undefined, obstacles: Box[]]>([
  ['nothing', 0, []],
  ['text beside it', 0, [box(200, 570, 130, 20)]],
  ['an icon below its top', -15, [box(344, 600, 24)]],
  ['an icon that it only just touches', 9, [box(344, 548, 24)]],
  ['back to top', -6, [box(330, 608, 50)]],
  ['icons of rows, between which it just fits', -12, ICONS],
  ['a wall of buttons', undefined, Array.from({ length: 30 }, (_, at) => box(330, 100 + at * 30, 50, 30))],
])('moves the help button over %s by %s', (_, offset, obstacles) => {
  expect(findFreeOffset(HELP, obstacles)).toBe(offset);
});
