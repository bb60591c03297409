import type { Page } from '@playwright/test';
import { dueOf, overpaidOf, paidOf, pay, setStatus, statusOf } from '../local-shop/orders';
import type { Shop } from '../local-shop/shop';
import { OrderStatus } from '../src/app/core/records/order-status';
import { ResponseState } from '../src/app/core/response-state';
import { createOrder } from './create-order';
import { MARA, openMenu, signIn, signInByMenu, storeSignIn, TOM, waitForStoredSignIn } from './customers';
import { presetStorage } from './journey';
import { navigateTo, recordToasts } from './network-errors';
import { paypalButton, paypalWindow } from './paypal';
import { expect, type Phone, test } from './phone';
import { rewardMutations } from './reward-cases';

const wallet = (page: Page) => page.locator('app-coupon:not(.ion-page-hidden)');
const couponCard = (page: Page, code: string | RegExp) => wallet(page).getByRole('article').filter({ hasText: code });
const payment = (page: Page) => page.locator('app-payment:not(.ion-page-hidden)');
const completePage = (page: Page) => page.locator('app-payment-complete:not(.ion-page-hidden)');

/** Starts the app with a stored sign-in and waits for the home tab. */
async function startApp(page: Page, phone: Phone, shop: Shop, { token }: typeof MARA) {
  const customer = shop.state.byToken(token)!;
  customer.hasSeenVipNews = true;
  await recordToasts(page);
  // prevents the dialog to rate the app
  await presetStorage(page, { appRate: '"1"' });
  await storeSignIn(page, phone, token);
  await page.goto('/');
  await waitForStoredSignIn(shop);
  await expect(page.locator('app-home').getByRole('button', { name: 'Add To Wish List' }).first()).toBeVisible();
  return customer;
}

const readToasts = (page: Page) => page.evaluate(() => window.toastMessages);

async function payWithPaypal(page: Page): Promise<void> {
  await paypalButton(page).click();
  await paypalWindow(page).getByRole('button', { name: 'Continue' }).click();
  await expect(completePage(page)).toContainText('Thank you for your payment!');
}

test('refuses an invalid coupon code, and shows a valid one as used after it has paid for an order', async ({
  page,
  phone,
  shop,
}) => {
  const tom = await startApp(page, phone, shop, TOM);
  await navigateTo(page, '/coupon');
  const code = wallet(page).getByPlaceholder('Enter your coupon code');
  await code.fill('soon15');
  await page.keyboard.press('Enter');
  await expect(wallet(page).getByRole('alert')).toContainText('Valid from: 20');
  await code.fill('beads5');
  shop.control.override('coupon/bandingCoupon', {
    answer: { state: ResponseState.CouponMinAmount, message: 'US $49.00' },
    times: 1,
  });
  await page.keyboard.press('Enter');
  await expect(wallet(page).getByRole('alert')).toContainText('For goods worth');
  await page.keyboard.press('Enter');
  await expect(wallet(page).getByRole('alert')).toHaveCount(0);
  await expect(couponCard(page, 'BEADS5')).toContainText('US $49.00 or more');

  const order = createOrder(shop, tom, 60);
  await navigateTo(page, `/payment?orderId=${order.id}&payType=0&pageForm=checkout`);
  await expect(payment(page).locator('.zv-due')).toContainText('55.00');
  await payWithPaypal(page);
  expect([dueOf(order), order.coupon]).toEqual([0, { code: 'BEADS5', usd: 5 }]);

  // opens the existing wallet page again
  await navigateTo(page, '/coupon');
  await expect(wallet(page).locator('.zv-state')).toContainText('There are no coupons here.');
  await wallet(page).getByRole('button', { name: 'Used' }).click();
  await couponCard(page, 'BEADS5').getByRole('button', { name: 'View Order Details' }).click();
  await expect(page.locator('app-order-detail')).toContainText(order.id);
});

test('lists a gift card once for each order that it was used for', async ({ page, phone, shop }) => {
  await startApp(page, phone, shop, TOM);
  const uses = ['26050101', '26050102'].map((orderId) => ({ id: 7, couponCode: 'GIFT7', couponType: 8, orderId }));
  const couponViewAppPage = { datas: uses, page: 1, size: 20, total: 2 };
  shop.control.override('coupon/findPageCouponsByCondition', { answer: { couponClassify: 'Used', couponViewAppPage } });
  await navigateTo(page, '/coupon');
  await expect(couponCard(page, 'GIFT7')).toHaveCount(2);
});

test('takes 25.00 for 25 dollars as the amount of a gift card', async ({ page, phone, shop }) => {
  await startApp(page, phone, shop, MARA);
  await navigateTo(page, '/gift-card');
  const amount = page.locator('app-gift-card').getByPlaceholder('100.00');
  await amount.pressSequentially('25.00');
  await amount.blur();
  await expect(amount).toHaveValue('25');
  // an empty field orders a card for 100 dollars, so it must not show anything else
  await amount.fill('0.50');
  await expect(amount).toHaveValue('');
});

test.describe('with a failing network', () => {
  test.use({ expectedErrors: ['ERR_', '504'] });

  test('converts points into a single coupon when the response is lost', async ({ page, phone, shop }) => {
    const mara = await startApp(page, phone, shop, MARA);
    await navigateTo(page, '/point');
    const points = page.locator('app-point');
    await expect(points).toContainText('1250');
    const convert = async (typed: string) => {
      await points.getByPlaceholder('points').fill(typed);
      await points.getByRole('button', { name: 'Convert into a Coupon' }).click();
    };
    for (const [typed, errorText] of [
      ['', 'Please enter how many points.'],
      ['1500', "You don't have that many points."],
      ['750', 'Please enter 500 or a multiple of 500.'],
    ]) {
      await convert(typed);
      await expect(points.getByRole('alert')).toContainText(errorText);
    }
    shop.control.override('customer/pointsToCoupon', { lose: true, times: 1 });
    await convert('1000');
    await expect(points.locator('.zv-have b')).toHaveText('250');
    await expect
      .poll(() => readToasts(page))
      .toEqual(['Your coupon is ready. You can find it in My Account > Coupon.']);
    expect(shop.control.count('customer/pointsToCoupon')).toBe(1);
    expect(mara.points.balance).toBe(250);
    await navigateTo(page, '/coupon');
    await expect(couponCard(page, /POINTS\d+/)).toContainText('US $2.00');
  });

  test('orders a gift card although the earlier orders cannot be loaded', async ({ page, phone, shop }) => {
    await startApp(page, phone, shop, MARA);
    await navigateTo(page, '/gift-card');
    await rewardMutations['buying a gift card'].prepare!(page, shop);
    shop.control.override('order/getAllOrder', { status: 504 });
    await page.locator('app-gift-card').getByRole('button', { name: 'Buy' }).click();
    await expect(payment(page)).toBeVisible();
    expect(await readToasts(page)).toEqual([]);
  });

  test('finds the order of a gift card whose outcome was unknown, and mistakes no other order for it', async ({
    page,
    phone,
    shop,
  }) => {
    const mara = await startApp(page, phone, shop, MARA);
    await navigateTo(page, '/gift-card');
    await rewardMutations['buying a gift card'].prepare!(page, shop);
    shop.control.override('checkout/createCouponOrder', { status: 504, delay: 1000 });
    const form = page.locator('app-gift-card');
    await form.getByRole('button', { name: 'Buy' }).click();
    await expect.poll(() => shop.control.count('checkout/createCouponOrder')).toBe(1);
    createOrder(shop, mara, 60);
    pay(createOrder(shop, mara, 100), { by: 'Web', usd: 100 });
    await expect(form.getByRole('alert')).toContainText("We don't know yet whether we have received your order.");
    expect(await readToasts(page)).toEqual([]);
    const card = createOrder(shop, mara, 100);
    await form.getByRole('button', { name: 'Look for My Order' }).click();
    await expect(payment(page)).toBeVisible();
    expect(page.url()).toContain(`orderId=${card.id}`);
    expect(shop.control.count('checkout/createCouponOrder')).toBe(1);
  });
});

test.describe('after an expired sign-in', () => {
  test.use({ expectedErrors: ['403'] });

  test('keeps the typed coupon code and points until the customer has signed in again', async ({
    page,
    phone,
    shop,
  }) => {
    const mara = await startApp(page, phone, shop, MARA);
    for (const [path, field, typed] of [
      ['/coupon', 'Enter your coupon code', 'BEADS5'],
      ['/point', 'points', '500'],
    ]) {
      await navigateTo(page, path);
      await expect(page.locator('article, tbody tr').first()).toBeVisible();
      await page.getByPlaceholder(field).fill(typed);
      mara.token = `new-token-${path}`;
      await page.keyboard.press('Enter');
      await expect.poll(() => readToasts(page)).toEqual(['Please sign in again.']);
      await signIn(page, MARA);
      await expect(page.getByPlaceholder(field)).toHaveValue(typed);
      await page.evaluate(() => (window.toastMessages = []));
    }
    expect(shop.control.count('customer/pointsToCoupon')).toBe(0);
  });

  test('orders no gift card before the customer has signed in again', async ({ page, phone, shop }) => {
    const mara = await startApp(page, phone, shop, MARA);
    await navigateTo(page, '/gift-card');
    await rewardMutations['buying a gift card'].prepare!(page, shop);
    mara.token = 'new-token';
    await page.locator('app-gift-card').getByRole('button', { name: 'Buy' }).click();
    await expect.poll(() => readToasts(page)).toEqual(['Please sign in again.']);
    expect(shop.control.count('checkout/createCouponOrder')).toBe(0);
  });
});

test('requests a refund once when the button is tapped twice', async ({ page, phone, shop }) => {
  const mara = await startApp(page, phone, shop, MARA);
  await navigateTo(page, '/cash');
  const cash = page.locator('app-cash');
  await expect(cash.locator('.zv-have')).toContainText('US $18.40');
  await cash.getByRole('button', { name: 'Refund' }).dblclick();
  await expect(cash.getByRole('status')).toContainText('We have received your request');
  await expect(cash.getByRole('button', { name: 'Refund' })).toHaveCount(0);
  expect(shop.control.count('customer/refundRequest')).toBe(1);

  await cash.getByRole('button', { name: 'Cart' }).click();
  mara.cash.book(-18.4, 'Used for order {0}', '1');
  await phone.pressBack();
  await expect(cash.locator('.zv-have')).toContainText('US $0.00');
});

test('adds an overpaid amount to the cash account once the order has arrived', async ({ page, phone, shop }) => {
  const { id } = await startApp(page, phone, shop, MARA);
  const order = shop.state.orders.of(id).find((each) => overpaidOf(each) > 0 && statusOf(each) < OrderStatus.Sent)!;
  const owed = overpaidOf(order).toFixed(2);
  await navigateTo(page, `/order-detail?orderId=${order.id}`);
  await page.getByRole('button', { name: 'Keep in Cash Account' }).click();
  await expect(page.locator('app-order-detail')).toContainText('The balance goes to your cash account');
  await navigateTo(page, '/cash');
  const cash = page.locator('app-cash:not(.ion-page-hidden)');
  await expect(cash.locator('.zv-have')).toContainText('US $18.40');
  setStatus(order, OrderStatus.Finished);
  await navigateTo(page, '/cash;visit=2');
  await expect(cash.getByRole('article').first()).toContainText(`Refund for order ${order.id}`);
  await expect(cash.getByRole('article').first()).toContainText(`US $${owed}`);
  expect(overpaidOf(order)).toBe(0);
});

test('adds a free coupon after the visitor has signed in', async ({ page, shop }) => {
  await page.goto('/');
  await page.locator('app-home nav').getByRole('button', { name: 'Free Coupons' }).click();
  const coupon = page.locator('app-coupon-index article').filter({ hasText: 'BEADS5' });
  await coupon.getByRole('button', { name: 'Copy Code' }).click();
  await signIn(page, TOM);
  await expect(coupon.getByRole('img', { name: 'Added successfully!' })).toBeVisible();
  expect(shop.state.byToken(TOM.token)!.coupons.map(({ code }) => code)).toContain('BEADS5');
  expect(shop.control.count('coupon/bandingCoupon')).toBe(1);
  // the page has reloaded its data for the customer, and after the change
  expect(shop.control.count('index/getCouponIndex')).toBe(3);
});

test('delivers a paid gift card to its recipient, who spends it in two orders', async ({ page, phone, shop }) => {
  test.setTimeout(150_000);
  await startApp(page, phone, shop, MARA);
  await navigateTo(page, '/gift-card');
  const form = page.locator('app-gift-card');
  await form.getByRole('button', { name: 'Buy' }).click();
  await expect(form.getByRole('alert')).toHaveCount(4);
  await form.getByLabel('Choose Amount').first().fill('5');
  await form.getByRole('button', { name: '$50.00' }).click();
  await form.getByLabel("Recipient's Name").fill('Tom');
  await form.getByLabel('Your Name').fill('Mara');
  await form.getByLabel('Confirm Email').fill(TOM.email);
  // some phone keyboards append a space
  await form.getByLabel("Recipient's Email").fill(`${TOM.email} `);
  await form.getByLabel('Message').focus();
  // the two addresses are also compared when the first one is typed last
  await expect(form.getByRole('alert')).toHaveCount(0);
  await form.getByRole('button', { name: 'Buy' }).dblclick();
  // the cash balance is deducted
  await expect(payment(page).locator('.zv-due')).toContainText('31.60');
  const names = { sendToUser: 'Tom', fromUser: 'Mara' };
  expect(shop.control.requests('checkout/createCouponOrder')).toMatchObject([{ body: names }]);
  await payWithPaypal(page);

  await navigateTo(page, '/tabs/home');
  await openMenu(page);
  await page.locator('left-menu').getByRole('button', { name: 'Sign Out' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await signInByMenu(page, TOM);
  // the sign-out has removed the value that prevents the dialog to rate the app
  await page.evaluate(() => localStorage.setItem('CapacitorStorage.appRate', '"1"'));
  const tom = shop.state.byToken(TOM.token)!;
  const card = /GIFT\d+/;
  await navigateTo(page, '/coupon;visit=8');
  await expect(couponCard(page, card)).toContainText('Remaining Balance: US $50.00');

  const first = createOrder(shop, tom, 30);
  await navigateTo(page, `/payment;visit=8?orderId=${first.id}&payType=0&pageForm=checkout`);
  await payment(page).getByRole('button', { name: 'View more coupons' }).click();
  await page.locator('app-more-coupons').getByRole('checkbox', { name: card }).click();
  await page.locator('app-more-coupons').getByRole('button', { name: 'Use It' }).click();
  await payment(page).getByRole('button', { name: 'Pay Now' }).click();
  await expect(completePage(page)).toContainText(first.id);

  const second = createOrder(shop, tom, 45);
  await navigateTo(page, `/payment;visit=9?orderId=${second.id}&payType=0&pageForm=checkout`);
  await payment(page).getByRole('button', { name: 'View more coupons' }).click();
  await page.locator('app-more-coupons').getByRole('checkbox', { name: card }).click();
  await page.locator('app-more-coupons').getByRole('button', { name: 'Use It' }).click();
  await expect(payment(page).locator('.zv-due')).toContainText('25.00');
  await payWithPaypal(page);
  expect([first, second].map((order) => [dueOf(order), paidOf(order), order.coupon?.usd])).toEqual([
    [0, 0, 30],
    [0, 25, 20],
  ]);
  await navigateTo(page, '/coupon;visit=9');
  await wallet(page).getByRole('button', { name: 'Used' }).click();
  await expect(couponCard(page, card)).toContainText('Remaining Balance: US $0.00');
});

test.describe('in the time zone of California', () => {
  test.use({ timezoneId: 'America/Los_Angeles' });

  test('proposes the local date as the send date of a gift card', async ({ page, phone, shop }) => {
    await page.clock.install({ time: '2026-12-25T02:00:00Z' });
    await startApp(page, phone, shop, TOM);
    await navigateTo(page, '/gift-card');
    await expect(page.getByRole('button', { name: 'Schedule Send Date' })).toContainText('2026/12/24');
  });
});
