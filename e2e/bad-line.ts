import type { Locator, Page } from '@playwright/test';
import type { Instruction } from '../local-shop/control';
import type { Shop } from '../local-shop/shop';
import { ResponseState } from '../src/app/core/response-state';
import { expect, type Phone } from './phone';

/** What the table of changes knows of each: a screen joins it with one entry. */
export interface Change {
  endpoint: string;
  /** The page where it is made; the one before stays when there is none. */
  path?: string;
  /** Fills in or opens what the last tap needs, also after a try that failed. */
  prepare?: (page: Page) => Promise<unknown>;
  /** The tap that makes the change. */
  button: (page: Page) => Locator;
  /** How the shop refuses it; without an answer of its own it is the system's error. */
  refusal?: unknown;
  /** The shop may answer nothing when it has done it. */
  mayBeEmpty?: boolean;
  /** What the customer sees once the shop has done it, also when its answer was lost. */
  done: (page: Page) => Locator;
}

/** Ways in which nothing is changed. */
const FAILURES: Record<string, Instruction> = {
  refused: {},
  forbidden: { status: 403 },
  broken: { status: 500 },
  'empty answer': { answer: null },
  'two taps': { status: 403, delay: 300 },
};

declare global {
  interface Window {
    told: string[];
  }
}

/** Keeps what toasts say, from the next page on. */
export async function listen(page: Page): Promise<void> {
  await page.addInitScript(() => {
    window.told = [];
    const isToast = (node: Node): node is HTMLIonToastElement => node.nodeName === 'ION-TOAST';
    new MutationObserver((changes) => {
      const toasts = changes.flatMap(({ addedNodes }) => [...addedNodes]).filter(isToast);
      for (const toast of toasts) {
        window.told.push(String(toast.message));
        // it would lie over the next button
        toast.style.pointerEvents = 'none';
      }
    }).observe(document, { childList: true, subtree: true });
  });
}

const told = (page: Page) => page.evaluate(() => window.told);

/** Somebody has signed in on this phone before. */
export async function remember(page: Page, phone: Phone, token: string): Promise<void> {
  phone.secrets.set('loginInfo', token);
  await page.addInitScript(() => localStorage.setItem('CapacitorStorage.loginInfo', 'true'));
}

/** Goes to another page of the running app, whatever lies over this one. */
export async function visit(page: Page, path: string): Promise<void> {
  await page.evaluate(async (address) => {
    for (const modal of document.querySelectorAll('ion-modal')) await modal.dismiss();
    history.pushState(null, '', address);
    dispatchEvent(new PopStateEvent('popstate'));
  }, path);
}

/** Makes a change over every kind of bad line. None may be silent, told twice, sent twice or shown as done. */
export async function tryChange(name: string, change: Change, page: Page, shop: Shop): Promise<void> {
  const { endpoint, path, prepare, button, refusal = { state: ResponseState.SystemError }, mayBeEmpty, done } = change;
  const once = expect.configure({ soft: true });
  if (path) await visit(page, path);
  for (const [failure, instruction] of Object.entries(FAILURES)) {
    if (mayBeEmpty && instruction.answer === null) continue;
    const what = `${name}: ${failure}`;
    const [sent, heard] = [shop.control.count(endpoint), (await told(page)).length];
    await prepare?.(page);
    shop.control.tell(endpoint, { ...(failure === 'refused' ? { answer: refusal } : instruction), times: 1 });
    if (failure === 'two taps') await button(page).dblclick();
    else await button(page).click();
    await once.poll(async () => (await told(page)).slice(heard), what).toHaveLength(1);
    once(shop.control.count(endpoint) - sent, `${what}: sent`).toBe(1);
    await once(done(page), what).toBeHidden();
  }
  await prepare?.(page);
  shop.control.tell(endpoint, { lose: true, times: 1 });
  const sent = shop.control.count(endpoint);
  await button(page).click();
  await once(done(page), `${name}: the answer was lost`).toBeVisible();
  once(shop.control.count(endpoint) - sent, `${name}: the answer was lost: sent`).toBe(1);
}
