import { concatMap, every, Observable, range, takeWhile, toArray } from 'rxjs';
import { emptyAnswer, HttpError } from '../core/http/http-error';
import { NO_ROWS, PageData } from '../core/response-state';
import { say } from '../core/say';
import { onceOnline } from '../platform/network';
import { Ends, whenDone } from './change';
import { Latest } from './latest';
import { Standing, Why } from './standing';

/** What a page of a list brought. */
export interface Page<T> {
  rows: T[];
  /** Nothing follows. */
  last: boolean;
  /** Rows in the whole list, where the shop says so. */
  total?: number;
}

const complete = (scroll?: ScrollEvent) => (scroll?.target as { complete?(): unknown } | null)?.complete?.();

const page = <T>(rows: T[] | null | undefined, last: boolean, total?: number): Page<T> => ({
  rows: rows ?? [],
  // a page without rows ends the list whatever its numbers say, or the scrolling would ask for ever
  last: last || !rows?.length,
  total,
});

/** The server has several ways to say that a list is complete: one reader for each. */
export const readPage = {
  /**
   * `datas` with `page`, `size` and `total`. A page that is missing inside an answer has no rows. An answer that is null as a
   * whole is a failure: its endpoint would know what that stands for.
   */
  data: <T>(answer: PageData<T> | null | undefined) => {
    if (answer === null) throw emptyAnswer();
    const { datas, page: current, size, total }: PageData<T> = answer ?? NO_ROWS;
    return page(datas, current * size >= total, total);
  },
  /** Rows beside a page number and the number of the last page. */
  ofPages: <T>(rows: T[] | null | undefined, current: number, pages: number) => page(rows, current >= pages),
  /** Rows beside the page size and the number of rows in the whole list. */
  ofRows: <T>(rows: T[] | null | undefined, current: number, size: number, total: number) =>
    page(rows, current * size >= total, total),
  /** A bare list: a page that is not full is the last. */
  bare: <T>(rows: T[] | null | undefined, full = 20) => page(rows, (rows?.length ?? 0) < full),
};

interface ScrollEvent {
  target: { complete(): unknown } | EventTarget | null;
}

/** What one step of scrolling brings into a list that is shown anew. */
const STEP = 20;

/**
 * The rows of a list that grows while the customer scrolls. The page number rises only when an answer came, so a failed
 * page is asked for again; an answer that a restart has overtaken is dropped.
 *
 * A list that can be searched hands its question to the loader. All its pages belong to that question: what the customer
 * types or ticks meanwhile counts from the next `ask`.
 */
export class ListPager<T, Q extends object = object> {
  rows: T[] = [];
  /** Rows in the whole list, those still to be loaded included. */
  total?: number;
  /** The last page that arrived, 0 before the first. */
  page = 0;
  loading = false;
  /** Rises when the rows on screen have been renewed. */
  edition = 0;
  /** Why the last request failed, until the next one starts. */
  failure?: HttpError;

  /** The question that the list answers. */
  asked: Q;

  private readonly load: (page: number) => Observable<Page<T>>;
  private readonly latest = new Latest();
  private readonly standing = new Standing();
  /** All that was read so far is on its way once more. */
  private isRenewing = false;
  private isLast = false;
  /** The furthest page that has come: after a deletion the last ones come once more. */
  private furthest = 0;
  private pageSize = STEP;
  /** Rows that are here already and follow as the customer scrolls. */
  private waiting: T[] = [];

  constructor(load: (page: number, asked: Q) => Observable<Page<T>>, asked: Q = {} as Q) {
    // the customer goes on changing the page's own one
    this.asked = { ...asked };
    this.load = (page) => load(page, this.asked);
  }

  /** There is enough of the row to draw it. Any other leaves its list alone. */
  protected isWhole(row: T): boolean {
    return row != null;
  }

  /** What tells rows apart that came twice, when the list has moved on in the shop. */
  protected keyOf(row: T): unknown {
    return row;
  }

  /** What takes the place of a row that has come once more. */
  protected renewed(_known: T, fresh: T): T {
    return fresh;
  }

  get ended(): boolean {
    return this.isLast && !this.waiting.length;
  }

  /** The list is there and has no rows. */
  get empty(): boolean {
    return this.page > 0 && !this.rows.length;
  }

  /** Puts another question, or changes a part of it. */
  ask(change: Partial<Q>): void {
    this.asked = { ...this.asked, ...change };
    this.restart('asked');
  }

  /**
   * Asks anew. Rows that stay are asked for as far as they were read, so the customer keeps her place; whoever pulled the page
   * down is at its top, where the first page will do, and sees when it is done.
   */
  restart(why: Why, pull?: ScrollEvent): void {
    this.stop();
    if (!this.standing.ask(why)) this.clear();
    if (this.page || this.rows.length) this.renew(why === 'pulled' ? 1 : this.pagesInSight, pull);
    else this.next(pull);
  }

  /** She goes on to where she changes rows, or has done so: who comes back is not left with what was there before. */
  outdate(): void {
    this.standing.outdate();
  }

  /** The answer under way, if any, no longer counts. */
  stop(): void {
    this.latest.drop();
    this.loading = this.isRenewing = false;
  }

  /** Shows the list from its top again, in another shape: the rest follows as the customer scrolls, without the shop. */
  rewind(): void {
    const rows = [...this.rows, ...this.waiting];
    this.rows = rows.splice(0, STEP);
    this.waiting = rows;
  }

  /** Leaves only its first page there: the next ones come anew as the customer scrolls. */
  toFirstPage(): void {
    if (this.page < 2) return;
    this.rows = this.rows.slice(0, this.pageSize);
    this.waiting = [];
    this.page = this.furthest = 1;
    this.isLast = false;
  }

  /**
   * Takes out rows that the shop has deleted. Those behind them have moved up there, so the last page is asked for again
   * and brings what the next one would skip.
   */
  remove(isGone: (row: T) => boolean): void {
    const before = this.rows.length;
    this.rows = this.rows.filter((row) => !isGone(row));
    const removed = before - this.rows.length;
    if (!removed && !this.loading) return;
    if (this.total) this.total -= removed;
    if (!this.isLast) this.page = Math.max(0, Math.min(this.page - 1, Math.floor(this.rows.length / this.pageSize)));
    // an answer under way may have counted them still
    if (this.isRenewing) return this.renew(this.pagesInSight);
    if (this.isLast) return;
    this.stop();
    this.next();
  }

  /**
   * How a `Change` that deletes rows ends: they go only when the shop's list has them no more. Until then all stays as it is,
   * ticks and place included.
   */
  deletion(isGone: (row: T) => boolean, then?: () => void): Pick<Ends<unknown>, 'done' | 'unclear'> {
    const done = () => {
      this.remove(isGone);
      say('Deleted');
      then?.();
    };
    const hasLost = range(1, this.pagesInSight).pipe(
      concatMap((page) => this.load(page)),
      every(({ rows }) => !rows.some((row) => this.isWhole(row) && isGone(row))),
    );
    return { done, unclear: () => whenDone(hasLost, done) };
  }

  /** Loads the next page; a scroll event is completed in any case. */
  next(scroll?: ScrollEvent): void {
    if (this.waiting.length) this.rows = [...this.rows, ...this.waiting.splice(0, STEP)];
    else if (!this.loading && !this.isLast) return this.loadNext(scroll);
    complete(scroll);
  }

  private loadNext(scroll?: ScrollEvent): void {
    const page = this.page + 1;
    this.loading = true;
    this.failure = undefined;
    this.latest.of(onceOnline(() => this.load(page))).subscribe({
      next: (answer) => this.take(answer, page),
      error: (failure: HttpError) => {
        // the list says so at its foot, with a way to try again
        failure.shown = true;
        this.failure = failure;
        this.loading = false;
        complete(scroll);
      },
      // also when a restart ended this request
      complete: () => complete(scroll),
    });
  }

  private renew(pages: number, pull?: ScrollEvent): void {
    this.loading = this.isRenewing = true;
    this.failure = undefined;
    const readSoFar = range(1, pages).pipe(
      concatMap((page) => this.load(page)),
      takeWhile(({ last }) => !last, true),
      toArray(),
    );
    this.latest.of(onceOnline(() => readSoFar)).subscribe({
      next: (pages) => this.takeAnew(pages),
      error: (failure: HttpError) => {
        this.loading = this.isRenewing = false;
        complete(pull);
        if (this.standing.outlasts(failure)) return;
        this.clear();
        this.failure = failure;
      },
      complete: () => complete(pull),
    });
  }

  /** Also while the last ones are on their way once more. */
  private get pagesInSight(): number {
    return Math.max(1, this.furthest);
  }

  private clear(): void {
    this.rows = [];
    this.waiting = [];
    this.page = this.furthest = 0;
    this.isLast = false;
  }

  private takeAnew(pages: Page<T>[]): void {
    const known = new Map([...this.rows, ...this.waiting].map((row) => [this.keyOf(row), row]));
    const fresh = new Map<unknown, T>();
    for (const row of pages.flatMap(({ rows }) => rows)) {
      if (!this.isWhole(row)) continue;
      const key = this.keyOf(row);
      const old = known.get(key);
      if (!fresh.has(key)) fresh.set(key, old === undefined ? row : this.renewed(old, row));
    }
    const rows = [...fresh.values()];
    this.waiting = this.waiting.length ? rows.splice(this.rows.length) : [];
    this.rows = rows;
    this.edition++;
    this.page = this.furthest = pages.length;
    this.isLast = pages.at(-1)!.last;
    this.total = pages.at(-1)!.total;
    this.standing.came();
    this.loading = this.isRenewing = false;
  }

  private take({ rows, last, total }: Page<T>, page: number): void {
    if (page === 1) {
      this.standing.came();
      this.pageSize = rows.length || STEP;
    }
    const known = new Set([...this.rows, ...this.waiting].map((row) => this.keyOf(row)));
    const whole = rows.filter((row) => this.isWhole(row));
    const fresh = whole.filter((row) => !known.has(this.keyOf(row)) && known.add(this.keyOf(row)));
    // the customer may have gone back to the top while they were on their way
    if (this.waiting.length) this.waiting.push(...fresh);
    else this.rows = [...this.rows, ...fresh];
    this.page = page;
    this.total = total ?? this.total;
    // a shop that only repeats itself would do so for ever
    this.isLast = last || (!fresh.length && page > this.furthest);
    this.furthest = Math.max(this.furthest, page);
    this.loading = false;
  }
}
