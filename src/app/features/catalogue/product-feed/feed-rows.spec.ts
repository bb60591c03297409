/*
 * Checks where advertisements fall among the products of a page, and how cards are dealt into two
 * columns.
 */
import { ProductCard } from '../../../core/records/product-card';
import { ListAd } from '../../../core/records/product-list';
import { FeedRow, inColumns, isAd, withAds } from './feed-rows';

const products = (count: number, change: object = {}) =>
  Array.from(
    { length: count },
    (_, i) => ({ base: { id: i, name: 'Bead' }, price: { now: 1 }, ...change }) as ProductCard,
  );
const ads = ['A', 'B', 'C'].map((info2) => ({ info2 }) as ListAd);

/** Each advertisement by its headline and the number of products before it on the page. */
const places = (rows: FeedRow[]) =>
  rows.flatMap((row, i) => (isAd(row) ? [row.info2 + rows.slice(0, i).filter((r) => !isAd(r)).length] : []));

// Each case gives the products on this page, those on earlier pages, the number of known
// advertisements and the expected places. With 20 earlier products the turn is (20 + i - 6) / 16,
// whole at i = 2 and i = 18: turns 1 and 2, so B and C. With 40 it is 3 at i = 14, and 3 % 3 leads
// back to A.
it.each([
  ['a short first page', 6, 0, 3, []],
  ['the 7th product', 7, 0, 3, ['A6']],
  ['every 16th after it', 23, 0, 3, ['A6', 'B22']],
  ['two on the second page', 20, 20, 3, ['B2', 'C18']],
  ['they take turns', 20, 40, 3, ['A14']],
  ['a single one', 20, 20, 1, ['A2', 'A18']],
  ['none at all', 20, 0, 0, []],
])('advertisements: %s', (_, count, before, known, expected) => {
  expect(places(withAds(products(count), before, ads.slice(0, known)))).toEqual(expected);
});

describe('two columns', () => {
  const ids = (rows: FeedRow[]) => inColumns(rows).map((column) => column.map((row) => (row as ProductCard).base.id));

  // Without a difference in height a pair is never swapped, so the order alone decides.
  it('deals equal cards in turn, an odd last one to the left', () => {
    expect(ids(products(5))).toEqual([
      [0, 2, 4],
      [1, 3],
    ]);
  });

  // After 0 and 1 the left column is longer, so 2, the taller of the next pair, goes right and
  // levels them. 4 and 5 then keep their order, since a swap would leave the same difference.
  it('puts the taller of two neighbours where there is more room', () => {
    const rows = products(6);
    for (const tall of [0, 2, 5]) rows[tall].seeSizeColorOptions = true;
    expect(ids(rows)).toEqual([
      [0, 3, 4],
      [1, 2, 5],
    ]);
  });
});
