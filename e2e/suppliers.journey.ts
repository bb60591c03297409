import type { Locator } from '@playwright/test';
import { MARA, signIn, storeSignIn, TOM } from './customers';
import { confirmButton } from './network-errors';
import { openByLink } from './open-by-link';
import { expect, test } from './phone';

const heart = (supplier: Locator) => supplier.locator('.zv-maker').getByRole('button');

test('a supplier is found in the home tab, kept after a sign-in, and opened', async ({ page, shop }) => {
  await page.goto('/');
  await page.locator('app-home nav').getByRole('button', { name: 'Top Brands' }).click();
  const ranking = page.locator('app-home app-brand-list-content');
  await expect(ranking.locator('app-supplier').first()).toContainText('Tallowmere Findings');
  await ranking.getByRole('button', { name: 'Latest Arrivals Ranking' }).click();
  const supplier = ranking.locator('app-supplier', { hasText: 'Driftwood Row' });
  await heart(supplier).click();
  await signIn(page, TOM);
  await expect(heart(supplier)).toHaveAccessibleName('My Favorite Suppliers');
  expect(shop.control.requests('product/addToBrandsFavorite').map(({ query }) => query)).toMatchObject([
    { customerId: String(shop.state.byEmail(TOM.email)!.id), supplierId: '511' },
  ]);

  await heart(supplier).click();
  const kept = page.locator('app-favorite-brands app-supplier');
  await expect(kept).toHaveCount(1);
  await kept.getByRole('link').click();
  const list = page.locator('app-product-list');
  await expect(list.getByRole('heading', { name: 'Driftwood Row' }).first()).toBeVisible();
  await expect(list.locator('app-product-card').first()).toBeVisible();
  await expect(list.locator('app-feed-head .on')).toBeVisible();
});

test('goods of a supplier are swiped through, opened and bought', async ({ page, phone, shop }) => {
  await page.goto('/');
  await openByLink(phone, shop, '/brand-list');
  const cards = page.locator('app-brand-list app-supplier').first().locator('app-product-card');
  await expect(cards.first()).toBeInViewport();
  const third = cards.filter({ hasText: (await cards.nth(2).locator('.name').textContent())! });
  await expect(third).not.toBeInViewport();
  await page.getByRole('button', { name: 'Next' }).first().click();
  await expect(third).toBeInViewport({ ratio: 0.5 });
  await third.getByRole('button', { name: 'Add To Cart' }).click();
  await expect(page.locator('app-add-cart-pop')).toContainText('Added to your cart');
  await third.locator('.name').click();
  await expect(page.locator('page-product-detail')).toContainText((await third.locator('.name').textContent())!);
});

test('suppliers join the list and leave it, and their hearts follow', async ({ page, phone, shop }) => {
  await storeSignIn(page, phone, MARA.token);
  await page.goto('/');
  await openByLink(phone, shop, '/brand-list');
  const ranked = (name: string) =>
    page.locator('app-brand-list:not(.ion-page-hidden) app-supplier').filter({ hasText: name });
  await heart(ranked('Tallowmere Findings')).click();
  const kept = page.locator('app-favorite-brands');
  const suppliers = kept.locator('app-supplier');
  await expect(suppliers).toHaveCount(3);
  await kept.getByRole('button', { name: 'Add More Suppliers' }).click();
  await heart(ranked('Driftwood Row')).click();
  await expect(heart(ranked('Driftwood Row'))).toHaveAccessibleName('My Favorite Suppliers');
  await phone.pressBack();
  await expect(suppliers).toHaveCount(4);

  const remove = kept.getByRole('button', { name: 'Delete' });
  await kept.getByRole('button', { name: 'Edit' }).click();
  await remove.click();
  await expect(page.locator('ion-toast')).toContainText('Please choose at least one supplier.');
  for (const name of ['Tallowmere Findings', 'Pell Harbour Pearls']) {
    await suppliers.filter({ hasText: name }).getByRole('checkbox').click();
  }
  await remove.click();
  await confirmButton(page).click();
  await expect(suppliers).toHaveCount(2);
  await expect(remove).toBeHidden();
  expect(shop.control.count('product/deleteBrandsFavorite')).toBe(1);

  await phone.pressBack();
  await expect(heart(ranked('Tallowmere Findings'))).toHaveAccessibleName('Add to Favorites');
});

test.describe('a supplier whose deletion gets lost on the way back', () => {
  test.use({ expectedErrors: ['Failed to load resource'] });

  test('has an empty heart, and can be kept again', async ({ page, phone, shop }) => {
    await storeSignIn(page, phone, TOM.token);
    await page.goto('/');
    await openByLink(phone, shop, '/brand-list');
    const supplier = page.locator('app-brand-list app-supplier', { hasText: 'Driftwood Row' });
    await heart(supplier).click();
    await expect(heart(supplier)).toHaveAccessibleName('My Favorite Suppliers');
    await heart(supplier).click();
    const kept = page.locator('app-favorite-brands');
    await kept.getByRole('button', { name: 'Edit' }).click();
    await kept.locator('app-supplier').getByRole('checkbox').click();
    await kept.getByRole('button', { name: 'Delete' }).click();
    shop.control.override('product/deleteBrandsFavorite', { lose: true });
    await confirmButton(page).click();
    await expect(kept).toContainText('You have no favorite suppliers yet');
    await kept.getByRole('button', { name: 'Back' }).click();
    await expect(heart(supplier)).toHaveAccessibleName('Add to Favorites');
  });
});
