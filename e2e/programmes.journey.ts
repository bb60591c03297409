import type { Page } from '@playwright/test';
import { tryAddToCart } from '../local-shop/cart';
import { advanceOrder } from '../local-shop/orders';
import { MARA, storeSignIn, TOM, waitForStoredSignIn } from './customers';
import { expectAccessible } from './expect-accessible';
import { presetStorage } from './journey';
import { navigateTo, resumeAfterOneMinute } from './network-errors';
import { expect, test } from './phone';

// without "clipboard-write", which web views on Android may refuse
test.use({ permissions: ['clipboard-read'] });

const BERLIN = {
  id: 701,
  firstName: 'Nora',
  lastName: 'Berg',
  phone: '3055501432',
  street1: 'Kastanienallee 12',
  city: 'Berlin',
  state: 'Berlin',
  zip: '10999',
  countryId: 24,
  countryName: 'Germany',
  areaCode: '49',
  addressType: 'ShippingBillingAddress',
} as const;

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

async function register(page: Page): Promise<void> {
  const form = page.locator('app-register-form');
  const texts = { Email: 'nora.berg@example.com', Password: 'garnet77', 'Confirm Password': 'garnet77' };
  for (const [field, text] of Object.entries({ ...texts, 'First Name': 'Nora', 'Last Name': 'Berg' })) {
    await form.getByPlaceholder(field, { exact: true }).fill(text);
  }
  await form.getByRole('button', { name: 'Register' }).click();
  await expect(page.locator('app-login')).toHaveCount(0);
}

test('gives a new customer the promised benefits, and points to the customer who invited them', async ({
  page,
  phone,
  shop,
  browser,
}) => {
  test.setTimeout(180_000);
  const mara = shop.state.byToken(MARA.token)!;
  mara.hasSeenVipNews = true;
  const before = mara.points.balance;
  await storeSignIn(page, phone, MARA.token);
  await page.goto('/');
  await waitForStoredSignIn(shop);
  await navigateTo(page, '/invite-user');
  await button(page, 'Copy').click();
  await expect(page.getByText('Copied')).toBeVisible();

  // a friend installs the app through the copied link
  shop.state.deferredLink = await page.evaluate(() => navigator.clipboard.readText());
  const context = await browser.newContext({ baseURL: shop.url });
  await presetStorage(context, { firstLoginApp: 'true' });
  const friend = await context.newPage();
  await friend.goto('/');
  const offers = friend.locator('app-new-user');
  await offers.getByRole('button', { name: 'Register Now' }).click();
  await register(friend);
  await expect(offers.getByRole('button', { name: 'Register Now' })).toBeHidden();

  await offers.getByRole('tab', { name: 'Various Membership Benefits' }).click();
  const nora = shop.state.byEmail('nora.berg@example.com')!;
  await offers.locator('app-product-row').getByRole('button', { name: 'Add To Cart' }).click();
  // otherwise a slow machine may add the next product first
  await expect.poll(() => shop.state.cart(nora.id).length).toBe(1);
  await offers.getByRole('tab', { name: 'Free Shipping' }).click();
  await offers.locator('app-product-card').first().getByRole('button', { name: 'Add To Cart' }).click();
  await expect.poll(() => shop.state.cart(nora.id).length).toBe(2);
  // 82.40 US dollars, which is enough for free shipping only in a first order
  shop.state.cart(nora.id)[0].qty = 40;
  nora.addresses.push({ ...BERLIN });

  await navigateTo(friend, '/cart');
  await expect(friend.locator('app-gift-row').getByRole('checkbox')).toBeChecked();
  // the sample was free from the beginning, so there is no notice of a lower price
  await expect(friend.locator('app-cart-line', { hasText: 'Needles' })).toContainText('Free');
  await expect(friend.getByText('The price has dropped')).toHaveCount(0);
  await friend.locator('app-cart-foot').getByRole('button', { name: 'Checkout' }).click();
  await expect(friend.getByRole('radio', { name: 'Free Shipping' })).toBeChecked();
  // the amount includes the discount of the welcome coupon
  await expect(friend.locator('app-check-out footer')).toContainText('90.06');
  // the button ignores taps until the amount has been visible for a moment
  await friend.waitForTimeout(600);
  await friend.locator('app-check-out').getByRole('button', { name: 'Place Order' }).click();
  await expect(friend).toHaveURL(/payment\?orderId/);
  const [order] = shop.state.orders.of(nora.id);
  expect(order).toMatchObject({ costs: { shipping: 0 }, coupon: { usd: 8 } });
  expect(order.lines.map(({ price, fullPrice, isGift }) => [isGift ?? false, price < fullPrice])).toEqual([
    [false, true],
    [false, true],
    [true, true],
  ]);

  expect(advanceOrder(order)).toBe('Preparing');
  expect(mara.points.balance).toBe(before + 500);
  await resumeAfterOneMinute(page, phone);
  await expect(page.locator('app-invite-user .result')).toContainText('2 Friends');
  await context.close();
});

test('opens the home tab after an advertisement was skipped, tapped or shown to its end, or if there is none', async ({
  page,
  shop,
}) => {
  const overrideAd = (html: unknown) => shop.control.override('settings/html', { answer: html });
  const ad = page.locator('app-ads-coupon');
  await page.goto('/');
  await expect(page).toHaveURL(/tabs\/home/);
  const cases: Record<string, [toPromotion: number, () => Promise<void>]> = {
    skipped: [
      0,
      async () => {
        await expect(ad.locator('img')).toBeVisible();
        await expectAccessible(page, 'an advertisement');
        await ad.getByRole('button', { name: 'Skip' }).click();
      },
    ],
    tapped: [1, () => ad.locator('img').click()],
    'shown to its end': [
      0,
      async () => overrideAd('<p skipTime="2" style="position: fixed; inset: 0; z-index: 9">New</p>#'),
    ],
    missing: [0, async () => overrideAd(null)],
  };
  for (const [name, [toPromotion, act]] of Object.entries(cases)) {
    const isPreparation = name === 'shown to its end' || name === 'missing';
    if (isPreparation) await act();
    await navigateTo(page, '/ads-coupon');
    if (!isPreparation) await act();
    await expect(page, name).toHaveURL(`/tabs/home?toPromotion=${toPromotion}`);
    await expect(ad).toHaveCount(0);
  }
});

test('shows the shipping offers of a country, and applies them at the checkout', async ({ page, phone, shop }) => {
  const tom = shop.state.byToken(TOM.token)!;
  tom.addresses[0] = { ...tom.addresses[0], ...BERLIN };
  tryAddToCart({ state: shop.state, customer: tom }, tom.id, 10010, 60);
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await waitForStoredSignIn(shop);
  await navigateTo(page, '/help-freight-activity');
  const offers = page.locator('app-help-freight-activity');
  await expect(offers).toContainText('35% Off on Orders of 50+ Packages');
  await offers.getByRole('button', { name: 'Germany' }).click();
  await page.getByRole('radio', { name: 'United States' }).click();
  await expect(offers).toContainText('30% Off Shipping on Orders over US $50.00');
  await expect(offers).not.toContainText('35%');

  await navigateTo(page, '/cart');
  await page.locator('app-cart-foot').getByRole('button', { name: 'Checkout' }).click();
  const method = page.locator('app-shipping-method-list .zv-rows > *').filter({ hasText: 'DHL' });
  await method.getByRole('button', { name: 'Shipping Discount' }).click();
  await expect(page.locator('zv-freight-activity')).toContainText('35% Shipping Discount');
  await expectAccessible(page, 'a shipping discount');
});
