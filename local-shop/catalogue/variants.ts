import type { ProductVariants } from '../../src/app/core/records/product-detail';
import type { Call } from '../call';
import { translateAttribute } from '../translations';
import { pictureUrl } from './base-products';
import { productCard } from './card';
import type { Product } from './product';
import { familyOf } from './products';

/** Departments that show colours by name instead of by picture. */
const NAMED_COLOURS = ['Jewelry Findings', 'Chain, Cord & Wire'];

/** Returns the product's other colours, sizes and packages. Each group differs in one of them. */
export function variantsOf(shown: Product, call: Call): ProductVariants {
  const family = familyOf(shown).filter((other) => other === shown || !(other.discontinued || other.onlyForYou));
  /** The products that share these properties with the shown one, if there are others. */
  const alike = (...parts: ((product: Product) => unknown)[]) => {
    const same = family.filter((other) => parts.every((part) => part(other) === part(shown)));
    return same.length > 1 ? same : [];
  };
  const base = (product: Product) => product.base;
  const size = (product: Product) => product.size;
  const qty = (product: Product) => product.package.qty;

  const packages = alike(base, size).sort((a, b) => qty(a) - qty(b));
  const packings = new Map(packages.map((each) => [each.pictures[0], each]));
  packings.set(shown.pictures[0], shown);
  return {
    showColor: NAMED_COLOURS.includes(shown.categories[0].name),
    collectives: alike(size, qty).map((each) => ({
      productId: each.id,
      showColor: translateAttribute(each.base.colour.name, call.lang),
      imageUrl: pictureUrl(each.pictures[0]),
    })),
    pwSpecs: alike(base, qty)
      .sort((a, b) => parseFloat(a.size!) - parseFloat(b.size!))
      .map((each) => ({ productId: each.id, specName: each.size! })),
    packingWay:
      packings.size > 1
        ? [...packings].map(([picture, each]) => ({ productId: each.id, imageUrl: pictureUrl(picture) }))
        : [],
    packageProducts: packages.length ? packages.map((each) => productCard(each, call)) : undefined,
  };
}
