import { resolve } from 'node:path';
import { type BrowserContext, type Page, test as base } from '@playwright/test';
import { openShop, type Shop } from '../local-shop/shop';

interface Fixtures {
  /** A shop of the test's own, which also serves the app. */
  shop: Shop;
  /** Console errors that the journey provokes on purpose, by a part of their text. */
  expectedErrors: string[];
  /** Somebody has signed in on this phone before. On a new one the welcome gift covers the first screen. */
  hasEarlierSignIn: boolean;
}

/** What the app finds in its store whenever it starts. Frames of other sites have no store. */
export const presetStorage = (page: Page | BrowserContext, values: Record<string, string>) =>
  page.addInitScript((kept) => {
    if (self !== top) return;
    for (const [name, value] of Object.entries(kept)) localStorage.setItem(`CapacitorStorage.${name}`, value);
  }, values);

/** Runs in the page: a text that lacks what belongs into it is an error, wherever it comes onto the screen. */
function reportGaps(): void {
  const gap = /.{0,40}(\{\d\}|\b(undefined|NaN)\b|\[object ).{0,40}/;
  const names = ['alt', 'aria-label', 'placeholder', 'title'];
  const textsOf = ({ type, target, addedNodes, attributeName }: MutationRecord) => {
    if (type === 'attributes') return [(target as Element).getAttribute(attributeName!)];
    return (type === 'childList' ? [...addedNodes] : [target]).map(({ textContent }) => textContent);
  };
  new MutationObserver((changes) => {
    const [found] = changes.flatMap(textsOf).flatMap((text) => text?.match(gap) ?? []);
    if (found) console.error(`a text with a gap: ${found}`);
  }).observe(document, { subtree: true, childList: true, characterData: true, attributeFilter: names });
}

/** The patterns of a page's routes that have met no request so far. */
function watchRoutes(page: Page): Set<string> {
  const idle = new Set<string>();
  const route = page.route.bind(page);
  page.route = (pattern, handler, options) => {
    idle.add(`${pattern}`);
    const meet: typeof handler = (met, request) => {
      idle.delete(`${pattern}`);
      return handler(met, request);
    };
    return route(pattern, meet, options);
  };
  return idle;
}

/**
 * A journey fails on any uncaught error, any console error that it did not announce, any text with a gap, and any route
 * that meets no request: its pattern is wrong (a "*" stops at a slash), so the journey has not tried what it says.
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
  page: async ({ page, expectedErrors, hasEarlierSignIn: hasEarlierSignIn }, use) => {
    if (hasEarlierSignIn) await presetStorage(page, { firstLoginApp: 'true' });
    await page.addInitScript(reportGaps);
    const errors: string[] = [];
    page.on('pageerror', (error) => errors.push(`uncaught: ${error.stack ?? error.message}`));
    page.on('console', (message) => {
      if (message.type() === 'error') errors.push(`${message.text()} (${message.location().url})`);
    });
    const idleRoutes = watchRoutes(page);
    await use(page);
    if (idleRoutes.size) throw new Error(`No request came by ${[...idleRoutes].join(' or ')}`);
    const unexpected = errors.filter((error) => !expectedErrors.some((part) => error.includes(part)));
    if (unexpected.length) throw new Error(`The browser reported errors:\n${unexpected.join('\n')}`);
  },
});

export { expect } from '@playwright/test';
