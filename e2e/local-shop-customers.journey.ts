import { constants, createPublicKey, publicEncrypt } from 'node:crypto';
import type { APIRequestContext } from '@playwright/test';
import { publicKey } from '../local-shop/keys';
import { routes } from '../local-shop/routes';
import { API_KEY, type Shop, UNAUTHENTICATED_REPORTS } from '../local-shop/shop';
import type { LoginResult } from '../src/app/core/records/sign-in';
import { expect, test as base } from './journey';

const TOM = { id: 1002, email: 'tom.becker@example.com', password: 'pearls123', token: 'token-of-tom-becker' };
const MARA = 1001;

const key = createPublicKey({ key: Buffer.from(publicKey, 'base64'), format: 'der', type: 'spki' });

function encrypted(text: string): string {
  const block = publicEncrypt({ key, padding: constants.RSA_PKCS1_PADDING }, Buffer.from(text));
  return encodeURIComponent(block.toString('base64'));
}

/** The shop as the app asks it: one browser's cookies, and the token of whoever is signed in. */
class Asker {
  token?: string;

  constructor(
    private readonly request: APIRequestContext,
    private readonly shop: Shop,
  ) {}

  async status(method: string, path: string, data?: unknown): Promise<number> {
    return (await this.fetch(method, path, data)).status();
  }

  async get<T>(path: string): Promise<T> {
    return (await this.fetch('GET', path)).json();
  }

  async signIn(password: string, { imageCode = '', query = '' } = {}): Promise<LoginResult> {
    const text = [TOM.email, password, '20260305090507', 'p', 'ios', 'p', imageCode, '1'].join();
    return (await this.fetch('POST', `customer/login${query}`, encrypted(text))).json();
  }

  private fetch(method: string, path: string, data?: unknown) {
    const headers = {
      'zv-key': API_KEY,
      loginInfo: this.token ? encrypted(this.token) : 'false',
      'content-type': typeof data === 'string' ? 'text/plain' : 'application/json',
    };
    const body = method === 'POST' ? { data: data ?? {} } : {};
    return this.request.fetch(`${this.shop.url}/server/${path}`, { method, headers, ...body });
  }
}

const test = base.extend<{ ask: Asker }>({
  ask: async ({ request, shop }, use) => use(new Asker(request, shop)),
});

test('a customer is no business of visitors and other customers', async ({ ask }) => {
  const open: string[] = [];
  for (const token of [undefined, TOM.token]) {
    ask.token = token;
    for (const name of Object.keys(routes)) {
      const [method, route] = name.split(' ');
      if (UNAUTHENTICATED_REPORTS.includes(route)) continue;
      const path = route.replace(/:\w+/g, String(MARA));
      const ways = ['customerId', 'cartCustomerId', 'cookieCustomerId'].map((key) => `${path}?${key}=${MARA}`);
      if (/:(customer|owner)\b/.test(route)) ways.push(path);
      for (const way of ways) if ((await ask.status(method, way)) !== 403) open.push(`${method} ${way}`);
    }
  }
  expect(open).toEqual([]);
});

test("a visitor's cart survives signing in, with its ticks", async ({ ask, shop }) => {
  const [glass, cord] = [10010, 10020];
  const first = await ask.get<{ id: number; cartCustomerId: number }>(`cart/addToCart?productId=${glass}&qty=2`);
  const visitor = first.cartCustomerId;
  await ask.get(`cart/addToCart?productId=${cord}&qty=1&cartCustomerId=${visitor}`);
  const owned = shop.state.addToCart(TOM.id, glass, 3);

  const query = `?cookieCustomerId=${visitor}&checkedCartId=${first.id}`;
  const answer = await ask.signIn(TOM.password, { query });

  expect(answer).toMatchObject({ customer: { id: TOM.id }, cartNum: 2, checkedCartIds: [owned.id] });
  expect(shop.state.cart(TOM.id).map(({ productId, qty }) => [productId, qty])).toEqual([
    [cord, 1],
    [glass, 5],
  ]);
  expect(shop.state.cart(visitor)).toEqual([]);
});

test('after three wrong passwords the right one needs the image code', async ({ ask, shop }) => {
  for (const state of [-1, -1, -3]) {
    expect(await ask.signIn('wrong')).toMatchObject({ responseInfo: { state } });
  }
  expect(await ask.get('customer/needCode')).toBe('1:0');
  expect(await ask.signIn(TOM.password)).toMatchObject({ responseInfo: { message: 'ERROR_VERIFY_CODE' } });

  await ask.status('GET', 'validateCode?type=byteCode');
  const [{ imageCode }] = shop.state.sessions.values();
  expect(await ask.signIn(TOM.password, { imageCode: imageCode!.toLowerCase() })).toMatchObject({
    loginInfo: TOM.token,
    customer: { email: TOM.email },
  });
});

test('nobody reads a password, neither in answers nor in the record of requests', async ({ ask, shop }) => {
  const { token } = await ask.signIn(TOM.password).then(({ loginInfo }) => ({ token: loginInfo! }));
  ask.token = token;
  await ask.get(`customer/changePassword?customerId=${TOM.id}&oldPwd=${TOM.password}&newPwd=garnet77`);
  const answers = [await ask.get(`customer/customerInfo/${TOM.id}`), await ask.signIn('garnet77')];

  expect(JSON.stringify(answers)).toContain(TOM.email);
  expect(JSON.stringify([answers, shop.control.log])).not.toMatch(/pearls123|garnet77/);
});
