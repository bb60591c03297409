import { concatMap, every, finalize, Observable, range, takeWhile, toArray } from 'rxjs';
import { announce } from '../core/announce';
import { emptyResponseError, HttpError } from '../core/http/http-error';
import { EMPTY_LIST_PAGE, PageData } from '../core/response-state';
import { waitForNetwork } from '../platform/network';
import { ifServerConfirms, MutationOptions } from './mutation';
import { LatestRequest } from './request-guards';
import { LoadReason, StaleDataPolicy } from './stale-data-policy';

export interface ListPage<T> {
  rows: T[];
  isLast: boolean;
  /** Number of rows in the whole list, if the server sends it. */
  total?: number;
}

/** Creates a list page. Without rows it always counts as the last one, or scrolling could send requests without end. */
const toListPage = <T>(rows: T[] | null | undefined, isLast: boolean, total?: number): ListPage<T> => ({
  rows: rows ?? [],
  isLast: isLast || !rows?.length,
  total,
});

/** Converters from responses to list pages, one for each way in which the server marks the last page. */
export const readPage = {
  /** Reads `datas` with `page`, `size` and `total`. Undefined counts as an empty list, but null is an error. */
  fromPageData: <T>(response: PageData<T> | null | undefined) => {
    if (response === null) throw emptyResponseError();
    const { datas, page: current, size, total }: PageData<T> = response ?? EMPTY_LIST_PAGE;
    return toListPage(datas, current * size >= total, total);
  },
  /** `pages` is the number of the last page. */
  fromPageCount: <T>(rows: T[] | null | undefined, current: number, pages: number) =>
    toListPage(rows, current >= pages),
  fromRowCount: <T>(rows: T[] | null | undefined, current: number, size: number, total: number) =>
    toListPage(rows, current * size >= total, total),
  /** A page with fewer than `pageSize` rows is the last one. */
  fromRows: <T>(rows: T[] | null | undefined, pageSize = 20) => toListPage(rows, (rows?.length ?? 0) < pageSize),
};

/** For `keyOf` of a `ListPager`, if the rows have an id. */
export const byId = ({ id }: { id: unknown }) => id;

/**
 * Loads the rows of a list page by page while the customer scrolls. After an error, `next()` requests the failed page again.
 */
export class ListPager<T, Q extends object = object> {
  rows: T[] = [];
  /** Includes rows that are not loaded yet. */
  total?: number;
  /** Number of the last loaded page, 0 before the first one. */
  page = 0;
  loading = false;
  /** Whether all rows of the list are loaded. */
  isComplete = false;
  /** Rises each time the rows have been replaced by reloaded ones. */
  revision = 0;
  error?: HttpError;

  query: Q;

  private readonly load: (page: number) => Observable<ListPage<T>>;
  private readonly latestRequest = new LatestRequest();
  private readonly staleDataPolicy = new StaleDataPolicy();
  private isRefetching = false;
  /** Highest page number that was loaded. Higher than `page` while the last pages are loaded again after a deletion. */
  private highestPage = 0;
  /** Number of rows on the first list page. */
  private pageSize = 20;

  constructor(
    load: (page: number, query: Q) => Observable<ListPage<T>>,
    /** Returns the key by which duplicate rows are found. List pages overlap when the list changes on the server. */
    readonly keyOf: (row: T) => unknown = (row) => row,
    query: Q = {} as Q,
  ) {
    // a copy, since the caller may change its own object before it calls `updateQuery()`
    this.query = { ...query };
    this.load = (page) => load(page, this.query);
  }

  /** Whether the row has all data that is needed to show it. */
  protected isRenderable(row: T): boolean {
    return row != null;
  }

  /** Returns the row to show after a reload. */
  protected mergeRow(_oldRow: T, newRow: T): T {
    return newRow;
  }

  /** Whether the list was loaded and has no rows. */
  get isEmpty(): boolean {
    return this.page > 0 && !this.rows.length;
  }

  /** Changes some fields of the query. Removes all rows and loads the first page. */
  updateQuery(change: Partial<Q>): void {
    this.query = { ...this.query, ...change };
    this.reload('first-load');
  }

  /**
   * Reloads the list with the same query. If the old rows stay meanwhile, reloads all their list pages, or only the first one
   * after a pull-to-refresh.
   * @param reason decides whether the old rows may stay: see `StaleDataPolicy`
   * @param pullEvent event of an `<ion-refresher>`, which is hidden at the end
   */
  reload(reason: LoadReason, pullEvent?: { target: unknown }): void {
    if (!this.staleDataPolicy.onLoadStart(reason)) this.clear();
    // fewer rows would change the scroll position, but after a pull-to-refresh the customer is at the top
    this.refetchPages(reason === 'pull-to-refresh' ? 1 : this.pagesToRefetch, pullEvent);
  }

  /** Call it when the rows are changed on another page, so that a failed reload removes them. */
  markOutdated(): void {
    this.staleDataPolicy.markOutdated();
  }

  /** Cancels the pending load. The loaded rows stay. */
  cancel(): void {
    this.latestRequest.cancel();
    this.loading = this.isRefetching = false;
  }

  /** Removes all rows after the first list page, so that `reload()` requests only that page. */
  keepOnlyFirstPage(): void {
    if (this.page < 2) return;
    this.rows = this.rows.slice(0, this.pageSize);
    this.page = this.highestPage = 1;
    this.isComplete = false;
  }

  /**
   * Removes rows that were deleted on the server. If the list has more rows than were loaded, reloads the last loaded list
   * page, since later rows have moved up to it.
   */
  remove(isDeleted: (row: T) => boolean): void {
    const before = this.rows.length;
    this.rows = this.rows.filter((row) => !isDeleted(row));
    const removed = before - this.rows.length;
    if (!removed && !this.loading) return;
    if (this.total) this.total -= removed;
    if (!this.isComplete)
      this.page = Math.max(0, Math.min(this.page - 1, Math.floor(this.rows.length / this.pageSize)));
    // the pending response may still contain the deleted rows
    if (this.isRefetching) return this.refetchPages(this.pagesToRefetch);
    if (this.isComplete) return;
    this.cancel();
    this.next();
  }

  /**
   * Returns the options of a `Mutation` that deletes rows. After a success, removes them from the screen, announces that to
   * screen readers and calls `onDeleted`. After a lost response, does so if the rows are gone on the server.
   */
  deletionOptions(
    isDeleted: (row: T) => boolean,
    onDeleted?: () => void,
  ): Pick<MutationOptions<unknown>, 'onSuccess' | 'onUnknownOutcome'> {
    const onSuccess = () => {
      this.remove(isDeleted);
      announce('Removed');
      onDeleted?.();
    };
    const areDeleted = range(1, this.pagesToRefetch).pipe(
      concatMap((page) => this.load(page)),
      every(({ rows }) => !rows.some((row) => this.isRenderable(row) && isDeleted(row))),
    );
    return { onSuccess, onUnknownOutcome: () => ifServerConfirms(areDeleted, onSuccess) };
  }

  /** Loads the next page and appends its rows, or sets `error`. Does nothing at the end of the list, or while a page is loading. */
  next(): void {
    if (this.loading || this.isComplete) return;
    if (!this.page && !this.rows.length) return this.reload('first-load');
    const page = this.page + 1;
    this.loading = true;
    this.error = undefined;
    this.latestRequest.switchTo(waitForNetwork(() => this.load(page))).subscribe({
      next: (response) => this.appendPage(response, page),
      error: (error: HttpError) => {
        // the foot of the list shows the error, with a button to try again
        error.isHandled = true;
        this.error = error;
        this.loading = false;
      },
    });
  }

  /**
   * Reloads the first `pageCount` list pages, then replaces all rows. After an error, keeps the old rows if `StaleDataPolicy`
   * allows it. Otherwise removes them and sets `error`.
   */
  private refetchPages(pageCount: number, pullEvent?: { target: unknown }): void {
    this.loading = this.isRefetching = true;
    this.error = undefined;
    const allPages = range(1, pageCount).pipe(
      concatMap((page) => this.load(page)),
      takeWhile(({ isLast: last }) => !last, /* inclusive */ true),
      toArray(),
    );
    const hideRefresher = () => void (pullEvent?.target as HTMLIonRefresherElement | undefined)?.complete();
    const request = this.latestRequest.switchTo(waitForNetwork(() => allPages));
    request.pipe(finalize(hideRefresher)).subscribe({
      next: (pages) => this.replaceRows(pages),
      error: (error: HttpError) => {
        this.loading = this.isRefetching = false;
        if (this.staleDataPolicy.onLoadError(error)) return;
        this.clear();
        this.error = error;
      },
    });
  }

  private get pagesToRefetch(): number {
    return Math.max(1, this.highestPage);
  }

  /** Removes all rows, so that the next load starts with the first page. */
  private clear(): void {
    this.rows = [];
    this.page = this.highestPage = 0;
    this.isComplete = false;
  }

  /** Replaces the rows by reloaded ones, merged with `mergeRow()`. */
  private replaceRows(pages: ListPage<T>[]): void {
    const oldRows = new Map(this.rows.map((row) => [this.keyOf(row), row]));
    const newRows = new Map<unknown, T>();
    for (const row of pages.flatMap(({ rows }) => rows)) {
      if (!this.isRenderable(row)) continue;
      const key = this.keyOf(row);
      const oldRow = oldRows.get(key);
      if (!newRows.has(key)) newRows.set(key, oldRow === undefined ? row : this.mergeRow(oldRow, row));
    }
    this.rows = [...newRows.values()];
    this.revision++;
    this.page = this.highestPage = pages.length;
    this.pageSize = pages[0].rows.length || this.pageSize;
    this.isComplete = pages.at(-1)!.isLast;
    this.total = pages.at(-1)!.total;
    this.staleDataPolicy.onLoadSuccess();
    this.loading = this.isRefetching = false;
  }

  /** Appends the rows of a loaded list page, except duplicates and rows that can't be shown. */
  private appendPage({ rows, isLast: last, total }: ListPage<T>, page: number): void {
    const knownKeys = new Set(this.rows.map((row) => this.keyOf(row)));
    const renderable = rows.filter((row) => this.isRenderable(row));
    const newRows = renderable.filter((row) => !knownKeys.has(this.keyOf(row)) && knownKeys.add(this.keyOf(row)));
    this.rows = [...this.rows, ...newRows];
    this.page = page;
    this.total = total ?? this.total;
    // a page with only known rows: the server repeats its last page, and would do so without end
    this.isComplete = last || (!newRows.length && page > this.highestPage);
    this.highestPage = Math.max(this.highestPage, page);
    this.loading = false;
  }
}
