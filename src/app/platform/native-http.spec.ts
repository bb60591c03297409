import { Capacitor } from '@capacitor/core';
import { parseJsonBody } from './native-http';

const IOS_PARSE_ERROR = 'The data couldn’t be read because it isn’t in the correct format.';
const INVALID = new Error('unreadable');

/** The body as each phone's client returns it, and the expected result. */
it.each([
  ['android', { id: 1 }, { id: 1 }],
  ['android', String.raw`<p class=\"x\">5 \u20ac</p>`, '<p class="x">5 €</p>'],
  ['android', '"<p>\u2028</p>"', '<p>\u2028</p>'],
  ['android', '{"id": 1', INVALID],
  ['android', '', null],
  ['ios', '<p class="x">5 €.</p>', '<p class="x">5 €.</p>'],
  ['ios', 'https://apps.test/id1', 'https://apps.test/id1'],
  ['ios', IOS_PARSE_ERROR, INVALID],
  ['ios', 'データが正しいフォーマットではないため、読み込めませんでした。', INVALID],
])('on %s, parses the body %j as %j', (platform, data, expected) => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue(platform);
  const read = () => parseJsonBody({ status: 200, headers: { 'Content-Type': 'application/json' }, data, url: '' });
  if (expected === INVALID) expect(read).toThrow();
  else expect(read()).toEqual(expected);
});
