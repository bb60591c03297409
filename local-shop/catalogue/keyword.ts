import { LANGUAGES } from '../../src/app/core/languages';
import { sayName } from '../speech';
import type { Product } from './product';
import { products } from './products';

/** Words as they are compared: lower case, and "beads" like "bead". */
const wordsOf = (text: string) =>
  text
    .toLowerCase()
    .split(/[^\p{L}\p{N}./]+/u)
    .filter(Boolean)
    .map((word) => (word.length > 3 ? word.replace(/s$/, '') : word));

const texts = new Map<Product, string>();

/** All that a product may be found by, each word after a blank. */
function textOf(product: Product): string {
  let text = texts.get(product);
  if (text === undefined) {
    const { name, code, good, categories } = product;
    text = ` ${wordsOf([name, ...LANGUAGES.map((lang) => sayName(name, lang)), code, good.material, good.shape, categories[0].name, categories.at(-1)!.name].join(' ')).join(' ')}`;
    texts.set(product, text);
  }
  return text;
}

/** The product must have a word for every word sought, at least its beginning. */
export function matches(keyword: string): (product: Product) => boolean {
  const words = wordsOf(keyword);
  return (product) => words.every((word) => textOf(product).includes(` ${word}`));
}

/** The product with exactly this code, unless the shop may not show it. */
export const byCode = (keyword: string | undefined) =>
  products.find(({ code, embargo, imitation }) => code === keyword?.trim().toUpperCase() && !embargo && !imitation);

/** The keyword with each unknown word replaced by the one that was most likely meant; undefined when there is none. */
export function correct(keyword: string): string | undefined {
  const known = [...new Set(products.flatMap(({ name }) => name.toLowerCase().match(/\p{L}{4,}/gu) ?? []))];
  const corrected = keyword
    .toLowerCase()
    .split(/\s+/)
    .filter(Boolean)
    .map((word) => (known.some((other) => other.startsWith(word)) ? word : closest(word, known)));
  return corrected.includes(undefined) ? undefined : corrected.join(' ');
}

function closest(word: string, known: string[]): string | undefined {
  const [best] = known.map((other) => ({ other, far: distance(word, other) })).sort((a, b) => a.far - b.far);
  return best.far <= Math.min(2, word.length / 3) ? best.other : undefined;
}

/** Letters to insert, drop or replace. */
function distance(from: string, to: string): number {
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
