import type { InspirationProduct } from '../../src/app/core/records/discovery';
import type { ProductCard } from '../../src/app/core/records/product-card';
import type { Call } from '../call';
import { minQtyOf, type Product, productByPicture, productCard } from '../catalogue';

const productsByPictures = (pictures: string[]) => pictures.map((picture) => productByPicture(`${picture}.webp`));

/** Returns the products in these pictures with the number of packages needed. */
export const productsWithQty = (pictures: string[], call: Call, more: Product[] = []): InspirationProduct[] =>
  [...productsByPictures(pictures), ...more].map((product, i) => ({
    ...productCard(product, call),
    qty: Math.max(minQtyOf(product), i === 1 ? 2 : 1),
  }));

/** Returns the products in these pictures. */
export const productCards = (pictures: string[], call: Call): ProductCard[] =>
  productsByPictures(pictures).map((product) => productCard(product, call));
