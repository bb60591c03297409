import { ProductCard } from '../../../../core/records/product-card';
import { ListAd } from '../../../../core/records/product-list';

/** An advertisement at its place among the products: the first, the second… of the list. */
export type PlacedAd = ListAd & { isListBanner: true; turn: number };

export type FeedRow = ProductCard | PlacedAd;

export const isAd = (row: FeedRow): row is PlacedAd => 'isListBanner' in row;

/** The first advertisement stands before the 7th product, the others 16 products apart. */
const FIRST_AD = 6;
const AD_EVERY = 16;

/** The products of one page with the advertisements among them, which take turns. `before`: products on earlier pages. */
export function withAds(products: ProductCard[], before: number, ads: ListAd[]): FeedRow[] {
  return products.flatMap((product, i): FeedRow[] => {
    const turn = (before + i - FIRST_AD) / AD_EVERY;
    if (!ads.length || turn < 0 || !Number.isInteger(turn)) return [product];
    return [{ ...ads[turn % ads.length], isListBanner: true, turn }, product];
  });
}
