import { Observable, of, switchMap, timer } from 'rxjs';
import { PageData } from '../../../core/response-state';

/** Milliseconds between an empty page and the next request. */
const NEXT_PAGE_DELAY_MS = 500;

type Answer<T> = PageData<T> | null | undefined;

/** The shop leaves out what has sold out after it has counted pages: some in the middle of a list are empty, and skipped. */
export class EmptyPageSkipper {
  private skipped = 0;

  fetch<T>(page: number, request: (page: number) => Observable<Answer<T>>): Observable<Answer<T>> {
    if (page === 1) this.skipped = 0;
    return this.next(() => request(page + this.skipped));
  }

  private next<T>(request: () => Observable<Answer<T>>): Observable<Answer<T>> {
    return request().pipe(
      switchMap((answer) => {
        const isGap = !!answer && !answer.datas?.length && answer.page * answer.size < answer.total;
        if (!isGap) return of(answer);
        this.skipped++;
        return timer(NEXT_PAGE_DELAY_MS).pipe(switchMap(() => this.next(request)));
      }),
    );
  }
}
