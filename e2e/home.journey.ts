import { expect, test } from './phone';

const TOM = { email: 'tom.becker@example.com', password: 'pearls123' };

test('the home tab opens its lists and promotions in place, and comes back to the shop window', async ({ page }) => {
  await page.goto('/');
  const home = page.locator('app-home');
  const tab = (name: string) => home.getByRole('navigation').getByRole('button', { name, exact: true });
  await expect(home.locator('app-product-card').first()).toBeVisible();
  await tab('Gemstones').click();
  const list = home.locator('app-product-list-home');
  await expect(list.locator('app-product-card').first()).toBeVisible();
  await list.getByRole('button', { name: 'Best Match' }).click();
  await page.getByRole('button', { name: 'Price Low To High' }).click();
  await expect(list.getByRole('button', { name: 'Price Low To High' })).toBeVisible();
  await tab('Promotion').click();
  await expect(home.locator('app-promotion-index-content')).toBeVisible();
  await expect(list.first()).toBeHidden();
  await tab('Home').click();
  await expect(home.locator('app-home-block').first()).toBeVisible();
});

test('who has signed in stays signed in, also when the shop fails to answer at first', async ({ page, shop }) => {
  await page.goto('/');
  const menu = page.locator('left-menu');
  const openMenu = () => page.getByRole('button', { name: 'Menu' }).click();
  await openMenu();
  await menu.getByRole('button', { name: 'Sign In' }).click();
  const form = page.locator('app-sign-in-form');
  await form.getByPlaceholder('Email').fill(TOM.email);
  await form.getByPlaceholder('Password').fill(TOM.password);
  await page.keyboard.press('Enter');
  await expect(page.locator('app-login')).toBeHidden();

  shop.control.tell('customer/customerInitInfo', { drop: true, times: 1 });
  await page.reload();
  await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  await openMenu();
  await expect(menu).toContainText('Tom Becker');
});

test.use({ expectedErrors: ['ERR_EMPTY_RESPONSE', 'ERR_CONNECTION'] });
