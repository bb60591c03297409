import type { ProductCard } from '../../src/app/core/records/product-card';
import { AreaType } from '../../src/app/core/search/area-type';
import type { Call } from '../call';
import { productCard } from './card';
import type { Product } from './product';
import { productById, products } from './products';
import { findProducts } from './search';
import { seededRandom } from './seeded-random';

const MAX_CARDS = 10;

/** The first few as cards, without those named and without a picture twice. */
export function firstCards(list: (Product | undefined)[], call: Call, excluded: Product[] = []): ProductCard[] {
  const shown = new Set(excluded.map(({ good }) => good));
  const chosen: Product[] = [];
  for (const each of list) {
    if (chosen.length === MAX_CARDS) break;
    if (!each || each.discontinued || shown.has(each.good)) continue;
    shown.add(each.good);
    chosen.push(each);
  }
  return chosen.map((each) => productCard(each, call));
}

/** Goods that look or serve alike, the closest first and each picture once before any comes again. */
export function similarTo(to: Product, call: Call): Product[] {
  const nearness = ({ categories, values, good, rank }: Product) =>
    4 * categories.filter((each) => to.categories.includes(each)).length +
    3 * Object.keys(values).filter((id) => values[Number(id)] === to.values[Number(id)]).length +
    (good === to.good ? 10 : 0) -
    12 * Math.floor(rank);
  return findProducts({}, call)
    .map((each) => ({ each, near: nearness(each) }))
    .sort((a, b) => b.near - a.near)
    .map(({ each }) => each);
}

/** What others had in their cart as well: things from other departments that go with it. */
export const boughtWith = (from: Product, call: Call): Product[] =>
  findProducts({}, call)
    .filter(({ categories }) => categories[0] !== from.categories[0])
    .sort(
      (a, b) =>
        seededRandom(`with ${from.good.file} ${a.good.file}`) - seededRandom(`with ${from.good.file} ${b.good.file}`),
    );

/** An endless stream that differs from person to person. */
export const youMayLike = (call: Call, categoryId?: number): Product[] => {
  const placeOf = ({ rank, id }: Product) => Math.floor(rank) + seededRandom(`${call.owner} ${id}`);
  return findProducts({ categoryId }, call).sort((a, b) => placeOf(a) - placeOf(b));
};

export const bargains = (call: Call, categoryId?: number): Product[] =>
  findProducts({ areaType: AreaType.Closeout, categoryId }, call);

export const recentlyViewed = (call: Call): Product[] =>
  call.state.savedItems.of(call.owner).viewed.flatMap(({ productId }) => productById(productId) ?? []);

/** Goods of earlier orders, those bought most often first. */
export const boughtBefore = (call: Call): Product[] =>
  call.customer
    ? findProducts({}, call).filter(
        ({ good, rank }) => rank < 1 && seededRandom(`bought ${call.owner} ${good.file}`) < 0.15,
      )
    : [];

/** Goods offered to the signed-in customer alone. */
export const onlyForYou = (): Product[] => products.filter((each) => each.onlyForYou && !each.discontinued);
