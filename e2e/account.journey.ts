import type { Page } from '@playwright/test';
import { tryAddToCart } from '../local-shop/cart';
import { createOrder } from './create-order';
import { CLAIRE, MARA, signIn, signInByMenu, storeSignIn, TOM } from './customers';
import { navigateTo } from './network-errors';
import { paypalButton, paypalWindow } from './paypal';
import { expect, test } from './phone';

const CLASP = 10010;

const account = (page: Page) => page.locator('app-myaccount');
const cart = (page: Page) => page.locator('app-cart');
const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).click();
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

/** Changes the language or the currency in the settings. Keeps the open pages below. */
async function chooseSetting(page: Page, row: RegExp, option: string): Promise<void> {
  await navigateTo(page, '/setting');
  await page.locator('app-setting').getByRole('button', { name: row }).click();
  await page.getByRole('radio', { name: option }).click();
  await expect(page).toHaveURL(/tabs\/home$/);
}

test('applies a new language and currency to all open pages', async ({ page, phone, shop }) => {
  const tom = shop.state.byToken(TOM.token)!;
  tryAddToCart(shop, tom.id, CLASP, 2);
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await openTab(page, 'Cart');
  await expect(cart(page).locator('app-cart-line')).toContainText('US $');
  await navigateTo(page, `/product/detail?productId=${CLASP}`);
  const product = page.locator('page-product-detail');
  await expect(product.locator('h1')).toBeVisible();
  const englishName = await product.locator('h1').innerText();

  await chooseSetting(page, /^Language/, 'Deutsch');
  await expect(page.locator('html')).toHaveAttribute('lang', 'de');
  await expect(page.getByRole('heading', { name: 'Blitzangebote' })).toBeVisible();
  await expect(product).toHaveCount(0);

  await navigateTo(page, `/product/detail?productId=${CLASP}`);
  await expect(product.locator('h1')).not.toHaveText(englishName);
  await chooseSetting(page, /^Währung/, 'Euro');
  await expect(page.locator('app-home')).toContainText('€');
  await expect(page.locator('app-home')).not.toContainText('US $');
  await openTab(page, 'Warenkorb');
  await expect(cart(page).locator('app-cart-line')).toContainText('€');
  await expect(cart(page)).not.toContainText('US $');
  await expect(cart(page)).not.toContainText(englishName);
  expect([tom.lang, tom.currencyId]).toEqual(['de', 2]);
});

/** Signs out through the settings, starting from the account tab. */
async function signOut(page: Page): Promise<void> {
  await account(page).getByRole('button', { name: 'Settings' }).click();
  await page.locator('app-setting').getByRole('button', { name: 'Sign Out' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await expect(page).toHaveURL(/tabs\/home$/);
}

test('removes all data of a customer after the sign-out', async ({ page, phone, shop }) => {
  const [mara, tom] = [MARA, TOM].map(({ email }) => shop.state.byEmail(email)!);
  mara.hasSeenVipNews = true;
  mara.coupons = [];
  tryAddToCart(shop, mara.id, 10000, 1);
  tryAddToCart(shop, tom.id, CLASP, 1);
  await page.goto('/');
  await signInByMenu(page, MARA);
  await openTab(page, 'Cart');
  const line = cart(page).locator('app-cart-line');
  await expect(line).toHaveCount(1);
  const productOfMara = await line.locator('.name').innerText();
  await openTab(page, 'My Account');
  await expect(account(page)).toContainText('Mara Lind');
  await expect(account(page)).toContainText('US $19,284.60');

  // a response that is still pending at the sign-out must not show Mara's data again
  shop.control.override('customer/accountHomeInfo', { delay: 3000, times: 1 });
  await openTab(page, 'Home');
  await openTab(page, 'My Account');
  await signOut(page);
  await openTab(page, 'Cart');
  await expect(cart(page)).toContainText('Your shopping cart is empty');
  await page.waitForTimeout(3000);
  await openTab(page, 'My Account');
  const form = page.locator('app-sign-in-form');
  await expect(form.getByPlaceholder('Email')).toHaveValue('');
  const storage = await page.evaluate(() => JSON.stringify({ ...localStorage }));
  expect(storage).not.toMatch(/mara|lind/i);
  expect(phone.secureStorage.has('loginInfo')).toBe(false);

  await signIn(page, TOM);
  await expect(account(page)).toContainText('Tom Becker');
  await expect(account(page)).toContainText('US $431.20');
  await expect(account(page)).not.toContainText(/Mara|19,284/);
  await openTab(page, 'Cart');
  await expect(line).toHaveCount(1);
  await expect(cart(page)).not.toContainText(productOfMara);
});

test.describe('after an expired sign-in', () => {
  test.use({ expectedErrors: ['403'] });

  for (const signInTime of ['immediately', 'later through the menu']) {
    test(`closes the form of the previous customer when another one signs in ${signInTime}`, async ({
      page,
      phone,
      shop,
    }) => {
      const mara = shop.state.byEmail(MARA.email)!;
      mara.hasSeenVipNews = true;
      await storeSignIn(page, phone, MARA.token);
      await page.goto('/');
      await openTab(page, 'My Account');
      await expect(account(page)).toContainText('Mara Lind');
      await navigateTo(page, '/acount-setting');
      const settings = page.locator('app-acount-setting');
      await expect(settings.getByLabel('First Name:')).toHaveValue('Mara');
      await page.route('**/customer/saveMyProfile**', (request) => {
        mara.token = 'new-token';
        return request.continue();
      });
      await settings.getByRole('button', { name: 'Save' }).click();
      if (signInTime !== 'immediately') {
        await button(page, 'close').click();
        await expect(page.locator('app-login')).toHaveCount(0);
        await page.locator('ion-menu').evaluate((menu: HTMLIonMenuElement) => menu.open());
        await page.locator('left-menu').getByRole('button', { name: 'Wish List' }).click();
      }
      await signIn(page, TOM);
      // the page that Tom wanted to open is opened nevertheless
      await expect(page).toHaveURL(signInTime === 'immediately' ? /tabs\/home$/ : /wish-list$/);
      await expect(settings).toHaveCount(0);
    });
  }
});

test('shows whether the application for early VIP access was refused or accepted', async ({ page, phone, shop }) => {
  const claire = shop.state.byEmail(CLAIRE.email)!;
  Object.assign(claire, { lang: 'en', advertisedCoupons: [] });
  await storeSignIn(page, phone, claire.token);
  await page.goto('/');
  await openTab(page, 'My Account');
  await button(page, 'Apply Now for Early Access').click();
  const dialog = page.locator('app-global-modal');

  claire.vip.purchasedUsd = 4999;
  await dialog.getByRole('button', { name: 'Upgrade Now' }).click();
  await expect(page.locator('ion-toast')).toContainText('Sorry, something went wrong.');
  await expect(dialog).toContainText('Please note:');

  claire.vip.purchasedUsd = 5230;
  await dialog.getByRole('button', { name: 'Upgrade Now' }).click();
  await expect(dialog).toContainText('Your VIP application has been submitted.');
  await expect(dialog).toHaveCount(0);
  await expect(account(page).locator('.face')).toContainText('VIP');
  await expect(button(page, 'Apply Now for Early Access')).toHaveCount(0);
});

test('shows the number of orders on the account tab, and opens their list', async ({ page, phone, shop }) => {
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await openTab(page, 'My Account');
  const tile = (name: string) => account(page).locator('app-account-links').getByRole('button', { name });
  const sent = Number(await tile('Sent').locator('.zv-badge').innerText());
  await tile('Sent').click();
  await expect(page.locator('app-order-list article')).toHaveCount(sent);
  await phone.pressBack();
  await expect(tile('Awaiting Review').locator('.zv-badge')).toBeVisible();
  await tile('Awaiting Review').click();
  await expect(page.locator('app-order-list article').first()).toBeVisible();
  shop.control.override('customer/accountHomeInfo', { delay: 1500, times: 1 });
  await phone.pressBack();
  await expect(tile('Awaiting Review').locator('.zv-badge')).toHaveCount(0);
  await expect(tile('Awaiting Review').locator('.zv-badge')).toHaveCount(1);
});

test('lets the customer choose another currency for PayPal only', async ({ page, phone, shop }) => {
  const tom = shop.state.byToken(TOM.token)!;
  const order = createOrder(shop, tom, 40);
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await chooseSetting(page, /^Currency/, 'Russian Ruble');
  await expect(page.locator('app-home')).toContainText('₽');
  await navigateTo(page, `/payment?orderId=${order.id}&payType=0&pageForm=paymentcenter`);
  const payment = page.locator('app-payment');
  await payment.getByRole('radio', { name: 'PayPal', exact: true }).click();
  const chosen = payment.locator('pp-nosupport-curr .zv-choice');
  await chosen.click();
  await expect(page.getByRole('radio', { name: 'Russian Ruble' })).toHaveCount(0);
  await expect(page.getByRole('radio', { name: 'US Dollar', checked: true })).toBeVisible();
  await page.getByRole('radio', { name: 'Euro' }).click();
  await expect(chosen).toContainText('€36.80');
  await expect(payment.locator('.zv-due')).toContainText('₽');
  await paypalButton(page).click();
  await expect(paypalWindow(page).getByText('36.8 EUR')).toBeVisible();
  await paypalWindow(page).getByRole('button', { name: 'Continue' }).click();
  await expect(page.locator('app-payment-complete')).toContainText(order.id);
  expect(order.payments).toMatchObject([{ by: 'PayPal', usd: 40 }]);
});

test('opens the download page of a newer version from the settings', async ({ page, phone, shop }) => {
  await page.goto('/');
  await expect(page.locator('app-home')).toContainText('US $');
  shop.control.override('index/checkUpdate', { answer: '1#https://apps.example.com/zorvani' });
  await navigateTo(page, '/setting');
  await expect(page.locator('app-setting')).toContainText('3.2.1');
  await button(page, 'UPDATE').click();
  await expect
    .poll(() => phone.callOptions('InAppBrowser.openInExternalBrowser').map(({ url }) => url))
    .toEqual(['https://apps.example.com/zorvani']);
  // the settings of a visitor have no entries for customers
  await expect(page.locator('app-setting').getByRole('button', { name: /Sign Out|Address Book/ })).toHaveCount(0);
});
