import { decrypt } from '../local-shop/keys';
import { ResponseState } from '../src/app/core/response-state';
import { presetStorage } from './journey';
import { openByLink } from './open-by-link';
import { expect, test } from './phone';

test.use({ expectedErrors: ['ERR_EMPTY_RESPONSE', 'ERR_CONNECTION', '404', '502'] });

const SIMILAR = { img: '{shop}/pictures/glass-round-emerald.webp', isSearch: 0 };

test('sends its headers with each request, and repeats failed requests only if they change nothing', async ({
  page,
  phone,
  shop,
}) => {
  shop.control.override('index/getIsRuCountry', { drop: true, times: 1 });
  await page.goto('/');
  await expect.poll(() => shop.control.count('index/getIsRuCountry')).toBe(2);
  const [{ headers }] = shop.control.requests('index/getIsRuCountry');
  expect(headers).toMatchObject({ 'zv-lang': 'en', 'zv-appfilter': '', 'app-version': '3.2.1', logininfo: 'false' });
  expect(headers['zv-key']).toHaveLength(41);

  await openByLink(phone, shop, '/similar', SIMILAR);
  // fails by a status, not a broken connection: after that the browser itself may repeat a request
  shop.control.override('cart/addToCart', { status: 404, times: 1 });
  const add = page.locator('app-similar app-product-card').first().getByRole('button', { name: 'Add To Cart' });
  await add.click();
  await expect(page.locator('ion-toast')).toContainText('The product could not be added to your cart');
  await page.waitForTimeout(1500);
  expect(shop.control.count('cart/addToCart')).toBe(1);
  await add.click();
  await expect(page.locator('app-add-cart-pop')).toContainText('Added to your cart');
});

test('starts on phones that render nothing below the splash screen', async ({ page }) => {
  await page.addInitScript(() => {
    const requestFrame = requestAnimationFrame;
    const isCovered = () => document.documentElement?.lastElementChild?.ariaHidden;
    window.requestAnimationFrame = (frame) =>
      requestFrame((time) => (isCovered() ? requestAnimationFrame(frame) : frame(time)));
  });
  await page.goto('/');
  await expect(page.locator('app-product-card').first()).toBeVisible();
});

test('keeps the cart and its selection when a visitor registers', async ({ page, phone, shop }) => {
  await page.goto('/');
  await openByLink(phone, shop, '/similar', SIMILAR);
  const add = (i: number) =>
    page.locator('app-similar app-product-card').nth(i).getByRole('button', { name: 'Add To Cart' }).click();
  await add(0);
  await expect(page.locator('app-add-cart-pop')).toContainText('Items: 1,');

  shop.control.override('cart/addToCart', { answer: { res: { state: ResponseState.NeedLogin } }, times: 1 });
  await add(1);
  await page.locator('app-login').getByRole('tab', { name: 'Register' }).click();
  const form = page.locator('app-register-form');
  const fields = {
    Email: 'nora@example.com',
    Password: 'garnet77',
    'Confirm Password': 'garnet77',
    'First Name': 'Nora',
    'Last Name': 'Berg',
  };
  for (const [field, text] of Object.entries(fields)) await form.getByPlaceholder(field, { exact: true }).fill(text);
  await form.getByRole('button', { name: 'Register' }).click();

  await expect(page.locator('app-login')).toBeHidden();
  await expect(page).toHaveURL(/similar/);
  await expect(page.locator('zv-header .head-cart').last()).toContainText('2');
  const account = shop.state.accounts.find(({ email }) => email === 'nora@example.com')!;
  expect(shop.state.cart(account.id)).toHaveLength(2);
  expect(shop.control.requests('customer/register')[0].query['checkedCartId']).toMatch(/^\d+$/);
  const last = shop.control.requests('cart/addToCart').at(-1)!;
  expect(decrypt(String(last.headers['logininfo']))).toBe(account.token);
});

test('loads the home tab and the translations by itself when the server responds again after a failed start', async ({
  page,
  shop,
}) => {
  await presetStorage(page, { lang: '"de"' });
  shop.control.override('*', { status: 502 });
  await page.goto('/');
  const home = page.locator('app-home');
  await expect(home.getByRole('button', { name: 'Neu laden' })).toBeVisible();
  shop.control.reset();
  await expect(home.getByRole('heading', { name: 'Blitzangebote' })).toBeVisible({ timeout: 15_000 });
});

test("translates a visible page when the app's own translations arrive late", async ({ page }) => {
  const badge = (text: string) => page.locator('app-home app-product-card').getByText(text, { exact: true }).first();
  await presetStorage(page, { lang: '"de"' });
  await page.route('**/i18n/own/de.json', async (route) => {
    await badge('New').waitFor();
    await route.continue();
  });
  await page.goto('/');
  await expect(badge('Neu')).toBeVisible();
});
