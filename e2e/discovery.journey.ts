import type { Page } from '@playwright/test';
import { dayAgo, signInCalendar } from '../local-shop/discovery/calendar';
import { MARA, openMenu, storeSignIn, TOM } from './customers';
import { navigateTo } from './network-errors';
import { expect, type Phone, test } from './phone';

const tab = (page: Page) => page.locator('app-discovery');
const sheet = (page: Page) => page.locator('app-points-task-modal');

async function openTab(page: Page): Promise<void> {
  await page.getByRole('tab', { name: 'Discovery' }).click();
  await expect(tab(page).getByRole('button', { name: /Day 1/ })).toBeEnabled();
}

async function begin(page: Page, phone: Phone, token: string): Promise<void> {
  await storeSignIn(page, phone, token);
  await page.goto('/');
  await openTab(page);
}

test.use({ expectedErrors: ['status of 403'] });

test('a day of the week earns its points once', async ({ page, phone, shop }) => {
  // the tab is open since yesterday
  const yesterday = { ...signInCalendar(shop.state.byToken(TOM.token)), toDay: dayAgo(1) };
  shop.control.override('customer/getAppSignInInfo', { answer: yesterday });
  await begin(page, phone, TOM.token);
  shop.control.reset();
  await expect(tab(page).getByRole('button', { name: '0 points' })).toBeVisible();
  const days = tab(page).getByRole('button', { name: /Day/ });
  // whichever day is tapped, it is today
  await days.nth(4).click();
  await expect(page.locator('ion-toast')).toContainText('got 20 points');
  await expect(tab(page).getByRole('button', { name: '20 points' })).toBeVisible();
  await expect(tab(page).locator('.got')).toHaveText(/Day 1/);
  await days.first().click();
  await expect(page.locator('ion-toast').last()).toContainText('You have signed in today');
  expect(shop.state.byToken(TOM.token)!.points.balance).toBe(20);

  // whoever has the phone next doesn't see them, even when her own can't be had
  shop.control.override('customer/getAppSignInInfo', { status: 403 });
  await openMenu(page);
  await page.locator('left-menu').getByRole('button', { name: 'Sign Out' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await page.getByRole('tab', { name: 'Discovery' }).click();
  await expect(tab(page).getByRole('button', { name: 'Reload' })).toBeVisible();
  await expect(tab(page).locator('.got')).toHaveCount(0);
});

test('each task is done in the app and paid once', async ({ page, phone, shop }) => {
  const tom = shop.state.byToken(TOM.token)!;
  await page.clock.install();
  await begin(page, phone, TOM.token);

  /** Looks at the list that is open for as long as it takes. */
  const browse = async () => {
    await expect(page.locator('app-product-list app-product-card').first()).toBeVisible();
    await expect(page.getByRole('timer')).toBeVisible();
    await page.clock.runFor(22_000);
  };
  const home = page.locator('app-home');
  const doing: [points: number, work: () => Promise<unknown>][] = [
    [10, browse],
    [10, browse],
    [
      20,
      async () => {
        await page.getByRole('searchbox').fill('turquoise');
        await page.keyboard.press('Enter');
        await browse();
      },
    ],
    [
      30,
      async () => {
        await home.getByRole('button', { name: 'Add To Wish List' }).first().click();
        await page.locator('app-add-wishlist-pop').getByRole('button', { name: 'Add Now' }).click();
      },
    ],
    [30, () => home.getByRole('button', { name: 'Add To Cart' }).first().click()],
    [
      100,
      async () => {
        const projects = tab(page).locator('#inspirationProjects');
        await expect.poll(async () => (await projects.boundingBox())!.y).toBeLessThan(80);
        await projects
          .getByRole('button', { name: /Bracelet/ })
          .first()
          .click();
        await page.locator('app-discovery-info').getByRole('button', { name: 'Share' }).click();
      },
    ],
  ];
  let earned = 0;
  for (const [i, [points, work]] of doing.entries()) {
    await tab(page).getByRole('button', { name: 'Earn more points' }).click();
    await expect(sheet(page).getByText('1 / 1')).toHaveCount(i);
    await sheet(page).getByRole('button', { disabled: false }).filter({ hasText: '0 / 1' }).first().click();
    await work();
    earned += points;
    await expect.poll(() => tom.points.balance).toBe(earned);
    await expect(page.locator('ion-toast').last()).toContainText(`You have earned ${points} points`);
    await navigateTo(page, '/tabs/discovery');
    await expect(tab(page).getByRole('button', { name: `${earned} points` })).toBeVisible();
  }

  await tab(page).getByRole('button', { name: 'Earn more points' }).click();
  await sheet(page).getByRole('button', { name: 'Place an order' }).click();
  await page.locator('app-cart-foot').getByRole('button', { name: 'Checkout' }).click();
  const placeOrder = page.locator('app-check-out').getByRole('button', { name: 'Place Order' });
  await expect(placeOrder).toBeEnabled();
  // nobody taps on an amount before it can be read
  await page.waitForTimeout(500);
  await placeOrder.click();
  await expect(page).toHaveURL(/payment/);
  expect(tom.points.balance).toBe(earned + 200);
  // who cancels it instead of paying gives the points back
  const [order] = shop.state.orders.of(tom.id);
  await navigateTo(page, `/order-cancel?orderId=${order.id}`);
  await page.getByRole('radio', { name: 'Payment failed' }).click();
  await page.locator('app-order-cancel').getByRole('button', { name: 'Cancel Order' }).click();
  // the app leads there by itself
  await expect(page.locator('app-order-list')).toContainText('has been cancelled');
  expect(tom.points.balance).toBe(earned);
  await navigateTo(page, '/tabs/discovery');
  await tab(page).getByRole('button', { name: 'Earn more points' }).click();
  await expect(sheet(page).getByText('1 / 1')).toHaveCount(6);
});

test('what is saved is found again, and removed', async ({ page, phone, shop }) => {
  // nothing lies over the tab
  shop.state.byToken(MARA.token)!.hasSeenVipNews = true;
  await begin(page, phone, MARA.token);
  const bracelet = { hasText: 'Tiger Eye and Lava Stone Bracelet' };
  await tab(page).getByRole('button', { name: 'More >>' }).click();
  const project = page.locator('app-discovery-list app-cover', bracelet);
  await project.getByRole('button', { name: 'Like' }).click();
  await project.getByRole('button', { name: 'Saved Inspirations' }).click();

  const saved = page.locator('app-saved-inspirations');
  const entry = saved.locator('section', bracelet);
  await entry.getByRole('button', { name: 'Add All to Cart' }).click();
  await expect(page.locator('ion-toast')).toContainText('Added to your cart');
  await entry.getByRole('button', { name: /^Remove/ }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' }).click();
  await expect(entry).toHaveCount(0);
  await expect(saved.locator('section').first()).toBeVisible();
  await phone.pressBack();
  await expect(project.getByRole('button', { name: 'Like' })).toBeVisible();

  // what is given up on a page above is gone from this one, too
  await navigateTo(page, '/saved-inspirations');
  const list = page.locator('app-saved-inspirations:not(.ion-page-hidden)');
  await list.locator('.what').first().click();
  await page.locator('app-discovery-info').getByRole('button', { name: 'Saved Inspirations' }).first().click();
  await list
    .getByRole('button', { name: /^Remove/ })
    .first()
    .click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' }).click();
  await expect(list.locator('section')).toHaveCount(2);
  for (const above of ['app-saved-inspirations ~ app-saved-inspirations', 'app-discovery-info']) {
    await phone.pressBack();
    await expect(page.locator(above)).toHaveCount(0);
  }
  await expect(list.locator('section')).toHaveCount(2);
  await saved.getByRole('button', { name: 'Videos' }).click();
  await saved.getByRole('button', { name: 'Add More Inspirations' }).click();
  await expect(tab(page).getByRole('heading', { name: 'Inspiration Videos' })).toBeInViewport();

  // from then on the page stays where the customer has scrolled to
  const week = tab(page).getByRole('button', { name: /Day 1/ });
  await page.waitForTimeout(1000);
  await week.scrollIntoViewIfNeeded();
  await page.getByRole('tab', { name: 'Cart' }).click();
  await expect(page.getByRole('heading', { name: 'Shopping Cart' })).toBeVisible();
  const asked = shop.control.count('index/videoList');
  await page.getByRole('tab', { name: 'Discovery' }).click();
  await expect.poll(() => shop.control.count('index/videoList')).toBe(asked + 1);
  await page.waitForTimeout(1000);
  await expect(week).toBeInViewport();
});
