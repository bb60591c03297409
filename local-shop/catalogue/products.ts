import { valuesOf } from './attributes';
import { goods, rangeOf } from './goods';
import { packagesOf } from './package';
import { createProduct, type Product } from './product';
import { sizesOf } from './sizes';

/** All products, with the same ids at each start. */
export const products: Product[] = goods.flatMap((good, g) =>
  sizesOf(good).flatMap((size, step) => {
    const article = { good, size, step, values: valuesOf(good, size) };
    return packagesOf(good).map((pack, p) => createProduct(article, pack, 10_000 + g * 100 + step * 10 + p));
  }),
);

const byId = new Map(products.map((known) => [known.id, known]));

export const productById = (id: number | string | undefined) => byId.get(Number(id));

const families = new Map<string, Product[]>();
for (const known of products) {
  const range = rangeOf(known.good);
  const family = families.get(range);
  if (family) family.push(known);
  else families.set(range, [known]);
}

/** Returns the product in all its colours, sizes and packages. */
export const familyOf = ({ good }: Product): Product[] => families.get(rangeOf(good)) ?? [];

/** Returns the product that a picture shows, in its usual size and package. */
export const productByPicture = (file: string): Product => products.find(({ good }) => good.file === file)!;
