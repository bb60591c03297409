import type { ProductCard } from '../../src/app/core/records/product-card';
import { AreaType } from '../../src/app/core/search/area-type';
import type { Call } from '../call';
import { productCard } from './card';
import type { Product } from './product';
import { productById, products } from './products';
import { findProducts } from './search';
import { seededRandom } from './seeded-random';

const MAX_CARDS = 10;

/** Returns the first products of a list as cards. Skips excluded and discontinued products and repeated pictures. */
export function firstCards(list: (Product | undefined)[], call: Call, excluded: Product[] = []): ProductCard[] {
  const shown = new Set(excluded.map(({ base }) => base));
  const chosen: Product[] = [];
  for (const each of list) {
    if (chosen.length === MAX_CARDS) break;
    if (!each || each.discontinued || shown.has(each.base)) continue;
    shown.add(each.base);
    chosen.push(each);
  }
  return chosen.map((each) => productCard(each, call));
}

/** Returns products by similarity of category and attributes. Repeats a picture only after all others. */
export function similarTo(target: Product, call: Call): Product[] {
  const rating = ({ categories, values, base, rank }: Product) =>
    4 * categories.filter((each) => target.categories.includes(each)).length +
    3 * Object.keys(values).filter((id) => values[Number(id)] === target.values[Number(id)]).length +
    (base === target.base ? 10 : 0) -
    12 * Math.floor(rank);
  return findProducts({}, call)
    .map((each) => ({ each, near: rating(each) }))
    .sort((a, b) => b.near - a.near)
    .map(({ each }) => each);
}

/** Returns products from other departments that other customers have bought with this one. */
export const boughtWith = (source: Product, call: Call): Product[] =>
  findProducts({}, call)
    .filter(({ categories }) => categories[0] !== source.categories[0])
    .sort(
      (a, b) =>
        seededRandom(`with ${source.base.file} ${a.base.file}`) -
        seededRandom(`with ${source.base.file} ${b.base.file}`),
    );

/** Returns all products in an order that is different for each customer. */
export const youMayLike = (call: Call, categoryId?: number): Product[] => {
  const placeOf = ({ rank, id }: Product) => Math.floor(rank) + seededRandom(`${call.owner} ${id}`);
  return findProducts({ categoryId }, call).sort((a, b) => placeOf(a) - placeOf(b));
};

export const bargains = (call: Call, categoryId?: number): Product[] =>
  findProducts({ areaType: AreaType.Closeout, categoryId }, call);

export const recentlyViewed = (call: Call): Product[] =>
  call.state.savedItems.of(call.owner).viewed.flatMap(({ productId }) => productById(productId) ?? []);

/** Returns products that the customer has bought before. They are chosen at random, not from the orders. */
export const boughtBefore = (call: Call): Product[] =>
  call.customer
    ? findProducts({}, call).filter(
        ({ base, rank }) => rank < 1 && seededRandom(`bought ${call.owner} ${base.file}`) < 0.15,
      )
    : [];

/** Returns the products that only signed-in customers can buy. */
export const onlyForYou = (): Product[] => products.filter((each) => each.onlyForYou && !each.discontinued);
