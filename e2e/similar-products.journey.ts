import type { Page, Route } from '@playwright/test';
import type { Shop } from '../local-shop/shop';
import { signIn, TOM } from './customers';
import { openByLink } from './open-by-link';
import { expect, type Phone, test } from './phone';

const cards = (page: Page) => page.locator('app-similar app-product-card');

/** Opens products that look like green glass beads, by a link of the shop. */
async function openSimilar(page: Page, phone: Phone, shop: Shop, isSearch: 0 | 1 = 0) {
  await page.goto('/');
  await openByLink(phone, shop, '/similar', { img: '{shop}/pictures/glass-round-emerald.webp', isSearch });
  await expect(cards(page).first()).toBeVisible();
}

test('a heart asks a guest to sign in, goes on to put the product on a new list, and then leads there', async ({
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

test('a heart stays full when an older list arrives, and its late answer leads nobody away', async ({
  page,
  phone,
  shop,
}) => {
  await openSimilar(page, phone, shop);
  // the list for the customer is put together before her choice, and takes longer
  let arrive = () => {};
  const chosen = new Promise<void>((resolve) => (arrive = resolve));
  const keepWaiting = async (route: Route) => {
    const response = await route.fetch();
    await chosen;
    await route.fulfill({ response });
  };
  await page.route(/productMasterImageSearch/, keepWaiting, { times: 1 });
  const card = cards(page).first();
  await card.getByRole('button', { name: 'Add To Wish List' }).click();
  await signIn(page, TOM);
  const sheet = page.locator('app-add-wishlist-pop');
  await sheet.getByRole('radio').first().click();
  await sheet.getByRole('button', { name: 'Add Now' }).click();
  await expect(sheet).toBeHidden();
  arrive();
  const heart = card.getByRole('button', { name: 'Wish List', exact: true });
  await expect(heart).toBeVisible();

  shop.control.override('product/getWishLists', { delay: 1500 });
  await heart.click();
  await phone.pressBack();
  await expect(page).toHaveURL(/\/tabs\/home/);
  await page.waitForTimeout(2000);
  await expect(page).toHaveURL(/\/tabs\/home/);
});

test('the quick view adds another colour in the quantity of a better price', async ({ page, phone, shop }) => {
  await openSimilar(page, phone, shop);
  await cards(page).first().getByRole('button', { name: 'Options' }).click();
  const view = page.locator('app-product-info-modal');
  await view.getByRole('button', { name: 'Amber' }).click();
  await expect(view).toContainText('Color: Amber');
  await view.getByRole('textbox', { name: 'Quantity' }).fill('60');
  await expect(view.locator('.tiers .on')).toContainText('50-199');
  await view.getByRole('button', { name: 'Add To Cart' }).click();
  await expect(page.getByRole('status')).toContainText('Items: 1, Qty: 60,');
  await expect(view).toBeHidden();
  const [[line]] = shop.state.carts.values();
  expect(line.qty).toBe(60);

  await cards(page).first().getByRole('button', { name: 'Options' }).click();
  await expect(view.getByRole('button', { name: 'Add To Cart' })).toBeVisible();
  await phone.pressBack();
  await expect(view).toBeHidden();
  await expect(page).toHaveURL(/\/similar/);
});

test('holding a picture offers to find similar things', async ({ page, phone, shop }) => {
  await openSimilar(page, phone, shop, 1);
  const offerOf = (index: number) => cards(page).nth(index).getByRole('button', { name: 'Find Similar' });
  const hold = async (index: number) => {
    await cards(page)
      .nth(index)
      .hover({ position: { x: 60, y: 60 } });
    await page.mouse.down();
    await expect(offerOf(index)).toBeVisible();
    await page.mouse.up();
  };
  await hold(0);
  await hold(1);
  await expect(offerOf(0)).toBeHidden();
  await cards(page)
    .nth(1)
    .getByRole('button', { name: 'close' })
    .click({ position: { x: 5, y: 5 } });
  await expect(offerOf(1)).toBeHidden();
  // the corner of a picture does the same
  await cards(page)
    .nth(0)
    .click({ position: { x: 165, y: 165 } });
  await offerOf(0).click();
  await expect(page).toHaveURL(/\/img-search-list\/\d+\?key=/);
  await expect(page.locator('app-img-search-list app-product-card').first()).toBeVisible();
});

test.describe('on a bad day of the shop', () => {
  test.use({ expectedErrors: ['500'] });

  test('similar items go on to the last one, over a page that failed', async ({ page, phone, shop }) => {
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
