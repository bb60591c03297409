import { valuesOf } from './attributes';
import { baseProducts, rangeOf } from './base-products';
import { packagesOf } from './package';
import { createProduct, type Product } from './product';
import { sizesOf } from './sizes';

/** All products, with the same ids at each start. */
export const products: Product[] = baseProducts.flatMap((base, g) =>
  sizesOf(base).flatMap((size, step) => {
    const article = { base, size, step, values: valuesOf(base, size) };
    return packagesOf(base).map((pack, p) => createProduct(article, pack, 10_000 + g * 100 + step * 10 + p));
  }),
);

const byId = new Map(products.map((known) => [known.id, known]));

export const productById = (id: number | string | undefined) => byId.get(Number(id));

const families = new Map<string, Product[]>();
for (const known of products) {
  const range = rangeOf(known.base);
  const family = families.get(range);
  if (family) family.push(known);
  else families.set(range, [known]);
}

/** Returns the product in all its colours, sizes and packages. */
export const familyOf = ({ base }: Product): Product[] => families.get(rangeOf(base)) ?? [];

/** Returns the product that a picture shows, in its usual size and package. */
export const productByPicture = (file: string): Product => products.find(({ base }) => base.file === file)!;
