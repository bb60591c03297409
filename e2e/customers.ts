import type { Page } from '@playwright/test';
import type { Shop } from '../local-shop/shop';
import { expect, type Phone } from './phone';

/** A VIP customer with coupons, cash, points, orders and special bargains. */
export const MARA = { id: 1001, email: 'mara.lind@example.com', password: 'beads123', token: 'token-of-mara-lind' };
/** Uses French and euros, and has a discount of 8 %. */
export const CLAIRE = { email: 'claire.dubois@example.com', password: 'silver123' };

/** An ordinary customer, for whom no pop-up opens after the start. */
export const TOM = { id: 1002, email: 'tom.becker@example.com', password: 'pearls123', token: 'token-of-tom-becker' };

export type Credentials = Pick<typeof CLAIRE, 'email' | 'password'>;

/** Signs in with the open sign-in form and waits until it is closed. */
export async function signIn(page: Page, { email, password }: Credentials): Promise<void> {
  const form = page.locator('app-sign-in-form');
  await form.getByPlaceholder('Email').fill(email);
  await form.getByPlaceholder('Password').fill(password);
  await page.keyboard.press('Enter');
  await expect(page.locator('app-login')).toHaveCount(0);
}

export const openMenu = (page: Page) => page.getByRole('button', { name: 'Menu' }).click();

export async function openSignIn(page: Page): Promise<void> {
  await openMenu(page);
  await page.locator('left-menu').getByRole('button', { name: 'Sign In' }).click();
}

export async function signInByMenu(page: Page, customer: Credentials): Promise<void> {
  await openSignIn(page);
  await signIn(page, customer);
}

/** Stores a sign-in on the phone, as if the customer had signed in before the app was started. */
export async function storeSignIn(page: Page, phone: Phone, token: string): Promise<void> {
  phone.secureStorage.set('loginInfo', token);
  await page.addInitScript(() => {
    if (self !== top) return;
    // only before the first page load, so that a sign-out is not undone by the next one
    if (!sessionStorage.getItem('hasStoredSignIn')) localStorage.setItem('CapacitorStorage.loginInfo', 'true');
    sessionStorage.setItem('hasStoredSignIn', 'true');
  });
}

/** Waits until the app has accepted the stored sign-in. Right after that it requests the pop-up with VIP news. */
export async function waitForStoredSignIn(shop: Shop): Promise<void> {
  await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
}

/** Returns the text of the current verification code image. Each page requests a new image. */
export async function readImageCode(shop: Shop): Promise<string> {
  // parallel requests may each have started a session; the last one with an image counts
  const code = () => [...shop.state.sessions.values()].findLast((session) => session.imageCode)?.imageCode;
  await expect.poll(code).toBeTruthy();
  return code()!;
}
