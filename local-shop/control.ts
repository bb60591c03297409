import type { FastifyRequest } from 'fastify';

/** What a test can make of an endpoint's answer. */
export interface ResponseOverride {
  /** Milliseconds before the answer. */
  delay?: number;
  /** Fail with this HTTP status. */
  status?: number;
  /** Cut the connection without an answer. */
  drop?: boolean;
  /** Do the work, then break off in the middle of the answer. */
  lose?: boolean;
  /** Do nothing and answer this. */
  answer?: unknown;
  /** Obey for this many requests, then forget the instruction; for good when absent. */
  times?: number;
}

export interface RecordedRequest {
  endpoint: string;
  verb: string;
  headers: Record<string, string | string[] | undefined>;
  query: Record<string, string>;
  body: unknown;
}

/** Passwords travel in some addresses. A failed test prints what it compared, so they are not even kept. */
const SECRET = /pwd|password/i;

const withoutSecrets = (query: Record<string, string>) =>
  Object.fromEntries(Object.entries(query).map(([key, value]) => [key, SECRET.test(key) ? '(hidden)' : value]));

/**
 * Lets tests give instructions and count. An endpoint goes by the fixed part of its path: "cart/addToCart",
 * "order/detail". The endpoint "*" stands for all.
 */
export class Control {
  readonly log: RecordedRequest[] = [];
  private readonly overrides = new Map<string, ResponseOverride>();

  override(endpoint: string, instruction: ResponseOverride): void {
    this.overrides.set(endpoint, { ...instruction });
  }

  record(endpoint: string, { method, headers, query, body }: FastifyRequest): void {
    const shown = withoutSecrets(query as Record<string, string>);
    this.log.push({ endpoint, verb: method, headers, query: shown, body });
  }

  /** Forgets all instructions and counts. */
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

  /** The instruction that this request must obey. */
  takeOverride(endpoint: string): ResponseOverride | undefined {
    const name = this.overrides.has(endpoint) ? endpoint : '*';
    const instruction = this.overrides.get(name);
    if (instruction?.times !== undefined && --instruction.times <= 0) this.overrides.delete(name);
    return instruction;
  }
}
