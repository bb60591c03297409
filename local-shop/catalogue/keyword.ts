import { LANGUAGES } from '../../src/app/core/languages';
import { translate, translateProductName } from '../translations';
import { colourFamily } from './colour-family';
import { colourOfWord } from './colour-words';
import type { Product } from './product';
import { products } from './products';

/** Splits a text into words for comparison: lower case, English plurals as singular. */
export const wordsOf = (text: string) =>
  text
    .toLowerCase()
    // soft hyphens
    .replaceAll('\u00ad', '')
    .split(/[^\p{L}\p{N}./]+/u)
    .filter(Boolean)
    .map((word) => (word.length > 3 ? word.replace(/(?<=s|x|ch|sh)es$|s$/, '') : word));

/** Words with at least this many letters are also found inside longer words, such as "Perlen" in "Glasperlen". */
const MIN_PART_LENGTH = 5;

/** Whether the word is also found inside longer words. Japanese has no spaces between words. */
const matchesInsideWords = (word: string) => word.length >= MIN_PART_LENGTH || /[\u3040-\u9fff]/.test(word);

export const patternOf = (word: string) =>
  (matchesInsideWords(word) ? '' : '(?<![\\p{L}\\p{N}])') + word.replace(/[\\^$.*+?()[\]{}|/]/g, '\\$&');

const searchTexts = new Map<Product, string>();

/** Returns all words that a product can be found by, separated by spaces. */
function searchTextOf(product: Product): string {
  let text = searchTexts.get(product);
  if (text === undefined) {
    const { name, code, base, categories } = product;
    const kinds = categories.flatMap((each) => LANGUAGES.map((lang) => translate(each.name, lang)));
    const names = LANGUAGES.map((lang) => translateProductName(name, lang));
    text = ` ${wordsOf([name, ...names, code, base.material, base.shape, ...kinds].join(' ')).join(' ')} `;
    searchTexts.set(product, text);
  }
  return text;
}

/** Connects a Japanese colour with its noun, as in "青いビーズ". */
const JAPANESE_COLOUR_SUFFIX = /色?[いの](?=[\u30a0-\u9fff])/g;

/** Returns a test for products that match all words by text or colour. Without letters or digits, nothing matches. */
export function keywordTest(keyword: string): (product: Product) => boolean {
  const tests = wordsOf(keyword.replace(JAPANESE_COLOUR_SUFFIX, ' ')).map(wordTest);
  if (!tests.length && keyword.trim()) return () => false;
  return (product) => tests.every((test) => test(product));
}

function wordTest(word: string): (product: Product) => boolean {
  const colour = colourOfWord(word);
  // match colours as whole words, so that "red" doesn't find "redonda"
  const forms = colour ? [` ${word} `, ` ${colour} `] : [matchesInsideWords(word) ? word : ` ${word}`];
  return (product) =>
    forms.some((form) => searchTextOf(product).includes(form)) ||
    (!!colour && colourFamily(product.base.colour).toLowerCase().includes(colour));
}

/** Returns the product with this code, unless it must not be shown. */
export const productByCode = (keyword: string | undefined) =>
  products.find(({ code, embargo, imitation }) => code === keyword?.trim().toUpperCase() && !embargo && !imitation);

/** Replaces unknown words by similar known ones. Returns undefined if a word has no similar one. */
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

/** Returns the number of letters to insert, remove or replace. */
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
