import { type Box, findFreeOffset } from './find-free-offset';

const box = (left: number, top: number, width: number, height = width): Box => ({
  left,
  top,
  right: left + width,
  bottom: top + height,
});

/** Place of the help button on a phone of 390 by 844 pixels. */
const HELP = box(330, 564, 50);

const ROWS = [0, 137, 274, 411, 548, 685].flatMap((top) => [box(342, 100 + top, 44), box(342, 181 + top, 44)]);

it.each<[what: string, offset: number | undefined, targets: Box[], others?: Box[]]>([
  ['nothing', 0, []],
  ['the heart of a card', -24, [box(334, 590, 44)]],
  ['a cart button that it only just touches', 9, [box(334, 528, 44)]],
  ['the corner of a large tile', 0, [box(200, 540, 178)]],
  ['the middle of a tile', 18, [box(310, 530, 100)]],
  ['back to top', -6, [], [box(330, 608, 50)]],
  ['hearts and cart buttons of rows, which leave no room but their margins', -15, ROWS],
  ['a wall of buttons', undefined, Array.from({ length: 30 }, (_, at) => box(330, 100 + at * 30, 50, 30))],
])('moves the help button over %s by %s', (_, offset, targets, others) => {
  expect(findFreeOffset(HELP, targets, others)).toBe(offset);
});
