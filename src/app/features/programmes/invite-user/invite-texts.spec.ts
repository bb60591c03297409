import { LANGUAGES } from '../../../core/languages';
import { INVITE_TEXTS } from './invite-texts';

it.each(LANGUAGES)('the terms in "%s" say what the shop pays', (lang) => {
  const { friend, friends, points, further, mostFriends, total, summary, exchange, valid } = INVITE_TEXTS[lang];
  for (const text of [friend, friends, points, further, mostFriends, total]) expect(text).toContain('{0}');
  for (const text of [summary.join(), exchange, valid]) expect(text).toMatch(/\{0\}.*\{1\}/);
});
