import type { Page, Route } from '@playwright/test';
import type { Shop } from '../local-shop/shop';
import { signIn, TOM } from './customers';
import { openByLink } from './open-by-link';
import { expect, type Phone, test } from './phone';

const cards = (page: Page) => page.locator('app-similar app-product-card');

/** Opens the products that are similar to a green glass bead, by a link to the shop's web site. */
async function openSimilar(page: Page, phone: Phone, shop: Shop, isSearch: 0 | 1 = 0) {
  await page.goto('/');
  await openByLink(phone, shop, '/similar', { img: '{shop}/pictures/glass-round-emerald.webp', isSearch });
  await expect(cards(page).first()).toBeVisible();
}

test('adds a product to a new wish list after the visitor has signed in, and then opens that list', async ({
  page,
  phone,
  shop,
}) => {
  await openSimilar(page, phone, shop);
  const card = cards(page).first();
  await card.getByRole('button', { name: 'Add To Wish List' }).click();
  await signIn(page, TOM);

  const sheet = page.locator('app-add-wishlist-pop');
  await sheet.getByPlaceholder('Create a new wish list').fill('For Anna');
  await page.keyboard.press('Enter');
  await expect(sheet.getByRole('radio', { checked: true })).toHaveText('For Anna');
  await sheet.getByRole('button', { name: 'Add Now' }).click();
  await expect(sheet).toBeHidden();

  await card.getByRole('button', { name: 'Wish List', exact: true }).click();
  await expect(page).toHaveURL(/\/wish-list-product\?id=\d+&dirName=For%20Anna/);
});

test('keeps a product marked as saved when an older response arrives, and opens no wish list after the customer has left', async ({
  page,
  phone,
  shop,
}) => {
  await openSimilar(page, phone, shop);
  // this response is created before the product is saved, but arrives afterwards
  let sendOldResponse = () => {};
  const productSaved = new Promise<void>((resolve) => (sendOldResponse = resolve));
  const delayResponse = async (route: Route) => {
    const response = await route.fetch();
    await productSaved;
    await route.fulfill({ response });
  };
  await page.route(/productMasterImageSearch/, delayResponse, { times: 1 });
  const card = cards(page).first();
  await card.getByRole('button', { name: 'Add To Wish List' }).click();
  await signIn(page, TOM);
  const sheet = page.locator('app-add-wishlist-pop');
  await sheet.getByRole('radio').first().click();
  await sheet.getByRole('button', { name: 'Add Now' }).click();
  await expect(sheet).toBeHidden();
  sendOldResponse();
  const heart = card.getByRole('button', { name: 'Wish List', exact: true });
  await expect(heart).toBeVisible();

  shop.control.override('product/getWishLists', { delay: 1500 });
  await heart.click();
  await phone.pressBack();
  await expect(page).toHaveURL(/\/tabs\/home/);
  await page.waitForTimeout(2000);
  await expect(page).toHaveURL(/\/tabs\/home/);
});

test('adds another colour to the cart in the quick view, at the price for larger quantities', async ({
  page,
  phone,
  shop,
}) => {
  await openSimilar(page, phone, shop);
  await cards(page).first().getByRole('button', { name: 'Options' }).click();
  const quickView = page.locator('app-product-info-modal');
  await quickView.getByRole('button', { name: 'Amber' }).click();
  await expect(quickView).toContainText('Color: Amber');
  await quickView.getByRole('textbox', { name: 'Quantity' }).fill('60');
  await expect(quickView.locator('.tiers .on')).toContainText('50-199');
  await quickView.getByRole('button', { name: 'Add To Cart' }).click();
  await expect(page.getByRole('status')).toContainText('Items: 1, Qty: 60,');
  await expect(quickView).toBeHidden();
  const [[line]] = shop.state.carts.values();
  expect(line.qty).toBe(60);

  await cards(page).first().getByRole('button', { name: 'Options' }).click();
  await expect(quickView.getByRole('button', { name: 'Add To Cart' })).toBeVisible();
  await phone.pressBack();
  await expect(quickView).toBeHidden();
  await expect(page).toHaveURL(/\/similar/);
});

test('offers to find similar products when a picture is held', async ({ page, phone, shop }) => {
  await openSimilar(page, phone, shop, 1);
  const findSimilarButton = (index: number) => cards(page).nth(index).getByRole('button', { name: 'Find Similar' });
  const holdPicture = async (index: number) => {
    await cards(page)
      .nth(index)
      .hover({ position: { x: 60, y: 60 } });
    await page.mouse.down();
    await expect(findSimilarButton(index)).toBeVisible();
    await page.mouse.up();
  };
  await holdPicture(0);
  await holdPicture(1);
  await expect(findSimilarButton(0)).toBeHidden();
  await cards(page)
    .nth(1)
    .getByRole('button', { name: 'close' })
    .click({ position: { x: 5, y: 5 } });
  await expect(findSimilarButton(1)).toBeHidden();
  // a tap on the corner of a picture does the same
  await cards(page)
    .nth(0)
    .click({ position: { x: 165, y: 165 } });
  await findSimilarButton(0).click();
  await expect(page).toHaveURL(/\/img-search-list\/\d+\?key=/);
  await expect(page.locator('app-img-search-list app-product-card').first()).toBeVisible();
});

test.describe('with a failing server', () => {
  test.use({ expectedErrors: ['500'] });

  test('loads all similar products after a list page has failed', async ({ page, phone, shop }) => {
    await openSimilar(page, phone, shop);
    const search = 'product/productMasterImageSearch';
    shop.control.override(search, { status: 500, times: 1 });
    const reload = page.getByRole('button', { name: 'Reload' });
    await expect(async () => {
      await cards(page).last().scrollIntoViewIfNeeded();
      if (await reload.isVisible()) await reload.click();
      await expect(page.getByText('No more products.')).toBeVisible({ timeout: 300 });
    }).toPass();
    expect(shop.control.requests(search).map(({ query }) => query['page'])).toEqual(['1', '2', '2', '3']);
    await expect(cards(page)).toHaveCount(57);
  });
});
