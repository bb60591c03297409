import type { Page } from '@playwright/test';
import type { HomeData } from '../src/app/core/records/home';
import { CLAIRE, MARA, openMenu, signInByMenu, storeSignIn, TOM } from './customers';
import { expect as expectSoon, test } from './phone';

/** The first products come after several answers of the shop, one after the other. */
const expect = expectSoon.configure({ timeout: 20_000 });

const homeOf = (page: Page) => page.locator('app-home');
const firstCard = (page: Page) => homeOf(page).locator('app-product-card').first();
const heading = (page: Page, name: string) => homeOf(page).getByRole('heading', { name, exact: true });
const tab = (page: Page, name: string) =>
  homeOf(page).getByRole('navigation').getByRole('button', { name, exact: true });
const menuOf = (page: Page) => page.locator('left-menu');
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

  test('a first start speaks the language of the site, and the next one remembers it', async ({ page, shop }) => {
    await page.goto('/');
    await expect(heading(page, 'Neue Artikel')).toBeVisible();
    await expect(firstCard(page)).toContainText('€');
    await page.reload();
    await expect(heading(page, 'Neue Artikel')).toBeVisible();
    await expect(firstCard(page)).toContainText('€');
    expect(shop.control.count('index/getSiteByIp')).toBe(1);
  });
});

test('a link into the app brings its language, with the texts', async ({ page, phone }) => {
  await page.goto('/');
  await expect(firstCard(page)).toBeVisible();
  await phone.raise('App.appUrlOpen', { url: 'https://de.zorvani.test/' });
  await expect(heading(page, 'Neue Artikel')).toBeVisible();
});

test('pulling the window down brings what is new in the shop', async ({ page, shop }) => {
  await page.goto('/');
  await expect(firstCard(page)).toBeVisible();
  // it comes once the browser has nothing better to do
  await expect(page.locator('ion-refresher.md')).toBeAttached();
  shop.control.override('index/newHomeDataHavCustomer', { answer: {} });
  // a pull that comes before the refresher is ready only moves the page
  await expect(async () => {
    await pullDown(page);
    await expect(heading(page, 'New Items')).toBeHidden({ timeout: 3000 });
  }).toPass();
  await expect(heading(page, 'Flash Deals')).toBeVisible();
  await expect(page.locator('ion-refresher.refresher-refreshing')).toHaveCount(0);
});

test('navigation tabs open lists and promotions in place, or lead away and leave the tab as it was', async ({
  page,
  phone,
}) => {
  await page.goto('/');
  await expect(firstCard(page)).toBeVisible();
  await tab(page, 'Seed Beads').click();
  const list = homeOf(page).locator('app-product-list-home');
  await expect(list.locator('app-product-card').first()).toBeVisible();
  await list.getByRole('button', { name: 'Best Match' }).click();
  await page.getByRole('button', { name: 'Price: Low to High' }).click();
  await expect(list.getByRole('button', { name: 'Price: Low to High' })).toBeVisible();
  // a quick view covers the bar below, which is there again afterwards
  await list.getByRole('button', { name: 'Options' }).first().click();
  await expect(page.locator('ion-tab-bar')).toBeHidden();
  await phone.pressBack();
  await expect(page.locator('ion-tab-bar')).toBeVisible();
  await tab(page, 'Promotion').click();
  await expect(homeOf(page).locator('app-promotion-index-content')).toBeVisible();
  await expect(list).toBeHidden();
  await tab(page, 'Gift Cards').click();
  await expect(page).toHaveURL(/gift-card/);
  await phone.pressBack();
  await expect(tab(page, 'Promotion')).toHaveAttribute('aria-current', 'page');
  await tab(page, 'Home').click();
  await expect(heading(page, 'New Items')).toBeVisible();
});

/** The shop has something else in its home tab from now on. */
const change = (page: Page, how: (home: HomeData) => unknown) =>
  page.route('**/index/newHomeData?*', async (route) => {
    const response = await route.fetch();
    const json = await response.json();
    how(json);
    await route.fulfill({ response, json });
  });

test('a navigation tab keeps its goods at another place', async ({ page }) => {
  await page.goto('/');
  await tab(page, 'Seed Beads').click();
  const goods = homeOf(page).locator('app-product-list-home app-product-card');
  await expect(goods.first()).toContainText('Seed');
  await change(page, ({ navigationLists }) => navigationLists.splice(1, 1));
  await signInByMenu(page, TOM);
  await expect(tab(page, 'Gemstones')).toHaveCount(0);
  await expect(tab(page, 'Seed Beads')).toHaveAttribute('aria-current', 'page');
  await expect(goods.first()).toContainText('Seed');
});

test('a navigation tab that the shop has no more leaves the home content', async ({ page }) => {
  await page.goto('/');
  await tab(page, 'Seed Beads').click();
  await change(page, ({ navigationLists }) => navigationLists.splice(1));
  await signInByMenu(page, TOM);
  await expect(heading(page, 'New Items')).toBeVisible();
});

test('another currency shows the home tab from its top', async ({ page, phone }) => {
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await expect(firstCard(page)).toContainText('US $');
  const content = homeOf(page).locator('ion-content');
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

test('each customer finds their own goods and prices, and leaves none behind', async ({ page }) => {
  await page.goto('/');
  await expect(firstCard(page)).toContainText('US $');
  await signInByMenu(page, MARA);
  await page.locator('app-pop-up').getByRole('button', { name: 'Close' }).click();
  await expect(heading(page, 'Special Bargains for You')).toBeVisible();
  await openMenu(page);
  await menuOf(page).getByRole('button', { name: 'Sign Out' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(heading(page, 'New Items')).toBeVisible();
  await expect(heading(page, 'Special Bargains for You')).toBeHidden();
  await signInByMenu(page, CLAIRE);
  await expect(heading(page, 'Nouveaux articles')).toBeVisible();
  await expect(firstCard(page)).toContainText('€');
});

test.describe('while the shop fails', () => {
  test.use({ expectedErrors: ['500'] });

  test('the next flash deals come when the last ones are over, and the shop can be asked', async ({ page, shop }) => {
    await change(page, (home) => (home.totalSecond = shop.control.count('index/newHomeData') === 1 ? 5 : 7200));
    await page.goto('/');
    await expect(homeOf(page).locator('app-flash-clock')).toContainText('00:00:0');
    shop.control.override('index/newHomeData', { status: 500 });
    await expect(page.locator('ion-toast')).toBeVisible();
    shop.control.reset();
    await expect(homeOf(page).locator('app-flash-clock')).not.toContainText('00:00:');
  });

  test('who has signed in once is not taken for a visitor', async ({ page, phone, shop }) => {
    await storeSignIn(page, phone, MARA.token);
    shop.control.override('customer/customerInitInfo', { status: 500, times: 1 });
    shop.control.override('assets/i18n', { status: 500, times: 1 });
    await page.goto('/');
    // without the shop's words
    await expect(heading(page, 'NEW ITEMS')).toBeVisible();
    await page.route('**/customer/customerInitInfo*', async (route) => {
      await page.locator('ion-loading').waitFor();
      await route.continue();
    });
    await page.getByRole('tab', { name: 'My Account' }).click();
    await expect(page).toHaveURL(/tabs\/myaccount/);
    await expect(page.locator('app-login')).toHaveCount(0);
  });

  test('the window says so, and one tap starts again', async ({ page, shop }) => {
    shop.control.override('*', { status: 500 });
    await page.goto('/');
    const reload = homeOf(page).getByRole('button', { name: 'Reload' });
    await expect(reload).toBeVisible();
    shop.control.reset();
    await reload.click();
    await expect(firstCard(page)).toBeVisible();
    await expect(reload).toBeHidden();
  });
});
