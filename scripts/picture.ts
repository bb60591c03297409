// Creates the picture at the top of the README from the app that `npm test` has built: npm run picture
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, resolve } from 'node:path';
import { chromium, type Page } from '@playwright/test';
import { tryAddToCart } from '../local-shop/cart';
import { openShop } from '../local-shop/shop';
import { findChromium } from './chromium';

const PICTURE = 'docs/screens.webp';
const PHONE = { width: 390, height: 844 };
const GAP_PX = 24;

const shop = await openShop({ port: 0, app: resolve('.local/app/browser') });
const mara = shop.state.byEmail('mara.lind@example.com')!;
mara.hasSeenVipNews = true;
for (const productId of [10000, 10150, 10300]) tryAddToCart(shop, mara.id, productId, 2);

const browser = await chromium.launch({ executablePath: await findChromium() });
const context = await browser.newContext({ viewport: PHONE, deviceScaleFactor: 2, isMobile: true, hasTouch: true });
const page = await context.newPage();
await page.addInitScript(() => localStorage.setItem('CapacitorStorage.firstLoginApp', 'true'));
await page.goto(shop.url);

/** Opens a page, selects an option if one is given, and returns a screenshot as Base64 text once everything is rendered. */
async function takeScreenshot(path: string, selector: string, radioName?: string): Promise<string> {
  await page.evaluate((url) => {
    history.pushState(null, '', url);
    dispatchEvent(new PopStateEvent('popstate'));
  }, path);
  await page.locator(selector).first().waitFor();
  if (radioName) {
    await page.getByRole('radio', { name: radioName }).tap();
    await page.locator(selector).evaluate((element) => element.closest('ion-content')!.scrollToTop());
  }
  await page.waitForTimeout(3000);
  return (await page.screenshot()).toString('base64');
}

async function signIn(page: Page): Promise<void> {
  await page.getByRole('tab', { name: 'My Account' }).click();
  const form = page.locator('app-sign-in-form');
  await form.getByPlaceholder('Email').fill(mara.email);
  await form.getByPlaceholder('Password').fill('beads123');
  await page.keyboard.press('Enter');
  await page.locator('app-login').waitFor({ state: 'detached' });
}

const home = await takeScreenshot('/tabs/home', 'app-home app-product-card');
await signIn(page);
const screens = [
  home,
  await takeScreenshot('/product/detail?productId=10000', 'page-product-detail h1'),
  await takeScreenshot('/check-out', 'app-check-out app-money-lines', 'DHL'),
];

const picture = await page.evaluate(
  async ([screens, { width, height }, gap]) => {
    const canvas = document.createElement('canvas');
    canvas.width = screens.length * (width + gap) - gap;
    canvas.height = height;
    const context = canvas.getContext('2d')!;
    for (const [i, screen] of screens.entries()) {
      const image = Object.assign(new Image(), { src: `data:image/png;base64,${screen}` });
      await image.decode();
      context.drawImage(image, i * (width + gap), 0, width, height);
    }
    return canvas.toDataURL('image/webp', 0.8).split(',')[1];
  },
  [screens, PHONE, GAP_PX] as const,
);
mkdirSync(dirname(PICTURE), { recursive: true });
writeFileSync(PICTURE, Buffer.from(picture, 'base64'));
await browser.close();
await shop.close();
