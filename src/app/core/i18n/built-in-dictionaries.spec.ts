import { builtInDictionaries, Dictionary } from './built-in-dictionaries';

/** Returns the placeholders and tags of each text. A translation may move them, but must keep them all. */
const placeholdersAndTags = (texts: Dictionary) =>
  Object.fromEntries(
    Object.entries(texts).map(([key, text]) => [key, (String(text).match(/\{\d\}|<[^>]+>/g) ?? []).sort()]),
  );

const { en: english, ...translations } = builtInDictionaries;
const originals = { ...Object.fromEntries(Object.keys(translations['de']).map((key) => [key, key])), ...english };

it.each(Object.entries(translations))(
  'has a translation of each text in %s, with all placeholders and tags',
  (_, texts) => {
    expect(placeholdersAndTags(texts)).toEqual(placeholdersAndTags(originals));
  },
);
