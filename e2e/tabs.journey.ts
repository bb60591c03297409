import { expect, test } from './phone';

test('the tab bar leads through the shop, and a guest not into an account', async ({ page }) => {
  const selected = (name: string) => page.getByRole('tab', { name, selected: true });
  await page.goto('/');
  await expect(selected('Home')).toBeVisible();
  const headings = { Categories: 'Categories', Discovery: 'Inspiration Projects', Cart: 'Cart' };
  for (const [name, heading] of Object.entries(headings)) {
    await page.getByRole('tab', { name }).click();
    await expect(page.getByRole('heading', { name: heading }).first()).toBeVisible();
    await expect(selected(name)).toBeVisible();
  }

  await page.getByRole('tab', { name: 'My Account' }).click();
  const signIn = page.locator('ion-modal');
  await expect(signIn).toContainText('Sign In');
  await signIn.getByRole('button', { name: 'close' }).click();
  await expect(signIn).toBeHidden();
  await expect(selected('Cart')).toBeVisible();
  await expect(page).toHaveURL(/tabs\/cart/);
});

test('a recommended update can be refused, a required one not', async ({ page, phone, shop }) => {
  const offer = async (answer: string) => {
    shop.control.override('index/checkUpdate', { answer });
    await phone.raise('App.appUrlOpen', { url: 'https://www.zorvani.test/' });
  };
  // the start asks as well, and hears it before the tabs stand
  shop.control.override('index/checkUpdate', { answer: '1#https://www.zorvani.test/app' });
  await page.goto('/');
  await page.getByRole('dialog', { name: 'UPDATE RECOMMENDED' }).getByRole('button', { name: 'NO THANKS' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();

  await offer('2#https://www.zorvani.test/app');
  const update = page.getByRole('dialog', { name: 'UPDATE REQUIRED' });
  await expect(update.getByRole('button')).toHaveText(['UPDATE']);
  await update.getByRole('button').click();
  await expect.poll(() => phone.callOptions('InAppBrowser.openInExternalBrowser')).toHaveLength(1);
  expect(phone.callOptions('InAppBrowser.openInExternalBrowser')[0].url).toBe('https://www.zorvani.test/app');
  await phone.pressBack();
  await page.mouse.click(5, 5);
  await expect(update).toBeVisible();
  await expect(page.locator('ion-menu')).not.toHaveClass(/menu-enabled/);
});

test.describe('on a new phone', () => {
  test.use({ hasEarlierSignIn: false });

  test('coupons welcome a guest; once dismissed they leave a way to sign in', async ({ page }) => {
    await page.goto('/');
    await page.getByRole('button', { name: 'Sign In to Claim' }).click();
    await expect(page.getByRole('tab', { name: 'Sign In' })).toHaveAttribute('aria-selected', 'true');
    await page.locator('ion-modal').getByRole('button', { name: 'close' }).click();
    await page.getByRole('button', { name: 'Sign In', exact: true }).click();
    await expect(page.locator('ion-modal')).toBeVisible();
  });

  test('the back button closes the coupons before it means the page', async ({ page, phone }) => {
    await page.goto('/');
    const gift = page.getByRole('dialog', { name: 'Welcome Gift!' });
    await expect(gift).toBeVisible();
    await phone.pressBack();
    await expect(gift).toBeHidden();
    await expect(page.locator('ion-toast')).toBeHidden();
    await phone.pressBack();
    await expect(page.locator('ion-toast')).toContainText('Press back again to exit');
  });
});
