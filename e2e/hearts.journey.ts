import type { Page } from '@playwright/test';
import type { Shop } from '../local-shop/shop';
import { expect, test, type Phone } from './phone';

const TOM = { email: 'tom.becker@example.com', password: 'pearls123' };

const cards = (page: Page) => page.locator('app-product-card');

/** Opens products that look like green glass beads, by a link of the shop. */
async function openSimilar(page: Page, phone: Phone, shop: Shop, isSearch: 0 | 1 = 0) {
  await page.goto('/');
  await expect.poll(() => shop.control.count('index/getDeepLinkUrl')).toBe(1);
  const img = `${shop.address}/pictures/glass-round-emerald.webp`;
  const answer = { type: 3, appUrl: '/similar', paramMap: { img, isSearch } };
  shop.control.tell('index/getDeepLinkToPage', { answer });
  await phone.raise('App.appUrlOpen', { url: 'https://www.zorvani.test/similar' });
  await expect(cards(page).first()).toBeVisible();
}

test('a heart asks a guest to sign in, puts the product on a new list, and then leads there', async ({
  page,
  phone,
  shop,
}) => {
  await openSimilar(page, phone, shop);
  const card = cards(page).first();
  await card.getByRole('button', { name: 'Add To Wish List' }).click();
  const signIn = page.locator('app-login');
  await signIn.getByPlaceholder('Email').fill(TOM.email);
  await signIn.getByPlaceholder('Password').fill(TOM.password);
  await page.keyboard.press('Enter');
  await expect(signIn).toBeHidden();

  await card.getByRole('button', { name: 'Add To Wish List' }).click();
  const sheet = page.locator('app-add-wishlist-pop');
  await sheet.getByPlaceholder('Create a new wish list').fill('For Anna');
  await page.keyboard.press('Enter');
  await expect(sheet.getByRole('radio', { checked: true })).toHaveText('For Anna');
  await sheet.getByRole('button', { name: 'Add Now' }).click();
  await expect(sheet).toBeHidden();

  await card.getByRole('button', { name: 'Wish List', exact: true }).click();
  await expect(page).toHaveURL(/\/wish-list-product\?id=\d+&dirName=For%20Anna/);
});

test('the quick view adds another colour in the quantity of a better price', async ({ page, phone, shop }) => {
  await openSimilar(page, phone, shop);
  await cards(page).first().getByRole('button', { name: 'See Size & Color Options' }).click();
  const view = page.locator('app-product-info-modal');
  await view.getByRole('button', { name: 'Amber' }).click();
  await expect(view).toContainText('Color: Amber');
  await view.getByRole('textbox', { name: 'Quantity' }).fill('60');
  await expect(view.locator('.tiers .on')).toContainText('50-199');
  await view.getByRole('button', { name: 'Add To Cart' }).click();
  await expect(page.getByRole('status')).toContainText('1 items / 60 units');
  await expect(view).toBeHidden();
  const [[line]] = shop.state.carts.values();
  expect(line.qty).toBe(60);

  await cards(page).first().getByRole('button', { name: 'See Size & Color Options' }).click();
  await expect(view.getByRole('button', { name: 'Add To Cart' })).toBeVisible();
  await phone.pressBack();
  await expect(view).toBeHidden();
  await expect(page).toHaveURL(/\/similar/);
});

test('holding a picture offers to find similar things', async ({ page, phone, shop }) => {
  await openSimilar(page, phone, shop, 1);
  const hold = async (index: number) => {
    await cards(page).nth(index).locator('.zv-pic').hover();
    await page.mouse.down();
    await page.waitForTimeout(600);
    await page.mouse.up();
  };
  const offer = page.getByRole('button', { name: 'Find Similar' });
  await hold(0);
  await hold(1);
  await expect(offer).toHaveCount(1);
  await cards(page).nth(1).getByRole('button', { name: 'close' }).click({ position: { x: 5, y: 5 } });
  await expect(offer).toBeHidden();
  await hold(0);
  await offer.click();
  await expect(page).toHaveURL(/\/img-search-list\/\d+\?key=/);
});

test('similar items go on to the last one, over a page that failed', async ({ page, phone, shop }) => {
  await openSimilar(page, phone, shop);
  const toEnd = () => cards(page).last().scrollIntoViewIfNeeded();
  shop.control.tell('product/productMasterImageSearch', { drop: true, times: 1 });
  await expect(async () => {
    await toEnd();
    await expect(page.getByText('No more products.')).toBeVisible({ timeout: 300 });
  }).toPass();
  const total = 57;
  await expect(cards(page)).toHaveCount(total);
});
