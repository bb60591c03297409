import { expect, test } from './phone';

test('opens each tab, but asks a visitor to sign in for the account tab', async ({ page }) => {
  const selectedTab = (name: string) => page.getByRole('tab', { name, selected: true });
  await page.goto('/');
  await expect(selectedTab('Home')).toBeVisible();
  const headings = { Categories: 'Categories', Discovery: 'Inspiration Projects', Cart: 'Cart' };
  for (const [name, heading] of Object.entries(headings)) {
    await page.getByRole('tab', { name }).click();
    await expect(page.getByRole('heading', { name: heading }).first()).toBeVisible();
    await expect(selectedTab(name)).toBeVisible();
  }

  await page.getByRole('tab', { name: 'My Account' }).click();
  const signIn = page.locator('ion-modal');
  await expect(signIn).toContainText('Sign In');
  await signIn.getByRole('button', { name: 'close' }).click();
  await expect(signIn).toBeHidden();
  await expect(selectedTab('Cart')).toBeVisible();
  await expect(page).toHaveURL(/tabs\/cart/);
});

test('lets the customer decline a recommended update, but not a required one', async ({ page, phone, shop }) => {
  const offerUpdate = async (response: string) => {
    shop.control.override('index/checkUpdate', { answer: response });
    await phone.raise('App.appUrlOpen', { url: 'https://www.zorvani.test/' });
  };
  // the app also checks for updates during its start, before the tabs are rendered
  shop.control.override('index/checkUpdate', { answer: '1#https://www.zorvani.test/app' });
  await page.goto('/');
  await page.getByRole('dialog', { name: 'UPDATE RECOMMENDED' }).getByRole('button', { name: 'NO THANKS' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();

  await offerUpdate('2#https://www.zorvani.test/app');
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

  test('offers welcome coupons to a visitor, and still a button to sign in after they were closed', async ({
    page,
  }) => {
    await page.goto('/');
    await page.getByRole('button', { name: 'Sign In to Claim' }).click();
    await expect(page.getByRole('tab', { name: 'Sign In' })).toHaveAttribute('aria-selected', 'true');
    await page.locator('ion-modal').getByRole('button', { name: 'close' }).click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
    await page.getByRole('button', { name: 'Sign In', exact: true }).click();
    await expect(page.locator('ion-modal')).toBeVisible();
  });

  test('closes the welcome coupons with the back button before it goes back', async ({ page, phone }) => {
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
