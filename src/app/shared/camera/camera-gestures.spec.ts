import { focusIndicatorPosition, pinchedZoom } from './camera-gestures';

it.each([
  [1, 2, 2],
  [8, 2, 10],
  [2, 0.2, 1],
  [1, 2.5, 3],
])('pinchedZoom() multiplies the zoom %d by the finger distance %d, within its limits: %d', (start, spread, zoom) => {
  expect(pinchedZoom(start, spread)).toBe(zoom);
});

it.each([
  ['in the middle', 200, 400, 800, { x: 160, y: 360 }],
  ['at the top left', 5, 10, 800, { x: 0, y: 60 }],
  ['at the bottom right', 389, 799, 800, { x: 310, y: 620 }],
  ['on a low screen', 200, 150, 200, { x: 160, y: 60 }],
])(
  'focusIndicatorPosition() keeps the indicator clear of the controls for a tap %s',
  (_where, x, y, height, corner) => {
    expect(focusIndicatorPosition({ x, y }, { left: 0, top: 0, width: 390, height })).toEqual(corner);
  },
);
