import { catchError, map, Observable, of } from 'rxjs';

/** Error of each failed request. A plain record, not an `Error`. */
export interface HttpError {
  /** In spite of its name, true for a temporary error, such as a lost connection. Reads have already been retried. */
  fatal: boolean;
  type: 'network' | 'notFound' | 'server' | 'upgrade' | 'unknown';
  /** The HTTP status. "0" or a negative code if there was no response. */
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
   * What is known of a request that changes data. "refused": by the server. "unsent": it never left the phone. "unknown": the
   * page must check whether the change was made.
   */
  outcome: 'refused' | 'unsent' | 'unknown';
  /** Whether the caller shows the error itself. A toast appears unless this is set at once. */
  isHandled?: boolean;
}

/** Operator that turns an empty response into an error. */
export const rejectEmpty = <T>() =>
  map((response: T | null | undefined): T => {
    if (response == null) throw emptyResponseError();
    return response;
  });

/** Operator for a read before a change. If the read fails, the change is not sent, so `outcome` becomes "unsent". */
export const markErrorsUnsent = <T>() =>
  catchError<T, never>((error: HttpError) => {
    error.outcome = 'unsent';
    throw error;
  });

/** Prevents the error toast: `subscribe({ next, error: suppressErrorToast })` */
export const suppressErrorToast = (error: HttpError): void => void Object.assign(error, { isHandled: true });

/** Operator that emits a default value if the request fails, without an error toast. */
export const orDefault = <T, U>(defaultValue: U) =>
  catchError<T, Observable<U>>((error: HttpError) => {
    suppressErrorToast(error);
    return of(defaultValue);
  });

export const emptyResponseError = (): HttpError => ({
  fatal: false,
  type: 'unknown',
  status: '200',
  message: 'Unknown error',
  raw: null,
  outcome: 'unknown',
});

/**
 * Returns the error of a request. Leaves a programming error, such as a `TypeError` while a response was read, to the global
 * error handler. The request may have been carried out, so it then counts as a request without a response.
 */
export function toHttpError(error: HttpError | Error): HttpError {
  if (!(error instanceof Error)) return error;
  setTimeout(() => {
    throw error;
  });
  return { ...emptyResponseError(), status: '0', raw: error };
}
