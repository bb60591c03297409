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
}
