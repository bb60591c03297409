import { expect, test } from './journey';

test('filters a product list by three kinds of choices, and shows all products after a reset', async ({
  page,
  shop,
}) => {
  const lastCondition = () => shop.control.requests('product/list').at(-1)!.body;
  await page.goto('/');
  await page.getByRole('tab', { name: 'Categories' }).click();
  await page.getByRole('button', { name: 'Round Glass Beads' }).click();
  const openFilter = page.getByRole('button', { name: 'Filter', exact: true });
  await openFilter.click();

  const chip = page.locator('app-product-list').getByRole('button', { name: /^10 mm/ });
  const foot = page.locator('app-filter .zv-foot');
  const apply = foot.getByRole('button', { name: 'Apply' });
  await expect(apply).toContainText('30 found');
  for (const choice of ['In Stock', /^Blue/, /^10 mm/]) {
    await page.locator('app-filter').getByRole('button', { name: choice }).click();
  }
  await expect(apply).toContainText(/\b1 found/);
  await apply.click();
  await expect(foot).toBeHidden();
  await expect(chip).toBeVisible();
  const choices = { inStore: 1, propertyValues: { 14: [14002] }, propertyValueGroups: { 11: [11004] } };
  expect(lastCondition()).toMatchObject({ ...choices, categoryId: 20101 });

  await openFilter.click();
  await foot.getByRole('button', { name: 'Reset' }).click();
  await expect(apply).toContainText('30 found');
  await apply.click();
  await expect(chip).toBeHidden();
  expect(lastCondition()).toMatchObject({ inStore: 0, propertyValues: {}, propertyValueGroups: {}, categoryId: 20101 });
});
