import { Observable } from 'rxjs';
import { emptyAnswer, HttpError } from '../core/http/http-error';
import { onceOnline } from '../platform/network';
import { Latest } from './latest';
import { Standing, Why } from './standing';

/**
 * Loads one record for a page: holds its value, loading state and error. `ListPager` does the same for lists. A new load cancels
 * the pending one. An empty response is an error, so a request for a record that may be missing must emit a value for that.
 */
export class Loaded<T> {
  value?: T;
  loading = false;
  /** Error of the last load, if the value is missing or outdated. Reset when the next load starts. */
  failure?: HttpError;

  private readonly latest = new Latest();
  private readonly standing = new Standing();

  constructor(
    private readonly request: () => Observable<T | null | undefined>,
    private readonly arrived?: (value: T) => void,
  ) {}

  load(why: Why): void {
    if (!this.standing.ask(why)) this.value = undefined;
    this.loading = true;
    this.failure = undefined;
    this.latest.of(onceOnline(this.request)).subscribe({
      next: (value) => {
        this.loading = false;
        if (value == null) return this.fail(emptyAnswer());
        const before = this.value;
        this.value = value;
        try {
          this.arrived?.(value);
          // the callback may have started another load
          if (!this.loading) this.standing.came();
        } catch (error) {
          // a response that can't be read counts as empty
          this.value = before;
          this.fail(emptyAnswer());
          throw error;
        }
      },
      error: (failure: HttpError) => {
        this.loading = false;
        this.fail(failure);
      },
    });
  }

  /** Call it when the record is changed on another page: if the next reload fails, the page shows the error, not the old value. */
  outdate(): void {
    this.standing.outdate();
  }

  /** Removes value and error, and cancels the pending load. For a part that the page no longer shows. */
  clear(): void {
    this.stop();
    this.value = this.failure = undefined;
  }

  /** Cancels the pending load, if any. */
  stop(): void {
    this.latest.drop();
    this.loading = false;
  }

  private fail(failure: HttpError): void {
    if (this.standing.outlasts(failure) && this.value !== undefined) return;
    if (this.standing.isOver) this.value = undefined;
    this.failure = failure;
  }
}
