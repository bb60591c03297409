import { Observable } from 'rxjs';
import { HttpError } from '../core/http/http-error';
import { PageData } from '../core/response-state';
import { Latest } from './latest';

/** What a page of a list brought. */
export interface Page<T> {
  rows: T[];
  /** Nothing follows. */
  last: boolean;
}

const page = <T>(rows: T[] | null | undefined, last: boolean): Page<T> => ({
  rows: rows ?? [],
  // a page without rows ends the list whatever its numbers say, or the scrolling would ask for ever
  last: last || !rows?.length,
});

/** The server has several ways to say that a list is complete: one reader for each. */
export const readPage = {
  /** `datas` with `page`, `size` and `total`. */
  data: <T>(answer: PageData<T> | null) => page(answer?.datas, !answer || answer.page * answer.size >= answer.total),
  /** Rows beside a page number and the number of the last page. */
  ofPages: <T>(rows: T[] | null | undefined, current: number, pages: number) => page(rows, current >= pages),
  /** Rows beside the page size and the number of rows in the whole list. */
  ofRows: <T>(rows: T[] | null | undefined, current: number, size: number, total: number) =>
    page(rows, current * size >= total),
  /** A bare list: a page that is not full is the last. */
  bare: <T>(rows: T[] | null | undefined, full = 20) => page(rows, (rows?.length ?? 0) < full),
};

interface ScrollEvent {
  target: { complete(): unknown } | EventTarget | null;
}

/**
 * The rows of a list that grows while the customer scrolls. The page number rises only when an answer came, so a failed
 * page is asked for again; an answer that a restart has overtaken is dropped.
 */
export class ListPager<T> {
  rows: T[] = [];
  /** The last page that arrived, 0 before the first. */
  page = 0;
  ended = false;
  loading = false;
  /** Why the last request failed, until the next one starts. */
  failure?: HttpError;

  private readonly latest = new Latest();

  constructor(private readonly load: (page: number) => Observable<Page<T>>) {}

  /** The list is there and has no rows. */
  get empty(): boolean {
    return this.page > 0 && !this.rows.length;
  }

  /** Begins at the first page. The rows shown stay until it arrives, unless they belong to another query. */
  restart(keepRows = false): void {
    this.stop();
    this.ended = false;
    this.page = 0;
    if (!keepRows) this.rows = [];
    this.next();
  }

  /** For a page that goes: the answer under way, if any, no longer counts. */
  stop(): void {
    this.latest.drop();
    this.loading = false;
  }

  /** Loads the next page; a scroll event is completed in any case. */
  next(scroll?: Event | ScrollEvent): void {
    const complete = () => (scroll?.target as { complete?(): unknown } | null)?.complete?.();
    if (this.loading || this.ended) return void complete();
    const page = this.page + 1;
    this.loading = true;
    this.failure = undefined;
    this.latest.of(this.load(page)).subscribe({
      next: ({ rows, last }) => {
        this.page = page;
        this.rows = page === 1 ? rows : [...this.rows, ...rows];
        this.ended = last;
        this.loading = false;
      },
      error: (failure: HttpError) => {
        // the list says so at its foot, with a way to try again
        failure.shown = true;
        this.failure = failure;
        this.loading = false;
        complete();
      },
      // also when a restart ended this request
      complete,
    });
  }
}
