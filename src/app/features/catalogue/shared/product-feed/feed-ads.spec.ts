import { ProductCard } from '../../../../core/records/product-card';
import { ListAd } from '../../../../core/records/product-list';
import { FeedRow, insertAds, isAd } from './feed-ads';

const products = (count: number) => Array.from({ length: count }, (_, id) => ({ base: { id } }) as ProductCard);
const ads = ['A', 'B', 'C'].map((info2) => ({ info2 }) as ListAd);

/** Each advertisement by its headline and the number of products before it on the page. */
const places = (rows: FeedRow[]) =>
  rows.flatMap((row, i) => (isAd(row) ? [row.info2 + rows.slice(0, i).filter((r) => !isAd(r)).length] : []));

it.each([
  ['a short first page', 6, 0, 3, []],
  ['the 7th product', 7, 0, 3, ['A6']],
  ['every 16th after it', 23, 0, 3, ['A6', 'B22']],
  ['two on the second page', 20, 20, 3, ['B2', 'C18']],
  ['they take turns', 20, 40, 3, ['A14']],
  ['a single one', 20, 20, 1, ['A2', 'A18']],
  ['none at all', 20, 0, 0, []],
])('advertisements: %s', (_, count, before, known, expected) => {
  expect(places(insertAds(products(count), before, ads.slice(0, known)))).toEqual(expected);
});
