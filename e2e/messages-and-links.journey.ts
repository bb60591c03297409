import type { Page } from '@playwright/test';
import { signIn, storeSignIn, TOM, waitForStoredSignIn } from './customers';
import { expect, test } from './phone';

const listPath = (keyword: string) => `product-list?searchCond=${JSON.stringify({ keyword })}`;

/** Overlays that can cover a page: name, selector, and how to open them. */
const OVERLAYS: [string, string, (page: Page) => Promise<void>][] = [
  ['the sign-in', 'ion-modal', (page) => page.getByRole('tab', { name: 'My Account' }).click()],
  ['the help centre', 'ion-modal', (page) => page.getByRole('button', { name: 'help' }).click()],
  ['the side menu', 'left-menu ion-menu', (page) => page.getByRole('button', { name: 'Menu' }).click()],
];

for (const [name, overlay, open] of OVERLAYS) {
  test(`closes ${name} and opens the page of a tapped push message`, async ({ page, phone }) => {
    await page.goto('/');
    await open(page);
    await expect(page.locator(overlay)).toBeVisible();
    await phone.tapPushMessage({ link: listPath('glass') });
    await expect(page.locator('app-product-list .heart').first()).toBeInViewport();
    await expect(page.locator(overlay)).toBeHidden();
    await page.locator('app-product-list').getByRole('button', { name: 'Best Match' }).click();
    await expect(page.getByRole('dialog')).toBeVisible();
  });
}

test.describe('after an expired sign-in', () => {
  test.use({ expectedErrors: ['403'] });

  test('opens the page of a push message after the sign-in, even if it is tapped twice', async ({
    page,
    phone,
    shop,
  }) => {
    const order = `order-detail?orderId=${shop.state.orders.of(TOM.id)[0].id}`;
    await storeSignIn(page, phone, TOM.token);
    await page.goto('/');
    await waitForStoredSignIn(shop);
    shop.state.byEmail(TOM.email)!.token = 'new-token';
    await phone.tapPushMessage({ link: order });
    const sheet = page.locator('app-login');
    await expect(sheet).toBeVisible();
    await sheet.evaluate((old) => old.classList.add('old'));
    await phone.tapPushMessage({ link: order });
    await expect(page.locator('app-login:not(.old)')).toBeVisible();
    await signIn(page, TOM);
    await expect(page.locator('app-order-detail app-money-lines')).toBeVisible();
  });
});

test('opens a new page for each push message, and goes back through all of them', async ({ page, phone }) => {
  const expectList = (keyword: string) =>
    expect(
      page.locator('app-product-list:not(.ion-page-hidden)').getByRole('heading', { name: keyword }),
    ).toBeVisible();
  await page.goto('/');
  // the second one is tapped before the page of the first one is open
  for (const keyword of ['glass', 'wood']) await phone.tapPushMessage({ link: listPath(keyword) });
  await expectList('wood');
  await phone.tapPushMessage({ link: listPath('glass') });
  await expectList('glass');
  await phone.pressBack();
  await expectList('wood');
  await phone.pressBack();
  await expectList('glass');
  await phone.pressBack();
  await expect(page).toHaveURL(/tabs\/home$/);
});

test('opens the page of a push message only after a pending cancellation of an order has finished', async ({
  page,
  phone,
  shop,
}) => {
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await waitForStoredSignIn(shop);
  await phone.tapPushMessage({ link: '/order-cancel?orderId=26050818' });
  shop.control.override('order/cancel', { delay: 1500 });
  await page.locator('app-order-cancel').getByRole('button', { name: 'Cancel Order' }).click();
  await expect(page.locator('ion-loading')).toBeVisible();
  await phone.tapPushMessage({ link: '/contact-us' });
  await expect(page).toHaveURL(/contact-us$/);
  await phone.pressBack();
  await expect(page.locator('app-order-list')).toContainText('Your order 26050818 has been cancelled.');
});

test('shows an error and stays on the page when the page of a push message no longer exists', async ({
  page,
  phone,
}) => {
  await page.goto('/');
  await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  await phone.tapPushMessage({ link: 'spring-fair-2019' });
  await expect(page.locator('ion-toast')).toContainText('this page is no longer there');
  await page.getByRole('tab', { name: 'Categories' }).click();
  await expect(page).toHaveURL(/tabs\/categories$/);
});

test('opens the page of a push message once when an Android phone reports the tap again after a restart', async ({
  page,
  phone,
  shop,
}) => {
  const expectStarts = (times: number) =>
    expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(times);
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await phone.tapPushMessage({ link: '/point' }, 'first');
  await expect(page.locator('app-point')).toBeInViewport();
  await expectStarts(1);
  // the phone has ended the app, which starts again
  await page.goto('/');
  await phone.tapPushMessage({ link: '/point' }, 'first');
  await expectStarts(2);
  await expect(page).toHaveURL(/tabs\/home$/);
  await phone.tapPushMessage({ link: '/coupon' });
  await expect(page.locator('app-coupon')).toBeInViewport();
  await expect(page.locator('app-point')).toHaveCount(0);
});

for (const reducedMotion of ['no-preference', 'reduce'] as const) {
  test.describe(`on an iPhone, reduced motion: ${reducedMotion}`, () => {
    test.use({ contextOptions: { reducedMotion } });

    test('opens the page of a push message that is tapped right after a swipe back', async ({ page, phone, shop }) => {
      await storeSignIn(page, phone, TOM.token);
      await page.goto('/?ionic:mode=ios');
      await waitForStoredSignIn(shop);
      for (const name of ['coupon', 'point']) {
        await phone.tapPushMessage({ link: `/${name}` });
        await expect(page.locator(`app-${name}`)).toBeInViewport();
        // wait until the page transition has ended
        await page.waitForTimeout(1500);
      }
      await phone.swipeBack();
      // the page transition may still be running
      await phone.tapPushMessage({ link: '/order-list' });
      await expect(page.locator('app-order-list article').first()).toBeInViewport();
      await expect(page.locator('app-point')).toHaveCount(0);
    });
  });
}

test.describe('with a failing server', () => {
  test.use({ expectedErrors: ['500'] });

  test('opens the link that started the app, even if the check for Russia fails', async ({ page, phone, shop }) => {
    shop.control.override('index/getIsRuCountry', { status: 500, delay: 500 });
    await page.goto('/');
    await phone.raise('App.appUrlOpen', { url: 'https://www.zorvani.test/glass-c20101.html' });
    await expect(page).toHaveURL(/product-list\/\d+\?searchCond=/, { timeout: 20_000 });
    const order = shop.control.log.map(({ endpoint }) => endpoint);
    expect(order.indexOf('index/getDeepLinkToPage')).toBeGreaterThan(order.indexOf('index/getIsRuCountry'));
  });
});

test.describe('during maintenance', () => {
  test.use({ expectedErrors: ['410', 'ERR_'] });

  test('shows the maintenance screen when the app starts', async ({ page, shop }) => {
    shop.control.override('*', { status: 410 });
    await page.goto('/');
    const reload = page.locator('app-system-upgrade-home').getByRole('button', { name: 'Reload' });
    await reload.click();
    await expect(page.locator('ion-toast')).toContainText(/updating/i);
    shop.control.override('*', { drop: true });
    await reload.click();
    await expect(page.getByText('Please check the network.')).toBeVisible();
  });

  test('closes overlays, shows the maintenance screen, and returns to the home tab afterwards', async ({
    page,
    shop,
  }) => {
    await page.goto('/');
    await page.getByRole('button', { name: 'help' }).click();
    const help = page.locator('app-help-article');
    await expect(help.locator('.article').first()).toBeVisible();
    shop.control.override('*', { status: 410 });
    await help.getByRole('textbox').press('Enter');
    await expect(help).toBeHidden();
    const reload = page.getByRole('button', { name: 'Reload' });
    await reload.click();
    await expect(page.locator('ion-toast')).toContainText('We are updating the shop');

    shop.control.reset();
    await reload.click();
    await expect(page).toHaveURL(/tabs\/home/);
    await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
    await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  });
});
