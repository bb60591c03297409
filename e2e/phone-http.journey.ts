import { openByLink } from './open-by-link';
import { expect, test } from './phone';

const SIMILAR = { img: '{shop}/pictures/glass-round-emerald.webp', isSearch: 0 };

test('follows no redirects and uses no cache with the HTTP client of the phone', async ({ page, phone, shop }) => {
  await page.route('**/product/smallDetail*', (route) => route.fulfill({ status: 302, headers: { location: '/' } }));
  await page.goto('/');
  await openByLink(phone, shop, '/similar', SIMILAR);
  const card = page.locator('app-similar app-product-card').first();
  await card.getByRole('button', { name: 'Add To Cart' }).click();
  await expect(page.locator('app-add-cart-pop')).toContainText('Items: 1, Qty: 1,');
  await card.getByRole('button', { name: 'Options' }).click();
  await expect(page.getByRole('button', { name: 'Reload' })).toBeVisible();
  const caching = shop.control.log.map(({ headers }) => headers['cache-control']);
  expect(new Set(caching)).toEqual(new Set(['no-cache, no-store']));
});

test('never reads the cookies of the page, which is slow on an iPhone', async ({ page }) => {
  await page.addInitScript(() => {
    const get = () => console.error('cookies were read') ?? '';
    Object.defineProperty(document, 'cookie', { get });
  });
  await page.goto('/', { waitUntil: 'networkidle' });
  await expect(page.locator('app-product-card').first()).toBeVisible();
});
