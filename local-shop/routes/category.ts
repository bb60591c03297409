import type { CategoryItem } from '../../src/app/core/records/category';
import type { Call, Routes } from '../call';
import { below, categories, type Category, category } from '../catalogue/categories';
import { pictureUrl } from '../catalogue/goods';
import { say } from '../speech';

const item =
  ({ lang }: Call) =>
  ({ id, name, parent, children, picture }: Category): CategoryItem => ({
    id,
    name: say(name, lang),
    parentId: parent?.id ?? null,
    ifLeaf: children.length ? 0 : 1,
    imageUrl: parent ? pictureUrl(picture) : picture,
  });

export const categoryRoutes: Routes = {
  'GET category/getRootCategories': (call) => categories.map(item(call)),
  'GET category/getAllCategories': (call) =>
    Object.fromEntries(categories.map((root) => [root.id, below(root).map(item(call))])),
  'GET category/showAllCategories/:id': (call) => {
    const root = category(Number(call.params['id']));
    return root ? below(root).map(item(call)) : [];
  },
  'GET category/showSubCategories/:id/:level': (call) =>
    category(Number(call.params['id']))?.children.map(item(call)) ?? [],
};
