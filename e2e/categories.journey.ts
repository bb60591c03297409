import { expect, test } from './journey';

test('opens a third-level category from the category tab, which keeps its scroll position', async ({ page, shop }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: 'Categories' }).click();
  const categories = page.locator('app-new-category');
  await categories.getByRole('button', { name: 'Gemstone Beads' }).click();
  await categories.getByRole('button', { name: 'Show More' }).first().click();
  const moonstone = categories.getByRole('button', { name: 'Moonstone' });
  await moonstone.click();
  await expect(page).toHaveURL(/\/product-list\/\d+\?/);
  const { searchParams } = new URL(page.url());
  expect([searchParams.get('name'), searchParams.get('searchCond')]).toEqual([
    'Moonstone',
    '{"categoryId":30117,"areaType":0}',
  ]);

  await page.goBack();
  await expect(moonstone).toBeInViewport();
  await page.getByRole('tab', { name: 'Home' }).click();
  await page.getByRole('tab', { name: 'Categories' }).click();
  await expect(moonstone).toBeInViewport();
  expect(shop.control.log.filter(({ endpoint }) => endpoint.startsWith('category/'))).toHaveLength(3);
});
