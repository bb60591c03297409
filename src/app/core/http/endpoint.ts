/**
 * The path of a request, and whether it changes data on the server. Only reads are retried, so each endpoint must declare
 * this: many reads are POST requests.
 */
export interface Endpoint {
  path: string;
  isMutation: boolean;
  /** If true, errors show no toast. */
  hidesErrorToast?: boolean;
  /** Replaces an empty response. If undefined, callers that need a response treat an empty one as an error. */
  defaultResponse?: unknown;
}

type Segment = string | number | null | undefined;

/**
 * Returns an endpoint that only reads: reading`order/detail/${orderId}`. Encodes each segment; a missing one becomes "null".
 */
export function reading(path: TemplateStringsArray, ...segments: Segment[]): Endpoint {
  return { path: compose(path, segments), isMutation: false };
}

/** Returns an endpoint that changes data: changing`order/cancel/${orderId}`. Its requests are never retried. */
export function changing(path: TemplateStringsArray, ...segments: Segment[]): Endpoint {
  return { path: compose(path, segments), isMutation: true };
}

/** Returns the endpoint without error toasts, for requests that the app sends by itself. */
export function withoutErrorToast(endpoint: Endpoint): Endpoint {
  return { ...endpoint, hidesErrorToast: true };
}

/**
 * Returns the endpoint with a default that replaces empty responses: withDefault(reading`customer/customerAddressBook`, []).
 */
export function withDefault(endpoint: Endpoint, defaultResponse: unknown): Endpoint {
  return { ...endpoint, defaultResponse };
}

function compose(path: TemplateStringsArray, segments: Segment[]): string {
  return String.raw(path, ...segments.map((segment) => encodeURIComponent(segment ?? 'null')));
}
