import { builtInDictionaries, Dictionary } from './built-in-dictionaries';

/** Placeholders and tags of each text: a translation may move them, but not lose one. */
const marks = (texts: Dictionary) =>
  Object.fromEntries(
    Object.entries(texts).map(([key, text]) => [key, (String(text).match(/\{\d\}|<[^>]+>/g) ?? []).sort()]),
  );

const { en: english, ...translations } = builtInDictionaries;
const originals = { ...Object.fromEntries(Object.keys(translations['de']).map((key) => [key, key])), ...english };

it.each(Object.entries(translations))('the first texts are all there in %s, placeholders and tags too', (_, texts) => {
  expect(marks(texts)).toEqual(marks(originals));
});
