import { ProductCard } from '../../../core/records/product-card';
import { ListAd } from '../../../core/records/product-list';
import { describeProduct } from '../pieces/product-facts';

/** An advertisement at its place among the products. */
export type PlacedAd = ListAd & { isListBanner: true };

export type FeedRow = ProductCard | PlacedAd;

export const isAd = (row: FeedRow): row is PlacedAd => 'isListBanner' in row;

/** The rows of one page, in the list's two layouts. The browser skips the blocks that are far from the screen. */
export interface FeedBlock {
  rows: FeedRow[];
  columns: FeedRow[][];
}

/** The first advertisement stands before the 7th product, the others 16 products apart. */
const FIRST_AD = 6;
const AD_EVERY = 16;

/** The products of one page with the advertisements among them, which take turns. `before`: products on earlier pages. */
export function withAds(products: ProductCard[], before: number, ads: ListAd[]): FeedRow[] {
  return products.flatMap((product, i): FeedRow[] => {
    const turn = (before + i - FIRST_AD) / AD_EVERY;
    if (!ads.length || turn < 0 || !Number.isInteger(turn)) return [product];
    return [{ ...ads[turn % ads.length], isListBanner: true }, product];
  });
}

/**
 * Deals the rows into two columns that end nearly level: of each two neighbours the taller card goes where there is more
 * room. Heights are estimated, since measuring would cost a layout of the whole list for each card.
 */
export function inColumns(rows: FeedRow[]): FeedRow[][] {
  const left: FeedRow[] = [];
  const right: FeedRow[] = [];
  // by how much the left column is longer
  let ahead = 0;
  for (let i = 0; i < rows.length; i += 2) {
    const pair = rows.slice(i, i + 2);
    const taller = pair.length === 2 ? linesOf(pair[0]) - linesOf(pair[1]) : 0;
    const swap = Math.abs(ahead - taller) < Math.abs(ahead + taller);
    if (swap) pair.reverse();
    ahead += swap ? -taller : taller;
    left.push(pair[0]);
    right.push(...pair.slice(1));
  }
  return [left, right];
}

/** Letters of a product's name that fit into one line of a card. */
const LINE = 21;

/** What a card shows beyond the picture and the price, in lines of text. */
function linesOf(row: FeedRow): number {
  if (isAd(row)) return 2;
  const { mark, stars, labels, hint, hurry, hasSizes } = describeProduct(row, 'list');
  const name = row.base.name.length + (mark ? 5 : 0) > LINE ? 2 : 1;
  return name + Number(!!stars) + labels.length + Number(!!hint) + Number(hurry) + (hasSizes ? 3 : 0);
}
