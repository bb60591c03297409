/*
 * Answers the search box: keyword suggestions and matching categories while the customer types,
 * and fixed lists before that. Names are translated first and matched afterwards, so customers
 * search in their own language. One TypedWords object per request both decides what matches and
 * marks the matches as HTML.
 */
import { escapeHtml } from '../../src/app/core/html';
import type { HotCategory, InitialSearchSuggestions, Suggestion } from '../../src/app/core/records/search';
import { translate, translateProductName } from '../translations';
import { categories, type Category, descendantsOf } from './categories';
import { patternOf, wordsOf } from './keyword';
import { products } from './products';

/**
 * At most 4 codes leave at least 2 of the 6 suggestions for product names.
 */
const MAX_RESULTS = { suggestions: 6, codes: 4, categories: 3 };

const POPULAR_KEYWORDS = [
  'Czech Glass',
  'Evil Eye Beads',
  'Jump & Split Rings',
  'Letter Beads',
  'Lobster Clasps',
  'Elastic Cord',
];

/** Product names for the current season. */
const SEASONAL_KEYWORDS = ['Flowers & Butterflies', 'Heart Charms'];

/**
 * Copied first because sort works in place and the products array is shared.
 */
const bySales = [...products]
  .filter(({ listed, discontinued }) => listed && !discontinued)
  .sort((a, b) => b.sold - a.sold);
const allCategories = categories.flatMap((root) => [root, ...descendantsOf(root)]);

/** Finds and highlights the typed words in a text. */
class TypedWords {
  private readonly patterns: RegExp[];
  /**
   * Has no g flag, so test() keeps no position between calls and the pattern can be reused.
   */
  private readonly anyWord: RegExp;

  constructor(text: string) {
    const words = wordsOf(text);
    this.patterns = words.map((word) => new RegExp(patternOf(word), 'iu'));
    // the typed form comes first, so that a plural is highlighted as a whole
    const any = [...text.split(/\s+/).filter(Boolean), ...words].map(patternOf);
    // The outer group makes split() keep the matches at odd positions, which bold() relies on. A
    // further capturing group from patternOf would shift them.
    this.anyWord = new RegExp(`(${any.join('|')})`, 'iu');
  }

  /**
   * Without the length check, text without words would match everything, because every() is true
   * for an empty list.
   */
  allIn(text: string): boolean {
    return this.patterns.length > 0 && this.patterns.every((word) => word.test(text));
  }

  anyIn(text: string): boolean {
    return this.anyWord.test(text);
  }

  /** Returns the text as HTML with the typed words in bold. */
  bold(text: string): string {
    // Escaping comes after the split, so that typing "amp" can't match inside an escaped
    // ampersand.
    const parts = text.split(this.anyWord).map(escapeHtml);
    return parts.map((part, i) => (i % 2 ? `<b>${part}</b>` : part)).join('');
  }
}

/** Suggests keywords from the names of the best-selling products, without the parts that don't match. */
export function suggestions(text: string, lang: string): Suggestion[] {
  const typed = new TypedWords(text);
  const found = new Set<string>();
  const code = text.trim().toUpperCase();
  // Two letters and a digit, such as "ab1", count as the start of a product code.
  if (/^[A-Z]{2}\d/.test(code)) {
    for (const product of bySales)
      if (found.size < MAX_RESULTS.codes && product.code.startsWith(code)) found.add(product.code);
  }
  for (const { name } of bySales) {
    if (found.size === MAX_RESULTS.suggestions) break;
    // The part before the first comma always stays. For "red", a name like "Glass beads, round,
    // red" becomes "Glass beads red". Names that shorten to the same text take one place in the
    // set.
    const [kind, ...facts] = translateProductName(name, lang).split(', ');
    const fitting = [kind, ...facts.filter((fact) => typed.anyIn(fact))].join(' ');
    if (typed.allIn(fitting)) found.add(fitting);
  }
  // Categories step in only if neither codes nor names were found.
  if (!found.size) for (const { name } of matchingCategories(text, lang)) found.add(name);
  return [...found].map((keyword) => ({ keyword, hlight: typed.bold(keyword) }));
}

const categoryRecord = ({ id, name }: Category, lang: string): HotCategory => ({ id, name: translate(name, lang) });

export function matchingCategories(text: string, lang: string): HotCategory[] {
  const typed = new TypedWords(text);
  return allCategories
    .map((each) => categoryRecord(each, lang))
    .filter(({ name }) => typed.allIn(name))
    .slice(0, MAX_RESULTS.categories)
    .map((each) => ({ ...each, colorName: typed.bold(each.name) }));
}

export const searchStart = (lang: string): InitialSearchSuggestions => ({
  topKeywords: POPULAR_KEYWORDS.map((word) => translate(word, lang)),
  holidayKeywords: SEASONAL_KEYWORDS.map((word) => translate(word, lang)),
  countryHotCategory: categories.slice(1, 7).map((each) => categoryRecord(each, lang)),
});
