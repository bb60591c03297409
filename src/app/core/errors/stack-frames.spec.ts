import { stackFrames } from './stack-frames';

it.each([
  ['Android', 'TypeError: me@example.com\nat all', (i: number) => `    at Shop.f${i} (main.js:1:${i})`],
  ['iOS', '', (i: number) => `f${i}@https://localhost/main.js:1:${i}`],
])('returns the first 20 frames on %s', (_, message, frame) => {
  const frames = Array.from({ length: 35 }, (_, i) => frame(i));
  const stack = [message, ...frames].join('\n');
  expect(stackFrames({ stack })).toEqual(frames.slice(0, 20).map((line) => line.trim()));
});

it('returns no frames for a value that is no error', () => {
  expect(stackFrames('text')).toEqual([]);
});
