import type { ProductCard } from '../../src/app/core/records/product-card';
import { AreaType } from '../../src/app/core/search/area-type';
import type { Call } from '../call';
import { card } from './card';
import { draw } from './draw';
import type { Product } from './product';
import { product, products } from './products';
import { find } from './search';

const STRIP = 10;

/** The first few as cards, without those named and without a picture twice. */
export function strip(list: (Product | undefined)[], call: Call, not: Product[] = []): ProductCard[] {
  const shown = new Set(not.map(({ good }) => good));
  const chosen: Product[] = [];
  for (const each of list) {
    if (chosen.length === STRIP) break;
    if (!each || each.gone || shown.has(each.good)) continue;
    shown.add(each.good);
    chosen.push(each);
  }
  return chosen.map((each) => card(each, call));
}

/** Goods that look or serve alike, the closest first and each picture once before any comes again. */
export function similarTo(to: Product, call: Call): Product[] {
  const nearness = ({ categories, values, good, place }: Product) =>
    4 * categories.filter((each) => to.categories.includes(each)).length +
    3 * Object.keys(values).filter((id) => values[Number(id)] === to.values[Number(id)]).length +
    (good === to.good ? 10 : 0) -
    12 * Math.floor(place);
  return find({}, call)
    .map((each) => ({ each, near: nearness(each) }))
    .sort((a, b) => b.near - a.near)
    .map(({ each }) => each);
}

/** What others had in their cart as well: things from other departments that go with it. */
export const boughtWith = (from: Product, call: Call): Product[] =>
  find({}, call)
    .filter(({ categories }) => categories[0] !== from.categories[0])
    .sort((a, b) => draw(`with ${from.good.file} ${a.good.file}`) - draw(`with ${from.good.file} ${b.good.file}`));

/** An endless stream that differs from person to person. */
export const mayLike = (call: Call, categoryId?: number): Product[] => {
  const placeOf = ({ place, id }: Product) => Math.floor(place) + draw(`${call.owner} ${id}`);
  return find({ categoryId }, call).sort((a, b) => placeOf(a) - placeOf(b));
};

export const bargains = (call: Call, categoryId?: number): Product[] =>
  find({ areaType: AreaType.Closeout, categoryId }, call);

export const recentlyViewed = (call: Call): Product[] =>
  call.state.shelves.of(call.owner).viewed.flatMap(({ productId }) => product(productId) ?? []);

/** Goods of earlier orders, those bought most often first. */
export const boughtBefore = (call: Call): Product[] =>
  call.customer
    ? find({}, call).filter(({ good, place }) => place < 1 && draw(`bought ${call.owner} ${good.file}`) < 0.15)
    : [];

/** Goods offered to the signed-in customer alone. */
export const onlyForYou = (): Product[] => products.filter((each) => each.onlyForYou && !each.gone);
