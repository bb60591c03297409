import { LANGUAGES } from '../../../core/languages';
import { INVITE_TEXTS } from './invite-texts';

it.each(LANGUAGES)('the invitation texts in the language "%s" have placeholders for all amounts', (lang) => {
  const { friend, friends, points, further, mostFriends, total, summary, exchange, valid } = INVITE_TEXTS[lang];
  for (const text of [friend, friends, points, further, mostFriends, total]) expect(text).toContain('{0}');
  for (const text of [summary.join(), exchange, valid]) expect(text).toMatch(/\{0\}.*\{1\}/);
});
