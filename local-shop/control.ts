import type { FastifyRequest } from 'fastify';

/** What a test can make of an endpoint's answer. */
export interface Instruction {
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

export interface Heard {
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
  readonly heard: Heard[] = [];
  private readonly instructions = new Map<string, Instruction>();

  tell(endpoint: string, instruction: Instruction): void {
    this.instructions.set(endpoint, { ...instruction });
  }

  hear(endpoint: string, { method, headers, query, body }: FastifyRequest): void {
    const shown = withoutSecrets(query as Record<string, string>);
    this.heard.push({ endpoint, verb: method, headers, query: shown, body });
  }

  /** Forgets all instructions and counts. */
  reset(): void {
    this.instructions.clear();
    this.heard.length = 0;
  }

  count(endpoint: string): number {
    return this.requests(endpoint).length;
  }

  requests(endpoint: string): Heard[] {
    return this.heard.filter((request) => request.endpoint === endpoint);
  }

  /** The instruction that this request must obey. */
  take(endpoint: string): Instruction | undefined {
    const name = this.instructions.has(endpoint) ? endpoint : '*';
    const instruction = this.instructions.get(name);
    if (instruction?.times !== undefined && --instruction.times <= 0) this.instructions.delete(name);
    return instruction;
  }
}
