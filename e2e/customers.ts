import type { Page } from '@playwright/test';
import type { Shop } from '../local-shop/shop';
import { expect, type Phone } from './phone';

/** Pays VIP prices and is offered bargains. */
export const MARA = { id: 1001, email: 'mara.lind@example.com', password: 'beads123', token: 'token-of-mara-lind' };
/** Shops in French, in euro, and 8 % cheaper. */
export const CLAIRE = { email: 'claire.dubois@example.com', password: 'silver123' };

/** A plain customer, greeted by no pop-up. */
export const TOM = { id: 1002, email: 'tom.becker@example.com', password: 'pearls123', token: 'token-of-tom-becker' };

export type Credentials = Pick<typeof CLAIRE, 'email' | 'password'>;

/** In the sign-in sheet that is open. */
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

/** The phone remembers a sign-in from an earlier run. */
export async function storeSignIn(page: Page, phone: Phone, token: string): Promise<void> {
  phone.secrets.set('loginInfo', token);
  await page.addInitScript(() => {
    if (self !== top) return;
    // only the first page of the run finds it: what the app forgets stays forgotten
    if (!sessionStorage.getItem('known')) localStorage.setItem('CapacitorStorage.loginInfo', 'true');
    sessionStorage.setItem('known', 'true');
  });
}

/** What the picture of a verification code says. Each page draws a new one. */
export async function readImageCode(shop: Shop): Promise<string> {
  // requests that go out together can begin a session each
  const code = () => [...shop.state.sessions.values()].findLast((session) => session.imageCode)?.imageCode;
  await expect.poll(code).toBeTruthy();
  return code()!;
}
