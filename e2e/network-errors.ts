import type { Locator, Page } from '@playwright/test';
import type { ResponseOverride } from '../local-shop/control';
import type { Shop } from '../local-shop/shop';
import { ResponseState } from '../src/app/core/response-state';
import { expect, type Phone } from './phone';

/** A change of the customer's data that `testMutationErrors()` tests. */
export interface MutationCase {
  endpoint: string;
  /** Puts the data into the local shop that the change needs. */
  setUp?: (shop: Shop) => unknown;
  /** URL of the page with the button. Without it, the current page is used. */
  path?: string;
  /** Opens the dialog or fills in the form with the button. Runs before each try, so it may find them already open. */
  prepare?: (page: Page, shop: Shop) => Promise<unknown>;
  /** The button that sends the request. */
  button: (page: Page) => Locator;
  /** The response with which the server refuses the change. Default: the state of a system error. */
  refusal?: unknown;
  /** An empty response means success. */
  mayBeEmpty?: boolean;
  /** The app finds out the outcome by a second request to the same endpoint. */
  isCheckedBySameEndpoint?: boolean;
  /** The app can't find out the outcome, but the change can be repeated safely: after a lost response, the customer taps again. */
  isRetriedByCustomer?: boolean;
  /** The app can't find out the outcome, but reloads the data that shows it. */
  isOutcomeReloaded?: boolean;
  /** The message while the outcome is unknown. Default: `UNKNOWN_OUTCOME`. */
  unknownOutcomeText?: string;
  /** The text of the toast after success, or an element that is only visible then. */
  expectedResult: string | ((page: Page) => Locator);
}

const UNKNOWN_OUTCOME = "We don't know yet whether this has worked. Please look before you try again.";

/** Failures after which the app can't know whether the change was made. */
const UNKNOWN_OUTCOMES = ['server error', 'empty response'];

/** Failures in which the change is not made. */
const FAILURES: Record<string, ResponseOverride> = {
  refused: {},
  forbidden: { status: 403 },
  'server error': { status: 500 },
  'empty response': { answer: null },
  'double tap': { status: 403, delay: 300 },
};

declare global {
  interface Window {
    toastMessages: string[];
  }
}

/** Collects the messages of all toasts in `window.toastMessages`, from the next page load on. */
export async function recordToasts(page: Page): Promise<void> {
  await page.addInitScript(() => {
    window.toastMessages = [];
    const isToast = (node: Node): node is HTMLIonToastElement => node.nodeName === 'ION-TOAST';
    new MutationObserver((mutations) => {
      for (const toast of mutations.flatMap(({ addedNodes }) => [...addedNodes]).filter(isToast)) {
        window.toastMessages.push(String(toast.message));
        // keeps toasts from covering the next button
        toast.style.pointerEvents = 'none';
      }
    }).observe(document, { childList: true, subtree: true });
  });
}

/** Opens a page of the running app by its URL. Closes open modals first. */
export async function navigateTo(page: Page, path: string): Promise<void> {
  await page.evaluate(async (address) => {
    for (const modal of document.querySelectorAll('ion-modal')) await modal.dismiss();
    history.pushState(null, '', address);
    dispatchEvent(new PopStateEvent('popstate'));
  }, path);
}

/** Moves the clock of the page, so that loaded data counts as stale. */
export const advanceOneMinute = (page: Page) =>
  page.evaluate(() => {
    const { now } = Date;
    Date.now = () => now() + 61_000;
  });

/** Sends the app to the background and brings it back after a simulated minute. */
export async function resumeAfterOneMinute(page: Page, phone: Phone): Promise<void> {
  await phone.raise('App.appStateChange', { isActive: false });
  await advanceOneMinute(page);
  await phone.raise('App.appStateChange', { isActive: true });
}

/** The confirm button of an alert. Page headers may have a button with the same name. */
export const confirmButton = (page: Page) => page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' });

/** Taps twice on the same spot. Unlike `dblclick()`, the second tap may hit an element that the first one has opened. */
async function tapTwice(page: Page, button: Locator): Promise<void> {
  await button.click({ trial: true });
  // a button that has just appeared ignores taps for a moment
  await page.waitForTimeout(500);
  const { x, y, width, height } = (await button.boundingBox())!;
  for (let tap = 0; tap < 2; tap++) await page.touchscreen.tap(x + width / 2, y + height / 2);
}

/**
 * Makes a change once with each kind of failure, and once with a lost response. Expects exactly one message each time, no
 * repeated request, and the success message only if the change was made.
 */
export async function testMutationErrors(name: string, mutation: MutationCase, page: Page, shop: Shop): Promise<void> {
  const { endpoint, path, prepare, button, refusal = { state: ResponseState.SystemError }, expectedResult } = mutation;
  const unknownOutcomeText = mutation.unknownOutcomeText ?? UNKNOWN_OUTCOME;
  const soft = expect.configure({ soft: true });
  const readToasts = () => page.evaluate(() => window.toastMessages);

  /** Makes the change. Returns a function that reads the messages shown since, in toasts and next to form fields. */
  const attempt = async (override: ResponseOverride, taps = 1) => {
    const toastsBefore = (await readToasts()).length;
    await prepare?.(page, shop);
    shop.control.override(endpoint, { ...override, times: 1 });
    if (taps === 1) await button(page).click();
    else await tapTwice(page, button(page));
    return async () => {
      const fieldErrors = await page.locator('.zv-error:visible').allTextContents();
      return [...(await readToasts()).slice(toastsBefore), ...fieldErrors.map((text) => text.trim())];
    };
  };

  mutation.setUp?.(shop);
  if (path) await navigateTo(page, path);
  for (const [failure, override] of Object.entries(FAILURES)) {
    if (mutation.mayBeEmpty && override.answer === null) continue;
    const label = `${name}, ${failure}`;
    const requestsBefore = shop.control.count(endpoint);
    const readMessages = await attempt(
      failure === 'refused' ? { answer: refusal } : override,
      failure === 'double tap' ? 2 : 1,
    );
    await soft.poll(readMessages, { message: label, intervals: [100] }).toHaveLength(1);
    if (typeof expectedResult !== 'string') await soft(expectedResult(page), label).toBeHidden();
    soft(shop.control.count(endpoint) - requestsBefore, `${label}: requests`).toBeLessThanOrEqual(
      mutation.isCheckedBySameEndpoint ? 2 : 1,
    );
    // no second message follows
    const [message, ...more] = await readMessages();
    soft([message === expectedResult, more], label).toEqual([false, []]);
    if (UNKNOWN_OUTCOMES.includes(failure)) soft(message, label).toContain(unknownOutcomeText);
  }

  const requestsBefore = shop.control.count(endpoint);
  let readMessages = await attempt({ lose: true });
  const isLeftToCustomer = mutation.isRetriedByCustomer || mutation.isOutcomeReloaded;
  if (isLeftToCustomer) {
    await soft
      .poll(readMessages, { message: `${name}, lost response`, intervals: [100] })
      .toEqual([unknownOutcomeText]);
  }
  if (mutation.isRetriedByCustomer) readMessages = await attempt({});
  const label = `${name}, done, but the response was lost`;
  if (typeof expectedResult === 'string')
    await soft.poll(readMessages, { message: label, intervals: [100] }).toContain(expectedResult);
  else await soft(expectedResult(page), label).toBeVisible();
  if (isLeftToCustomer) return;
  const checkRequests = mutation.isCheckedBySameEndpoint ? 1 : 0;
  soft(shop.control.count(endpoint) - requestsBefore, `${label}: requests`).toBeLessThanOrEqual(1 + checkRequests);
  // a message about the network would suggest that the change failed
  soft(
    (await readMessages()).filter((text) => text === unknownOutcomeText || /network|error/i.test(text)),
    label,
  ).toEqual([]);
}

/** A part of a page that loads its data by a request of its own. `testLoadErrors()` and `testFailedRefresh()` test it. */
export interface LoadCase {
  endpoint: string;
  path: string;
  /** Opens the overlay or the next page that sends the request. */
  open?: (page: Page) => Promise<void>;
  /** An element that is only visible when the data is loaded. */
  loadedContent: (page: Page) => Locator;
  /** An empty response means that there is no data. */
  mayBeEmpty?: boolean;
  /** The page scrolls to its top on each visit. */
  startsAtTop?: boolean;
}

/** Expects a "Reload" button and no toast when the request fails, and the content after a tap on that button. */
export async function testLoadErrors(name: string, load: LoadCase, page: Page, shop: Shop) {
  const soft = expect.configure({ soft: true });
  const { endpoint, path, open, loadedContent, mayBeEmpty } = load;
  const failures = { 'server error': { status: 500 }, forbidden: { status: 403 }, 'empty response': { answer: null } };
  for (const [failure, override] of Object.entries(failures)) {
    const label = `${name}, ${failure}`;
    // opens a new instance of the page and clears the cached categories
    await navigateTo(page, '/tabs/home');
    // until the old instance is hidden, locators match it, too
    const pageAbove = page.locator('ion-app > ion-router-outlet > .ion-page:not(app-tabs, .ion-page-hidden)');
    await expect(pageAbove).toHaveCount(0);
    await page.evaluate(() => ['rootCategories_en', 'allCategories_en'].forEach((key) => localStorage.removeItem(key)));
    const toastsBefore = (await page.evaluate(() => window.toastMessages)).length;
    shop.control.override(endpoint, override);
    await navigateTo(page, path);
    await open?.(page);
    const reload = page.getByRole('button', { name: 'Reload' });
    if (mayBeEmpty && 'answer' in override) {
      await soft.poll(() => shop.control.count(endpoint), label).toBeGreaterThan(0);
      await page.waitForTimeout(500);
      await soft(reload, label).toBeHidden();
      shop.control.reset();
      continue;
    }
    await soft(reload, label).toBeVisible();
    shop.control.reset();
    // the button disappears if the page, once it has been entered, reloads by itself
    await reload.click({ timeout: 2000 }).catch(() => undefined);
    await soft(loadedContent(page).first(), label).toBeVisible();
    await soft(reload, label).toBeHidden();
    const toasts = await page.evaluate(() => window.toastMessages);
    soft(toasts.slice(toastsBefore), `${label}: toasts`).toEqual([]);
  }
}

/**
 * Refreshes a loaded page without a connection: first by returning to it, which must not show a message, then by pulling it
 * down, which must show one. Expects the loaded content and the scroll position to be kept.
 */
export async function testFailedRefresh(
  path: string,
  loads: [string, LoadCase][],
  page: Page,
  phone: Phone,
  shop: Shop,
) {
  const soft = expect.configure({ soft: true });
  const onVisibleContent = (act: 'scroll' | 'getPosition' | 'pull') =>
    page.evaluate(async (act) => {
      const pages = document.querySelectorAll('.ion-page:not(.ion-page-hidden, .ion-page-hidden *) > ion-content');
      const content = [...pages].at(-1) as HTMLIonContentElement;
      const scroller = await content.getScrollElement();
      if (act === 'scroll') scroller.scrollTop = 200;
      if (act !== 'pull') return scroller.scrollTop;
      const refresher = content.querySelector('ion-refresher');
      refresher?.dispatchEvent(new CustomEvent('ionRefresh', { detail: { complete: () => undefined } }));
      return refresher ? 1 : 0;
    }, act);
  const readToasts = () => page.evaluate(() => window.toastMessages);
  const expectContentKept = async (when: string) => {
    // the app sends a failed request twice
    await page.waitForTimeout(2000);
    for (const [name, { loadedContent }] of loads)
      await soft(loadedContent(page).first(), `${name}, ${when}`).toBeVisible({ timeout: 500 });
    await soft(page.getByRole('button', { name: 'Reload' }), `${path}, ${when}`).toHaveCount(0);
  };

  await navigateTo(page, '/tabs/home');
  await navigateTo(page, path);
  for (const [name, { loadedContent }] of loads) await soft(loadedContent(page).first(), name).toBeVisible();
  // wait for late content, which would change the scroll position
  await page.waitForTimeout(700);
  const scrollTop = await onVisibleContent('scroll');
  const toastsBefore = (await readToasts()).length;
  await phone.tapPushMessage({ link: '/contact-us' });
  await expect(page.locator('app-contact-us')).toBeVisible();
  await page.waitForTimeout(500);
  shop.control.override('*', { drop: true });
  await phone.pressBack();
  await expect(page.locator('app-contact-us')).toHaveCount(0);
  await expectContentKept('back from another page');
  if (!loads.some(([, { startsAtTop }]) => startsAtTop))
    soft(await onVisibleContent('getPosition'), `${path}: scroll position`).toBe(scrollTop);
  soft((await readToasts()).slice(toastsBefore), `${path}: toasts after the way back`).toEqual([]);
  const toastsAfterPull = await onVisibleContent('pull');
  if (toastsAfterPull) await expectContentKept('pulled down');
  soft((await readToasts()).slice(toastsBefore), `${path}: toasts after pulling down`).toHaveLength(toastsAfterPull);
  shop.control.reset();
}
