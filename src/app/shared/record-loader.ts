import { Observable } from 'rxjs';
import { emptyResponseError, HttpError } from '../core/http/http-error';
import { waitForNetwork } from '../platform/network';
import { LatestRequest } from './request-guards';
import { LoadReason, StaleDataPolicy } from './stale-data-policy';

/**
 * Loads one record for a page. A new load cancels the pending one. An empty response is an error: if the record may be
 * missing, the request must emit a value that says so.
 */
export class RecordLoader<T> {
  value?: T;
  loading = false;
  /** Error of the last load. Only set if the value is missing or may be outdated. */
  error?: HttpError;
  /** Resolves when the last load has succeeded, failed or been cancelled. */
  finished?: Promise<void>;

  private readonly latestRequest = new LatestRequest();
  private readonly staleDataPolicy = new StaleDataPolicy();

  constructor(
    private readonly request: () => Observable<T | null | undefined>,
    private readonly onSuccess?: (value: T) => void,
  ) {}

  /**
   * Loads the record, then sets `value` and calls `onSuccess`. After an error or an empty response, sets `error`, unless
   * `StaleDataPolicy` keeps the old value.
   * @param reason decides whether the old value may stay meanwhile: see `StaleDataPolicy`
   */
  load(reason: LoadReason): void {
    if (!this.staleDataPolicy.onLoadStart(reason)) this.value = undefined;
    this.loading = true;
    this.error = undefined;
    const subscription = this.latestRequest.switchTo(waitForNetwork(this.request)).subscribe({
      next: (value) => {
        this.loading = false;
        if (value == null) return this.handleError(emptyResponseError());
        const previous = this.value;
        this.value = value;
        try {
          this.onSuccess?.(value);
          // the callback may have started another load
          if (!this.loading) this.staleDataPolicy.onLoadSuccess();
        } catch (error) {
          // a response that `onSuccess` can't read counts as empty
          this.value = previous;
          this.handleError(emptyResponseError());
          throw error;
        }
      },
      error: (error: HttpError) => {
        this.loading = false;
        this.handleError(error);
      },
    });
    this.finished = new Promise((resolve) => subscription.add(resolve));
  }

  /** Call it when the record is changed on another page, so that a failed reload sets `error`. */
  markOutdated(): void {
    this.staleDataPolicy.markOutdated();
  }

  /** Removes value and error, and cancels the pending load. */
  clear(): void {
    this.cancel();
    this.value = this.error = undefined;
  }

  /** Cancels the pending load. The old value stays. */
  cancel(): void {
    this.latestRequest.cancel();
    this.loading = false;
  }

  /** Sets `error` if the value is missing or outdated. Removes it only for a new customer, language or currency. */
  private handleError(error: HttpError): void {
    if (this.staleDataPolicy.onLoadError(error) && this.value !== undefined) return;
    if (this.staleDataPolicy.mustRemove) this.value = undefined;
    this.error = error;
  }
}
