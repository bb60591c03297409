import type { Page } from '@playwright/test';
import type { HomeData } from '../src/app/core/records/home';
import { CLAIRE, MARA, openMenu, signInByMenu, storeSignIn, TOM } from './customers';
import { expect as baseExpect, test } from './phone';

/** Waits longer: the first products need several requests in sequence. */
const expect = baseExpect.configure({ timeout: 20_000 });

const homeTab = (page: Page) => page.locator('app-home');
const firstCard = (page: Page) => homeTab(page).locator('app-product-card').first();
const heading = (page: Page, name: string) => homeTab(page).getByRole('heading', { name, exact: true });
const navigationTab = (page: Page, name: string) =>
  homeTab(page).getByRole('navigation').getByRole('button', { name, exact: true });
const sideMenu = (page: Page) => page.locator('left-menu');
async function pullDown(page: Page): Promise<void> {
  const browser = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    browser.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 190, y }] : [] });
  await touch('touchStart', 300);
  for (let y = 310; y <= 700; y += 30) await touch('touchMove', y);
  await touch('touchEnd');
}

test.describe('in Germany', () => {
  test.use({ locale: 'de-DE' });

  test('uses the language and currency of the country at the first start, and keeps them at the next one', async ({
    page,
    shop,
  }) => {
    await page.goto('/');
    await expect(heading(page, 'Neue Artikel')).toBeVisible();
    await expect(firstCard(page)).toContainText('€');
    await page.reload();
    await expect(heading(page, 'Neue Artikel')).toBeVisible();
    await expect(firstCard(page)).toContainText('€');
    expect(shop.control.count('index/getSiteByIp')).toBe(1);
  });
});

test('switches to the language of a link that opens the app', async ({ page, phone }) => {
  await page.goto('/');
  await expect(firstCard(page)).toBeVisible();
  await phone.raise('App.appUrlOpen', { url: 'https://de.zorvani.test/' });
  await expect(heading(page, 'Neue Artikel')).toBeVisible();
});

test('refreshes the home tab when it is pulled down', async ({ page, shop }) => {
  await page.goto('/');
  await expect(firstCard(page)).toBeVisible();
  // the refresher is loaded when the browser is idle
  await expect(page.locator('ion-refresher.md')).toBeAttached();
  shop.control.override('index/newHomeDataHavCustomer', { answer: {} });
  // has no effect until the refresher is ready
  await expect(async () => {
    await pullDown(page);
    await expect(heading(page, 'New Items')).toBeHidden({ timeout: 3000 });
  }).toPass();
  await expect(heading(page, 'Flash Deals')).toBeVisible();
  await expect(page.locator('ion-refresher.refresher-refreshing')).toHaveCount(0);
});

test('opens lists and promotions inside the home tab, and other pages above it', async ({ page, phone }) => {
  await page.goto('/');
  await expect(firstCard(page)).toBeVisible();
  await navigationTab(page, 'Seed Beads').click();
  const list = homeTab(page).locator('app-product-list-home');
  await expect(list.locator('app-product-card').first()).toBeVisible();
  await list.getByRole('button', { name: 'Best Match' }).click();
  await page.getByRole('button', { name: 'Price: Low to High' }).click();
  await expect(list.getByRole('button', { name: 'Price: Low to High' })).toBeVisible();
  // the tab bar is hidden while the quick view is open
  await list.getByRole('button', { name: 'Options' }).first().click();
  await expect(page.locator('ion-tab-bar')).toBeHidden();
  await phone.pressBack();
  await expect(page.locator('ion-tab-bar')).toBeVisible();
  await navigationTab(page, 'Promotion').click();
  await expect(homeTab(page).locator('app-promotion-index-content')).toBeVisible();
  await expect(list).toBeHidden();
  await navigationTab(page, 'Gift Cards').click();
  await expect(page).toHaveURL(/gift-card/);
  await phone.pressBack();
  await expect(navigationTab(page, 'Promotion')).toHaveAttribute('aria-current', 'page');
  await navigationTab(page, 'Home').click();
  await expect(heading(page, 'New Items')).toBeVisible();
});

/** Changes the data that the server sends for the home tab, from now on. */
const changeHomeData = (page: Page, update: (home: HomeData) => unknown) =>
  page.route('**/index/newHomeData?*', async (route) => {
    const response = await route.fetch();
    const json = await response.json();
    update(json);
    await route.fulfill({ response, json });
  });

test('keeps the open product list of the home tab when its navigation tab moves', async ({ page }) => {
  await page.goto('/');
  await navigationTab(page, 'Seed Beads').click();
  const goods = homeTab(page).locator('app-product-list-home app-product-card');
  await expect(goods.first()).toContainText('Seed');
  await changeHomeData(page, ({ navigationLists }) => navigationLists.splice(1, 1));
  await signInByMenu(page, TOM);
  await expect(navigationTab(page, 'Gemstones')).toHaveCount(0);
  await expect(navigationTab(page, 'Seed Beads')).toHaveAttribute('aria-current', 'page');
  await expect(goods.first()).toContainText('Seed');
});

test('shows the home content when the open navigation tab no longer exists', async ({ page }) => {
  await page.goto('/');
  await navigationTab(page, 'Seed Beads').click();
  await changeHomeData(page, ({ navigationLists }) => navigationLists.splice(1));
  await signInByMenu(page, TOM);
  await expect(heading(page, 'New Items')).toBeVisible();
});

test('scrolls the home tab to its top after a change of the currency', async ({ page, phone }) => {
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await expect(firstCard(page)).toContainText('US $');
  const content = homeTab(page).locator('ion-content');
  const scrolled = () =>
    content.evaluate(async (home: HTMLIonContentElement) => (await home.getScrollElement()).scrollTop);
  await content.evaluate((home: HTMLIonContentElement) => home.scrollToPoint(0, 500));
  expect(await scrolled()).toBe(500);
  await page.getByRole('tab', { name: 'My Account' }).click();
  await page.locator('app-myaccount').getByRole('button', { name: 'Settings' }).click();
  await page
    .locator('app-setting')
    .getByRole('button', { name: /^Currency/ })
    .click();
  await page.getByRole('radio', { name: 'Euro' }).click();
  await expect(firstCard(page)).toContainText('€');
  expect(await scrolled()).toBe(0);
});

test('shows each customer their own products and prices, and removes them after the sign-out', async ({ page }) => {
  await page.goto('/');
  await expect(firstCard(page)).toContainText('US $');
  await signInByMenu(page, MARA);
  await page.locator('app-pop-up').getByRole('button', { name: 'Close' }).click();
  await expect(heading(page, 'Special Bargains for You')).toBeVisible();
  await openMenu(page);
  await sideMenu(page).getByRole('button', { name: 'Sign Out' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(heading(page, 'New Items')).toBeVisible();
  await expect(heading(page, 'Special Bargains for You')).toBeHidden();
  await signInByMenu(page, CLAIRE);
  await expect(heading(page, 'Nouveaux articles')).toBeVisible();
  await expect(firstCard(page)).toContainText('€');
});

test('loads the next flash deals when the last ones have ended', async ({ page, shop }) => {
  await changeHomeData(page, (home) => (home.totalSecond = shop.control.count('index/newHomeData') === 1 ? 5 : 7200));
  await page.goto('/');
  const clock = homeTab(page).locator('app-flash-clock');
  await expect(clock).toContainText('00:00:0');
  await expect(clock).not.toContainText('00:00:');
});

test.describe('with a failing server', () => {
  test.use({ expectedErrors: ['500'] });

  test('does not ask a customer with a stored sign-in to sign in again when their data fails to load', async ({
    page,
    phone,
    shop,
  }) => {
    await storeSignIn(page, phone, MARA.token);
    shop.control.override('customer/customerInitInfo', { status: 500 });
    shop.control.override('assets/i18n', { status: 500 });
    // a tap before this response is refused with a toast
    const failure = page.waitForResponse('**/customer/customerInitInfo*');
    await page.goto('/');
    await failure;
    // the English text itself, since the dictionary failed to load
    await expect(heading(page, 'NEW ITEMS')).toBeVisible();
    await page.route('**/customer/customerInitInfo*', async (route) => {
      await page.locator('ion-loading').waitFor();
      await route.continue();
    });
    shop.control.reset();
    await page.getByRole('tab', { name: 'My Account' }).click();
    await expect(page).toHaveURL(/tabs\/myaccount/);
    await expect(page.locator('app-login')).toHaveCount(0);
  });

  test('offers to reload the home tab when the start has failed', async ({ page, shop }) => {
    shop.control.override('*', { status: 500 });
    await page.goto('/');
    const reload = homeTab(page).getByRole('button', { name: 'Reload' });
    await expect(reload).toBeVisible();
    shop.control.reset();
    await reload.click();
    await expect(firstCard(page)).toBeVisible();
    await expect(reload).toBeHidden();
  });
});
