import type { Page } from '@playwright/test';
import { signIn, storeSignIn, TOM } from './customers';
import { expect, test } from './phone';

const listOf = (keyword: string) => `product-list?searchCond=${JSON.stringify({ keyword })}`;

/** What can lie over a page, and how it comes there. */
const COVERS: [string, string, (page: Page) => Promise<void>][] = [
  ['the sign-in', 'ion-modal', (page) => page.getByRole('tab', { name: 'My Account' }).click()],
  ['the help centre', 'ion-modal', (page) => page.getByRole('button', { name: 'help' }).click()],
  ['the side menu', 'left-menu ion-menu', (page) => page.getByRole('button', { name: 'Menu' }).click()],
];

for (const [name, cover, open] of COVERS) {
  test(`a message is seen over ${name}`, async ({ page, phone }) => {
    await page.goto('/');
    await open(page);
    await expect(page.locator(cover)).toBeVisible();
    await phone.tapPushMessage({ link: listOf('glass') });
    await expect(page.locator('app-product-list .heart').first()).toBeInViewport();
    await expect(page.locator(cover)).toBeHidden();
    await page.locator('app-product-list').getByRole('button', { name: 'Best Match' }).click();
    await expect(page.getByRole('dialog')).toBeVisible();
  });
}

test.describe('after an expired sign-in', () => {
  test.use({ expectedErrors: ['403'] });

  test('a message leads to its page, also to the one in sight, and not only home', async ({ page, phone, shop }) => {
    const order = `order-detail?orderId=${shop.state.orders.of(TOM.id)[0].id}`;
    await storeSignIn(page, phone, TOM.token);
    await page.goto('/');
    await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
    shop.state.byEmail(TOM.email)!.token = 'another one';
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

test('each message opens a page of its own, and the way back leads through all of them', async ({ page, phone }) => {
  const shown = (keyword: string) =>
    expect(
      page.locator('app-product-list:not(.ion-page-hidden)').getByRole('heading', { name: keyword }),
    ).toBeVisible();
  await page.goto('/');
  // the second comes before the page of the first is there
  for (const keyword of ['glass', 'wood']) await phone.tapPushMessage({ link: listOf(keyword) });
  await shown('wood');
  await phone.tapPushMessage({ link: listOf('glass') });
  await shown('glass');
  await phone.pressBack();
  await shown('wood');
  await phone.pressBack();
  await shown('glass');
  await phone.pressBack();
  await expect(page).toHaveURL(/tabs\/home$/);
});

test('a message that is tapped while an order is being cancelled opens its page after that', async ({
  page,
  phone,
  shop,
}) => {
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
  await phone.tapPushMessage({ link: '/order-cancel?orderId=26050818' });
  shop.control.override('order/cancel', { delay: 1500 });
  await page.locator('app-order-cancel').getByRole('button', { name: 'Cancel Order' }).click();
  await expect(page.locator('ion-loading')).toBeVisible();
  await phone.tapPushMessage({ link: '/contact-us' });
  await expect(page).toHaveURL(/contact-us$/);
  await phone.pressBack();
  await expect(page.locator('app-order-list')).toContainText('Your order 26050818 has been cancelled.');
});

test('a message to a page that is no longer there says so, and the customer goes on where they are', async ({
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

test('a tap on a message is followed once, though an Android phone tells of it again', async ({
  page,
  phone,
  shop,
}) => {
  const started = (times: number) =>
    expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(times);
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await phone.tapPushMessage({ link: '/point' }, 'first');
  await expect(page.locator('app-point')).toBeInViewport();
  await started(1);
  // the phone has ended the app meanwhile
  await page.goto('/');
  await phone.tapPushMessage({ link: '/point' }, 'first');
  await started(2);
  await expect(page).toHaveURL(/tabs\/home$/);
  await phone.tapPushMessage({ link: '/coupon' });
  await expect(page.locator('app-coupon')).toBeInViewport();
  await expect(page.locator('app-point')).toHaveCount(0);
});

for (const reducedMotion of ['no-preference', 'reduce'] as const) {
  test.describe(`on an iPhone, movement: ${reducedMotion}`, () => {
    test.use({ contextOptions: { reducedMotion } });

    test('a message that is tapped just after a swipe back opens its page', async ({ page, phone, shop }) => {
      await storeSignIn(page, phone, TOM.token);
      await page.goto('/?ionic:mode=ios');
      await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
      for (const name of ['coupon', 'point']) {
        await phone.tapPushMessage({ link: `/${name}` });
        await expect(page.locator(`app-${name}`)).toBeInViewport();
        // the page has come to rest
        await page.waitForTimeout(1500);
      }
      await phone.swipeBack();
      // the page above may still slide away
      await phone.tapPushMessage({ link: '/order-list' });
      await expect(page.locator('app-order-list article').first()).toBeInViewport();
      await expect(page.locator('app-point')).toHaveCount(0);
    });
  });
}

test.describe('on a bad line', () => {
  test.use({ expectedErrors: ['500'] });

  test('a link that started the app is followed, whatever the shop says of Russia', async ({ page, phone, shop }) => {
    shop.control.override('index/getIsRuCountry', { status: 500, delay: 500 });
    await page.goto('/');
    await phone.raise('App.appUrlOpen', { url: 'https://www.zorvani.test/glass-c20101.html' });
    await expect(page).toHaveURL(/product-list\/\d+\?searchCond=/, { timeout: 20_000 });
    const order = shop.control.log.map(({ endpoint }) => endpoint);
    expect(order.indexOf('index/getDeepLinkToPage')).toBeGreaterThan(order.indexOf('index/getIsRuCountry'));
  });
});

test.describe('while the shop is closed', () => {
  test.use({ expectedErrors: ['410'] });

  test('whoever starts the app is told so', async ({ page, shop }) => {
    shop.control.override('*', { status: 410 });
    await page.goto('/');
    await page.locator('app-system-upgrade-home').getByRole('button', { name: 'Reload' }).click();
    await expect(page.locator('ion-toast')).toContainText(/updating/i);
  });

  test('the customer sees it over anything, and can look again until it opens', async ({ page, shop }) => {
    await page.goto('/');
    await page.getByRole('button', { name: 'help' }).click();
    const help = page.locator('app-help-article');
    await expect(help.locator('.article').first()).toBeVisible();
    shop.control.override('*', { status: 410 });
    await help.getByRole('textbox').press('Enter');
    await expect(help).toBeHidden();
    const again = page.getByRole('button', { name: 'Reload' });
    await again.click();
    await expect(page.locator('ion-toast')).toContainText('We are updating the shop');

    shop.control.reset();
    await again.click();
    await expect(page).toHaveURL(/tabs\/home/);
    await expect(page.getByRole('tab', { name: 'Home', selected: true })).toBeVisible();
    await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  });
});
