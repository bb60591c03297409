import { ClientInfo } from '../session/client-info';
import { translate, translateHtml } from './translate';

describe('translate', () => {
  const info = ClientInfo.instance;

  beforeEach(() => {
    info.lang = 'de';
    info.langMap = { de: { Cart: 'Warenkorb', Empty: '', '{0} of {1}': '{1}/{0} {0}' } };
  });

  it.each([
    ['Cart', [], 'Warenkorb'],
    ['Empty', [], ''],
    ['Not known', [], 'Not known'],
    ['constructor', [], 'constructor'],
    ['{0} of {1}', [3, 8], '8/3 {0}'],
    ['{0} of {1}', [0, 8], '8/{0} {0}'],
    ['Only {0}', ['$& left'], 'Only $& left'],
    ['Only {0}', ['red::5'], "Only <span class='red'>5</span>"],
  ])('translates "%s" with the arguments %j', (text, args, result) => {
    expect(translate(text, ...args)).toBe(result);
  });

  it.each([
    ['en', '1', 'Review'],
    ['en', '7-12', 'Reviews'],
    ['ru', 2, 'отзыва'],
    ['ru', 5, 'отзывов'],
    ['ru', 21, 'отзыв'],
    ['fr', 0, 'évaluation'],
    ['jp', 1, 'レビュー'],
  ])('selects the plural form in %s: %s %s', (lang, count, word) => {
    info.lang = lang;
    info.langMap = {
      en: { 'Reviews (one)': 'Review' },
      ru: { Reviews: 'отзывов', 'Reviews (one)': 'отзыв', 'Reviews (few)': 'отзыва' },
      fr: { Reviews: 'évaluations', 'Reviews (one)': 'évaluation' },
      jp: { Reviews: 'レビュー' },
    };
    expect(translate('Reviews', count)).toBe(word);
  });

  it('escapes markup in the arguments of HTML texts', () => {
    expect(translateHtml('<b>{0}</b>', '<i>x')).toBe('<b>&lt;i&gt;x</b>');
    expect(translate('{0}', 'a::<img>')).toBe("<span class='a'>&lt;img&gt;</span>");
  });
});
