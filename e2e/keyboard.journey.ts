import type { Locator, Page } from '@playwright/test';
import { tryAddToCart } from '../local-shop/cart';
import type { Shop } from '../local-shop/shop';
import { storeSignIn, TOM } from './customers';
import { navigateTo } from './network-errors';
import { expect, type Phone, test } from './phone';

const lines = (page: Page) => page.locator('app-cart-line');
const hasFocus = (page: Page, place: string) => expect(page.locator(`${place}:focus-within`)).toHaveCount(1);

/** Asks to delete the first line. The question takes the focus as soon as it stands. */
async function askToDelete(page: Page): Promise<Locator> {
  await lines(page).first().getByRole('button', { name: 'Delete' }).press('Enter');
  const question = page.getByRole('alertdialog');
  await expect(question).toBeFocused();
  return question;
}

/** Tom stands in the cart, which is a tab. */
async function openCart(page: Page, phone: Phone, shop: Shop): Promise<void> {
  const customer = shop.state.byToken(TOM.token)!;
  for (const id of [10010, 13050]) tryAddToCart({ state: shop.state, customer }, customer.id, id, 2);
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await page.getByRole('tab', { name: 'Cart' }).click();
  await expect(lines(page)).toHaveCount(2);
}

test('a keyboard goes from tab to tab', async ({ page, phone, shop }) => {
  await openCart(page, phone, shop);
  await page.getByRole('tab', { name: 'Home' }).press('Enter');
  await expect(page).toHaveURL(/tabs\/home$/);
});

test('Enter answers a question that has something to tick', async ({ page, phone, shop }) => {
  await openCart(page, phone, shop);
  const question = await askToDelete(page);
  await expect(question.getByRole('checkbox')).toBeVisible();
  await question.getByRole('button', { name: 'Cancel' }).press('Enter');
  await expect(question).toBeHidden();
});

test('whoever deletes something hears of it, and goes on where it was', async ({ page, phone, shop }) => {
  await openCart(page, phone, shop);
  const question = await askToDelete(page);
  await question.getByRole('button', { name: 'Confirm' }).press('Space');
  await expect(lines(page)).toHaveCount(1);
  await expect.soft(page.getByRole('status').filter({ hasText: 'successfully deleted' })).toBeVisible();
  await hasFocus(page, 'app-product-list-cart');
});

test('a sheet closes by its handle', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  await navigateTo(page, '/product-list?searchCond={"keyword":"glass"}');
  const opener = page.locator('app-product-list').getByRole('button', { name: 'Options' }).first();
  await opener.press('Enter');
  const sheet = page.getByRole('dialog');
  await sheet.getByRole('button', { name: 'Close', exact: true }).press('Enter');
  await expect(sheet).toBeHidden();
  await expect(opener).toBeFocused();
});

test('a new page takes the focus, and the way back leads to what opened it', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  await navigateTo(page, '/product-list?searchCond={"keyword":"glass"}');
  const product = page.locator('app-product-list app-product-card .name').nth(2);
  await product.press('Enter');
  await hasFocus(page, 'page-product-detail');
  await page.locator('page-product-detail').getByRole('button', { name: 'Back' }).first().press('Enter');
  await expect(product).toBeFocused();
});

test('a button that was grey for a moment has its focus again', async ({ page, shop }) => {
  await page.goto('/');
  await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  await navigateTo(page, '/product/detail?productId=10000');
  const button = page.locator('app-buy-bar').getByRole('button', { name: 'Add To Cart' });
  await button.press('Enter');
  await expect.poll(() => shop.control.count('cart/addToCart')).toBe(1);
  await expect(button).toBeEnabled();
  await expect(button).toBeFocused();
});

test('a way to a part of the page leads keys there, too', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  await navigateTo(page, '/product/detail?productId=10000');
  const product = page.locator('page-product-detail');
  await expect(product.locator('app-review').first()).toBeAttached();
  await product.getByRole('button', { name: /\d Reviews$/ }).press('Enter');
  await hasFocus(page, '#review-section');
  await product.getByRole('button', { name: 'Overview' }).press('Enter');
  await expect(product.getByRole('heading', { level: 1 })).toBeFocused();

  await navigateTo(page, '/product-list?searchCond={"keyword":"glass"}');
  await page.locator('app-product-list').getByRole('button', { name: 'Filter', exact: true }).press('Enter');
  const filter = page.locator('app-filter');
  await filter.getByRole('navigation').getByRole('button', { name: 'Finish' }).press('Enter');
  await expect(filter.getByRole('heading', { name: 'Finish' })).toBeFocused();
});
