import { Capacitor } from '@capacitor/core';
import { parseJsonBody } from './native-http';

const WRONG = 'The data couldn’t be read because it isn’t in the correct format.';
const UNREADABLE = new Error('unreadable');

/** What each phone's own client makes of a JSON answer, and what it said. */
it.each([
  ['android', { id: 1 }, { id: 1 }],
  ['android', String.raw`<p class=\"x\">5 \u20ac</p>`, '<p class="x">5 €</p>'],
  ['android', '"<p>\u2028</p>"', '<p>\u2028</p>'],
  ['android', '{"id": 1', UNREADABLE],
  ['android', '', null],
  ['ios', '<p class="x">5 €.</p>', '<p class="x">5 €.</p>'],
  ['ios', 'https://apps.test/id1', 'https://apps.test/id1'],
  ['ios', WRONG, UNREADABLE],
  ['ios', 'データが正しいフォーマットではないため、読み込めませんでした。', UNREADABLE],
])('%s reads %j as %j', (platform, data, said) => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue(platform);
  const read = () => parseJsonBody({ status: 200, headers: { 'Content-Type': 'application/json' }, data, url: '' });
  if (said === UNREADABLE) expect(read).toThrow();
  else expect(read()).toEqual(said);
});
