import { randomUUID } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import type { FastifyInstance } from 'fastify';
import type { Currency } from '../../src/app/core/records/session';
import type { ShopState } from '../state';

export const PAYPAL_CLIENT = 'local-shop';
export const NOT_TAKEN_BY_PAYPAL = ['RUB'];

/** Creates an order at PayPal and returns its token. */
export function createPaypalOrder({ paypalOrders }: ShopState, amount: number, { code }: Currency): string {
  const token = `EC-${randomUUID().slice(0, 13).toUpperCase()}`;
  paypalOrders.set(token, { amount, currency: code });
  return token;
}

const readFileBeside = (file: string) => readFile(new URL(file, import.meta.url), 'utf8');

/** Serves what PayPal itself would serve: the script, its buttons, and the window to approve a payment. */
export async function paypalServer(server: FastifyInstance, { state }: { state: ShopState }): Promise<void> {
  server.get<{ Querystring: Record<string, string> }>('/sdk/js', async ({ query }, reply) => {
    const isKnown = query['client-id'] === PAYPAL_CLIENT && !NOT_TAKEN_BY_PAYPAL.includes(query['currency']);
    if (!isKnown) return reply.code(400).send();
    const { default: typescript } = await import('typescript');
    const target = typescript.ScriptTarget.ES2022;
    const script = typescript.transpile(await readFileBeside('sdk.ts'), { target });
    return reply.type('text/javascript').send(script.replace('OFFERED', state.paypalFundingSources.join()));
  });
  for (const page of ['button', 'window']) {
    server.get(`/${page}`, async (_, reply) => reply.type('text/html').send(await readFileBeside(`${page}.html`)));
  }
  server.get<{ Params: { token: string } }>(
    '/orders/:token',
    ({ params }, reply) => state.paypalOrders.get(params.token) ?? reply.code(404).send(),
  );
  server.post<{ Params: { token: string } }>('/orders/:token/approve', ({ params }, reply) => {
    const order = state.paypalOrders.get(params.token);
    if (!order) return reply.code(404).send();
    order.payerID ??= randomUUID().slice(-12).toUpperCase();
    return order;
  });
}
