import { PageArguments } from './page-arguments';

it('returns a stored value by its key until many newer values are stored', () => {
  const pageArguments = new PageArguments();
  const callback = () => undefined;
  const key = pageArguments.store(callback);
  expect(pageArguments.find(key)).toBe(callback);
  expect(pageArguments.find('1')).toBeUndefined();
  for (let i = 0; i < 20; i++) pageArguments.store(i);
  expect(pageArguments.find(key)).toBeUndefined();
});
