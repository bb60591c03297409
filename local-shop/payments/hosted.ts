import { readFile } from 'node:fs/promises';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { ResponseState } from '../../src/app/core/response-state';
import { dueOf, pay } from '../orders';
import type { ShopState } from '../state';
import { takePayment } from './take-payment';

type Query = Record<string, string>;
interface Decision {
  choice: 'pay' | 'decline' | 'close';
}

/** Parameter names of a card company's page, and the paths that it ends with. */
interface CardPage {
  method: string;
  amountParam: string;
  cashParam: string;
  paidPath: string;
  declinedPath: string;
  closedPath: string;
}

const pingPongResult = (state: number) => `mobile/closePingPongResult?code=${state}`;
const alwaysTo = (end: string) => ({ paidPath: end, declinedPath: end, closedPath: end });

const CARD_PAGES: Record<string, CardPage> = {
  pCartUI: { method: 'PCart', amountParam: 'amount', cashParam: 'cashBalance', ...alwaysTo('mobile/closePcartUI') },
  pacyUI: { method: 'Pacy', amountParam: 'amount', cashParam: 'cashBalance', ...alwaysTo('mobile/closePacyUI') },
  pingPongUI: {
    method: 'PingPong',
    amountParam: 'amountStr',
    cashParam: 'cashBalanceStr',
    paidPath: pingPongResult(ResponseState.Success),
    declinedPath: pingPongResult(2),
    closedPath: 'mobile/closePingPongUI',
  },
};

const readPage = () => readFile(new URL('hosted.html', import.meta.url), 'utf8');

/** Payment pages that the app opens in a separate window. The app only learns the last URL of the window. */
export async function hostedPages(server: FastifyInstance, { state }: { state: ShopState }): Promise<void> {
  const show = async () => readPage();
  server.addHook('onSend', async (_, reply) => void reply.type('text/html'));
  for (const [name, card] of Object.entries(CARD_PAGES)) {
    server.get(`payment/${name}`, show);
    server.post<{ Querystring: Query }>(`payment/${name}`, (request) => chargeCard(request, card, state));
  }
  server.get('payment/payoneerUI', show);
  server.post<{ Querystring: Query }>('payment/payoneerUI', ({ query, body }) => {
    const params = new URL(query['url']).searchParams;
    const order = state.orders.find(params.get('invoice')!, Number(params.get('payer')));
    if (order && (body as Decision).choice === 'pay') pay(order, { by: 'Payoneer', usd: dueOf(order) });
    return 'mobile/closePayoneerUI';
  });
  for (const end of ['closePcartUI', 'closePacyUI', 'closePingPongUI', 'closePingPongResult', 'closePayoneerUI']) {
    server.get(`mobile/${end}`, show);
  }
}

/** Charges the card if the customer chose to pay. Returns the next path of the window. */
function chargeCard({ query, body }: FastifyRequest<{ Querystring: Query }>, card: CardPage, state: ShopState): string {
  const order = state.orders.find(query['orderId'], Number(query['customerId']));
  const customer = state.accounts.find(({ id }) => id === order?.customerId);
  const currency = state.currencies.find(({ id }) => id === Number(query['currencyId']));
  const { choice } = body as Decision;
  if (!order || !customer || !currency || choice === 'close') return card.closedPath;
  const extras = { couponCode: query['couponCode'], isUseCash: Number(query[card.cashParam]) > 0 };
  const payment = { by: card.method, amount: Number(query[card.amountParam]), currency };
  const isPaid = choice === 'pay' && takePayment(order, customer, extras, payment);
  state.cardPayments.set(order.id, isPaid ? 'paid' : 'declined');
  return isPaid ? card.paidPath : card.declinedPath;
}
