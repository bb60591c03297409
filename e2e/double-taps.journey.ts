import type { Locator, Page } from '@playwright/test';
import { MARA, storeSignIn } from './customers';
import { navigateTo } from './network-errors';
import { expect, test } from './phone';
import { videoCover } from './project-cases';
import { rewardMutations } from './reward-cases';

/** Milliseconds between two taps of a nervous finger. */
const TAP_INTERVAL_MS = 150;

/** Answers whether the taps were quick: on a busy machine they may be two that belong to different wishes. */
async function tapTwice(page: Page, button: Locator): Promise<boolean> {
  await button.scrollIntoViewIfNeeded();
  const { x, y, width, height } = (await button.boundingBox())!;
  const finger = [x + width / 2, y + height / 2] as const;
  const from = Date.now();
  await page.touchscreen.tap(...finger);
  await page.waitForTimeout(TAP_INTERVAL_MS);
  await page.touchscreen.tap(...finger);
  return Date.now() - from < 3 * TAP_INTERVAL_MS;
}

/** Long enough between two taps that belong to different wishes. */
const pause = (page: Page) => page.waitForTimeout(600);

const list = (page: Page) => page.locator('app-product-list');

async function openCategory(page: Page): Promise<Locator> {
  await page.getByRole('tab', { name: 'Categories' }).tap();
  return page.getByRole('button', { name: 'Round Glass Beads' });
}

async function openList(page: Page): Promise<void> {
  await (await openCategory(page)).tap();
  await expect(list(page).locator('.heart').first()).toBeVisible();
  await pause(page);
}

/** Leaves the customer at the button that applies two choices. */
async function chooseFilters(page: Page): Promise<Locator> {
  await openList(page);
  await list(page).getByRole('button', { name: 'Filter', exact: true }).tap();
  const filter = page.locator('app-filter');
  for (const name of [/^Blue/, /^10 mm/]) await filter.getByRole('button', { name }).tap();
  const apply = filter.locator('.zv-foot').getByRole('button', { name: 'Apply' });
  await expect(apply).toBeEnabled();
  await pause(page);
  return apply;
}

const inList = (find: (page: Page) => Locator) => async (page: Page) => (await openList(page), find(page));

async function openSuggestions(page: Page): Promise<Locator> {
  await page.getByRole('link', { name: 'Search Zorvani' }).tap();
  await page.getByRole('searchbox').fill('turquoise');
  await pause(page);
  return page.getByRole('button', { name: 'Turquoise Heishi Beads' });
}

/** What is tapped twice, how the customer comes to it, and how many of what there are then. */
const TAPS: [string, (page: Page) => Promise<Locator>, string, number][] = [
  ['a category', openCategory, 'app-product-list', 1],
  ['options of a product', inList((page) => list(page).locator('.sizes').first()), 'ion-modal', 1],
  ['the order of a list', inList((page) => list(page).getByRole('button', { name: 'Best Match' })), 'ion-modal', 1],
  ["a visitor's heart", inList((page) => list(page).locator('.heart').first()), 'ion-modal', 1],
  ['a product', inList((page) => list(page).locator('app-product-card .name').first()), 'page-product-detail', 1],
  [
    'a supplier',
    async (page) => {
      await page.locator('app-home nav').getByRole('button', { name: 'Top Brands' }).tap();
      const supplier = page.locator('app-supplier').first().getByRole('link');
      await expect(supplier).toBeVisible();
      await pause(page);
      return supplier;
    },
    'app-product-list',
    1,
  ],
  [
    'a free coupon',
    async (page) => {
      await page.locator('app-home nav').getByRole('button', { name: 'Free Coupons' }).tap();
      const coupon = page.locator('app-coupon-index').getByRole('button', { name: 'Copy Code' }).first();
      await expect(coupon).toBeVisible();
      await pause(page);
      return coupon;
    },
    'ion-modal',
    1,
  ],
  [
    'the way to more points',
    async (page) => {
      await page.getByRole('tab', { name: 'Discovery' }).tap();
      const more = page.getByRole('button', { name: 'Earn more points' });
      await expect(more).toBeVisible();
      await pause(page);
      return more;
    },
    'ion-modal',
    1,
  ],
  ['a suggestion', openSuggestions, 'app-product-list', 1],
  ['the button under the filter', chooseFilters, 'app-filter, page-product-detail, ion-modal', 0],
  [
    'a chosen filter',
    async (page) => {
      await (await chooseFilters(page)).tap();
      await pause(page);
      return list(page).locator('.zv-chip').first();
    },
    'app-product-list .zv-chip',
    1,
  ],
  [
    'the way to an account',
    async (page) => {
      await navigateTo(page, '/new-user');
      const register = page.getByRole('button', { name: 'Register Now' });
      await expect(register).toBeVisible();
      await pause(page);
      return register;
    },
    'ion-modal',
    1,
  ],
  [
    'a video',
    async (page) => {
      await page.getByRole('tab', { name: 'Discovery' }).tap();
      await expect(videoCover(page)).toBeVisible();
      await pause(page);
      return videoCover(page);
    },
    'ion-modal',
    1,
  ],
  [
    'the way back',
    async (page) => {
      await openList(page);
      await list(page).locator('app-product-card .name').first().tap();
      await pause(page);
      return page.locator('page-product-detail').getByRole('button', { name: 'Back' }).first();
    },
    'app-product-list',
    1,
  ],
];

for (const [what, find, seen, times] of TAPS) {
  test(`tapping ${what} twice is one tap`, async ({ page }) => {
    do await page.goto('/');
    while (!(await tapTwice(page, await find(page))));
    await page.waitForTimeout(1000);
    await expect(page.locator(seen)).toHaveCount(times);
  });
}

test('of two choices in a menu the first one counts', async ({ page }) => {
  await page.goto('/');
  await openList(page);
  await list(page).getByRole('button', { name: 'More', exact: true }).tap();
  const menu = page.locator('app-header-more-menu');
  for (const choice of ['Home', 'Wish List']) await menu.getByRole('button', { name: choice }).dispatchEvent('click');
  await expect(menu).toHaveCount(0);
  await expect(page).toHaveURL(/tabs\/home$/);
  await expect(page.locator('app-login')).toHaveCount(0);
});

test.describe('while the next page opens', () => {
  test.use({ expectedErrors: ['ERR_'] });

  for (const [what, isLost] of [
    ['a gift card', false],
    ['a gift card whose response got lost', true],
  ] as const) {
    test(`further taps do not buy ${what} again`, async ({ page, phone, shop }) => {
      const { endpoint, path, prepare, button, expectedResult: done } = rewardMutations['buying a gift card'];
      await storeSignIn(page, phone, MARA.token);
      await page.goto('/');
      await expect.poll(() => shop.control.count('customer/vipPopUp')).toBe(1);
      await navigateTo(page, path!);
      await prepare!(page, shop);
      await button(page).click({ trial: true });
      await pause(page);
      const { x, y, width, height } = (await button(page).boundingBox())!;
      const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2);
      if (isLost) shop.control.override(endpoint, { lose: true, times: 1 });
      const opening = page.waitForRequest('**/*.js');
      let slow: Promise<void> | undefined;
      await page.route('**/*.js', async (route) => {
        await (slow ??= page.waitForTimeout(3000));
        await route.continue();
      });
      await tap();
      await opening;
      for (let taps = 0; taps < 3; taps++) {
        await page.waitForTimeout(800);
        await tap();
      }
      await expect((done as (page: Page) => Locator)(page)).toBeVisible();
      expect(shop.control.count(endpoint)).toBe(1);
    });
  }
});
