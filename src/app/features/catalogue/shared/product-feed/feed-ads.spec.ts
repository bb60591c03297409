import { ProductCard } from '../../../../core/records/product-card';
import { ListAd } from '../../../../core/records/product-list';
import { FeedRow, insertAds, isAd } from './feed-ads';

const products = (count: number) => Array.from({ length: count }, (_, id) => ({ base: { id } }) as ProductCard);
const ads = ['A', 'B', 'C'].map((info2) => ({ info2 }) as ListAd);

/** Returns each advertisement by its headline and the number of products before it on the page. */
const describeAds = (rows: FeedRow[]) =>
  rows.flatMap((row, i) => (isAd(row) ? [row.info2 + rows.slice(0, i).filter((r) => !isAd(r)).length] : []));

it.each([
  ['nowhere on a short first page', 6, 0, 3, []],
  ['before the 7th product', 7, 0, 3, ['A6']],
  ['then after every 16 products', 23, 0, 3, ['A6', 'B22']],
  ['twice on the second page', 20, 20, 3, ['B2', 'C18']],
  ['again from the first one after the last one', 20, 40, 3, ['A14']],
  ['repeatedly if there is only one', 20, 20, 1, ['A2', 'A18']],
  ['nowhere if there are none', 20, 0, 0, []],
])('inserts advertisements %s', (_, count, earlierProducts, adCount, expected) => {
  expect(describeAds(insertAds(products(count), earlierProducts, ads.slice(0, adCount)))).toEqual(expected);
});
