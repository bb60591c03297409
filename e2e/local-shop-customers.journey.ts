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

/** Sends requests to the local shop as the app does, with the cookies of one browser and the token of the customer. */
class ShopClient {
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

const test = base.extend<{ client: ShopClient }>({
  client: async ({ request, shop }, use) => use(new ShopClient(request, shop)),
});

test('denies visitors and other customers access to the data of a customer in the local shop', async ({ client }) => {
  const accessible: string[] = [];
  for (const token of [undefined, TOM.token]) {
    client.token = token;
    for (const name of Object.keys(routes)) {
      const [method, route] = name.split(' ');
      if (UNAUTHENTICATED_REPORTS.includes(route)) continue;
      const path = route.replace(/:\w+/g, String(MARA));
      const paths = ['customerId', 'cartCustomerId', 'cookieCustomerId'].map((key) => `${path}?${key}=${MARA}`);
      if (/:(customer|owner)\b/.test(route)) paths.push(path);
      for (const pathWithCustomer of paths)
        if ((await client.status(method, pathWithCustomer)) !== 403) accessible.push(`${method} ${pathWithCustomer}`);
    }
  }
  expect(accessible).toEqual([]);
});

test('merges the cart of a visitor and its selection into the cart of the customer in the local shop', async ({
  client,
  shop,
}) => {
  const [glass, cord] = [10010, 10020];
  const first = await client.get<{ id: number; cartCustomerId: number }>(`cart/addToCart?productId=${glass}&qty=2`);
  const visitor = first.cartCustomerId;
  await client.get(`cart/addToCart?productId=${cord}&qty=1&cartCustomerId=${visitor}`);
  const lineOfCustomer = shop.state.addToCart(TOM.id, glass, 3);

  const query = `?cookieCustomerId=${visitor}&checkedCartId=${first.id}`;
  const result = await client.signIn(TOM.password, { query });

  expect(result).toMatchObject({ customer: { id: TOM.id }, cartNum: 2, checkedCartIds: [lineOfCustomer.id] });
  expect(shop.state.cart(TOM.id).map(({ productId, qty }) => [productId, qty])).toEqual([
    [cord, 1],
    [glass, 5],
  ]);
  expect(shop.state.cart(visitor)).toEqual([]);
});

test('requires an image code in the local shop after three wrong passwords', async ({ client, shop }) => {
  for (const state of [-1, -1, -3]) {
    expect(await client.signIn('wrong')).toMatchObject({ responseInfo: { state } });
  }
  expect(await client.get('customer/needCode')).toBe('1:0');
  expect(await client.signIn(TOM.password)).toMatchObject({ responseInfo: { message: 'ERROR_VERIFY_CODE' } });

  await client.status('GET', 'validateCode?type=byteCode');
  const [{ imageCode }] = shop.state.sessions.values();
  expect(await client.signIn(TOM.password, { imageCode: imageCode!.toLowerCase() })).toMatchObject({
    loginInfo: TOM.token,
    customer: { email: TOM.email },
  });
});

test('reveals no password in the responses and the request log of the local shop', async ({ client, shop }) => {
  const { token } = await client.signIn(TOM.password).then(({ loginInfo }) => ({ token: loginInfo! }));
  client.token = token;
  await client.get(`customer/changePassword?customerId=${TOM.id}&oldPwd=${TOM.password}&newPwd=garnet77`);
  const responses = [await client.get(`customer/customerInfo/${TOM.id}`), await client.signIn('garnet77')];

  expect(JSON.stringify(responses)).toContain(TOM.email);
  expect(JSON.stringify([responses, shop.control.log])).not.toMatch(/pearls123|garnet77/);
});
