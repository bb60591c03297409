import { resolve } from 'node:path';
import { test as base } from '@playwright/test';
import { openShop, type Shop } from '../local-shop/shop';

interface Fixtures {
  /** A shop of the test's own, which also serves the app. */
  shop: Shop;
  /** Console errors that the journey provokes on purpose, by a part of their text. */
  expectedErrors: string[];
  /** Somebody has signed in on this phone before. On a new one the welcome gift covers the first screen. */
  knownPhone: boolean;
}

/** A journey fails on any uncaught error and any console error that it did not announce. */
export const test = base.extend<Fixtures>({
  expectedErrors: [[], { option: true }],
  knownPhone: [true, { option: true }],
  shop: async ({}, use) => {
    const shop = await openShop({ port: 0, app: resolve(process.env['ZV_APP'] ?? '.local/app/browser') });
    await use(shop);
    await shop.close();
  },
  baseURL: async ({ shop }, use) => use(shop.address),
  page: async ({ page, expectedErrors, knownPhone }, use) => {
    if (knownPhone) await page.addInitScript(() => localStorage.setItem('CapacitorStorage.firstLoginApp', 'true'));
    const errors: string[] = [];
    page.on('pageerror', (error) => errors.push(`uncaught: ${error.stack ?? error.message}`));
    page.on('console', (message) => {
      if (message.type() === 'error') errors.push(`${message.text()} (${message.location().url})`);
    });
    await use(page);
    const unexpected = errors.filter((error) => !expectedErrors.some((part) => error.includes(part)));
    if (unexpected.length) throw new Error(`The browser reported errors:\n${unexpected.join('\n')}`);
  },
});

export { expect } from '@playwright/test';
