import type { Page, Route } from '@playwright/test';
import type { Account } from '../local-shop/accounts';
import { billOf } from '../local-shop/cart';
import { products } from '../local-shop/catalogue';
import { couponWorth } from '../local-shop/coupons';
import type { Shop } from '../local-shop/shop';
import { storeSignIn } from './customers';
import { type MutationCase, recordToasts, resumeAfterOneMinute, testMutationErrors } from './network-errors';
import { paypalButton, paypalWindow } from './paypal';
import { expect, type Phone, test } from './phone';

const EMERALD = 10000;
const CORD = 25800;
const AMBER = 10130;

const total = (page: Page) => page.locator('app-cart-foot zv-price');
const coupons = (page: Page) => page.getByRole('button', { name: 'Use Coupon:' });
const cashSwitch = (page: Page) => page.getByRole('switch', { name: 'cash balance' });

const dollars = (usd: number) => `US $${usd.toFixed(2)}`;

/** Puts two products into the cart of this customer, who has a stored sign-in, and opens the cart tab. */
async function openCart(page: Page, phone: Phone, shop: Shop, name: string): Promise<Account> {
  const customer = shop.state.accounts.find(({ firstName }) => firstName === name)!;
  customer.hasSeenVipNews = true;
  shop.state.addToCart(customer.id, EMERALD, 200);
  shop.state.addToCart(customer.id, CORD, 2);
  await storeSignIn(page, phone, customer.token);
  await page.goto('/');
  await page.getByRole('tab', { name: 'Cart' }).click();
  await expect(page.locator('app-cart-line')).toHaveCount(2);
  return customer;
}

const billOfCustomer = ({ state }: Shop, customer: Account) => billOf({ state, customer, owner: customer.id });

test('keeps the chosen coupons and cash balance when the cart changes, and updates the total', async ({
  page,
  phone,
  shop,
}) => {
  const mara = await openCart(page, phone, shop, 'Mara');
  const [, , vip, card] = mara.coupons;
  const { goods, total: fullPrice } = billOfCustomer(shop, mara);
  await expect(total(page)).toHaveText(dollars(fullPrice - couponWorth(vip, goods) - mara.credit!));

  await coupons(page).click();
  await page.getByRole('button', { name: 'View more coupons' }).click();
  const list = page.locator('app-more-coupons');
  await list.getByRole('checkbox', { name: 'GIFT30' }).click();
  await list.getByRole('button', { name: 'Use It' }).click();
  await expect(page.getByText('Coupons chosen: 2')).toBeVisible();
  await page.getByRole('checkbox', { name: 'VIP20' }).click();
  await cashSwitch(page).click();
  await expect(total(page)).toHaveText(dollars(fullPrice - couponWorth(card, goods)));

  await page.locator('app-cart-line').first().getByRole('button', { name: 'More' }).click();
  await expect.poll(() => shop.control.count('coupon/getNewPlatformCoupons')).toBe(2);
  await expect(total(page)).toHaveText(dollars(billOfCustomer(shop, mara).total - couponWorth(card, goods)));
  await expect(cashSwitch(page)).not.toBeChecked();
});

test('refreshes the cart tab on the way back from a product page', async ({ page, phone, shop }) => {
  const tom = await openCart(page, phone, shop, 'Tom');
  await expect(coupons(page)).toHaveText('Use Coupon:');
  await page.locator('app-cart-line .zv-pic').first().click();
  await expect(page).toHaveURL(/product/);
  shop.state.addToCart(tom.id, AMBER, 1);
  tom.coupons.push({ code: 'BEADS5' });
  await phone.pressBack();
  await expect(page.locator('app-cart-line')).toHaveCount(3);
  await expect(coupons(page)).toContainText('- US $5.00');
});

test('shows only the first lines of a long cart after the checkout, but all loaded ones after a pause', async ({
  page,
  phone,
  shop,
}) => {
  const tom = await openCart(page, phone, shop, 'Tom');
  const goods = products.filter(({ listed, discontinued, stock }) => listed && !discontinued && stock > 9).slice(0, 50);
  for (const { id } of goods) shop.state.addToCart(tom.id, id, 1);
  await page.getByRole('button', { name: 'Checkout' }).click();
  await expect(page.locator('app-check-out app-address-block').first()).toBeVisible();
  await phone.pressBack();
  const lines = page.locator('app-cart-line');
  await expect(lines).toHaveCount(20);
  await page.locator('app-cart').getByRole('button', { name: 'View More' }).click();
  await expect(lines).toHaveCount(40);
  const requestsBefore = shop.control.count('cart/getCartProduct');
  await resumeAfterOneMinute(page, phone);
  await expect.poll(() => shop.control.count('cart/getCartProduct')).toBe(requestsBefore + 1);
  // wait until the new lines are rendered
  await page.waitForTimeout(500);
  await expect(lines).toHaveCount(40);
});

test('opens the checkout with the amount of the cart after a cancelled, a failed and an approved PayPal payment', async ({
  page,
  phone,
  shop,
}) => {
  shop.state.accounts.find(({ firstName }) => firstName === 'Tom')!.coupons.push({ code: 'SHINE10' });
  const tom = await openCart(page, phone, shop, 'Tom');
  await expect(coupons(page)).toContainText('- US $');
  await paypalButton(page).click();
  await paypalWindow(page).getByRole('button', { name: 'Cancel' }).click();
  await paypalButton(page).click();
  await paypalWindow(page).getByRole('button', { name: 'Let it fail' }).click();
  await expect(page.getByText('Sorry, something went wrong.')).toBeVisible();

  // the tap on the button also takes the focus from the quantity field, which saves the quantity and reloads the coupons
  await page.getByRole('textbox', { name: 'Quantity' }).first().fill('5');
  await paypalButton(page).dblclick();
  await paypalWindow(page).getByRole('button', { name: 'Continue' }).click();
  await expect(page).toHaveURL(/\/check-out\?/);
  const query = new URL(page.url()).searchParams;
  const order = shop.state.paypalOrders.get(query.get('nonce')!);
  const { goods, total: fullPrice } = billOfCustomer(shop, tom);
  const amount = expect.closeTo(fullPrice - couponWorth({ code: 'SHINE10' }, goods));
  expect(order).toEqual({ amount, currency: 'USD', payerID: query.get('payerID') });
  expect(shop.state.paypalOrders.size).toBe(3);
});

test('opens no PayPal window over the checkout if the customer did not wait for it', async ({ page, phone, shop }) => {
  await openCart(page, phone, shop, 'Tom');
  await expect(page.locator('app-cart-foot .sum')).toHaveAttribute('aria-busy', 'false');
  const checkout = page.locator('app-check-out app-address-block').first();
  const waitForCheckout = async (route: Route) => {
    await checkout.waitFor();
    await route.continue();
  };
  await page.route('**/getNewPlatformCoupons*', waitForCheckout, { times: 1 });
  const lateRequest = page.waitForRequest('**/getNewPlatformCoupons*');
  await page.getByRole('textbox', { name: 'Quantity' }).first().fill('5');
  await paypalButton(page).click();
  await page.getByRole('button', { name: 'Checkout' }).click();
  await (await lateRequest).response();
  // the request for a PayPal order would follow soon
  await page.waitForTimeout(500);
  expect(shop.control.count('payment/setExpressCheckout')).toBe(0);
});

test('adds the shown packing fee to a repacked cart line', async ({ page, phone, shop }) => {
  const tom = await openCart(page, phone, shop, 'Tom');
  const cordLine = page.locator('app-cart-line').filter({ hasText: 'Cord' });
  await cordLine.getByRole('button', { name: 'Repacking Requirement' }).click();
  const packing = page.locator('app-packing-fee');
  const choose = async (from: string, to: string) => {
    await packing.getByRole('button', { name: from }).click();
    await page.locator('app-picker-sheet-modal').getByRole('button', { name: to }).click();
  };
  await choose('No repacking', 'Wind onto one spool');
  await packing.getByRole('textbox').fill('101');
  await packing.getByRole('button', { name: 'Save' }).focus();
  // more than fits on one spool
  await expect(packing).toContainText("We can't estimate the fee");
  await choose('Wind onto one spool', 'Cut and pack in bags');
  await packing.getByRole('textbox').fill('2,57');
  await packing.getByRole('button', { name: 'Save' }).focus();
  await expect(packing.getByRole('textbox')).toHaveValue('2.5');
  await expect(packing).toContainText('8 bags');
  await expect(packing).toContainText('Total Packing Fee:US $0.96');
  await packing.getByRole('button', { name: 'Save' }).click();
  await expect(cordLine).toContainText('US $0.96');
  const { goods } = billOfCustomer(shop, tom);
  await expect(total(page)).toHaveText(dollars(goods + 0.96));
});

test.describe('with a failing network', () => {
  test.use({ expectedErrors: ['status of', 'ERR_'], actionTimeout: 10_000 });

  const packing = (page: Page) => page.locator('app-packing-fee');
  const mutations: Record<string, MutationCase> = {
    'adding a coupon by its code': {
      endpoint: 'coupon/bandingCoupon',
      isOutcomeReloaded: true,
      prepare: async (page) => {
        const code = page.getByPlaceholder('Enter your coupon code');
        if (!(await code.isVisible())) await coupons(page).click();
        await code.fill('shine10');
      },
      button: (page) => page.locator('page-add-coupon').getByRole('button'),
      expectedResult: (page) => page.getByRole('checkbox', { name: 'SHINE10' }),
    },
    'repacking a cart line': {
      endpoint: 'cart/addFee',
      prepare: async (page) => {
        if (await packing(page).isVisible()) return;
        await page.locator('app-cart-line').first().getByRole('button', { name: 'Repacking Requirement' }).click();
        await packing(page).getByRole('button', { name: 'No repacking' }).click();
        await page.getByRole('button', { name: 'Remove labels, pack in bulk' }).click();
      },
      button: (page) => packing(page).getByRole('button', { name: 'Save' }),
      expectedResult: (page) => page.locator('app-cart-line').getByText('US $0.06'),
    },
    'opening PayPal': {
      endpoint: 'payment/setExpressCheckout',
      // a lost PayPal order can't be paid, so a second one does no harm
      isRetriedByCustomer: true,
      unknownOutcomeText: 'PayPal did not open. Please try again.',
      button: paypalButton,
      expectedResult: (page) => page.locator('iframe[title=PayPal]'),
    },
  };

  test('deducts no coupon from the total if the coupons could not be loaded for the selected lines', async ({
    page,
    phone,
    shop,
  }) => {
    const mara = await openCart(page, phone, shop, 'Mara');
    const { goods, total: fullPrice } = billOfCustomer(shop, mara);
    const vip = mara.coupons[2];
    await expect(total(page)).toHaveText(dollars(fullPrice - couponWorth(vip, goods) - mara.credit!));

    shop.control.override('coupon/getNewPlatformCoupons', { status: 500, delay: 2000, times: 1 });
    const request = page.waitForRequest('**/getNewPlatformCoupons*');
    await page.locator('app-cart-line').getByRole('checkbox', { name: 'Cord' }).click();
    await request;
    await expect(page.locator('app-cart-foot .sum')).toHaveAttribute('aria-busy', 'true');
    const selectedIds = shop.state.cart(mara.id).flatMap(({ id, productId }) => (productId === EMERALD ? [id] : []));
    const bill = billOf({ state: shop.state, customer: mara, owner: mara.id }, selectedIds);
    await expect(total(page)).toHaveText(dollars(bill.total - mara.credit!));
    await page.locator('zv-cash-coupon').getByRole('button', { name: 'Reload' }).click();
    await expect(total(page)).toHaveText(dollars(bill.total - couponWorth(vip, bill.goods) - mara.credit!));
  });

  test('tells the customer after each failure whether a coupon, a packing or a PayPal payment was accepted', async ({
    page,
    phone,
    shop,
  }) => {
    test.setTimeout(240_000);
    await recordToasts(page);
    await openCart(page, phone, shop, 'Tom');
    for (const [name, mutation] of Object.entries(mutations)) await testMutationErrors(name, mutation, page, shop);
  });
});
