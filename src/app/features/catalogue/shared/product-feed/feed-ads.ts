import { ProductCard } from '../../../../core/records/product-card';
import { ListAd } from '../../../../core/records/product-list';

/** An advertisement at its place among the products: the first, the second… of the list. */
export type PlacedAd = ListAd & { isListBanner: true; adIndex: number };

export type FeedRow = ProductCard | PlacedAd;

export const isAd = (row: FeedRow): row is PlacedAd => 'isListBanner' in row;

/** The first advertisement stands before the 7th product, the others 16 products apart. */
const FIRST_AD_INDEX = 6;
const PRODUCTS_PER_AD = 16;

/** The products of one page with the advertisements among them, which take turns. `before`: products on earlier pages. */
export function insertAds(products: ProductCard[], before: number, ads: ListAd[]): FeedRow[] {
  return products.flatMap((product, i): FeedRow[] => {
    const turn = (before + i - FIRST_AD_INDEX) / PRODUCTS_PER_AD;
    if (!ads.length || turn < 0 || !Number.isInteger(turn)) return [product];
    return [{ ...ads[turn % ads.length], isListBanner: true, adIndex: turn }, product];
  });
}
