import type { CategoryItem } from '../../src/app/core/records/category';
import type { Call, Routes } from '../call';
import { pictureUrl } from '../catalogue/base-products';
import { categories, type Category, categoryById, descendantsOf } from '../catalogue/categories';
import { translate } from '../translations';

const item =
  ({ lang }: Call) =>
  ({ id, name, parent, children, picture }: Category): CategoryItem => ({
    id,
    name: translate(name, lang),
    parentId: parent?.id ?? null,
    ifLeaf: children.length ? 0 : 1,
    imageUrl: parent ? pictureUrl(picture) : picture,
  });

export const categoryRoutes: Routes = {
  'GET category/getRootCategories': (call) => categories.map(item(call)),
  'GET category/getAllCategories': (call) =>
    Object.fromEntries(categories.map((root) => [root.id, descendantsOf(root).map(item(call))])),
  'GET category/showAllCategories/:id': (call) => {
    const root = categoryById(Number(call.params['id']));
    return root ? descendantsOf(root).map(item(call)) : [];
  },
  'GET category/showSubCategories/:id/:level': (call) =>
    categoryById(Number(call.params['id']))?.children.map(item(call)) ?? [],
};
