import { catchError, map, Observable, of } from 'rxjs';

/** Error of each failed request. A plain record, not an `Error`. */
export interface HttpError {
  /** Whether the error is temporary, such as a lost connection. Reads have already been retried. */
  fatal: boolean;
  type: 'network' | 'notFound' | 'server' | 'upgrade' | 'unknown';
  /** The HTTP status, or a negative code if there was no response. */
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
   * What is known of a request that changes data: the server refused it, it never left the phone, or the response was lost.
   * If "unknown", the page must check whether the change was made.
   */
  outcome: 'refused' | 'unsent' | 'unknown';
  /** Set it synchronously when the caller shows the error itself. Otherwise a toast appears. */
  isHandled?: boolean;
}

/** Operator that turns an empty response into an error. */
export const rejectEmpty = <T>() =>
  map((response: T | null | undefined): T => {
    if (response == null) throw emptyResponseError();
    return response;
  });

/** Operator for a read on which a change depends. If the read fails, the change was not sent, and the error says so. */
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
