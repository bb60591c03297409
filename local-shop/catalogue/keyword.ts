import { LANGUAGES } from '../../src/app/core/languages';
import { translate, translateProductName } from '../translations';
import { colourFamily } from './colour-family';
import { colourOfWord } from './colour-words';
import type { Product } from './product';
import { products } from './products';

/** Words as they are compared: lower case, and "beads" or "boxes" like one of them. */
export const wordsOf = (text: string) =>
  text
    .toLowerCase()
    // where a long word may break
    .replaceAll('\u00ad', '')
    .split(/[^\p{L}\p{N}./]+/u)
    .filter(Boolean)
    .map((word) => (word.length > 3 ? word.replace(/(?<=s|x|ch|sh)es$|s$/, '') : word));

/** From so many letters on a word is also found inside a longer one: "quoise", or "Perlen" in "Glasperlen". */
const MIN_PART_LENGTH = 5;

/** Japanese puts no blanks between words. */
const matchesInsideWords = (word: string) => word.length >= MIN_PART_LENGTH || /[\u3040-\u9fff]/.test(word);

/** A sought word as a regular expression finds it. */
export const patternOf = (word: string) =>
  (matchesInsideWords(word) ? '' : '(?<![\\p{L}\\p{N}])') + word.replace(/[\\^$.*+?()[\]{}|/]/g, '\\$&');

const searchTexts = new Map<Product, string>();

/** All that a product may be found by, each word between blanks. */
function searchTextOf(product: Product): string {
  let text = searchTexts.get(product);
  if (text === undefined) {
    const { name, code, good, categories } = product;
    const kinds = categories.flatMap((each) => LANGUAGES.map((lang) => translate(each.name, lang)));
    const names = LANGUAGES.map((lang) => translateProductName(name, lang));
    text = ` ${wordsOf([name, ...names, code, good.material, good.shape, ...kinds].join(' ')).join(' ')} `;
    searchTexts.set(product, text);
  }
  return text;
}

/** What joins a Japanese colour to its noun, as in "青いビーズ". */
const JAPANESE_COLOUR_SUFFIX = /色?[いの](?=[\u30a0-\u9fff])/g;

/** The product must have a word for every word sought, at least its beginning, or its colour. Signs alone find nothing. */
export function keywordTest(keyword: string): (product: Product) => boolean {
  const tests = wordsOf(keyword.replace(JAPANESE_COLOUR_SUFFIX, ' ')).map(wordTest);
  if (!tests.length && keyword.trim()) return () => false;
  return (product) => tests.every((test) => test(product));
}

function wordTest(word: string): (product: Product) => boolean {
  const colour = colourOfWord(word);
  // "red" is no beginning of "redonda"
  const forms = colour ? [` ${word} `, ` ${colour} `] : [matchesInsideWords(word) ? word : ` ${word}`];
  return (product) =>
    forms.some((form) => searchTextOf(product).includes(form)) ||
    (!!colour && colourFamily(product.good.colour).toLowerCase().includes(colour));
}

/** The product with exactly this code, unless the shop may not show it. */
export const productByCode = (keyword: string | undefined) =>
  products.find(({ code, embargo, imitation }) => code === keyword?.trim().toUpperCase() && !embargo && !imitation);

/** The keyword with each unknown word replaced by the one that was most likely meant; undefined when there is none. */
export function correctSpelling(keyword: string): string | undefined {
  const known = [...new Set(products.flatMap(({ name }) => name.toLowerCase().match(/\p{L}{4,}/gu) ?? []))];
  const corrected = keyword
    .toLowerCase()
    .split(/\s+/)
    .filter(Boolean)
    .map((word) => (known.some((other) => other.startsWith(word)) ? word : closest(word, known)));
  return corrected.includes(undefined) ? undefined : corrected.join(' ');
}

function closest(word: string, known: string[]): string | undefined {
  const [best] = known.map((other) => ({ other, far: editDistance(word, other) })).sort((a, b) => a.far - b.far);
  return best.far <= Math.min(2, word.length / 3) ? best.other : undefined;
}

/** Letters to insert, drop or replace. */
function editDistance(from: string, to: string): number {
  let row = [...to, ''].map((_, i) => i);
  for (const [i, letter] of [...from].entries()) {
    const next = [i + 1];
    for (const [j, other] of [...to].entries()) {
      next.push(Math.min(next[j] + 1, row[j + 1] + 1, row[j] + (letter === other ? 0 : 1)));
    }
    row = next;
  }
  return row[to.length];
}
