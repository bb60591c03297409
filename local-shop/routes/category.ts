import type { CategoryItem } from '../../src/app/core/records/category';
import type { Routes } from '../call';
import { below, categories, category, type Category } from '../catalogue/categories';
import { pictureUrl } from '../catalogue/goods';

const item = ({ id, name, parent, children, picture }: Category): CategoryItem => ({
  id,
  name,
  parentId: parent?.id ?? null,
  ifLeaf: children.length ? 0 : 1,
  imageUrl: parent ? pictureUrl(picture) : picture,
});

export const categoryRoutes: Routes = {
  'GET category/getRootCategories': () => categories.map(item),
  'GET category/getAllCategories': () => Object.fromEntries(categories.map((root) => [root.id, below(root).map(item)])),
  'GET category/showAllCategories/:id': ({ params }) => {
    const root = category(Number(params['id']));
    return root ? below(root).map(item) : [];
  },
  'GET category/showSubCategories/:id/:level': ({ params }) => category(Number(params['id']))?.children.map(item) ?? [],
};
