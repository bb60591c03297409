import type { CatFilterOption } from '../../src/app/core/records/category';
import { translate } from '../translations';
import { keywordTest } from './keyword';
import type { Product } from './product';

/** Filters a list by category and by name or code. */
export function filterProducts(list: Product[], categoryId?: number | string, nameOrCode = ''): Product[] {
  const matchesKeyword = keywordTest(nameOrCode);
  return list.filter(
    (product) =>
      matchesKeyword(product) &&
      (!Number(categoryId) || product.categories.some(({ id }) => id === Number(categoryId))),
  );
}

/** Returns the first two category levels of these products, for the category filter. */
export function categoryFilters(list: Product[], lang: string): CatFilterOption[] {
  const present = new Set(list.flatMap(({ categories }) => categories.slice(0, 2)));
  return [...present]
    .map((each) => ({ path: each.parent ? [each.parent.id, each.id] : [each.id, 0], each }))
    .sort((a, b) => a.path[0] - b.path[0] || a.path[1] - b.path[1])
    .map(({ each }) => ({ id: each.id, name: translate(each.name, lang), lv: each.parent ? 2 : 1 }));
}
