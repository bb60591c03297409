import type { Page } from '@playwright/test';
import { openSignIn, readImageCode, signIn, signInByMenu, TOM } from './customers';
import { navigateTo } from './network-errors';
import { expect, test } from './phone';

/** The number of an order and its phone number, which prove that the account belongs to Tom. */
const PROOF = { orderNo: '26041733', phone: '612 555 0119' };

const signInForm = (page: Page) => page.locator('app-sign-in-form');
const toast = (page: Page) => page.locator('ion-toast');

test('resets a forgotten password with the data of an order when no e-mail arrives', async ({ page, shop }) => {
  await page.goto('/');
  await openSignIn(page);
  await signInForm(page).getByPlaceholder('Email').fill(TOM.email);
  await page.getByRole('button', { name: 'Forgotten Password?' }).click();

  const resetPage = page.locator('app-reset-password');
  await expect(resetPage.getByPlaceholder('Email')).toHaveValue(TOM.email);
  const code = resetPage.getByPlaceholder('Verification Code');
  await expect(resetPage.locator('zv-image-code-field img')).toBeVisible();
  await code.fill('wrong');
  await code.press('Enter');
  await expect(resetPage.getByRole('alert')).toHaveText('The verification code is not correct. Please try again.');
  await code.fill(await readImageCode(shop));
  await code.press('Enter');
  await expect(page.locator('app-reset-password-complete')).toContainText(TOM.email);
  await page.getByRole('button', { name: 'Reset Password with an Order' }).click();

  const order = page.locator('app-reset-password-order');
  await order.getByLabel('Order Number:').fill(` ${PROOF.orderNo} `);
  await order.getByRole('button', { name: 'Submit' }).click();
  await expect(order.getByRole('alert')).toContainText("the recipient's phone number");
  await order.getByLabel('Phone Number:').fill(PROOF.phone);
  await order.getByRole('button', { name: 'Submit' }).click();

  const submit = page.locator('app-reset-password-order-submit');
  // some phone keyboards append a space
  await submit.getByPlaceholder('New Password', { exact: true }).fill('garnet77 ');
  await submit.getByPlaceholder('Repeat New Password').fill('garnet77 ');
  await submit.getByRole('button', { name: 'Submit' }).click();
  await page.getByRole('button', { name: 'My Account' }).click();
  await signIn(page, { ...TOM, password: 'garnet77' });
  await expect(page).toHaveURL(/tabs\/myaccount/);
});

test('changes the name, the password and the e-mail address of a customer, who then signs in again', async ({
  page,
  shop,
}) => {
  await page.goto('/');
  await signInByMenu(page, TOM);
  await navigateTo(page, '/acount-setting');
  const settings = page.locator('app-acount-setting');
  const save = settings.getByRole('button', { name: 'Save' });
  const tom = shop.state.byEmail(TOM.email)!;

  await expect.poll(() => shop.control.count('customer/customerInfo')).toBe(1);
  await settings.getByLabel('First Name:').fill('Thomas');
  await save.click();
  await expect(toast(page)).toContainText('Your changes have been saved.');
  expect(tom.firstName).toBe('Thomas');

  await settings.getByRole('button', { name: 'Change Password' }).click();
  await settings.getByLabel('Old Password:').fill('wrong');
  await settings.getByLabel('* New Password:').fill('garnet77');
  await settings.getByLabel('Confirm New Password:').fill('garnet77');
  await save.click();
  await expect(settings.getByRole('alert')).toHaveText('The old password is incorrect. Please reenter.');
  await settings.getByLabel('Old Password:').fill(TOM.password);
  await save.click();
  await expect.poll(() => tom.password).toBe('garnet77');

  await settings.getByRole('button', { name: 'Change Email Address' }).click();
  await settings.getByLabel('New Email:').fill('thomas@example.com');
  await settings.getByPlaceholder('Verification Code').fill(await readImageCode(shop));
  await save.click();
  await expect(page).toHaveURL(/tabs\/home/);
  await expect(signInForm(page).getByPlaceholder('Email')).toHaveValue('thomas@example.com');
  await signIn(page, { email: 'thomas@example.com', password: 'garnet77' });
  await page.getByRole('button', { name: 'Menu' }).click();
  await expect(page.locator('left-menu')).toContainText('Thomas Becker');
});

test('deletes an account after a confirmation, and shows an error if the server refuses', async ({ page, shop }) => {
  await page.goto('/');
  await signInByMenu(page, TOM);
  await navigateTo(page, '/delete-account');
  const remove = page.locator('app-delete-account').getByRole('button', { name: 'Delete Account' });
  await remove.click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  expect(shop.control.count('customer/deactivateAccount')).toBe(0);

  shop.control.override('customer/deactivateAccount', { answer: { state: 500 }, times: 1 });
  await remove.click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(toast(page)).toContainText('Sorry, something went wrong.');

  await remove.click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page).toHaveURL(/tabs\/home/);
  expect(shop.state.byEmail(TOM.email)).toBeUndefined();
  await page.getByRole('button', { name: 'Menu' }).click();
  await expect(page.locator('left-menu').getByRole('button', { name: 'Sign In' })).toBeVisible();
});
