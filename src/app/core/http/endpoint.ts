/**
 * Where a request goes and whether it changes anything on the server. Only reads are ever sent twice, so every
 * endpoint must say which it is, whatever its verb.
 */
export interface Endpoint {
  path: string;
  changes: boolean;
  /** A failure shows no toast. */
  quiet?: boolean;
  /** What an empty answer stands for. Without it, an empty answer is a failure wherever something has to come. */
  nothing?: unknown;
}

type Segment = string | number | null | undefined;

/** An endpoint that only reads: reading`order/detail/${orderId}`. Each segment is encoded; none becomes "null". */
export function reading(path: TemplateStringsArray, ...segments: Segment[]): Endpoint {
  return { path: compose(path, segments), changes: false };
}

/** An endpoint that changes something: changing`order/cancel/${orderId}`. It is never sent twice. */
export function changing(path: TemplateStringsArray, ...segments: Segment[]): Endpoint {
  return { path: compose(path, segments), changes: true };
}

/** An endpoint for what the customer never asked for, such as a report: quietly(changing`index/jslogs`). */
export function quietly(endpoint: Endpoint): Endpoint {
  return { ...endpoint, quiet: true };
}

/**
 * An endpoint that may have nothing to tell, and answers nothing then: orNothing(reading`customer/customerAddressBook`, []).
 * Pages get the second value and need no case of their own.
 */
export function orNothing(endpoint: Endpoint, nothing: unknown): Endpoint {
  return { ...endpoint, nothing };
}

function compose(path: TemplateStringsArray, segments: Segment[]): string {
  return String.raw(path, ...segments.map((segment) => encodeURIComponent(segment ?? 'null')));
}
