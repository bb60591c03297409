import { ProductCard } from '../../../../core/records/product-card';
import { ListAd } from '../../../../core/records/product-list';

/** An advertisement in a product list. `adIndex` is its number in the whole list, from 0. */
export type PlacedAd = ListAd & { isListBanner: true; adIndex: number };

export type FeedRow = ProductCard | PlacedAd;

export const isAd = (row: FeedRow): row is PlacedAd => 'isListBanner' in row;

const PRODUCTS_BEFORE_FIRST_AD = 6;
const PRODUCTS_PER_AD = 16;

/**
 * Returns the products of a list page with advertisements between them, at regular distances. After the last
 * advertisement, the first one follows again.
 * @param earlierProducts number of products on earlier list pages
 */
export function insertAds(products: ProductCard[], earlierProducts: number, ads: ListAd[]): FeedRow[] {
  return products.flatMap((product, i): FeedRow[] => {
    const adNumber = (earlierProducts + i - PRODUCTS_BEFORE_FIRST_AD) / PRODUCTS_PER_AD;
    if (!ads.length || adNumber < 0 || !Number.isInteger(adNumber)) return [product];
    return [{ ...ads[adNumber % ads.length], isListBanner: true, adIndex: adNumber }, product];
  });
}
