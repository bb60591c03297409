import type { Page } from '@playwright/test';
import { dayAgo } from '../local-shop/dates';
import { signInCalendar } from '../local-shop/discovery/calendar';
import { MARA, openMenu, storeSignIn, TOM } from './customers';
import { navigateTo, recordToasts } from './network-errors';
import { expect, type Phone, test } from './phone';

const discoveryTab = (page: Page) => page.locator('app-discovery');
const taskSheet = (page: Page) => page.locator('app-points-task-modal');

async function openTab(page: Page): Promise<void> {
  await page.getByRole('tab', { name: 'Discovery' }).click();
  await expect(discoveryTab(page).getByRole('button', { name: /Day 1/ })).toBeEnabled();
}

async function startOnTab(page: Page, phone: Phone, token: string): Promise<void> {
  await storeSignIn(page, phone, token);
  await page.goto('/');
  await openTab(page);
}

test.use({ expectedErrors: ['status of 403'] });

test('credits the points of a day once, and hides the calendar of the customer after the sign-out', async ({
  page,
  phone,
  shop,
}) => {
  // the tab has been open since yesterday
  const yesterday = { ...signInCalendar(shop.state.byToken(TOM.token)), toDay: dayAgo(1) };
  shop.control.override('customer/getAppSignInInfo', { answer: yesterday });
  await startOnTab(page, phone, TOM.token);
  shop.control.reset();
  await expect(discoveryTab(page).getByRole('button', { name: '0 points' })).toBeVisible();
  const days = discoveryTab(page).getByRole('button', { name: /Day/ });
  // a tap on any day counts for today
  await days.nth(4).click();
  await expect(page.locator('ion-toast')).toContainText('got 20 points');
  await expect(discoveryTab(page).getByRole('button', { name: '20 points' })).toBeVisible();
  await expect(discoveryTab(page).locator('.got')).toHaveText(/Day 1/);
  await days.first().click();
  await expect(page.locator('ion-toast').last()).toContainText('You have signed in today');
  expect(shop.state.byToken(TOM.token)!.points.balance).toBe(20);

  // after the sign-out the old calendar is removed, even though the new one fails to load
  shop.control.override('customer/getAppSignInInfo', { status: 403 });
  await openMenu(page);
  await page.locator('left-menu').getByRole('button', { name: 'Sign Out' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await page.getByRole('tab', { name: 'Discovery' }).click();
  await expect(discoveryTab(page).getByRole('button', { name: 'Reload' })).toBeVisible();
  await expect(discoveryTab(page).locator('.got')).toHaveCount(0);
});

test('credits the points of each task once it is done in the app', async ({ page, phone, shop }) => {
  const tom = shop.state.byToken(TOM.token)!;
  const lastToast = () => page.evaluate(() => window.toastMessages.at(-1));
  await recordToasts(page);
  await page.clock.install();
  await startOnTab(page, phone, TOM.token);

  /** Stays on the open product list as long as the task requires. */
  const viewListForTask = async () => {
    await expect(page.locator('app-product-list app-product-card').first()).toBeVisible();
    await expect(page.getByRole('timer')).toBeVisible();
    await page.clock.runFor(22_000);
  };
  const home = page.locator('app-home');
  const tasks: [points: number, doTask: () => Promise<unknown>][] = [
    [10, viewListForTask],
    [10, viewListForTask],
    [
      20,
      async () => {
        await page.getByRole('searchbox').fill('turquoise');
        await page.keyboard.press('Enter');
        await viewListForTask();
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
        const projects = discoveryTab(page).locator('#inspirationProjects');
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
  for (const [i, [points, doTask]] of tasks.entries()) {
    await discoveryTab(page).getByRole('button', { name: 'Earn more points' }).click();
    await expect(taskSheet(page).getByText('1 / 1')).toHaveCount(i);
    await taskSheet(page).getByRole('button', { disabled: false }).filter({ hasText: '0 / 1' }).first().click();
    await doTask();
    earned += points;
    await expect.poll(() => tom.points.balance).toBe(earned);
    // the toast may have closed already, because the clock ran ahead
    await expect.poll(lastToast).toContain(`You have earned ${points} points`);
    await navigateTo(page, '/tabs/discovery');
    await expect(discoveryTab(page).getByRole('button', { name: `${earned} points` })).toBeVisible();
  }

  await discoveryTab(page).getByRole('button', { name: 'Earn more points' }).click();
  await taskSheet(page).getByRole('button', { name: 'Place an order' }).click();
  await page.locator('app-cart-foot').getByRole('button', { name: 'Checkout' }).click();
  const placeOrder = page.locator('app-check-out').getByRole('button', { name: 'Place Order' });
  await expect(placeOrder).toBeEnabled();
  // the button ignores taps until the amount has been visible for a moment
  await page.waitForTimeout(500);
  await placeOrder.click();
  await expect(page).toHaveURL(/payment/);
  expect(tom.points.balance).toBe(earned + 200);
  // the points are taken back when the order is cancelled
  const [order] = shop.state.orders.of(tom.id);
  await navigateTo(page, `/order-cancel?orderId=${order.id}`);
  await page.getByRole('radio', { name: 'Payment failed' }).click();
  await page.locator('app-order-cancel').getByRole('button', { name: 'Cancel Order' }).click();
  // the app opens the list of orders
  await expect(page.locator('app-order-list')).toContainText('has been cancelled');
  expect(tom.points.balance).toBe(earned);
  await navigateTo(page, '/tabs/discovery');
  await discoveryTab(page).getByRole('button', { name: 'Earn more points' }).click();
  await expect(taskSheet(page).getByText('1 / 1')).toHaveCount(6);
});

test('lists saved projects and videos, and empties the heart of a removed one', async ({ page, phone, shop }) => {
  // prevents the pop-up with VIP news
  shop.state.byToken(MARA.token)!.hasSeenVipNews = true;
  await startOnTab(page, phone, MARA.token);
  const bracelet = { hasText: 'Tiger Eye and Lava Stone Bracelet' };
  await discoveryTab(page).getByRole('button', { name: 'More >>' }).click();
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

  await navigateTo(page, '/saved-inspirations');
  await saved.getByRole('button', { name: 'Videos' }).click();
  await saved.getByRole('button', { name: 'Add More Inspirations' }).click();
  await expect(discoveryTab(page).getByRole('heading', { name: 'Inspiration Videos' })).toBeInViewport();

  // later visits keep the scroll position
  const firstDay = discoveryTab(page).getByRole('button', { name: /Day 1/ });
  await page.waitForTimeout(1000);
  await firstDay.scrollIntoViewIfNeeded();
  await page.getByRole('tab', { name: 'Cart' }).click();
  await expect(page.getByRole('heading', { name: 'Shopping Cart' })).toBeVisible();
  const requestsBefore = shop.control.count('index/videoList');
  await page.getByRole('tab', { name: 'Discovery' }).click();
  await expect.poll(() => shop.control.count('index/videoList')).toBe(requestsBefore + 1);
  await page.waitForTimeout(1000);
  await expect(firstDay).toBeInViewport();
});
