import type { Locator, Page } from '@playwright/test';
import { MARA, storeSignIn, waitForStoredSignIn } from './customers';
import { navigateTo } from './network-errors';
import { expect, test } from './phone';
import { videoCover } from './project-cases';
import { rewardMutations } from './reward-cases';

/** Time between the two taps of an accidental double tap. */
const TAP_INTERVAL_MS = 150;

/** Taps twice. Returns false if the taps were too slow to count as a double tap, as on a busy machine. */
async function tapTwice(page: Page, button: Locator): Promise<boolean> {
  await button.scrollIntoViewIfNeeded();
  const { x, y, width, height } = (await button.boundingBox())!;
  const point = [x + width / 2, y + height / 2] as const;
  // the times that the app compares: the calls of `tap()` may end much later, while the next page renders
  const presses = await page.evaluateHandle(() => {
    const times: number[] = [];
    addEventListener('pointerdown', ({ timeStamp }) => times.push(timeStamp), { capture: true });
    return times;
  });
  await page.touchscreen.tap(...point);
  await page.waitForTimeout(TAP_INTERVAL_MS);
  await page.touchscreen.tap(...point);
  const [first, second] = await presses.jsonValue();
  return second - first < 3 * TAP_INTERVAL_MS;
}

/** Waits until the next tap no longer counts as part of a double tap. */
const waitBetweenTaps = (page: Page) => page.waitForTimeout(600);

const list = (page: Page) => page.locator('app-product-list');

async function openCategory(page: Page): Promise<Locator> {
  await page.getByRole('tab', { name: 'Categories' }).tap();
  return page.getByRole('button', { name: 'Round Glass Beads' });
}

async function openList(page: Page): Promise<void> {
  await (await openCategory(page)).tap();
  await expect(list(page).locator('.heart').first()).toBeVisible();
  await waitBetweenTaps(page);
}

/** Selects two filters. Returns the button that applies them. */
async function chooseFilters(page: Page): Promise<Locator> {
  await openList(page);
  await list(page).getByRole('button', { name: 'Filter', exact: true }).tap();
  const filter = page.locator('app-filter');
  for (const name of [/^Blue/, /^10 mm/]) await filter.getByRole('button', { name }).tap();
  const apply = filter.locator('.zv-foot').getByRole('button', { name: 'Apply' });
  await expect(apply).toBeEnabled();
  await waitBetweenTaps(page);
  return apply;
}

const onList = (find: (page: Page) => Locator) => async (page: Page) => (await openList(page), find(page));

async function openSuggestions(page: Page): Promise<Locator> {
  await page.getByRole('link', { name: 'Search Zorvani' }).tap();
  await page.getByRole('searchbox').fill('turquoise');
  await waitBetweenTaps(page);
  return page.getByRole('button', { name: 'Turquoise Heishi Beads' });
}

/** What is tapped twice, how to find it, and how many elements match the selector afterwards. */
const CASES: [string, (page: Page) => Promise<Locator>, string, number][] = [
  ['a category', openCategory, 'app-product-list', 1],
  ['the options button of a product', onList((page) => list(page).locator('.sizes').first()), 'ion-modal', 1],
  [
    'the sort button of a list',
    onList((page) => list(page).getByRole('button', { name: 'Best Match' })),
    'ion-modal',
    1,
  ],
  ['the wish list button', onList((page) => list(page).locator('.heart').first()), 'ion-modal', 1],
  ['a product', onList((page) => list(page).locator('app-product-card .name').first()), 'page-product-detail', 1],
  [
    'a supplier',
    async (page) => {
      await page.locator('app-home nav').getByRole('button', { name: 'Top Brands' }).tap();
      const supplier = page.locator('app-supplier').first().getByRole('link');
      await expect(supplier).toBeVisible();
      await waitBetweenTaps(page);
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
      await waitBetweenTaps(page);
      return coupon;
    },
    'ion-modal',
    1,
  ],
  [
    'the button for more points',
    async (page) => {
      await page.getByRole('tab', { name: 'Discovery' }).tap();
      const more = page.getByRole('button', { name: 'Earn more points' });
      await expect(more).toBeVisible();
      await waitBetweenTaps(page);
      return more;
    },
    'ion-modal',
    1,
  ],
  ['a search suggestion', openSuggestions, 'app-product-list', 1],
  ['the button that applies a filter', chooseFilters, 'app-filter, page-product-detail, ion-modal', 0],
  [
    'a chosen filter',
    async (page) => {
      await (await chooseFilters(page)).tap();
      await waitBetweenTaps(page);
      return list(page).locator('.zv-chip').first();
    },
    'app-product-list .zv-chip',
    1,
  ],
  [
    'the button to register',
    async (page) => {
      await navigateTo(page, '/new-user');
      const register = page.getByRole('button', { name: 'Register Now' });
      await expect(register).toBeVisible();
      await waitBetweenTaps(page);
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
      await waitBetweenTaps(page);
      return videoCover(page);
    },
    'ion-modal',
    1,
  ],
  [
    'the back button',
    async (page) => {
      await openList(page);
      await list(page).locator('app-product-card .name').first().tap();
      await waitBetweenTaps(page);
      return page.locator('page-product-detail').getByRole('button', { name: 'Back' }).first();
    },
    'app-product-list',
    1,
  ],
];

for (const [name, find, selector, count] of CASES) {
  test(`reacts once when ${name} is tapped twice`, async ({ page }) => {
    do await page.goto('/');
    while (!(await tapTwice(page, await find(page))));
    await page.waitForTimeout(1000);
    await expect(page.locator(selector)).toHaveCount(count);
  });
}

test('opens only the first of two pages that are chosen in a menu', async ({ page }) => {
  await page.goto('/');
  await openList(page);
  await list(page).getByRole('button', { name: 'More', exact: true }).tap();
  const menu = page.locator('app-header-more-menu');
  for (const choice of ['Home', 'Wish List']) await menu.getByRole('button', { name: choice }).dispatchEvent('click');
  await expect(menu).toHaveCount(0);
  await expect(page).toHaveURL(/tabs\/home$/);
  await expect(page.locator('app-login')).toHaveCount(0);
});

test.describe('while the next page is loading', () => {
  test.use({ expectedErrors: ['ERR_'] });

  for (const [name, isLost] of [
    ['a gift card', false],
    ['a gift card with a lost response', true],
  ] as const) {
    test(`does not buy ${name} again when the button is tapped repeatedly`, async ({ page, phone, shop }) => {
      const { endpoint, path, prepare, button, expectedResult } = rewardMutations['buying a gift card'];
      await storeSignIn(page, phone, MARA.token);
      await page.goto('/');
      await waitForStoredSignIn(shop);
      await navigateTo(page, path!);
      await prepare!(page, shop);
      await button(page).click({ trial: true });
      await waitBetweenTaps(page);
      const { x, y, width, height } = (await button(page).boundingBox())!;
      const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2);
      if (isLost) shop.control.override(endpoint, { lose: true, times: 1 });
      const scriptRequest = page.waitForRequest('**/*.js');
      let delay: Promise<void> | undefined;
      await page.route('**/*.js', async (route) => {
        await (delay ??= page.waitForTimeout(3000));
        await route.continue();
      });
      await tap();
      await scriptRequest;
      for (let taps = 0; taps < 3; taps++) {
        await page.waitForTimeout(800);
        await tap();
      }
      await expect((expectedResult as (page: Page) => Locator)(page)).toBeVisible();
      expect(shop.control.count(endpoint)).toBe(1);
    });
  }
});
