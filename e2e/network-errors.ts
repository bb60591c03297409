import type { Locator, Page } from '@playwright/test';
import type { ResponseOverride } from '../local-shop/control';
import type { Shop } from '../local-shop/shop';
import { ResponseState } from '../src/app/core/response-state';
import { expect, type Phone } from './phone';

/** What the table of changes knows of each: a screen joins it with one entry. */
export interface MutationCase {
  endpoint: string;
  /** Sees to it that the shop holds what it needs, whatever was done before. */
  setUp?: (shop: Shop) => unknown;
  /** The page where it is made; without one the page stays. */
  path?: string;
  /** Opens or fills in what the last tap needs, also after a try that failed. */
  prepare?: (page: Page, shop: Shop) => Promise<unknown>;
  /** The tap that makes the change. */
  button: (page: Page) => Locator;
  /** How the shop refuses it, if not by the state of a system error. */
  refusal?: unknown;
  /** The shop may answer nothing although it has done it. */
  mayBeEmpty?: boolean;
  /** The same endpoint tells afterwards whether it was done. */
  isCheckedBySameEndpoint?: boolean;
  /** Nobody can find out whether it was done, and once more does no harm: after a lost answer the customer taps again. */
  isRetriedByCustomer?: boolean;
  /** What the customer hears while nobody knows whether it was done, if not the usual words. */
  unknownOutcomeText?: string;
  /** What the customer sees, or hears in a toast, once it is done. */
  expectedResult: string | ((page: Page) => Locator);
}

const UNKNOWN_OUTCOME = "We don't know yet whether this has worked. Please look before you try again.";

/** After these the phone can't know whether anything was changed. */
const UNCLEAR = ['broken', 'empty answer'];

/** Ways in which nothing is changed. */
const FAILURES: Record<string, ResponseOverride> = {
  refused: {},
  forbidden: { status: 403 },
  broken: { status: 500 },
  'empty answer': { answer: null },
  'two taps': { status: 403, delay: 300 },
};

declare global {
  interface Window {
    toastMessages: string[];
  }
}

/** Keeps what toasts say, from the next page on. */
export async function recordToasts(page: Page): Promise<void> {
  await page.addInitScript(() => {
    window.toastMessages = [];
    const isToast = (node: Node): node is HTMLIonToastElement => node.nodeName === 'ION-TOAST';
    new MutationObserver((changes) => {
      for (const toast of changes.flatMap(({ addedNodes }) => [...addedNodes]).filter(isToast)) {
        window.toastMessages.push(String(toast.message));
        // it would lie over the next button
        toast.style.pointerEvents = 'none';
      }
    }).observe(document, { childList: true, subtree: true });
  });
}

/** Goes to another page of the running app, whatever lies over this one. */
export async function navigateTo(page: Page, path: string): Promise<void> {
  await page.evaluate(async (address) => {
    for (const modal of document.querySelectorAll('ion-modal')) await modal.dismiss();
    history.pushState(null, '', address);
    dispatchEvent(new PopStateEvent('popstate'));
  }, path);
}

/** What the app has asked for is old then. */
export const advanceOneMinute = (page: Page) =>
  page.evaluate(() => {
    const { now } = Date;
    Date.now = () => now() + 61_000;
  });

/** The customer lays the phone aside, and takes it up again after a while. */
export async function resumeAfterOneMinute(page: Page, phone: Phone): Promise<void> {
  await phone.raise('App.appStateChange', { isActive: false });
  await advanceOneMinute(page);
  await phone.raise('App.appStateChange', { isActive: true });
}

/** Answers an alert: the header of a page may have a button of the same name. */
export const confirmButton = (page: Page) => page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' });

/** Only a finger hits what the first tap has brought to light. */
async function tapTwice(page: Page, button: Locator): Promise<void> {
  await button.click({ trial: true });
  // and nobody taps sooner on what has just come up
  await page.waitForTimeout(500);
  const { x, y, width, height } = (await button.boundingBox())!;
  for (let tap = 0; tap < 2; tap++) await page.touchscreen.tap(x + width / 2, y + height / 2);
}

/** Makes a change over every kind of bad line. None may be silent, told twice, sent twice or shown as done. */
export async function testMutationErrors(name: string, change: MutationCase, page: Page, shop: Shop): Promise<void> {
  const {
    endpoint,
    path,
    prepare,
    button,
    refusal = { state: ResponseState.SystemError },
    expectedResult: done,
  } = change;
  const notKnown = change.unknownOutcomeText ?? UNKNOWN_OUTCOME;
  const soft = expect.configure({ soft: true });
  const told = () => page.evaluate(() => window.toastMessages);

  /** Answers what the customer has heard since: in toasts, and beside the fields of a form. */
  const attempt = async (instruction: ResponseOverride, taps = 1) => {
    const before = (await told()).length;
    await prepare?.(page, shop);
    shop.control.override(endpoint, { ...instruction, times: 1 });
    if (taps === 1) await button(page).click();
    else await tapTwice(page, button(page));
    return async () => {
      const mistakes = await page.locator('.zv-error:visible').allTextContents();
      return [...(await told()).slice(before), ...mistakes.map((text) => text.trim())];
    };
  };

  change.setUp?.(shop);
  if (path) await navigateTo(page, path);
  for (const [failure, instruction] of Object.entries(FAILURES)) {
    if (change.mayBeEmpty && instruction.answer === null) continue;
    const what = `${name}, ${failure}`;
    const sent = shop.control.count(endpoint);
    const heard = await attempt(
      failure === 'refused' ? { answer: refusal } : instruction,
      failure === 'two taps' ? 2 : 1,
    );
    await soft.poll(heard, { message: what, intervals: [100] }).toHaveLength(1);
    if (typeof done !== 'string') await soft(done(page), what).toBeHidden();
    soft(shop.control.count(endpoint) - sent, `${what}: requests`).toBeLessThanOrEqual(
      change.isCheckedBySameEndpoint ? 2 : 1,
    );
    // nor does it change its mind
    const [message, ...more] = await heard();
    soft([message === done, more], what).toEqual([false, []]);
    if (UNCLEAR.includes(failure)) soft(message, what).toContain(notKnown);
  }

  const sent = shop.control.count(endpoint);
  let heard = await attempt({ lose: true });
  if (change.isRetriedByCustomer) {
    await soft.poll(heard, { message: `${name}, lost answer`, intervals: [100] }).toEqual([notKnown]);
    heard = await attempt({});
  }
  const what = `${name}, done although the answer was lost`;
  if (typeof done === 'string') await soft.poll(heard, { message: what, intervals: [100] }).toContain(done);
  else await soft(done(page), what).toBeVisible();
  if (change.isRetriedByCustomer) return;
  const asked = change.isCheckedBySameEndpoint ? 1 : 0;
  soft(shop.control.count(endpoint) - sent, `${what}: requests`).toBeLessThanOrEqual(1 + asked);
  // a complaint about the line would call it undone
  soft(
    (await heard()).filter((text) => text === notKnown || /network|error/i.test(text)),
    what,
  ).toEqual([]);
}

/** A part of the app that is loaded: a screen joins the table with one entry. */
export interface LoadCase {
  endpoint: string;
  path: string;
  /** Opens what lies over the page. */
  open?: (page: Page) => Promise<void>;
  /** What shows once it is there. */
  loadedContent: (page: Page) => Locator;
  /** An empty answer says that there is nothing. */
  mayBeEmpty?: boolean;
  /** Each visit begins at the top. */
  startsAtTop?: boolean;
}

/** Loads over a bad line: the screen says so, once and in its place, and a tap brings what was missing. */
export async function testLoadErrors(name: string, load: LoadCase, page: Page, shop: Shop) {
  const soft = expect.configure({ soft: true });
  const { endpoint, path, open, loadedContent: shown, mayBeEmpty } = load;
  const failures = { broken: { status: 500 }, forbidden: { status: 403 }, 'empty answer': { answer: null } };
  for (const [failure, instruction] of Object.entries(failures)) {
    const what = `${name}, ${failure}`;
    // a page of its own each time, and nothing that the phone has kept
    await navigateTo(page, '/tabs/home');
    await page.evaluate(() => ['rootCategories_en', 'allCategories_en'].forEach((key) => localStorage.removeItem(key)));
    const before = (await page.evaluate(() => window.toastMessages)).length;
    shop.control.override(endpoint, instruction);
    await navigateTo(page, path);
    await open?.(page);
    const reload = page.getByRole('button', { name: 'Reload' });
    if (mayBeEmpty && 'answer' in instruction) {
      await soft.poll(() => shop.control.count(endpoint), what).toBeGreaterThan(0);
      await page.waitForTimeout(500);
      await soft(reload, what).toBeHidden();
      shop.control.reset();
      continue;
    }
    await soft(reload, what).toBeVisible();
    shop.control.reset();
    if (await reload.isVisible()) await reload.click();
    await soft(shown(page).first(), what).toBeVisible();
    await soft(reload, what).toBeHidden();
    const told = await page.evaluate(() => window.toastMessages);
    soft(told.slice(before), `${what}: said beside the page`).toEqual([]);
  }
}

/**
 * Asks once more for what a page shows while there is no line: on the way back to it, of which nobody hears, and when it is
 * pulled down, of which the customer does. What stood there stands, and she is where she was.
 */
export async function testFailedRefresh(
  path: string,
  loads: [string, LoadCase][],
  page: Page,
  phone: Phone,
  shop: Shop,
) {
  const soft = expect.configure({ soft: true });
  const inSight = (act: 'scroll' | 'place' | 'pull') =>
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
  const told = () => page.evaluate(() => window.toastMessages);
  const stands = async (when: string) => {
    // it is tried twice
    await page.waitForTimeout(2000);
    for (const [name, { loadedContent: shown }] of loads)
      await soft(shown(page).first(), `${name}, ${when}`).toBeVisible({ timeout: 500 });
    await soft(page.getByRole('button', { name: 'Reload' }), `${path}, ${when}`).toHaveCount(0);
  };

  await navigateTo(page, '/tabs/home');
  await navigateTo(page, path);
  for (const [name, { loadedContent: shown }] of loads) await soft(shown(page).first(), name).toBeVisible();
  // what comes later would move it
  await page.waitForTimeout(700);
  const place = await inSight('scroll');
  const before = (await told()).length;
  await phone.tapPushMessage({ link: '/contact-us' });
  await expect(page.locator('app-contact-us')).toBeVisible();
  await page.waitForTimeout(500);
  shop.control.override('*', { drop: true });
  await phone.pressBack();
  await expect(page.locator('app-contact-us')).toHaveCount(0);
  await stands('back from another page');
  if (!loads.some(([, { startsAtTop: beginsAnew }]) => beginsAnew))
    soft(await inSight('place'), `${path}: her place`).toBe(place);
  soft((await told()).slice(before), `${path}: said, though nobody asked`).toEqual([]);
  const pulls = await inSight('pull');
  if (pulls) await stands('pulled down');
  soft((await told()).slice(before), `${path}: said to who pulled it down`).toHaveLength(pulls);
  shop.control.reset();
}
