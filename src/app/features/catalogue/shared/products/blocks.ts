import { cardOf, CardRecord } from '../../../../shared/product-cards';
import { describeProduct } from '../product-facts';

/** Rows that the browser skips together when they are far from the screen. */
export interface Block<T> {
  /** Place of its first row in the list. */
  firstIndex: number;
  rows: T[];
  /** One column of rows, or two of cards. */
  columns: T[][];
  isGrid: boolean;
  /** Out of sight, and soon off the page. */
  isRemoved: boolean;
}

/** Fewer would cost more than they save, and more would take too long to lay out at once. */
export const ROWS_PER_BLOCK = 8;

/** A slow phone draws so many in one go before a finger that scrolls would notice. */
const ROWS_PER_STEP = 2;

/** The first ones fill the screen. */
const FIRST_SCREEN_ROWS = 6;

/**
 * Cuts a list into blocks. What stays in the list stays in its block, so that nothing of it is drawn anew. What is much is
 * done step by step: a page that came is drawn some products at a time, and blocks that go are hidden at once and swept away
 * one by one, since it takes a slow phone a second to forget a thousand products.
 */
export class Blocks<T> {
  /** In their order, and behind them those that are gone. */
  all: Block<T>[] = [];
  private rows: T[] = [];
  private isGrid = false;
  private isWhole = false;
  /** Rows that are on the page already. */
  private drawn = 0;

  /** `isWhole`: nothing follows. Until then an odd last card of a grid waits for its neighbour. */
  update(rows: T[], isGrid: boolean, isWhole: boolean): void {
    if (rows === this.rows && isGrid === this.isGrid && isWhole === this.isWhole) return;
    const kept = isGrid === this.isGrid ? this.drawn : 0;
    Object.assign(this, { rows, isGrid, isWhole });
    this.draw(Math.max(kept, FIRST_SCREEN_ROWS));
  }

  get isDrawing(): boolean {
    return this.drawn < this.rows.length;
  }

  get isBusy(): boolean {
    return this.isDrawing || !!this.all.at(-1)?.isRemoved;
  }

  step(): void {
    if (this.isDrawing) this.draw(this.drawn + ROWS_PER_STEP);
    else this.all = this.all.slice(0, -1);
  }

  private draw(count: number): void {
    const { isGrid } = this;
    const rows = this.rows.slice(0, count);
    this.drawn = rows.length;

    let at = 0;
    const places = new Map(rows.map((row, place) => [row, place]));
    const stays: Block<T>[] = [];
    const gone: Block<T>[] = [];
    for (const block of this.all) {
      let end = at;
      // a row that has come between those of a block belongs to it
      for (const row of block.isRemoved || block.isGrid !== isGrid ? [] : block.rows) {
        const place = places.get(row) ?? -1;
        if (place >= end && place < at + 2 * ROWS_PER_BLOCK) end = place + 1;
      }
      const now = rows.slice(at, end);
      const isSame = now.length === block.rows.length && now.every((row, i) => row === block.rows[i]);
      block.isRemoved = !now.length;
      if (!block.isRemoved && !isSame) fill(block, now);
      (block.isRemoved ? gone : stays).push(block);
      at = end;
    }

    const fresh = rows.slice(at);
    const isEnd = this.isWhole && rows.length === this.rows.length;
    if (isGrid && !isEnd && rows.length % 2) fresh.pop();
    const last = stays.at(-1);
    const room = last ? ROWS_PER_BLOCK - last.rows.length : 0;
    if (room > 0 && fresh.length) fill(last!, [...last!.rows, ...fresh.splice(0, room)]);
    while (fresh.length) {
      const block = { firstIndex: 0, rows: [], columns: [], isGrid, isRemoved: false };
      stays.push(fill<T>(block, fresh.splice(0, ROWS_PER_BLOCK)));
    }
    stays.reduce((first, block) => (block.firstIndex = first) + block.rows.length, 0);
    this.all = [...stays, ...gone];
  }
}

function fill<T>(block: Block<T>, rows: T[]): Block<T> {
  return Object.assign(block, { rows, columns: block.isGrid ? inColumns(rows) : [rows] });
}

/**
 * Deals the rows into two columns that end nearly level: of each two neighbours the taller card goes where there is more
 * room. Heights are estimated, since measuring would cost a layout of the whole list for each card.
 */
export function inColumns<T>(rows: T[]): T[][] {
  const left: T[] = [];
  const right: T[] = [];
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
const CHARS_PER_CARD_LINE = 21;

/** What a card shows beyond the picture and the price, in lines of text. */
function linesOf(row: unknown): number {
  const card = cardOf(row as CardRecord);
  // an advertisement
  if (!card.base) return 2;
  const { mark, stars, labels, hint, hurry, hasSizes } = describeProduct(card, 'list');
  // some have none in this language yet
  const { name = '' } = card.base;
  const nameLines = name.length + (mark ? 5 : 0) > CHARS_PER_CARD_LINE ? 2 : 1;
  return nameLines + Number(!!stars) + labels.length + Number(!!hint) + Number(hurry) + (hasSizes ? 3 : 0);
}
