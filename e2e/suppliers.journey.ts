import type { Locator } from '@playwright/test';
import { MARA, signIn, storeSignIn, TOM } from './customers';
import { confirmButton } from './network-errors';
import { openByLink } from './open-by-link';
import { expect, test } from './phone';

const favoriteButton = (supplier: Locator) => supplier.locator('.zv-maker').getByRole('button');

test('adds a supplier to the favorites after the visitor has signed in, and opens its products', async ({
  page,
  shop,
}) => {
  await page.goto('/');
  await page.locator('app-home nav').getByRole('button', { name: 'Top Brands' }).click();
  const ranking = page.locator('app-home app-brand-list-content');
  await expect(ranking.locator('app-supplier').first()).toContainText('Tallowmere Findings');
  await ranking.getByRole('button', { name: 'Latest Arrivals Ranking' }).click();
  const supplier = ranking.locator('app-supplier', { hasText: 'Driftwood Row' });
  await favoriteButton(supplier).click();
  await signIn(page, TOM);
  await expect(favoriteButton(supplier)).toHaveAccessibleName('My Favorite Suppliers');
  expect(shop.control.requests('product/addToBrandsFavorite').map(({ query }) => query)).toMatchObject([
    { customerId: String(shop.state.byEmail(TOM.email)!.id), supplierId: '511' },
  ]);

  await favoriteButton(supplier).click();
  const favorites = page.locator('app-favorite-brands app-supplier');
  await expect(favorites).toHaveCount(1);
  await favorites.getByRole('link').click();
  const list = page.locator('app-product-list');
  await expect(list.getByRole('heading', { name: 'Driftwood Row' }).first()).toBeVisible();
  await expect(list.locator('app-product-card').first()).toBeVisible();
  await expect(list.locator('app-feed-head .on')).toBeVisible();
});

test('shows the products of a supplier in a carousel, adds one to the cart, and opens it', async ({
  page,
  phone,
  shop,
}) => {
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

test('updates the favorite buttons of suppliers that are added to the favorites or removed', async ({
  page,
  phone,
  shop,
}) => {
  await storeSignIn(page, phone, MARA.token);
  await page.goto('/');
  await openByLink(phone, shop, '/brand-list');
  const rankedSupplier = (name: string) =>
    page.locator('app-brand-list:not(.ion-page-hidden) app-supplier').filter({ hasText: name });
  await favoriteButton(rankedSupplier('Tallowmere Findings')).click();
  const favorites = page.locator('app-favorite-brands');
  const suppliers = favorites.locator('app-supplier');
  await expect(suppliers).toHaveCount(3);
  await favorites.getByRole('button', { name: 'Add More Suppliers' }).click();
  await favoriteButton(rankedSupplier('Driftwood Row')).click();
  await expect(favoriteButton(rankedSupplier('Driftwood Row'))).toHaveAccessibleName('My Favorite Suppliers');
  await phone.pressBack();
  await expect(suppliers).toHaveCount(4);

  const remove = favorites.getByRole('button', { name: 'Delete' });
  await favorites.getByRole('button', { name: 'Edit' }).click();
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
  await expect(favoriteButton(rankedSupplier('Tallowmere Findings'))).toHaveAccessibleName('Add to Favorites');
});

test.describe('with a failing network', () => {
  test.use({ expectedErrors: ['Failed to load resource'] });

  test('lets the customer add a supplier again when the response to its removal is lost', async ({
    page,
    phone,
    shop,
  }) => {
    await storeSignIn(page, phone, TOM.token);
    await page.goto('/');
    await openByLink(phone, shop, '/brand-list');
    const supplier = page.locator('app-brand-list app-supplier', { hasText: 'Driftwood Row' });
    await favoriteButton(supplier).click();
    await expect(favoriteButton(supplier)).toHaveAccessibleName('My Favorite Suppliers');
    await favoriteButton(supplier).click();
    const favorites = page.locator('app-favorite-brands');
    await favorites.getByRole('button', { name: 'Edit' }).click();
    await favorites.locator('app-supplier').getByRole('checkbox').click();
    await favorites.getByRole('button', { name: 'Delete' }).click();
    shop.control.override('product/deleteBrandsFavorite', { lose: true });
    await confirmButton(page).click();
    await expect(favorites).toContainText('You have no favorite suppliers yet');
    await favorites.getByRole('button', { name: 'Back' }).click();
    await expect(favoriteButton(supplier)).toHaveAccessibleName('Add to Favorites');
  });
});
