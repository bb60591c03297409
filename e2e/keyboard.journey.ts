import type { Locator, Page } from '@playwright/test';
import { tryAddToCart } from '../local-shop/cart';
import type { Shop } from '../local-shop/shop';
import { storeSignIn, TOM } from './customers';
import { navigateTo } from './network-errors';
import { expect, type Phone, test } from './phone';

const lines = (page: Page) => page.locator('app-cart-line');
const expectFocusIn = (page: Page, container: string) =>
  expect(page.locator(`${container}:focus-within`)).toHaveCount(1);

/** Opens the dialog to delete the first cart line. Waits until it has the focus. */
async function openDeletionDialog(page: Page): Promise<Locator> {
  await lines(page).first().getByRole('button', { name: 'Delete' }).press('Enter');
  const dialog = page.getByRole('alertdialog');
  await expect(dialog).toBeFocused();
  return dialog;
}

/** Opens the cart tab for the customer Tom, with two products in the cart. */
async function openCart(page: Page, phone: Phone, shop: Shop): Promise<void> {
  const customer = shop.state.byToken(TOM.token)!;
  for (const id of [10010, 13050]) tryAddToCart({ state: shop.state, customer }, customer.id, id, 2);
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await page.getByRole('tab', { name: 'Cart' }).click();
  await expect(lines(page)).toHaveCount(2);
}

test('switches tabs with the Enter key', async ({ page, phone, shop }) => {
  await openCart(page, phone, shop);
  await page.getByRole('tab', { name: 'Home' }).press('Enter');
  await expect(page).toHaveURL(/tabs\/home$/);
});

test('closes a dialog that contains a checkbox with the Enter key', async ({ page, phone, shop }) => {
  await openCart(page, phone, shop);
  const dialog = await openDeletionDialog(page);
  await expect(dialog.getByRole('checkbox')).toBeVisible();
  await dialog.getByRole('button', { name: 'Cancel' }).press('Enter');
  await expect(dialog).toBeHidden();
});

test('announces the deletion of a cart line, and keeps the focus in the cart', async ({ page, phone, shop }) => {
  await openCart(page, phone, shop);
  const dialog = await openDeletionDialog(page);
  await dialog.getByRole('button', { name: 'Confirm' }).press('Space');
  await expect(lines(page)).toHaveCount(1);
  await expect.soft(page.getByRole('status').filter({ hasText: 'successfully deleted' })).toBeVisible();
  await expectFocusIn(page, 'app-product-list-cart');
});

test('closes a sheet with its handle, and returns the focus to the button that opened it', async ({ page }) => {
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

test('moves the focus to a new page, and back to the link when that page is closed', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  await navigateTo(page, '/product-list?searchCond={"keyword":"glass"}');
  const product = page.locator('app-product-list app-product-card .name').nth(2);
  await product.press('Enter');
  await expectFocusIn(page, 'page-product-detail');
  await page.locator('page-product-detail').getByRole('button', { name: 'Back' }).first().press('Enter');
  await expect(product).toBeFocused();
});

test('returns the focus to a button that was disabled for a moment', async ({ page, shop }) => {
  await page.goto('/');
  await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  await navigateTo(page, '/product/detail?productId=10000');
  const button = page.locator('app-buy-bar').getByRole('button', { name: 'Add To Cart' });
  await button.press('Enter');
  await expect.poll(() => shop.control.count('cart/addToCart')).toBe(1);
  await expect(button).toBeEnabled();
  await expect(button).toBeFocused();
});

test('moves the focus to the section that a link within the page leads to', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  await navigateTo(page, '/product/detail?productId=10000');
  const product = page.locator('page-product-detail');
  await expect(product.locator('app-review').first()).toBeAttached();
  await product.getByRole('button', { name: /\d Reviews$/ }).press('Enter');
  await expectFocusIn(page, '#review-section');
  await product.getByRole('button', { name: 'Overview' }).press('Enter');
  await expect(product.getByRole('heading', { level: 1 })).toBeFocused();

  await navigateTo(page, '/product-list?searchCond={"keyword":"glass"}');
  await page.locator('app-product-list').getByRole('button', { name: 'Filter', exact: true }).press('Enter');
  const filter = page.locator('app-filter');
  await filter.getByRole('navigation').getByRole('button', { name: 'Finish' }).press('Enter');
  await expect(filter.getByRole('heading', { name: 'Finish' })).toBeFocused();
});
