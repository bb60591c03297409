import type { Page } from '@playwright/test';
import { tryAddToCart } from '../local-shop/cart';
import { productByPicture } from '../local-shop/catalogue/products';
import { dateIn } from '../local-shop/dates';
import { storeSignIn, TOM, waitForStoredSignIn } from './customers';
import { navigateTo } from './network-errors';
import { openByLink } from './open-by-link';
import { expect, test } from './phone';

const historyPage = (page: Page) => page.locator('app-history-browsing');

test('lists viewed products by day, and deletes one of them', async ({ page, phone, shop }) => {
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await openByLink(phone, shop, '/history-browsing');
  await expect(historyPage(page)).toContainText('There is nothing here yet');
  for (const id of [10000, 10010, 10020]) {
    await navigateTo(page, `/product/detail/${id}?productId=${id}`);
    await expect(page.locator('page-product-detail:not(.ion-page-hidden) h1')).toBeVisible();
  }
  await navigateTo(page, '/history-browsing/1');
  const list = historyPage(page).last();
  const rows = list.locator('app-product-row');
  await expect(rows).toHaveCount(3);
  await expect(list.getByRole('heading', { level: 2 })).toHaveText(/^\d{4}-\d\d-\d\d, PT$/);

  await list.getByRole('button', { name: 'Delete' }).click();
  const remove = list.locator('zv-selection-foot').getByRole('button', { name: 'Delete' });
  await expect(remove).toBeDisabled();
  await rows.nth(1).getByRole('checkbox').click();
  await remove.click();
  await expect(rows).toHaveCount(2);
  const { id } = shop.state.byToken(TOM.token)!;
  expect(shop.state.savedItems.of(id).viewed.map(({ productId }) => productId)).toEqual([10020, 10000]);

  // a product that is viewed again moves to the top
  const nameOfLast = (await rows.last().locator('.name').textContent())!;
  await rows.last().locator('.name').click();
  await expect(page).toHaveURL(/product\/detail\/10000.*position=-90/);
  await phone.pressBack();
  await expect(rows.first()).toContainText(nameOfLast);
  await list.getByRole('button', { name: 'Done' }).click();
  await expect(rows.getByRole('checkbox')).toHaveCount(0);
});

/** Opens the browsing history from this page. Scrolls down first, since the lower blocks are rendered later. */
async function openHistoryFrom(page: Page, container: string): Promise<void> {
  const headings = page.locator(`${container}:not(.ion-page-hidden) .zv-head`);
  const more = headings.filter({ hasText: 'Recently Viewed' }).getByRole('button', { name: 'More' });
  await expect(async () => {
    if (!(await more.isVisible())) await page.mouse.wheel(0, 500);
    await expect(more).toBeVisible({ timeout: 200 });
  }).toPass();
  await more.click();
}

test('opens the browsing history from each page with recently viewed products, and reports that page', async ({
  page,
  phone,
  shop,
}) => {
  const { id } = shop.state.byToken(TOM.token)!;
  tryAddToCart(shop, id, 10010, 1);
  shop.state.savedItems.of(id).addViews([{ productId: productByPicture('gem-malachite.webp').id, day: dateIn(0) }]);
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await waitForStoredSignIn(shop);
  await page.mouse.move(200, 500);
  for (const [path, container, position] of [
    ['/tabs/home', 'app-home', -92],
    ['/product-list/1?searchCond={"keyword":"no such thing"}', 'app-product-list', -94],
    ['/product/detail/1?productId=10000', 'page-product-detail', -94],
    ['/cart/1', 'app-cart', -96],
  ] as const) {
    await navigateTo(page, path);
    await openHistoryFrom(page, container);
    await expect(page).toHaveURL(new RegExp(`history-browsing.*position=${position}$`));
    await historyPage(page).last().locator('app-product-row .name').first().click();
    await expect(page).toHaveURL(new RegExp(`product/detail/.*position=${position}$`));
  }
});

test('removes deleted products of the browsing history from the home tab, too', async ({ page, phone, shop }) => {
  const { id } = shop.state.byToken(TOM.token)!;
  shop.state.savedItems.of(id).addViews([{ productId: productByPicture('gem-malachite.webp').id, day: dateIn(0) }]);
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await waitForStoredSignIn(shop);
  await page.mouse.move(200, 500);
  await openHistoryFrom(page, 'app-home');
  await historyPage(page).getByRole('button', { name: 'Delete' }).click();
  await historyPage(page).getByRole('checkbox', { name: 'Select All' }).click();
  await historyPage(page).locator('zv-selection-foot').getByRole('button', { name: 'Delete' }).click();
  await expect(historyPage(page)).toContainText('There is nothing here yet');
  await phone.pressBack();
  const headings = page.locator('app-home .zv-head').filter({ visible: true });
  await expect(headings.first()).toBeVisible();
  await expect(headings.filter({ hasText: 'Recently Viewed' })).toHaveCount(0);
});
