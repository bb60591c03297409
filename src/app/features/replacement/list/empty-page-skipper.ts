import { defer, first, Observable, repeat, tap } from 'rxjs';
import { PageData } from '../../../core/response-state';

const NEXT_PAGE_DELAY_MS = 500;

type PageResponse<T> = PageData<T> | null | undefined;

/**
 * Skips empty pages in the middle of a list. The server divides the list into pages first, and then removes sold-out
 * products.
 */
export class EmptyPageSkipper {
  /** Number of empty pages skipped since the first page was requested. */
  private skipped = 0;

  /**
   * Loads the list page with this number, not counting the empty ones.
   * @param request requests a page by its number on the server, which also counts the empty ones
   */
  fetch<T>(page: number, request: (page: number) => Observable<PageResponse<T>>): Observable<PageResponse<T>> {
    if (page === 1) this.skipped = 0;
    return defer(() => request(page + this.skipped)).pipe(
      tap((response) => isEmptyMiddlePage(response) && this.skipped++),
      repeat({ delay: NEXT_PAGE_DELAY_MS }),
      first((response) => !isEmptyMiddlePage(response)),
    );
  }
}

const isEmptyMiddlePage = (response: PageResponse<unknown>): boolean =>
  !!response && !response.datas?.length && response.page * response.size < response.total;
