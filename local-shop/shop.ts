import { randomUUID } from 'node:crypto';
import { dirname, join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import cookie from '@fastify/cookie';
import cors from '@fastify/cors';
import multipart from '@fastify/multipart';
import files from '@fastify/static';
import fastify, { FastifyReply, FastifyRequest } from 'fastify';
import { type Language, LANGUAGES } from '../src/app/core/languages';
import { FIRST_VISITOR_ID } from './accounts';
import { type Call, Refusal } from './call';
import { adPictures, adUrl } from './catalogue/ads';
import { videoServer } from './catalogue/video';
import { Control, ResponseOverride } from './control';
import { discoveryFiles } from './discovery';
import { decrypt } from './keys';
import { advanceOrder } from './orders';
import { hostedPages } from './payments';
import { paypalServer } from './paypal';
import { ResponseVariations } from './response-variations';
import { giftPictures } from './rewards/gift-pictures';
import { routes } from './routes';
import { ShopState } from './state';
import { attachments } from './tickets';

export const API_KEY = 'LocalShopKey0123456789ABCDEFGHIJKLMNOPQRS';

export interface ShopOptions {
  /** The port, or 0 for any free port. */
  port: number;
  /** Origin of pages that may call the shop (CORS). */
  appOrigin?: string;
  /** Folder of a built app that is served, too. The shop's own paths then start with `/server/`. */
  app?: string;
  /** Makes responses vary, see `response-variations.ts`. Each seed has its own variants. */
  seed?: string;
}

export interface Shop {
  /** URL of the app, or of the server if it serves no app. */
  url: string;
  control: Control;
  state: ShopState;
  close(): Promise<void>;
}

const PICTURES = join(dirname(fileURLToPath(import.meta.url)), 'data/pictures');

/** Largest photo that the app lets customers upload. */
const MAX_UPLOAD_BYTES = 10_000_000;

/** Stands for the server's own URL in responses. */
const SHOP_PLACEHOLDER = '{shop}';
/** Stands for the URL of the video host in responses. The app doesn't allow video players from its own host. */
const VIDEO_HOST_PLACEHOLDER = '{films}';

export async function openShop({ port, appOrigin, app, seed }: ShopOptions): Promise<Shop> {
  const control = new Control();
  const state = new ShopState();
  const variations = new ResponseVariations(seed);
  // no request log, because some URLs contain passwords
  const server = fastify({ routerOptions: { ignoreTrailingSlash: true }, forceCloseConnections: true });
  const prefix = app ? '/server/' : '/';

  await server.register(cookie);
  await server.register(cors, { origin: appOrigin ?? false, credentials: true, methods: ['GET', 'POST'] });
  await server.register(multipart, { attachFieldsToBody: true, limits: { fileSize: MAX_UPLOAD_BYTES } });
  await server.register(files, { root: PICTURES, prefix: `${prefix}pictures/`, decorateReply: !app, maxAge: '1h' });
  if (app) await server.register(files, { root: app, wildcard: false });
  await server.register(videoServer, { prefix: `${prefix}video` });
  await server.register(paypalServer, { prefix: `${prefix}paypal`, state });
  await server.register(hostedPages, { prefix, state });
  await server.register(attachments, { prefix, state });
  await server.register(discoveryFiles, { prefix });
  await server.register(adPictures, { prefix: `${prefix}ads` });
  await server.register(giftPictures, { prefix: `${prefix}image/giftCard` });

  server.addHook('onSend', async (request, _reply, payload) => {
    if (typeof payload !== 'string') return payload;
    const address = originOf(request) + prefix.slice(0, -1);
    return payload
      .replaceAll(SHOP_PLACEHOLDER, address)
      .replaceAll(VIDEO_HOST_PLACEHOLDER, address.replace('//', '//films.'));
  });

  server.setErrorHandler((error: Error, request, reply) => {
    if (error instanceof Refusal) return reply.code(error.status).send({ message: error.message });
    console.error(`local shop: ${pathOf(request)} failed:`, error);
    return reply.code(500).send({ message: 'Server internal error' });
  });

  server.setNotFoundHandler((request, reply) => {
    const path = pathOf(request);
    if (app && !path.startsWith(prefix) && request.headers.accept?.includes('text/html')) {
      return reply.sendFile('index.html');
    }
    console.warn(`local shop: nothing at ${request.method} ${path}`);
    return reply.code(404).send({ message: 'Not found' });
  });

  for (const [name, respond] of Object.entries(routes)) {
    const [method, path] = name.split(' ');
    const endpoint = path.split('/:')[0];
    server.route({
      method,
      url: prefix + path,
      handler: async (request, reply) => {
        control.record(endpoint, request);
        const override = control.takeOverride(endpoint);
        if (override?.delay) await wait(override.delay);
        if (override?.drop) {
          reply.hijack();
          return void request.raw.socket.destroy();
        }
        if (override?.status) return reply.code(override.status).send({ message: 'As told' });
        const hasFixedResponse = !!override && 'answer' in override;
        const result = hasFixedResponse
          ? override.answer
          : variations.vary(endpoint, await respond(parseRequest(request, reply, state, endpoint)));
        if (override?.lose) return sendPartialResponse(reply);
        // Fastify sends strings unchanged, but the app expects JSON. Only the image code is plain text.
        return path === 'validateCode'
          ? reply.type('text/plain').send(result)
          : reply.type('application/json').send(JSON.stringify(result ?? null, variations.jsonReplacer()));
      },
    });
  }

  // banners of the departments
  server.get<{ Params: { lang: string; file: string } }>(`${prefix}image/category/:lang/:file`, ({ params }, reply) =>
    reply.redirect(adUrl(encodeURIComponent(params.file), params.lang).replace(`${SHOP_PLACEHOLDER}/`, prefix)),
  );

  server.get(`${prefix}control`, () => control.log.map(({ endpoint, verb }) => `${verb} ${endpoint}`));
  server.post(`${prefix}control`, async (request) => {
    const { endpoint, order, ...override } = (request.body ?? {}) as ResponseOverride &
      Record<'endpoint' | 'order', string>;
    if (order) return { order, status: advanceOrder(state.orders.byNumber(String(order))) };
    if (endpoint) control.override(endpoint, override);
    else control.reset();
    return { endpoint, instruction: override };
  });

  const address = await server.listen({ port, host: 'localhost' });
  return {
    url: address.replace('127.0.0.1', 'localhost').replace('[::1]', 'localhost'),
    control,
    state,
    close: () => server.close(),
  };
}

/** Closes the connection in the middle of the response. Without a partial response, browsers would retry. */
function sendPartialResponse(reply: FastifyReply): void {
  reply.hijack();
  reply.raw.writeHead(200, { 'content-type': 'application/json', 'content-length': 1000 });
  reply.raw.write('{', () => reply.raw.destroy());
}

/** Parameters that name the customer or visitor that a request is about. */
const OWNER_KEYS = ['customerId', 'cartCustomerId', 'cookieCustomerId'];

/** Endpoints that accept any customer id, because the app calls them before it has signed in again. */
export const UNAUTHENTICATED_REPORTS = [
  'customer/receiveMessage',
  'customer/saveToken',
  'index/appLoginDataRecording',
  'index/jslogs',
  'index/pageLoadTracking',
  'index/recordForcedUpdateInfo',
  'index/uploadAppTrackInfo',
];

const pathOf = (request: FastifyRequest) => request.url.split('?')[0];
const originOf = (request: FastifyRequest) => `${request.protocol}://${request.host}`;

/** Parses a request and refuses it if it names another customer than its token. */
function parseRequest(request: FastifyRequest, reply: FastifyReply, state: ShopState, endpoint: string): Call {
  if (request.headers['zv-key'] !== API_KEY) throw new Refusal(403);
  const query = request.query as Record<string, string>;
  const params = request.params as Record<string, string>;
  const body = request.body as Record<string, unknown> | undefined;
  const customer = state.byToken(decrypt(String(request.headers['logininfo'] ?? '')));

  const ownerIds = [params['customer'], params['owner'], ...OWNER_KEYS.flatMap((key) => [query[key], body?.[key]])]
    .map(Number)
    .filter((id) => id > 0);
  const namesAnotherCustomer = ownerIds.some((id) => id < FIRST_VISITOR_ID && id !== customer?.id);
  if (namesAnotherCustomer && !UNAUTHENTICATED_REPORTS.includes(endpoint)) throw new Refusal(403);
  const visitor = ownerIds.find((id) => id >= FIRST_VISITOR_ID);

  const currencyId = Number(query['currencyId'] ?? body?.['currencyId'] ?? 1);
  return {
    state,
    customer,
    visitor,
    owner: customer?.id ?? visitor,
    session: sessionOf(request, reply, state),
    currency: state.currencies.find(({ id }) => id === currencyId) ?? state.currencies[0],
    lang: String(request.headers['zv-lang'] ?? 'en'),
    site: siteOf(request.headers['accept-language']),
    params,
    query,
    body,
  };
}

function siteOf(languages = ''): Language {
  const first = languages.slice(0, 2).toLowerCase().replace('ja', 'jp');
  return LANGUAGES.find((lang) => lang === first) ?? 'en';
}

function sessionOf(request: FastifyRequest, reply: FastifyReply, state: ShopState) {
  const id = request.cookies['shop-session'] ?? randomUUID();
  const session = state.sessions.get(id) ?? { failedSignIns: 0, failedRegistrations: 0 };
  state.sessions.set(id, session);
  if (!request.cookies['shop-session'])
    reply.setCookie('shop-session', id, { path: '/', httpOnly: true, sameSite: 'lax' });
  return session;
}
