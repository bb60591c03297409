import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { LANGUAGES } from '../src/app/core/languages';
import type { Currency } from '../src/app/core/records/session';

const DICTIONARY_FOLDER = join(dirname(fileURLToPath(import.meta.url)), 'data/words');

/** An English text and its translations, in the order of the app's languages. */
type Dictionary = Map<string, string[]>;

const readDictionary = (file: string): Dictionary =>
  new Map(
    readFileSync(join(DICTIONARY_FOLDER, `${file}.txt`), 'utf8')
      .trim()
      .split('\n')
      .map((line) => line.split('|'))
      .map((texts) => [texts[0], texts]),
  );

/** Colours, materials, units and whatever else tells products apart. */
const attributes = readDictionary('facts');
/** What can be made, and where it is shown. */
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
/** Units of which there are several. Russian has a form of its own for two to four. */
const units = readDictionary('units');

const lookUp = (words: Dictionary, text: string, lang: string): string | undefined =>
  words.get(text)?.[LANGUAGES.findIndex((known) => known === lang)] || undefined;

/** A text of the shop in the customer's language; English when the shop has no words for it. */
export const translate = (text: string, lang: string, ...args: string[]): string =>
  args.reduce((said, arg, i) => said.replace(`{${i}}`, () => arg), lookUp(texts, text, lang) ?? text);

/** The unit behind its number: 1 strand, 5 strands. Measures are always the same. */
export function translateUnit(unit: string, qty: number, lang: string): string {
  const form = new Intl.PluralRules(lang === 'jp' ? 'ja' : lang).select(qty);
  if (unit === 'pcs' && lang === 'en' && form === 'one') return 'pc';
  const all = unit === 'pcs' ? unit : `${unit}s`;
  const several = form === 'few' ? `a few ${all}` : all;
  return (form !== 'one' && lookUp(units, several, lang)) || translate(unit, lang);
}

/** Whether a text can be read in that language, as a plain measure can in each. */
export const isTranslated = (text: string, lang: string): boolean =>
  lang === 'en' || isMeasure(text) || !/\p{L}{2}/u.test(text) || !!lookUp(texts, text, lang);

/** "12 x 7 mm" is the same everywhere. */
const isMeasure = (phrase: string) => /^[\d.x\s-]+(mm|cm|g|ml|m)$/.test(phrase);

/** Where what a good is like has no capital, even a colour. */
const LOWERCASE_ATTRIBUTES = ['es', 'fr', 'it', 'ru'];
const lowerFirst = (phrase: string) => phrase[0].toLowerCase() + phrase.slice(1);

/** The name of a good, phrase by phrase. One with a phrase that the shop can't translate stays English as a whole. */
export function translateProductName(name: string, lang: string): string {
  const phrases = name.split(', ').map((phrase) => (isMeasure(phrase) ? phrase : lookUp(productNames, phrase, lang)));
  if (phrases.includes(undefined)) return name;
  const [good, ...details] = phrases as string[];
  return [good, ...(LOWERCASE_ATTRIBUTES.includes(lang) ? details.map(lowerFirst) : details)].join(', ');
}

/** The name as it stands on a screen: its measure stays in one line. */
export const productTitle = (name: string, lang: string): string =>
  translateProductName(name, lang).replace(/([\d.-]+ x )*[\d.-]+ (mm|cm|m|g|ml)$/, (measure) =>
    measure.replaceAll(' ', '\u00a0'),
  );

/** What a good is made of or looks like, where it stands alone. */
export function translateAttribute(text: string, lang: string): string {
  const say = (words: string) => lookUp(texts, words, lang) ?? lookUp(productNames, words, lang);
  const parts = say(text) ?? text.split(', ').map(say);
  const fact = Array.isArray(parts) ? (parts.includes(undefined) ? text : parts.join(', ')) : parts;
  return fact[0].toUpperCase() + fact.slice(1);
}

/** The currency with its name as people who speak the language write it at the head of a row. */
export function localizeCurrency(lang: string, currency: Currency): Currency {
  if (lang === 'en') return currency;
  const names = new Intl.DisplayNames(lang === 'jp' ? 'ja' : lang, { type: 'currency' });
  const name = names.of(currency.code) ?? currency.name;
  return { ...currency, name: name[0].toUpperCase() + name.slice(1) };
}
