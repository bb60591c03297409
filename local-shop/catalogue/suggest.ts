import { escapeHtml } from '../../src/app/core/html';
import type { HotCategory, SearchStart, Suggestion } from '../../src/app/core/records/search';
import { translate, translateProductName } from '../translations';
import { categories, type Category, descendantsOf } from './categories';
import { patternOf, wordsOf } from './keyword';
import { products } from './products';

const MOST = { suggestions: 6, codes: 4, categories: 3 };

const POPULAR = [
  'Czech Glass',
  'Evil Eye Beads',
  'Jump & Split Rings',
  'Letter Beads',
  'Lobster Clasps',
  'Elastic Cord',
];

/** What the season asks for, in words of the shop. */
const SEASON = ['Flowers & Butterflies', 'Heart Charms'];

const bySales = [...products]
  .filter(({ listed, discontinued }) => listed && !discontinued)
  .sort((a, b) => b.sold - a.sold);
const allCategories = categories.flatMap((root) => [root, ...descendantsOf(root)]);

/** The typed words in a text: whether it has them all, and the text as HTML with them in bold. */
class Typed {
  private readonly words: RegExp[];
  private readonly any: RegExp;

  constructor(text: string) {
    const words = wordsOf(text);
    this.words = words.map((word) => new RegExp(patternOf(word), 'iu'));
    // a plural is bold to its end
    const any = [...text.split(/\s+/).filter(Boolean), ...words].map(patternOf);
    this.any = new RegExp(`(${any.join('|')})`, 'iu');
  }

  isIn(text: string): boolean {
    return this.words.length > 0 && this.words.every((word) => word.test(text));
  }

  touches(text: string): boolean {
    return this.any.test(text);
  }

  bold(text: string): string {
    const parts = text.split(this.any).map(escapeHtml);
    return parts.map((part, i) => (i % 2 ? `<b>${part}</b>` : part)).join('');
  }
}

/** What others called the things that have these words: the kind, and no more of the name than it takes. */
export function suggestions(text: string, lang: string): Suggestion[] {
  const typed = new Typed(text);
  const found = new Set<string>();
  const code = text.trim().toUpperCase();
  if (/^[A-Z]{2}\d/.test(code)) {
    for (const product of bySales)
      if (found.size < MOST.codes && product.code.startsWith(code)) found.add(product.code);
  }
  for (const { name } of bySales) {
    if (found.size === MOST.suggestions) break;
    const [kind, ...facts] = translateProductName(name, lang).split(', ');
    const fitting = [kind, ...facts.filter((fact) => typed.touches(fact))].join(' ');
    if (typed.isIn(fitting)) found.add(fitting);
  }
  if (!found.size) for (const { name } of matchingCategories(text, lang)) found.add(name);
  return [...found].map((keyword) => ({ keyword, hlight: typed.bold(keyword) }));
}

const named = ({ id, name }: Category, lang: string): HotCategory => ({ id, name: translate(name, lang) });

export function matchingCategories(text: string, lang: string): HotCategory[] {
  const typed = new Typed(text);
  return allCategories
    .map((each) => named(each, lang))
    .filter(({ name }) => typed.isIn(name))
    .slice(0, MOST.categories)
    .map((each) => ({ ...each, colorName: typed.bold(each.name) }));
}

export const searchStart = (lang: string): SearchStart => ({
  topKeywords: POPULAR.map((word) => translate(word, lang)),
  holidayKeywords: SEASON.map((word) => translate(word, lang)),
  countryHotCategory: categories.slice(1, 7).map((each) => named(each, lang)),
});
