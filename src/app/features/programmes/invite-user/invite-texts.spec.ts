/*
 * Checks for each entry of `LANGUAGES` that the invitation texts kept their placeholders.
 */
import { LANGUAGES } from '../../../core/languages';
import { INVITE_TEXTS } from './invite-texts';

it.each(LANGUAGES)('the invitation texts in the language "%s" have placeholders for all amounts', (lang) => {
  const {
    oneFriend,
    severalFriends,
    points,
    furtherPoints,
    maxFriends,
    totalForFriends,
    summary,
    exchangeNote,
    validity,
  } = INVITE_TEXTS[lang];
  for (const text of [oneFriend, severalFriends, points, furtherPoints, maxFriends, totalForFriends])
    expect(text).toContain('{0}');
  // Joined, since {0} and {1} may stand in different entries of the summary, but {0} has to come
  // first.
  for (const text of [summary.join(), exchangeNote, validity]) expect(text).toMatch(/\{0\}.*\{1\}/);
});
