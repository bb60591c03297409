import { EMPTY_LIST_PAGE } from '../response-state';

/** Timeout of slow requests only, such as an order. */
export const SLOW_REQUEST_TIMEOUT_MS = 90_000;

/**
 * Path of a request, and whether the request changes data. The HTTP method doesn't show that: many reads are POST requests.
 * Only reads are retried.
 */
export interface Endpoint {
  path: string;
  isMutation: boolean;
  hidesErrorToast?: boolean;
  /** Replaces an empty response. */
  defaultResponse?: unknown;
  /** Default: `GEN_TIMEOUT_SECONDS`. */
  timeoutMs?: number;
}

type Segment = string | number | null | undefined;

/**
 * Returns an endpoint that only reads: readEndpoint`order/detail/${orderId}`. URL-encodes the values. Undefined becomes
 * "null".
 */
export function readEndpoint(path: TemplateStringsArray, ...segments: Segment[]): Endpoint {
  return { path: compose(path, segments), isMutation: false };
}

/** Returns an endpoint that changes data: writeEndpoint`order/cancel/${orderId}`. Its requests are never retried. */
export function writeEndpoint(path: TemplateStringsArray, ...segments: Segment[]): Endpoint {
  return { path: compose(path, segments), isMutation: true };
}

/** Returns an endpoint that reads a list page. An empty response counts as an empty list. */
export function listPageEndpoint(path: TemplateStringsArray, ...segments: Segment[]): Endpoint {
  return withDefault(readEndpoint(path, ...segments), EMPTY_LIST_PAGE);
}

/** For background requests, whose errors don't concern the customer. */
export function withoutErrorToast(endpoint: Endpoint): Endpoint {
  return { ...endpoint, hidesErrorToast: true };
}

export function withDefault(endpoint: Endpoint, defaultResponse: unknown): Endpoint {
  return { ...endpoint, defaultResponse };
}

/** For requests that can take the server more than 20 seconds, such as an order. */
export function slow(endpoint: Endpoint): Endpoint {
  return { ...endpoint, timeoutMs: SLOW_REQUEST_TIMEOUT_MS };
}

function compose(path: TemplateStringsArray, segments: Segment[]): string {
  return String.raw(path, ...segments.map((segment) => encodeURIComponent(segment ?? 'null')));
}
