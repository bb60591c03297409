import type { Locator, Page } from '@playwright/test';
import { CLAIRE, MARA, openMenu, signIn, signInByMenu, storeSignIn } from './customers';
import { navigateTo } from './network-errors';
import { expect, test } from './phone';
import { openOffers } from './programme-cases';
import { PROJECT } from './project-cases';

const listPath = (cond: object) => `/product-list?searchCond=${encodeURIComponent(JSON.stringify(cond))}`;
const SIMILAR = '/similar?img=/server/pictures/glass-round-emerald.webp';

const wishListButton = (products: Locator) => products.getByRole('button', { name: 'Add To Wish List' }).first();
const openTab = (name: string) => (page: Page) =>
  page.locator('app-home nav').getByRole('button', { name, exact: true }).click();

/**
 * All screens with prices: the URL, or how to open it from the home tab, the selector of its products, and the endpoint that
 * loads them. Add each new one.
 */
const SCREENS: [name: string, open: string | ((page: Page) => Promise<void>), products: string, request: string][] = [
  ['the home tab', async () => undefined, 'app-home', 'index/newHomeData'],
  ['a list in the home tab', openTab('Gemstones'), 'app-product-list-home', 'product/list'],
  ['the promotion in the home tab', openTab('Promotion'), 'app-promotion-index-content', 'product/loadHomeAlsolike'],
  ['a product list', listPath({ categoryId: 203 }), 'app-product-list', 'product/list'],
  ['an empty search result', listPath({ keyword: 'unicorn' }), 'app-no-result', 'product/loadHomeAlsolike'],
  ['similar items', SIMILAR, 'app-similar', 'product/productMasterImageSearch'],
  ['a photo search', '/img-search-list?key=cowrie.webp', 'app-img-search-list', 'product/productImageSearch'],
  ['recommendations', '/you-may-also-like', 'app-you-may-also-like', 'product/loadHomeAlsolike'],
  ['the suppliers', '/brand-list', 'app-brand-list', 'product/getBrandList'],
  ['the suppliers in the home tab', openTab('Top Brands'), 'app-brand-list-content', 'product/getBrandList'],
  [
    'the browsing history',
    async (page) => {
      await navigateTo(page, '/product/detail?productId=10000');
      await expect(page.locator('page-product-detail h1')).toBeVisible();
      await navigateTo(page, '/history-browsing');
    },
    'app-history-browsing',
    'myAccount/newHistoryBrowsing',
  ],
  ['a project', PROJECT, 'app-discovery-info', 'index/inspirationDetail'],
  ['a product', '/product/detail?productId=10000', 'page-product-detail', 'product/newDetail'],
  [
    'the quick view',
    async (page) => {
      await navigateTo(page, SIMILAR);
      await page.getByRole('button', { name: 'Options' }).first().click();
    },
    'app-product-info-modal',
    'product/smallDetail',
  ],
  [
    'the offers for new customers',
    async (page) => {
      await navigateTo(page, '/new-user');
      await openOffers(page, 'Hot Picks For You');
    },
    'app-new-user',
    'index/newUserOther',
  ],
];

for (const [name, open, selector, request] of SCREENS) {
  test(`reloads ${name} once with the prices of the customer who signs in there`, async ({ page, phone, shop }) => {
    await page.goto('/');
    await expect(wishListButton(page.locator('app-home'))).toBeVisible();
    await (typeof open === 'string' ? navigateTo(page, open) : open(page));
    const products = page.locator(selector);
    await wishListButton(products).click();
    const requestsBefore = shop.control.count(request);
    await signIn(page, CLAIRE);
    await expect(page.locator('app-add-wishlist-pop')).toBeVisible();
    await phone.pressBack();
    await expect(products).toContainText('€');
    await expect(products).not.toContainText('US $');
    await expect(page.locator('html')).toHaveAttribute('lang', 'fr');
    // further requests would follow soon
    await page.waitForTimeout(500);
    expect(shop.control.count(request)).toBe(requestsBefore + 1);
    expect(shop.control.count('index/newHomeDataHavCustomer')).toBe(2);
  });
}

test('reloads a lower page with the prices of the new customer when it becomes visible', async ({
  page,
  phone,
  shop,
}) => {
  await page.goto('/');
  await expect(wishListButton(page.locator('app-home'))).toBeVisible();
  await navigateTo(page, SIMILAR);
  const products = page.locator('app-similar');
  await expect(wishListButton(products)).toBeVisible();
  // this page requires a sign-in
  await navigateTo(page, '/wish-list');
  await signIn(page, CLAIRE);
  await expect(page).toHaveURL(/wish-list$/);
  await phone.pressBack();
  await expect(products).toContainText('€');
  await expect(products).not.toContainText('US $');
  expect(shop.control.count('index/newHomeData')).toBe(1);
});

test('ignores the pending response in the old currency after a change of the currency', async ({
  page,
  phone,
  shop,
}) => {
  shop.control.override('index/newHomeData', { delay: 2500, times: 1 });
  await page.goto('/');
  const yen = shop.state.currencies.find(({ code }) => code === 'JPY');
  await expect.poll(() => shop.control.count('index/getDeepLinkUrl')).toBe(1);
  shop.control.override('index/getDeepLinkToPage', { answer: { type: 3, appUrl: SIMILAR, ac: yen } });
  await phone.raise('App.appUrlOpen', { url: 'https://www.zorvani.test/' });
  const products = page.locator('app-similar');
  await expect(products).toContainText(yen!.sign);
  await page.waitForTimeout(2500);
  await phone.pressBack();
  await expect(page.locator('app-home')).toContainText(yen!.sign);
  await expect(page.locator('app-home')).not.toContainText('US $');
});

test('adds the personal offers when the stored sign-in is confirmed late', async ({ page, phone, shop }) => {
  await storeSignIn(page, phone, MARA.token);
  shop.control.override('customer/customerInitInfo', { delay: 7000 });
  await page.goto('/');
  const home = page.locator('app-home');
  await expect(wishListButton(home)).toBeVisible({ timeout: 20_000 });
  await expect(home.getByRole('heading', { name: 'Special Bargains For You' })).toBeVisible({ timeout: 20_000 });
  expect(shop.control.count('customer/customerInitInfo')).toBe(1);
});

test('deletes a stored sign-in that the server no longer accepts', async ({ page, phone, shop }) => {
  await storeSignIn(page, phone, 'token-of-old');
  await page.goto('/');
  await expect(wishListButton(page.locator('app-home'))).toBeVisible();
  await expect(page.locator('app-login')).toHaveCount(0);
  await page.getByRole('tab', { name: 'My Account' }).click();
  await signIn(page, MARA);
  await expect(page).toHaveURL(/myaccount/);
  expect(shop.control.count('customer/customerInitInfo')).toBe(1);
  expect(phone.secureStorage.get('loginInfo')).toBe(MARA.token);
});

test.describe('after an expired sign-in', () => {
  test.use({ expectedErrors: ['403'] });

  for (const [name, path, buttonName, expectedResult] of [
    ['opens the wish lists', SIMILAR, 'Add To Wish List', 'app-add-wishlist-pop'],
    ['adds a product to the cart', SIMILAR, 'Add To Cart', 'app-add-cart-pop'],
    ['adds a favorite supplier', '/brand-list', 'Add to Favorites', '.zv-maker:has-text("Fernlight") .heart.on'],
  ]) {
    test(`${name} after the customer has signed in again`, async ({ page, shop }) => {
      await page.goto('/');
      await signInByMenu(page, MARA);
      await navigateTo(page, path);
      const products = page.locator('app-similar, app-brand-list');
      await expect(wishListButton(products)).toBeVisible();
      shop.state.byEmail(MARA.email)!.token = 'new-token';
      await products.getByRole('button', { name: buttonName }).first().click();
      await expect(page.locator('app-sign-in-form').getByPlaceholder('Email')).toHaveValue(MARA.email);
      await signIn(page, MARA);
      await expect(page.locator(expectedResult)).toBeVisible();
      await expect(products.locator('app-product-card').first()).toBeVisible();
    });
  }
});

test('registers the phone for the push messages of the customer who is signed in', async ({ page, shop }) => {
  const owners = () => shop.control.requests('customer/saveToken').map(({ query }) => Number(query['customerId']));
  await page.goto('/');
  await expect.poll(owners).toHaveLength(1);
  const [visitor] = owners();
  const mara = shop.state.byEmail(MARA.email)!.id;
  await signInByMenu(page, MARA);
  await expect.poll(owners).toEqual([visitor, mara]);
  await page.locator('app-pop-up').getByRole('button', { name: 'Close' }).click();
  await openMenu(page);
  await page.locator('left-menu').getByRole('button', { name: 'Sign Out' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect.poll(owners).toEqual([visitor, mara, visitor]);
});
