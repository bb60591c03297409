import type { Page } from '@playwright/test';
import { expect, type Phone, test } from './phone';
import { openByLink } from './phone-link';

const SIMILAR = { img: '{shop}/pictures/glass-round-emerald.webp', isSearch: 0 };

/** Takes the quotes off a text and leaves the escapes in it, as Android's client does. */
const read = (json: string) => (/^".*"$/.test(json) ? json.slice(1, -1) : JSON.parse(json || '""'));

/** Puts the phone's own HTTP client in place of the browser's. Whatever it is asked for at `moved` lies elsewhere now. */
async function connectHttp(page: Page, phone: Phone, moved: string): Promise<void> {
  phone.methods['CapacitorHttp.request'] = async ({ url, method, headers, data, disableRedirects }) => {
    if (url.includes(moved) && disableRedirects) {
      return { url, status: 302, headers: { location: 'https://elsewhere.test/' }, data: '' };
    }
    const answer = await fetch(url, { method, headers, body: data });
    const text = await answer.text();
    const isJson = answer.headers.get('content-type')?.includes('json');
    return {
      url,
      status: answer.status,
      headers: Object.fromEntries(answer.headers),
      data: isJson ? read(text) : text,
    };
  };
  await page.addInitScript(() => {
    const { PluginHeaders } = (window as unknown as { Capacitor: { PluginHeaders: object[] } }).Capacitor;
    PluginHeaders.push({ name: 'CapacitorHttp', methods: [{ name: 'request', rtype: 'promise' }] });
  });
}

test("the phone's own client takes the login nowhere else, and no old answer for a new one", async ({
  page,
  phone,
  shop,
}) => {
  await connectHttp(page, phone, 'product/smallDetail');
  await page.goto('/');
  await openByLink(phone, shop, '/similar', SIMILAR);
  const card = page.locator('app-similar app-product-card').first();
  await card.getByRole('button', { name: 'Add To Cart' }).click();
  await expect(page.locator('app-add-cart-pop')).toContainText('Items: 1, Qty: 1,');
  await card.getByRole('button', { name: 'Options' }).click();
  await expect(page.getByRole('button', { name: 'Reload' })).toBeVisible();

  const asked = phone.asked('CapacitorHttp.request');
  expect(asked.length).toBeGreaterThan(10);
  for (const { url, headers, disableRedirects } of asked) {
    expect([url.startsWith(shop.address), headers['cache-control'], disableRedirects]).toEqual([
      true,
      'no-cache, no-store',
      true,
    ]);
  }
});
