import { cardOf, CardRecord } from '../../../../shared/product-cards';
import { describeProduct } from '../product-facts';

/** Rows that the browser doesn't lay out or paint while they are far from the screen. */
export interface Block<T> {
  firstIndex: number;
  rows: T[];
  /** One column, or two for cards. */
  columns: T[][];
  isGrid: boolean;
  /** Whether the block is hidden, and a later step will destroy it. */
  isRemoved: boolean;
}

/** Smaller blocks would save too little, larger ones would take too long to lay out. */
export const ROWS_PER_BLOCK = 8;

/** More rows would interrupt scrolling on a slow phone. */
const ROWS_PER_STEP = 2;

const FIRST_SCREEN_ROWS = 6;

/**
 * Divides a list into blocks of rows. When the list changes, most rows stay in their blocks, so that they are not rendered
 * again.
 *
 * New rows are rendered a few at a time. Removed blocks are hidden at once and destroyed one by one, since a slow phone needs
 * a second to destroy a thousand products.
 */
export class Blocks<T> {
  /** Blocks in the order of the list, followed by the removed ones. */
  all: Block<T>[] = [];
  private rows: T[] = [];
  private isGrid = false;
  private isComplete = false;
  private renderedCount = 0;

  /**
   * Updates the blocks if the list or its layout has changed. Renders at least the first screen: `runStep()` renders the
   * other rows.
   * @param isComplete whether all rows are loaded. Until then an odd last card of a grid waits for its neighbour
   */
  update(rows: T[], isGrid: boolean, isComplete: boolean): void {
    if (rows === this.rows && isGrid === this.isGrid && isComplete === this.isComplete) return;
    const keptCount = isGrid === this.isGrid ? this.renderedCount : 0;
    Object.assign(this, { rows, isGrid, isComplete });
    this.render(Math.max(keptCount, FIRST_SCREEN_ROWS));
  }

  /** Whether some rows are not rendered yet. */
  get isRendering(): boolean {
    return this.renderedCount < this.rows.length;
  }

  get hasPendingSteps(): boolean {
    return this.isRendering || !!this.all.at(-1)?.isRemoved;
  }

  /** Renders the next rows, or destroys a removed block. */
  runStep(): void {
    if (this.isRendering) this.render(this.renderedCount + ROWS_PER_STEP);
    else this.all = this.all.slice(0, -1);
  }

  /**
   * Renders the first `count` rows, except an odd last card that waits for its neighbour. Hides blocks that are empty then,
   * until `runStep()` destroys them.
   */
  private render(count: number): void {
    const { isGrid } = this;
    const rows = this.rows.slice(0, count);
    this.renderedCount = rows.length;

    let start = 0;
    const indexByRow = new Map(rows.map((row, index) => [row, index]));
    const keptBlocks: Block<T>[] = [];
    const removedBlocks: Block<T>[] = [];
    for (const block of this.all) {
      let end = start;
      // a row inserted between the rows of a block joins that block
      for (const row of block.isRemoved || block.isGrid !== isGrid ? [] : block.rows) {
        const index = indexByRow.get(row) ?? -1;
        if (index >= end && index < start + 2 * ROWS_PER_BLOCK) end = index + 1;
      }
      const blockRows = rows.slice(start, end);
      const isUnchanged = blockRows.length === block.rows.length && blockRows.every((row, i) => row === block.rows[i]);
      block.isRemoved = !blockRows.length;
      if (!block.isRemoved && !isUnchanged) setRows(block, blockRows);
      (block.isRemoved ? removedBlocks : keptBlocks).push(block);
      start = end;
    }

    const newRows = rows.slice(start);
    const isLastRowRendered = this.isComplete && rows.length === this.rows.length;
    if (isGrid && !isLastRowRendered && rows.length % 2) newRows.pop();
    const last = keptBlocks.at(-1);
    const room = last ? ROWS_PER_BLOCK - last.rows.length : 0;
    if (room > 0 && newRows.length) setRows(last!, [...last!.rows, ...newRows.splice(0, room)]);
    while (newRows.length) {
      const block = { firstIndex: 0, rows: [], columns: [], isGrid, isRemoved: false };
      keptBlocks.push(setRows<T>(block, newRows.splice(0, ROWS_PER_BLOCK)));
    }
    // sets `firstIndex` of each block
    keptBlocks.reduce((first, block) => (block.firstIndex = first) + block.rows.length, 0);
    this.all = [...keptBlocks, ...removedBlocks];
  }
}

function setRows<T>(block: Block<T>, rows: T[]): Block<T> {
  return Object.assign(block, { rows, columns: block.isGrid ? splitIntoColumns(rows) : [rows] });
}

/** Puts one of every two successive rows into each column, on the side that keeps the heights of the columns nearly equal. */
export function splitIntoColumns<T>(rows: T[]): T[][] {
  const left: T[] = [];
  const right: T[] = [];
  // how much longer the left column is, in lines of text
  let leftExcess = 0;
  for (let i = 0; i < rows.length; i += 2) {
    const pair = rows.slice(i, i + 2);
    const heightDifference = pair.length === 2 ? estimateTextLines(pair[0]) - estimateTextLines(pair[1]) : 0;
    const swap = Math.abs(leftExcess - heightDifference) < Math.abs(leftExcess + heightDifference);
    if (swap) pair.reverse();
    leftExcess += swap ? -heightDifference : heightDifference;
    left.push(pair[0]);
    right.push(...pair.slice(1));
  }
  return [left, right];
}

const CHARS_PER_CARD_LINE = 21;

/** Estimates how many lines of text a card has, to balance the columns. Measuring its height would be slow. */
function estimateTextLines(row: unknown): number {
  const card = cardOf(row as CardRecord);
  // an advertisement
  if (!card.base) return 2;
  const { mark, stars, labels, hint, isLowStock, hasSizes } = describeProduct(card, 'list');
  // some products have no name in this language yet
  const { name = '' } = card.base;
  // a mark is about as wide as 5 characters, and the button for sizes as high as 3 lines
  const nameLines = name.length + (mark ? 5 : 0) > CHARS_PER_CARD_LINE ? 2 : 1;
  return nameLines + Number(!!stars) + labels.length + Number(!!hint) + Number(isLowStock) + (hasSizes ? 3 : 0);
}
