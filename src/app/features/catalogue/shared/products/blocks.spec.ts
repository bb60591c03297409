import { ProductCard } from '../../../../core/records/product-card';
import { Blocks, inColumns } from './blocks';

const products = (count: number, first = 0) =>
  Array.from(
    { length: count },
    (_, i) => ({ base: { id: first + i, name: 'Bead' }, price: { now: 1 } }) as ProductCard,
  );
const ids = (rows: ProductCard[]) => rows.map(({ base }) => base.id);

describe('two columns', () => {
  it('deals equal cards in turn, an odd last one to the left, also when one has no name', () => {
    const [nameless, ...others] = products(5);
    expect(inColumns([{ ...nameless, base: { id: 0 } as ProductCard['base'] }, ...others]).map(ids)).toEqual([
      [0, 2, 4],
      [1, 3],
    ]);
  });

  it('puts the taller of two neighbours where there is more room', () => {
    const rows = products(6);
    for (const tall of [0, 2, 5]) rows[tall].seeSizeColorOptions = true;
    expect(inColumns(rows).map(ids)).toEqual([
      [0, 3, 4],
      [1, 2, 5],
    ]);
  });
});

describe('blocks', () => {
  const shown = (blocks: Blocks<ProductCard>) => blocks.all.filter(({ isRemoved: isGone }) => !isGone);
  const show = (blocks: Blocks<ProductCard>, ...list: Parameters<Blocks<ProductCard>['update']>) => {
    blocks.update(...list);
    while (blocks.isBusy) blocks.step();
  };
  const sizes = (blocks: Blocks<ProductCard>) => shown(blocks).map(({ rows }) => rows.length);

  it('fill up page by page; an odd last card of a grid waits for its neighbour', () => {
    const blocks = new Blocks<ProductCard>();
    const rows = products(47);
    show(blocks, rows.slice(0, 23), true, false);
    expect(sizes(blocks)).toEqual([8, 8, 6]);
    const [first] = blocks.all;
    show(blocks, rows, true, true);
    expect([sizes(blocks), blocks.all[0] === first]).toEqual([[8, 8, 8, 8, 8, 7], true]);
    expect(shown(blocks).flatMap((block) => ids(block.rows))).toEqual(ids(rows));
  });

  it('keep their rows when one of them is deleted', () => {
    const blocks = new Blocks<ProductCard>();
    const rows = products(45);
    show(blocks, rows, false, true);
    const untouched = blocks.all[1].columns;
    blocks.update(
      rows.filter((_, i) => i !== 3),
      false,
      true,
    );
    expect([sizes(blocks), shown(blocks).map(({ firstIndex: first }) => first)]).toEqual([
      [7, 8, 8, 8, 8, 5],
      [0, 7, 15, 23, 31, 39],
    ]);
    expect(blocks.all[1].columns).toBe(untouched);
  });

  it('keep their rows when one of them comes first, as the product that was looked at last', () => {
    const blocks = new Blocks<ProductCard>();
    const rows = products(45);
    show(blocks, rows, false, true);
    const { all } = blocks;
    blocks.update([rows[30], ...rows.filter((_, i) => i !== 30)], false, true);
    expect(sizes(blocks)).toEqual([9, 8, 8, 7, 8, 5]);
    expect(blocks.all.map((block, i) => block === all[i])).not.toContain(false);
  });

  it('draw a page some products at a time, the first ones at once', () => {
    const blocks = new Blocks<ProductCard>();
    blocks.update(products(20), true, false);
    const [first] = sizes(blocks);
    expect([first > 3, first < 20, blocks.isBusy]).toEqual([true, true, true]);
  });

  it('of another layout or list make room at once and are swept away later', () => {
    const blocks = new Blocks<ProductCard>();
    show(blocks, products(60), true, true);
    blocks.update(products(5), false, false);
    expect([sizes(blocks), blocks.all.length]).toEqual([[5], 9]);
    while (blocks.isBusy) blocks.step();
    expect(blocks.all).toEqual(shown(blocks));
    blocks.update([], false, false);
    expect(shown(blocks)).toEqual([]);
  });
});
