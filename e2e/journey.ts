import { resolve } from 'node:path';
import { type BrowserContext, type Page, test as base } from '@playwright/test';
import { openShop, type Shop } from '../local-shop/shop';

interface Fixtures {
  /** The local shop of this test only. It also serves the app. */
  shop: Shop;
  /** Parts of the messages of console errors that the test provokes on purpose. */
  expectedErrors: string[];
  /** Whether a customer has signed in on this phone before. If not, the welcome gift covers the first screen. */
  hasEarlierSignIn: boolean;
}

/** Writes these values into the app's storage before each page load. Frames of other sites have no such storage. */
export const presetStorage = (page: Page | BrowserContext, values: Record<string, string>) =>
  page.addInitScript((stored) => {
    if (self !== top) return;
    for (const [name, value] of Object.entries(stored)) localStorage.setItem(`CapacitorStorage.${name}`, value);
  }, values);

/** Runs in the page. Logs an error for each displayed text with an unfilled placeholder, `undefined`, `NaN` or an object. */
function reportIncompleteTexts(): void {
  const incomplete = /.{0,40}(\{\d\}|\b(undefined|NaN)\b|\[object ).{0,40}/;
  const names = ['alt', 'aria-label', 'placeholder', 'title'];
  const textsOf = ({ type, target, addedNodes, attributeName }: MutationRecord) => {
    if (type === 'attributes') return [(target as Element).getAttribute(attributeName!)];
    return (type === 'childList' ? [...addedNodes] : [target]).map(({ textContent }) => textContent);
  };
  new MutationObserver((changes) => {
    const [match] = changes.flatMap(textsOf).flatMap((text) => text?.match(incomplete) ?? []);
    if (match) console.error(`incomplete text: ${match}`);
  }).observe(document, { subtree: true, childList: true, characterData: true, attributeFilter: names });
}

/** Returns the URL patterns of the page's routes that have not intercepted a request yet. */
function trackUnusedRoutes(page: Page): Set<string> {
  const unused = new Set<string>();
  const route = page.route.bind(page);
  page.route = (pattern, handler, options) => {
    unused.add(`${pattern}`);
    const useRoute: typeof handler = (matched, request) => {
      unused.delete(`${pattern}`);
      return handler(matched, request);
    };
    return route(pattern, useRoute, options);
  };
  return unused;
}

/**
 * Also fails on each uncaught error, unexpected console error and incomplete text, and on each `page.route()` that has not
 * intercepted a request: its pattern is probably wrong ("*" stops at a slash), so the test has not tested what it claims.
 */
export const test = base.extend<Fixtures>({
  expectedErrors: [[], { option: true }],
  hasEarlierSignIn: [true, { option: true }],
  shop: async ({}, use, { title: seed }) => {
    const shop = await openShop({ port: 0, app: resolve(process.env['ZV_APP'] ?? '.local/app/browser'), seed });
    await use(shop);
    await shop.close();
  },
  baseURL: async ({ shop }, use) => use(shop.url),
  page: async ({ page, expectedErrors, hasEarlierSignIn }, use) => {
    if (hasEarlierSignIn) await presetStorage(page, { firstLoginApp: 'true' });
    await page.addInitScript(reportIncompleteTexts);
    const errors: string[] = [];
    page.on('pageerror', (error) => errors.push(`uncaught: ${error.stack ?? error.message}`));
    page.on('console', (message) => {
      if (message.type() === 'error') errors.push(`${message.text()} (${message.location().url})`);
    });
    const unusedRoutes = trackUnusedRoutes(page);
    await use(page);
    if (unusedRoutes.size) throw new Error(`No request matched the route ${[...unusedRoutes].join(' or ')}`);
    const unexpected = errors.filter((error) => !expectedErrors.some((part) => error.includes(part)));
    if (unexpected.length) throw new Error(`The browser reported errors:\n${unexpected.join('\n')}`);
  },
});

export { expect } from '@playwright/test';
