import type { InspirationProduct } from '../../src/app/core/records/discovery';
import type { ProductCard } from '../../src/app/core/records/product-card';
import type { Call } from '../call';
import { card, leastOf, pictured, type Product } from '../catalogue';

const shown = (pictures: string[]) => pictures.map((picture) => pictured(`${picture}.webp`));

/** Goods that a project or a video uses, with as many packages as it takes. */
export const uses = (pictures: string[], call: Call, more: Product[] = []): InspirationProduct[] =>
  [...shown(pictures), ...more].map((product, i) => ({
    ...card(product, call),
    qty: Math.max(leastOf(product), i === 1 ? 2 : 1),
  }));

export const shelfOf = (pictures: string[], call: Call): ProductCard[] =>
  shown(pictures).map((product) => card(product, call));
