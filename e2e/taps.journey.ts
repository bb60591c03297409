import type { Locator, Page } from '@playwright/test';
import { expect, test } from './phone';

/** Milliseconds between two taps of a nervous finger. */
const GAP = 150;

async function tapTwice(page: Page, button: Locator): Promise<void> {
  await button.scrollIntoViewIfNeeded();
  const { x, y, width, height } = (await button.boundingBox())!;
  const finger = [x + width / 2, y + height / 2] as const;
  await page.touchscreen.tap(...finger);
  await page.waitForTimeout(GAP);
  await page.touchscreen.tap(...finger);
}

async function openList(page: Page): Promise<Locator> {
  await page.getByRole('tab', { name: 'Categories' }).tap();
  await page.getByRole('button', { name: 'Round Glass Beads' }).tap();
  const list = page.locator('app-product-list');
  await expect(list.locator('.heart').first()).toBeVisible();
  await page.waitForTimeout(500);
  return list;
}

/** What is tapped twice, and what the customer then sees, counted on the whole screen. */
const TAPS: [string, (page: Page) => Promise<Locator>, string, number][] = [
  [
    'a category',
    async (page) => (
      await page.getByRole('tab', { name: 'Categories' }).tap(),
      page.getByRole('button', { name: 'Round Glass Beads' })
    ),
    'app-product-list',
    1,
  ],
  ['options of a product', async (page) => (await openList(page)).locator('.sizes').first(), 'ion-modal', 1],
  [
    'the order of a list',
    async (page) => (await openList(page)).getByRole('button', { name: 'Best Match' }),
    'ion-modal',
    1,
  ],
  ["a visitor's heart", async (page) => (await openList(page)).locator('.heart').first(), 'ion-modal', 1],
  ['a product', async (page) => (await openList(page)).locator('app-product-card img').first(), 'app-later', 1],
];

for (const [what, find, seen, times] of TAPS) {
  test(`tapping ${what} twice opens it once`, async ({ page }) => {
    await page.goto('/');
    await tapTwice(page, await find(page));
    await page.waitForTimeout(1000);
    await expect(page.locator(seen)).toHaveCount(times);
  });
}
