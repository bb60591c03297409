import { catchError, map, Observable, of } from 'rxjs';

/** What every failed call hands to its caller: a plain record, not an exception. */
export interface HttpError {
  /** The network let us down for good: pages switch to their error state. */
  fatal: boolean;
  type: 'network' | 'notFound' | 'server' | 'upgrade' | 'unknown';
  /** The HTTP status, or a negative code for a failure without an answer. */
  status: string;
  message:
    | 'Failed after retries'
    | 'Not Found after retries'
    | 'Server internal error'
    | 'System upgrade'
    | 'Text too long'
    | 'Unknown error';
  raw: unknown;
  /**
   * What became of a change: the shop refused it, it never left the phone, or nobody knows, because the answer was lost.
   * After an unclear end the page asks how things stand now.
   */
  outcome: 'refused' | 'unsent' | 'unclear';
  /** Whoever shows the failure in its own way says so here, at once; otherwise a toast tells the customer. */
  shown?: boolean;
}

/** For an answer without which there is nothing to show: an empty one is a failure. */
export const filled = <T>() =>
  map((answer: T | null | undefined): T => {
    if (answer == null) throw emptyAnswer();
    return answer;
  });

/** For what is asked before a change is sent: when that fails, nothing was changed. */
export const beforeSending = <T>() =>
  catchError<T, never>((failure: HttpError) => {
    failure.outcome = 'unsent';
    throw failure;
  });

/** For what the customer can do without: nobody hears of the failure. `subscribe({ next, error: keepQuiet })` */
export const keepQuiet = (failure: HttpError): void => void Object.assign(failure, { shown: true });

/** As `keepQuiet`, for a request whose answer something else can stand in for. */
export const orElse = <T, U>(instead: U) =>
  catchError<T, Observable<U>>((failure: HttpError) => {
    keepQuiet(failure);
    return of(instead);
  });

/** An answer came, but there was nothing in it. */
export const emptyAnswer = (): HttpError => ({
  fatal: false,
  type: 'unknown',
  status: '200',
  message: 'Unknown error',
  raw: null,
  outcome: 'unclear',
});
