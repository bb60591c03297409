import { Observable } from 'rxjs';
import { emptyAnswer, HttpError } from '../core/http/http-error';
import { onceOnline } from '../platform/network';
import { Latest } from './latest';
import { Standing, Why } from './standing';

/**
 * One record of the shop on a page, as `ListPager` is for a list: the value, whether it is on its way, and why it did not
 * come. Of several loads the newest counts. An empty answer is a failure, so a record that may be missing needs a form
 * that says so.
 */
export class Loaded<T> {
  value?: T;
  loading = false;
  /** Why the page has nothing to show, or only what was there before a change. Until the next load starts. */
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
          // it may have led to another question
          if (!this.loading) this.standing.came();
        } catch (error) {
          // what can't be read is as good as nothing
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

  /** She goes on to where she changes it, or has done so: who comes back is not left with what was there before. */
  outdate(): void {
    this.standing.outdate();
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

  private fail(failure: HttpError): void {
    if (this.standing.outlasts(failure) && this.value !== undefined) return;
    if (this.standing.isOver) this.value = undefined;
    this.failure = failure;
  }
}
