import type { FastifyRequest } from 'fastify';

/** How a test changes the responses of an endpoint. `npm start` takes the same fields by HTTP, see README.md. */
export interface ResponseOverride {
  /** Delay before the response, in milliseconds. */
  delay?: number;
  /** Respond with this HTTP status instead of processing the request. */
  status?: number;
  /** Close the connection without processing the request or responding. */
  drop?: boolean;
  /** Process the request, then close the connection in the middle of the response. */
  lose?: boolean;
  /** Respond with this value without processing the request. */
  answer?: unknown;
  /** Number of requests that are changed. All if absent. */
  times?: number;
}

/** A request as tests can inspect it. */
export interface RecordedRequest {
  endpoint: string;
  verb: string;
  headers: Record<string, string | string[] | undefined>;
  query: Record<string, string>;
  body: unknown;
}

/** Some URLs contain passwords. They are not recorded, because a failed test prints the values that it compares. */
const SECRET = /pwd|password/i;

const withoutSecrets = (query: Record<string, string>) =>
  Object.fromEntries(Object.entries(query).map(([key, value]) => [key, SECRET.test(key) ? '(hidden)' : value]));

/**
 * Lets tests change responses and inspect requests. An endpoint is the fixed part of a path, such as "cart/addToCart";
 * "*" means all endpoints.
 */
export class Control {
  readonly log: RecordedRequest[] = [];
  private readonly overrides = new Map<string, ResponseOverride>();

  /** Changes the responses of an endpoint until `reset`, or for the given number of requests. */
  override(endpoint: string, override: ResponseOverride): void {
    this.overrides.set(endpoint, { ...override });
  }

  record(endpoint: string, { method, headers, query, body }: FastifyRequest): void {
    const shown = withoutSecrets(query as Record<string, string>);
    this.log.push({ endpoint, verb: method, headers, query: shown, body });
  }

  /** Removes all overrides and recorded requests. */
  reset(): void {
    this.overrides.clear();
    this.log.length = 0;
  }

  count(endpoint: string): number {
    return this.requests(endpoint).length;
  }

  requests(endpoint: string): RecordedRequest[] {
    return this.log.filter((request) => request.endpoint === endpoint);
  }

  /** Returns the override for the current request and counts it as used. */
  takeOverride(endpoint: string): ResponseOverride | undefined {
    const name = this.overrides.has(endpoint) ? endpoint : '*';
    const override = this.overrides.get(name);
    if (override?.times !== undefined && --override.times <= 0) this.overrides.delete(name);
    return override;
  }
}
