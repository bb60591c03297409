import type { CatFilterOption } from '../../src/app/core/records/category';
import { translate } from '../translations';
import { keywordTest } from './keyword';
import type { Product } from './product';

/** The products of a customer's list that are left by its category filter and its search box. */
export function filterProducts(list: Product[], categoryId?: number | string, nameOrCode = ''): Product[] {
  const isSought = keywordTest(nameOrCode);
  return list.filter(
    (product) =>
      isSought(product) && (!Number(categoryId) || product.categories.some(({ id }) => id === Number(categoryId))),
  );
}

/** Departments and second levels of the products, as the category filter offers them. */
export function categoryFilters(list: Product[], lang: string): CatFilterOption[] {
  const present = new Set(list.flatMap(({ categories }) => categories.slice(0, 2)));
  return [...present]
    .map((each) => ({ path: each.parent ? [each.parent.id, each.id] : [each.id, 0], each }))
    .sort((a, b) => a.path[0] - b.path[0] || a.path[1] - b.path[1])
    .map(({ each }) => ({ id: each.id, name: translate(each.name, lang), lv: each.parent ? 2 : 1 }));
}
