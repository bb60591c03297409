import { openByLink } from './open-by-link';
import { expect, test } from './phone';

const SIMILAR = { img: '{shop}/pictures/glass-round-emerald.webp', isSearch: 0 };

test("the phone's own client takes the login nowhere else, and no old answer for a new one", async ({
  page,
  phone,
  shop,
}) => {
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

test('no request reads the cookies of the page, for which an iPhone stands still', async ({ page }) => {
  await page.addInitScript(() => {
    const get = () => console.error('cookies were read') ?? '';
    Object.defineProperty(document, 'cookie', { get });
  });
  await page.goto('/', { waitUntil: 'networkidle' });
  await expect(page.locator('app-product-card').first()).toBeVisible();
});
