import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { LANGUAGES } from '../src/app/core/languages';
import type { Currency } from '../src/app/core/records/session';

const DICTIONARY_FOLDER = join(dirname(fileURLToPath(import.meta.url)), 'data/words');

/** Translations by English text, in the order of the app's languages. The first one is the English text. */
type Dictionary = Map<string, string[]>;

const readDictionary = (file: string): Dictionary =>
  new Map(
    readFileSync(join(DICTIONARY_FOLDER, `${file}.txt`), 'utf8')
      .trim()
      .split('\n')
      .map((line) => line.split('|'))
      .map((texts) => [texts[0], texts]),
  );

/** Colours, materials, units and other attributes of products. */
const attributes = readDictionary('facts');
/** Names of finished pieces, projects and videos. */
const pieces = readDictionary('ideas');
const texts: Dictionary = new Map([
  ...readDictionary('details'),
  ...readDictionary('voices'),
  ...attributes,
  ...pieces,
  ...readDictionary('talk'),
  ...readDictionary('service'),
  ...readDictionary('orders'),
  ...readDictionary('categories'),
  ...readDictionary('accounts'),
]);
const productNames: Dictionary = new Map([...attributes, ...pieces, ...readDictionary('goods')]);
/** Plural forms of units. Russian has an additional form for 2 to 4, listed as "a few …". */
const units = readDictionary('units');

/** Returns the translation, or undefined if there is none. */
const lookUp = (words: Dictionary, text: string, lang: string): string | undefined =>
  words.get(text)?.[LANGUAGES.findIndex((known) => known === lang)] || undefined;

/** Translates a text and inserts the arguments at {0}, {1} … Returns the English text if there is no translation. */
export const translate = (text: string, lang: string, ...args: string[]): string =>
  args.reduce((result, arg, i) => result.replace(`{${i}}`, () => arg), lookUp(texts, text, lang) ?? text);

/** Translates a unit in the form for this quantity: 1 strand, 5 strands. */
export function translateUnit(unit: string, qty: number, lang: string): string {
  const form = new Intl.PluralRules(lang === 'jp' ? 'ja' : lang).select(qty);
  if (unit === 'pcs' && lang === 'en' && form === 'one') return 'pc';
  const all = unit === 'pcs' ? unit : `${unit}s`;
  const several = form === 'few' ? `a few ${all}` : all;
  return (form !== 'one' && lookUp(units, several, lang)) || translate(unit, lang);
}

/** Whether the text is available in this language. Measures and codes are the same in all languages. */
export const isTranslated = (text: string, lang: string): boolean =>
  lang === 'en' || isMeasure(text) || !/\p{L}{2}/u.test(text) || !!lookUp(texts, text, lang);

/** Whether the phrase is a measure, such as "12 x 7 mm". Measures are not translated. */
const isMeasure = (phrase: string) => /^[\d.x\s-]+(mm|cm|g|ml|m)$/.test(phrase);

/** Languages that write attributes in lower case after the name of a product. */
const LOWERCASE_ATTRIBUTES = ['es', 'fr', 'it', 'ru'];
const lowerFirst = (phrase: string) => phrase[0].toLowerCase() + phrase.slice(1);

/** Translates a product name phrase by phrase. If a phrase has no translation, the whole name stays English. */
export function translateProductName(name: string, lang: string): string {
  const phrases = name.split(', ').map((phrase) => (isMeasure(phrase) ? phrase : lookUp(productNames, phrase, lang)));
  if (phrases.includes(undefined)) return name;
  const [productName, ...details] = phrases as string[];
  return [productName, ...(LOWERCASE_ATTRIBUTES.includes(lang) ? details.map(lowerFirst) : details)].join(', ');
}

/** Returns the translated product name with non-breaking spaces in its measure. */
export const productTitle = (name: string, lang: string): string =>
  translateProductName(name, lang).replace(/([\d.-]+ x )*[\d.-]+ (mm|cm|m|g|ml)$/, (measure) =>
    measure.replaceAll(' ', '\u00a0'),
  );

/** Translates a material, colour or shape that is shown on its own, with a capital letter. */
export function translateAttribute(text: string, lang: string): string {
  const lookUpAny = (words: string) => lookUp(texts, words, lang) ?? lookUp(productNames, words, lang);
  const parts = lookUpAny(text) ?? text.split(', ').map(lookUpAny);
  const translation = Array.isArray(parts) ? (parts.includes(undefined) ? text : parts.join(', ')) : parts;
  return translation[0].toUpperCase() + translation.slice(1);
}

/** Translates the currency's name for a list, with a capital letter. */
export function localizeCurrency(lang: string, currency: Currency): Currency {
  if (lang === 'en') return currency;
  const names = new Intl.DisplayNames(lang === 'jp' ? 'ja' : lang, { type: 'currency' });
  const name = names.of(currency.code) ?? currency.name;
  return { ...currency, name: name[0].toUpperCase() + name.slice(1) };
}
