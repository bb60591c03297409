import type {
  FilterCategoryNode,
  FilterChip,
  FilterFacets,
  FilterProperty,
} from '../../src/app/core/records/product-list';
import { translate } from '../translations';
import { type Attribute, attributes } from './attributes';
import { categories, type Category, categoryById } from './categories';
import type { Product } from './product';
import { chosenValues, type Condition, type Hit } from './search';
import { offerKinds, protections } from './tags';

/** Returns the filters for a search result. Each count is the number of products found if only that value is chosen. */
export function facetsOf(condition: Condition, hits: Hit[], lang: string): FilterFacets {
  /** The products found if this part of the condition is ignored. */
  const productsExcept = (about: string) =>
    hits.filter(({ failedTest }) => failedTest === undefined || failedTest === about).map(({ product }) => product);

  const { propertyValues = {}, propertyValueGroups = {}, propertyOffers = [], protectionType } = condition;
  return {
    categories: categoryTree(categoryById(condition.categoryId), productsExcept('category'), lang),
    offers: {
      vals: offerKinds
        .map(({ id, name, test }) => ({ id, name, on: propertyOffers.includes(id), test }))
        .filter(({ id, on, test }) => on || productsExcept(`offer ${id}`).some(test))
        .map(({ id, name, on }) => ({ id, name: translate(name, lang), on })),
    },
    protections: protections
      .map(({ id, name, test }) => ({
        protectionType: id,
        protectionName: name,
        productQty: productsExcept('protection').filter(test).length,
        on: id === protectionType,
      }))
      .filter(({ productQty }) => productQty > 0),
    properties: attributes
      .map((attribute) => {
        const chosen = chosenValues(condition)[attribute.id] ?? [];
        return propertyOf(attribute, productsExcept(String(attribute.id)), chosen, lang);
      })
      .filter(({ vals }) => vals.length > 1 || vals.some(({ on }) => on)),
    propertyValueObjs: chipsOf(propertyValues, lang),
    propertyValueGroupObjs: chipsOf(propertyValueGroups, lang),
    PropertyValueIds: propertyValues,
    PropertyValueGroupIds: propertyValueGroups,
  };
}

/**
 * Returns the departments, or the chosen category with its subcategories. Without subcategories, returns its siblings.
 */
function categoryTree(chosen: Category | undefined, found: Product[], lang: string): FilterCategoryNode[] {
  const node = (which: Category, below: Category[]): FilterCategoryNode => ({
    id: which.id,
    name: translate(which.name, lang),
    productQty: found.filter((product) => product.categories.includes(which)).length,
    on: which === chosen,
    subList: below.map((child) => node(child, [])).filter(({ productQty }) => productQty > 0),
  });
  if (!chosen) return categories.map((root) => node(root, root.children)).filter(({ productQty }) => productQty > 0);
  if (chosen.children.length || !chosen.parent) return [node(chosen, chosen.children)];
  const { parent } = chosen;
  return [node(parent, [chosen, ...parent.children.filter((sibling) => sibling !== chosen)])];
}

function propertyOf(
  { id, name, group, values }: Attribute,
  found: Product[],
  chosen: number[],
  lang: string,
): FilterProperty {
  const counts = new Map<number, number>();
  for (const product of found) counts.set(product.values[id], (counts.get(product.values[id]) ?? 0) + 1);
  const vals = [...values]
    .map(([value, valueId]) => ({
      id: valueId,
      name: translate(value, lang),
      count: counts.get(valueId) ?? 0,
      on: chosen.includes(valueId),
      group,
    }))
    .filter(({ count, on }) => count > 0 || on)
    // sort sizes by length, all other values by count
    .sort((a, b) => parseFloat(a.name) - parseFloat(b.name) || b.count - a.count);
  return { id, name: translate(name, lang), on: true, vals };
}

function chipsOf(chosen: Record<string, number[]>, lang: string): FilterChip[] {
  return Object.entries(chosen).flatMap(([attribute, ids]) => {
    const names = attributes.find(({ id }) => id === Number(attribute))?.values ?? [];
    return [...names]
      .filter(([, id]) => ids.includes(id))
      .map(([name, id]) => ({ id, pvId: Number(attribute), name: translate(name, lang) }));
  });
}
