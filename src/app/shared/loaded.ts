import { Observable } from 'rxjs';
import { emptyAnswer, HttpError } from '../core/http/http-error';
import { Latest } from './latest';

/**
 * One record of the shop on a page, as `ListPager` is for a list: the value, whether it is on its way, and why it did not
 * come. Of several loads the newest counts. An empty answer is a failure, so a record that may be missing needs a form
 * that says so.
 */
export class Loaded<T> {
  value?: T;
  loading = false;
  /** Why the last load failed, until the next one starts. */
  failure?: HttpError;

  private readonly latest = new Latest();

  constructor(
    private readonly request: () => Observable<T | null | undefined>,
    private readonly arrived?: (value: T) => void,
  ) {}

  /** The value shown stays until the new one arrives, unless it belongs to another question. */
  load(keepValue = false): void {
    if (!keepValue) this.value = undefined;
    this.loading = true;
    this.failure = undefined;
    this.latest.of(this.request()).subscribe({
      next: (value) => {
        this.loading = false;
        if (value == null) return void (this.failure = emptyAnswer());
        const before = this.value;
        this.value = value;
        try {
          this.arrived?.(value);
        } catch (error) {
          // what can't be read is as good as nothing
          this.value = before;
          this.failure = emptyAnswer();
          throw error;
        }
      },
      error: (failure: HttpError) => {
        // the page shows it, with a way to try again
        failure.shown = true;
        this.failure = failure;
        this.loading = false;
      },
    });
  }

  /** For a part that the page shows no longer. */
  clear(): void {
    this.stop();
    this.value = this.failure = undefined;
  }

  /** The answer under way, if any, no longer counts. */
  stop(): void {
    this.latest.drop();
    this.loading = false;
  }
}
