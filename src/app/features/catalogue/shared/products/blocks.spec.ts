import { ProductCard } from '../../../../core/records/product-card';
import { Blocks, splitIntoColumns } from './blocks';

const products = (count: number, first = 0) =>
  Array.from(
    { length: count },
    (_, i) => ({ base: { id: first + i, name: 'Bead' }, price: { now: 1 } }) as ProductCard,
  );
const ids = (rows: ProductCard[]) => rows.map(({ base }) => base.id);

describe('splitIntoColumns()', () => {
  it('alternates equal cards, starting on the left, even if one has no name', () => {
    const [nameless, ...others] = products(5);
    expect(splitIntoColumns([{ ...nameless, base: { id: 0 } as ProductCard['base'] }, ...others]).map(ids)).toEqual([
      [0, 2, 4],
      [1, 3],
    ]);
  });

  it('puts the taller of two neighbours into the shorter column', () => {
    const rows = products(6);
    for (const tall of [0, 2, 5]) rows[tall].seeSizeColorOptions = true;
    expect(splitIntoColumns(rows).map(ids)).toEqual([
      [0, 3, 4],
      [1, 2, 5],
    ]);
  });
});

describe('Blocks', () => {
  const shown = (blocks: Blocks<ProductCard>) => blocks.all.filter(({ isRemoved }) => !isRemoved);
  const show = (blocks: Blocks<ProductCard>, ...list: Parameters<Blocks<ProductCard>['update']>) => {
    blocks.update(...list);
    while (blocks.hasPendingSteps) blocks.runStep();
  };
  const sizes = (blocks: Blocks<ProductCard>) => shown(blocks).map(({ rows }) => rows.length);

  it('fills its blocks page by page, and holds back an odd last card of a grid', () => {
    const blocks = new Blocks<ProductCard>();
    const rows = products(47);
    show(blocks, rows.slice(0, 23), true, false);
    expect(sizes(blocks)).toEqual([8, 8, 6]);
    const [first] = blocks.all;
    show(blocks, rows, true, true);
    expect([sizes(blocks), blocks.all[0] === first]).toEqual([[8, 8, 8, 8, 8, 7], true]);
    expect(shown(blocks).flatMap((block) => ids(block.rows))).toEqual(ids(rows));
  });

  it('keeps the rows in their blocks when one is deleted', () => {
    const blocks = new Blocks<ProductCard>();
    const rows = products(45);
    show(blocks, rows, false, true);
    const untouched = blocks.all[1].columns;
    blocks.update(
      rows.filter((_, i) => i !== 3),
      false,
      true,
    );
    expect([sizes(blocks), shown(blocks).map(({ firstIndex }) => firstIndex)]).toEqual([
      [7, 8, 8, 8, 8, 5],
      [0, 7, 15, 23, 31, 39],
    ]);
    expect(blocks.all[1].columns).toBe(untouched);
  });

  it('keeps the rows in their blocks when one moves to the top', () => {
    const blocks = new Blocks<ProductCard>();
    const rows = products(45);
    show(blocks, rows, false, true);
    const { all } = blocks;
    blocks.update([rows[30], ...rows.filter((_, i) => i !== 30)], false, true);
    expect(sizes(blocks)).toEqual([9, 8, 8, 7, 8, 5]);
    expect(blocks.all.map((block, i) => block === all[i])).not.toContain(false);
  });

  it('renders the first rows at once and the others in steps', () => {
    const blocks = new Blocks<ProductCard>();
    blocks.update(products(20), true, false);
    const [first] = sizes(blocks);
    expect([first > 3, first < 20, blocks.hasPendingSteps]).toEqual([true, true, true]);
  });

  it('hides the blocks of an earlier list or layout at once and destroys them in steps', () => {
    const blocks = new Blocks<ProductCard>();
    show(blocks, products(60), true, true);
    blocks.update(products(5), false, false);
    expect([sizes(blocks), blocks.all.length]).toEqual([[5], 9]);
    while (blocks.hasPendingSteps) blocks.runStep();
    expect(blocks.all).toEqual(shown(blocks));
    blocks.update([], false, false);
    expect(shown(blocks)).toEqual([]);
  });
});
