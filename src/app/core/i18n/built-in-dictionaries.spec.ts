import de from '../../../../local-shop/data/i18n/shop/de.json';
import en from '../../../../local-shop/data/i18n/shop/en.json';
import es from '../../../../local-shop/data/i18n/shop/es.json';
import fr from '../../../../local-shop/data/i18n/shop/fr.json';
import italian from '../../../../local-shop/data/i18n/shop/it.json';
import jp from '../../../../local-shop/data/i18n/shop/jp.json';
import ru from '../../../../local-shop/data/i18n/shop/ru.json';
import { builtInDictionaries, Dictionary } from './built-in-dictionaries';

/** Placeholders and tags of each text: a translation may move them, but not lose one. */
const marks = (texts: Dictionary) =>
  Object.fromEntries(
    Object.entries(texts).map(([key, text]) => [key, (String(text).match(/\{\d\}|<[^>]+>/g) ?? []).sort()]),
  );

describe.each([
  ['app', builtInDictionaries],
  ['local shop', { de, en, es, fr, it: italian, jp, ru }],
])('dictionaries of the %s', (_place, { en: english, ...translations }) => {
  const keys = Object.values(translations).flatMap((texts) => Object.keys(texts));
  const originals = { ...Object.fromEntries(keys.map((key) => [key, key])), ...english };

  it.each(Object.entries(translations))('have every text in %s, placeholders and tags included', (_lang, texts) => {
    expect(marks(texts)).toEqual(marks(originals));
  });
});
