import type { Page } from '@playwright/test';
import { API_KEY, type Shop } from '../local-shop/shop';
import type { SearchCond } from '../src/app/core/search/search-cond';
import { CLAIRE, MARA, signIn, storeSignIn } from './customers';
import { expect, type Phone, test } from './phone';

/** A category with three list pages. */
const LAMPWORK_CATEGORY = 203;

const products = (page: Page) => page.locator('app-product-list').locator('app-product-card, app-product-row');
const pageHeading = (page: Page, name: string) => page.getByRole('heading', { level: 1, name, exact: true });

/** Opens a product list by a link to the shop's web site. */
async function openList(page: Page, phone: Phone, shop: Shop, cond: Partial<SearchCond>) {
  await page.goto('/');
  await expect.poll(() => shop.control.count('index/getDeepLinkUrl')).toBe(1);
  shop.control.override('index/getDeepLinkToPage', { answer: { type: 0, cond } });
  await phone.raise('App.appUrlOpen', { url: 'https://www.zorvani.test/list' });
}

async function scrollToEnd(page: Page) {
  await expect(async () => {
    await products(page).last().scrollIntoViewIfNeeded();
    await expect(page.getByText('No more products.')).toBeVisible({ timeout: 300 });
  }).toPass();
}

test('sorts and filters a category, and loads all its products', async ({ page, phone, shop }) => {
  const lastCondition = () => shop.control.requests('product/list').at(-1)!.body as SearchCond;
  await openList(page, phone, shop, { categoryId: LAMPWORK_CATEGORY });
  await expect(pageHeading(page, 'Lampwork')).toBeVisible();

  await page.getByRole('button', { name: 'Best Match' }).click();
  await page.getByRole('button', { name: 'Price: High to Low' }).click();
  await expect(page.locator('ion-modal')).toBeHidden();
  await expect(products(page).first()).toBeVisible();
  expect(lastCondition()).toMatchObject({ sort: 2, categoryId: LAMPWORK_CATEGORY });

  await page.getByRole('button', { name: 'Filter' }).click();
  const filter = page.locator('app-filter');
  for (const choice of [/^Blue \(/, /^Round \(/]) {
    await filter.getByRole('button', { name: choice }).click();
    await expect(filter.getByRole('button', { name: choice })).toHaveClass(/\bon\b/);
  }
  await filter.getByPlaceholder('Max').last().fill('4');
  await filter
    .getByRole('button', { name: /^Apply/ })
    .last()
    .click();

  const chips = page.locator('app-product-feed .zv-chip');
  for (const left of [3, 2, 1]) {
    await expect(chips).toHaveCount(left);
    await expect(products(page).first()).toBeVisible();
    await chips.first().click();
  }
  await expect(chips).toHaveCount(0);
  await expect(products(page).first()).toBeVisible();
  expect(lastCondition()).toMatchObject({ maxprice: null, sort: 2 });
  // the server may leave out the empty object
  expect(lastCondition().propertyValues ?? {}).toEqual({});

  await scrollToEnd(page);
  await page.getByRole('button', { name: /Two columns|One column/ }).click();
  await scrollToEnd(page);
  const headers = { 'zv-key': API_KEY };
  const response = await page.request.post('/server/product/list', { headers, data: lastCondition() });
  await expect(products(page)).toHaveCount((await response.json()).page.total);
});

test('returns from a product to the same scroll position of the list', async ({ page, phone, shop }) => {
  await openList(page, phone, shop, { categoryId: LAMPWORK_CATEGORY });
  await scrollToEnd(page);
  const product = products(page).nth(-4);
  await product.scrollIntoViewIfNeeded();
  const topOfProduct = () => product.evaluate((card) => card.getBoundingClientRect().top);
  const before = await topOfProduct();
  await product.locator('.name').click();
  await expect(page).toHaveURL(/product\/detail/);
  await phone.pressBack();
  await expect(page).toHaveURL(/product-list/);
  await expect(product).toBeInViewport();
  expect(await topOfProduct()).toBe(before);
});

test('keeps the scroll position of a list and translates it when a visitor signs in there', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'Categories' }).click();
  await page.getByRole('button', { name: 'Round Glass Beads' }).click();
  await scrollToEnd(page);
  const heart = products(page).nth(-4).locator('.heart');
  await heart.click();
  await signIn(page, CLAIRE);
  const sheet = page.locator('app-add-wishlist-pop');
  await sheet.getByRole('radio').first().click();
  await sheet.locator('.zv-btn.main').click();
  await expect(sheet).toBeHidden();
  await expect(heart).toHaveClass(/\bon\b/);
  await expect(heart).toBeInViewport();
  const list = page.locator('app-product-list');
  await expect(list).toContainText('Perles rondes');
});

test('suggests a correction for a misspelt search, opens a product by its code, and offers help for an unknown word', async ({
  page,
  phone,
  shop,
}) => {
  await openList(page, phone, shop, { keyword: 'turqoise' });
  await expect(page.getByText('No results found for: turqoise')).toBeVisible();
  await page.getByRole('button', { name: 'Search result for: turquoise' }).click();
  await expect(page.getByText('No results found for:')).toBeHidden();
  await expect(products(page).first()).toBeVisible();

  shop.control.reset();
  await page.reload();
  await openList(page, phone, shop, { keyword: 'GB00301' });
  await expect(page).toHaveURL(/product\/detail\/\d+\?/);
  await phone.pressBack();
  await expect(page).toHaveURL(/tabs\/home/);

  shop.control.reset();
  await openList(page, phone, shop, { keyword: '<i>unicorn</i>' });
  await expect(pageHeading(page, '<i>unicorn</i>')).toBeVisible();
  await page.getByRole('button', { name: 'Request an item' }).click();
  await expect.poll(() => phone.callOptions('InAppBrowser.openInWebView')).toHaveLength(1);
});

test('inserts nothing above the visible recommendations of an empty search', async ({ page, phone, shop }) => {
  await storeSignIn(page, phone, MARA.token);
  shop.control.override('product/getRecentlyVieweds', { delay: 1500 });
  await openList(page, phone, shop, { keyword: 'unicorn' });
  await expect(page.getByRole('heading', { name: 'You May Also Like' })).toBeVisible();
  expect(await page.getByRole('heading', { name: 'Recently Viewed' }).isVisible()).toBe(true);
});

test.describe('with a failing server', () => {
  test.use({ expectedErrors: ['500'] });

  test('offers to reload a product list that failed to load, and a further page of it', async ({
    page,
    phone,
    shop,
  }) => {
    await page.goto('/');
    shop.control.override('product/list', { status: 500, times: 1 });
    await openList(page, phone, shop, { categoryId: LAMPWORK_CATEGORY });
    await page.getByRole('button', { name: 'Reload' }).click();
    await expect(products(page).first()).toBeVisible();

    shop.control.override('product/list', { status: 500, times: 1 });
    await products(page).nth(15).scrollIntoViewIfNeeded();
    await page.getByRole('button', { name: 'Reload' }).click();
    await expect(products(page).nth(20)).toBeAttached();
    const pages = shop.control.requests('product/list').map(({ body }) => (body as SearchCond).page);
    expect(pages).toEqual([1, 1, 2, 2]);
  });
});
