import type { Page } from '@playwright/test';
import { storeSignIn, TOM, waitForStoredSignIn } from './customers';
import { navigateTo, recordToasts } from './network-errors';
import { expect, test } from './phone';

test.use({ expectedErrors: ['status of'] });

const TWITTER_RETURN = 'apptwitter://twitter/callback?twitterId=77120&twitterName=beadlover';

const signInSheet = (page: Page) => page.locator('app-login');
const sideMenu = (page: Page) => page.locator('left-menu');

async function openMenu(page: Page) {
  await page.getByRole('button', { name: 'Menu' }).click();
  return sideMenu(page);
}

async function openSignIn(page: Page) {
  const menu = await openMenu(page);
  await menu.getByRole('button', { name: 'Sign In' }).click();
  return signInSheet(page);
}

async function expectSignedIn(page: Page, name: string) {
  await expect(signInSheet(page)).toBeHidden();
  const menu = await openMenu(page);
  await expect(menu).toContainText(name);
  return menu;
}

test('opens a page for customers only after the visitor has registered', async ({ page, phone }) => {
  await page.goto('/');
  await (await openMenu(page)).getByRole('button', { name: 'Wish List' }).click();
  await signInSheet(page).getByRole('tab', { name: 'Register' }).click();
  const form = page.locator('app-register-form');
  const fill = (placeholder: string, text: string) => form.getByPlaceholder(placeholder, { exact: true }).fill(text);
  await form.getByRole('button', { name: 'Register' }).click();
  await expect(form.getByRole('alert')).toHaveCount(5);
  await expect(form.getByPlaceholder('Email')).toBeFocused();
  await expect(page.locator('ion-toast')).toHaveCount(0);
  await fill('Email', 'nora.berg@g');
  await form.getByRole('button', { name: 'nora.berg@gmail.com' }).click();
  await fill('Password', 'garnet77');
  await fill('Confirm Password', 'garnet78');
  await fill('First Name', 'Nora');
  await fill('Last Name', 'Berg');
  await form.getByPlaceholder('Last Name').press('Enter');
  await expect(form.getByRole('alert')).toContainText("It doesn't match your password.");
  await fill('Confirm Password', 'garnet77');
  await form.getByRole('button', { name: 'Register' }).click();
  await expect(page).toHaveURL(/\/wish-list$/);
  await expect(signInSheet(page)).toBeHidden();
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await phone.pressBack();
  await expectSignedIn(page, 'Nora Berg');
});

test('keeps the focused field visible when the keyboard opens', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 640 });
  await page.goto('/');
  await page.getByRole('tab', { name: 'My Account' }).click();
  await signInSheet(page).getByRole('tab', { name: 'Register' }).click();
  const field = page.locator('app-register-form').getByPlaceholder('Last Name');
  await field.click();
  await page.setViewportSize({ width: 320, height: 330 });
  await expect(field).toBeInViewport({ ratio: 1 });
});

test('signs in by password again, and requires an image code after three wrong passwords', async ({
  page,
  phone,
  shop,
}) => {
  const signIn = async () => {
    const form = (await openSignIn(page)).locator('app-sign-in-form');
    await form.getByPlaceholder('Email').fill(TOM.email);
    return { form, password: form.getByPlaceholder('Password') };
  };
  await page.goto('/');
  await (await signIn()).password.fill(TOM.password);
  await page.keyboard.press('Enter');
  const menu = await expectSignedIn(page, 'Tom Becker');
  await menu.getByRole('button', { name: 'Sign Out' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page.locator('ion-alert')).toBeHidden();
  await expect.poll(() => phone.secureStorage.has('loginInfo')).toBe(false);

  const { form, password } = await signIn();
  const code = form.getByPlaceholder('Verification Code');
  for (const isCodeRequired of [false, false, true]) {
    await password.fill('wrong');
    await password.press('Enter');
    await expect(form.getByRole('alert')).toHaveText('Your account name or password is incorrect.');
    await expect(code).toBeVisible({ visible: isCodeRequired });
  }
  await password.fill(TOM.password);
  const [{ imageCode }] = shop.state.sessions.values();
  await code.fill(imageCode!);
  await code.press('Enter');
  await expectSignedIn(page, 'Tom Becker');
});

test('signs in a customer whose Google account is linked', async ({ page, phone, shop }) => {
  shop.state.byEmail(TOM.email)!.socialIds.add('1:nora.berg@example.com');
  await page.goto('/');
  await (await openSignIn(page)).getByRole('button', { name: 'Google' }).click();
  await expectSignedIn(page, 'Tom Becker');
  expect(phone.callOptions('SocialLogin.login')).toMatchObject([
    { provider: 'google', options: { forcePrompt: true } },
  ]);
});

test('links an unknown Facebook account to the customer who signs in next', async ({ page, phone, shop }) => {
  await recordToasts(page);
  await page.goto('/');
  await (await openSignIn(page)).getByRole('button', { name: 'Facebook' }).click();
  // Facebook's own app returns to this URL on an iPhone
  await phone.raise('App.appUrlOpen', { url: 'fb100000000000001://authorize' });
  const linkPage = page.locator('app-bing-your-zorvani-account');
  await expect(linkPage).toContainText('link your Facebook account');
  const signIn = linkPage.locator('app-sign-in-form');
  await signIn.getByPlaceholder('Email').fill(TOM.email);
  await signIn.getByPlaceholder('Password').fill(TOM.password);
  shop.control.override('customer/modifyCurrencyLang', { delay: 500 });
  shop.control.override('thirdLogin/bindToCustomer', { status: 500, times: 1 });
  await signIn.getByRole('button', { name: 'Sign In' }).click();
  await expect.poll(() => shop.control.count('customer/modifyCurrencyLang')).toBe(1);
  await phone.pressBack();
  await expect(linkPage).toBeVisible();
  await expect(page).toHaveURL(/tabs\/home/);
  await expectSignedIn(page, 'Tom Becker');
  await expect.poll(() => [...shop.state.byEmail(TOM.email)!.socialIds]).toEqual(['2:5530417']);
  expect(shop.control.count('index/getDeepLinkToPage')).toBe(0);
  expect(await page.evaluate(() => window.toastMessages)).toEqual([]);
});

test('accepts a Twitter sign-in only once, and only if it was started in the open sign-in sheet', async ({
  page,
  phone,
  shop,
}) => {
  shop.state.byEmail(TOM.email)!.socialIds.add('4:77120');
  const returnFromTwitter = () => phone.raise('App.appUrlOpen', { url: TWITTER_RETURN });
  await page.goto('/');
  await expect.poll(() => shop.control.count('index/getDeepLinkUrl')).toBe(1);
  await returnFromTwitter();

  const modal = await openSignIn(page);
  await returnFromTwitter();
  await modal.getByRole('button', { name: 'Twitter' }).click();
  await expect.poll(() => phone.callOptions('InAppBrowser.openInExternalBrowser')).toHaveLength(1);
  expect(phone.callOptions('InAppBrowser.openInExternalBrowser')[0].url).toMatch(/^https:/);
  // cancelled at Twitter
  await phone.raise('App.appUrlOpen', { url: TWITTER_RETURN.split('?')[0] });
  await expect(page.locator('ion-toast')).toBeVisible();
  await modal.getByRole('button', { name: 'Twitter' }).click();
  await expect.poll(() => phone.callOptions('InAppBrowser.openInExternalBrowser')).toHaveLength(2);
  await modal.getByRole('button', { name: 'close' }).click();
  await expect(modal).toBeHidden();
  await returnFromTwitter();
  expect(shop.control.count('thirdLogin/twitterCallback')).toBe(0);

  await openSignIn(page);
  await modal.getByRole('button', { name: 'Twitter' }).click();
  await expect.poll(() => phone.callOptions('InAppBrowser.openInExternalBrowser')).toHaveLength(3);
  await returnFromTwitter();
  await returnFromTwitter();
  await expectSignedIn(page, 'Tom Becker');
  expect(shop.control.count('thirdLogin/twitterCallback')).toBe(1);
});

test('does not link an account that is only named in the URL', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  await navigateTo(page, '/bing-your-zorvani-account?thirdPlatform=google&thirdEmail=x@example.com&type=1');
  await expect(page.locator('app-bing-your-zorvani-account')).toContainText('There is no account to link.');
  await expect(page.locator('app-bing-your-zorvani-account form')).toHaveCount(0);
});

test.describe('on an iPhone', () => {
  test.use({ contextOptions: { reducedMotion: 'no-preference' } });

  test('returns to the home tab when the customer swipes back from the password reset after an expired sign-in', async ({
    page,
    phone,
    shop,
  }) => {
    await storeSignIn(page, phone, TOM.token);
    await page.goto('/?ionic:mode=ios');
    await waitForStoredSignIn(shop);
    shop.state.byEmail(TOM.email)!.token = 'new-token';
    await phone.tapPushMessage({ link: '/order-list' });
    await signInSheet(page).getByRole('button', { name: 'Forgotten Password?' }).click();
    await expect(signInSheet(page)).toHaveCount(0);
    await expect(page.locator('app-order-list')).toBeHidden();
    // wait until the page transition has ended
    await expect(page.getByRole('heading', { name: 'Reset Password' })).toBeFocused();
    await phone.swipeBack();
    await expect(page.locator('app-home app-product-card').first()).toBeVisible();
    await expect(page).toHaveURL(/tabs\/home/);
  });
});
