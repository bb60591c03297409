import { HandOver } from './hand-over';

it('keeps a live thing for the page that has its key, and forgets what nobody fetched', () => {
  const handOver = new HandOver();
  const callback = () => undefined;
  const key = handOver.give(callback);
  expect(handOver.take(key)).toBe(callback);
  expect(handOver.take('1')).toBeUndefined();
  for (let i = 0; i < 20; i++) handOver.give(i);
  expect(handOver.take(key)).toBeUndefined();
});
