import { PageArguments } from './page-arguments';

it('keeps a live thing for the page that has its key, and forgets what nobody fetched', () => {
  const handOver = new PageArguments();
  const callback = () => undefined;
  const key = handOver.store(callback);
  expect(handOver.find(key)).toBe(callback);
  expect(handOver.find('1')).toBeUndefined();
  for (let i = 0; i < 20; i++) handOver.store(i);
  expect(handOver.find(key)).toBeUndefined();
});
