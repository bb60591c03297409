import type { Page } from '@playwright/test';
import { billOf } from '../local-shop/cart';
import { products } from '../local-shop/catalogue';
import { couponWorth } from '../local-shop/coupons';
import type { Shop } from '../local-shop/shop';
import type { Account } from '../local-shop/state';
import { storeSignIn } from './customers';
import { type MutationCase, recordToasts, resumeAfterOneMinute, testMutationErrors } from './network-errors';
import { paypalButton, paypalWindow } from './paypal';
import { expect, type Phone, test } from './phone';

const EMERALD = 10000;
const CORD = 25800;
const AMBER = 10130;

const total = (page: Page) => page.locator('app-cart-foot zv-price');
const coupons = (page: Page) => page.getByRole('button', { name: 'Use Coupon:' });
const cash = (page: Page) => page.getByRole('switch', { name: 'cash balance' });

const dollars = (usd: number) => `US $${usd.toFixed(2)}`;

/** Opens the cart of this customer, who signed in some time ago. */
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

const billed = ({ state }: Shop, customer: Account) => billOf({ state, customer, owner: customer.id });

test('what the customer chose of coupons and cash stands, and the total follows', async ({ page, phone, shop }) => {
  const mara = await openCart(page, phone, shop, 'Mara');
  const [, , vip, card] = mara.coupons;
  const { goods, total: asked } = billed(shop, mara);
  await expect(total(page)).toHaveText(dollars(asked - couponWorth(vip, goods) - mara.credit!));

  await coupons(page).click();
  await page.getByRole('button', { name: 'View more coupons' }).click();
  const list = page.locator('app-more-coupons');
  await list.getByRole('checkbox', { name: 'GIFT30' }).click();
  await list.getByRole('button', { name: 'Use It' }).click();
  await expect(page.getByText('Coupons chosen: 2')).toBeVisible();
  await page.getByRole('checkbox', { name: 'VIP20' }).click();
  await cash(page).click();
  await expect(total(page)).toHaveText(dollars(asked - couponWorth(card, goods)));

  await page.locator('app-cart-line').first().getByRole('button', { name: 'More' }).click();
  await expect.poll(() => shop.control.count('coupon/getNewPlatformCoupons')).toBe(2);
  await expect(total(page)).toHaveText(dollars(billed(shop, mara).total - couponWorth(card, goods)));
  await expect(cash(page)).not.toBeChecked();
});

test('the cart tab knows what has come while a page lay over it', async ({ page, phone, shop }) => {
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

test('a long cart begins anew after the checkout, and not whenever it is looked at', async ({ page, phone, shop }) => {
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
  const asked = shop.control.count('cart/getCartProduct');
  await resumeAfterOneMinute(page, phone);
  await expect.poll(() => shop.control.count('cart/getCartProduct')).toBe(asked + 1);
  // what has come is drawn
  await page.waitForTimeout(500);
  await expect(lines).toHaveCount(40);
});

test('PayPal is cancelled, fails, and at last pays what the cart says', async ({ page, phone, shop }) => {
  const tom = await openCart(page, phone, shop, 'Tom');
  await paypalButton(page).click();
  await paypalWindow(page).getByRole('button', { name: 'Cancel' }).click();
  await paypalButton(page).click();
  await paypalWindow(page).getByRole('button', { name: 'Let it fail' }).click();
  await expect(page.getByText('Sorry, something went wrong.')).toBeVisible();

  // who leaves the field with that very tap
  await page.getByRole('textbox', { name: 'Quantity' }).first().fill('5');
  await paypalButton(page).dblclick();
  await paypalWindow(page).getByRole('button', { name: 'Continue' }).click();
  await expect(page).toHaveURL(/\/check-out\?/);
  const query = new URL(page.url()).searchParams;
  const order = shop.state.paypalOrders.get(query.get('nonce')!);
  expect(order).toEqual({ amount: billed(shop, tom).total, currency: 'USD', payerID: query.get('payerID') });
  expect(shop.state.paypalOrders.size).toBe(3);
});

test('a line is repacked, and costs what the page said', async ({ page, phone, shop }) => {
  const tom = await openCart(page, phone, shop, 'Tom');
  const cord = page.locator('app-cart-line').filter({ hasText: 'Cord' });
  await cord.getByRole('button', { name: 'Repacking Requirement' }).click();
  const packing = page.locator('app-packing-fee');
  const choose = async (from: string, to: string) => {
    await packing.getByRole('button', { name: from }).click();
    await page.locator('app-picker-sheet-modal').getByRole('button', { name: to }).click();
  };
  await choose('No repacking', 'Wind onto one spool');
  await packing.getByRole('textbox').fill('101');
  await packing.getByRole('button', { name: 'Save' }).focus();
  // spools are not that long
  await expect(packing).toContainText("We can't estimate the fee");
  await choose('Wind onto one spool', 'Cut and pack in bags');
  await packing.getByRole('textbox').fill('2,57');
  await packing.getByRole('button', { name: 'Save' }).focus();
  await expect(packing.getByRole('textbox')).toHaveValue('2.5');
  await expect(packing).toContainText('8 bags');
  await expect(packing).toContainText('Total Packing Fee:US $0.96');
  await packing.getByRole('button', { name: 'Save' }).click();
  await expect(cord).toContainText('US $0.96');
  const { goods } = billed(shop, tom);
  await expect(total(page)).toHaveText(dollars(goods + 0.96));
});

test.describe('over a bad line', () => {
  test.use({ expectedErrors: ['status of', 'ERR_'], actionTimeout: 10_000 });

  const packing = (page: Page) => page.locator('app-packing-fee');
  const changes: Record<string, MutationCase> = {
    'a coupon by its code': {
      endpoint: 'coupon/bandingCoupon',
      prepare: async (page) => {
        const code = page.getByPlaceholder('Enter your coupon code');
        if (!(await code.isVisible())) await coupons(page).click();
        await code.fill('shine10');
      },
      button: (page) => page.locator('page-add-coupon').getByRole('button'),
      expectedResult: (page) => page.getByRole('checkbox', { name: 'SHINE10' }),
    },
    'a line packed in another way': {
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
    'an order at PayPal': {
      endpoint: 'payment/setExpressCheckout',
      // one that got lost is never paid
      isRetriedByCustomer: true,
      unknownOutcomeText: 'PayPal did not open. Please try again.',
      button: paypalButton,
      expectedResult: (page) => page.locator('iframe[title=PayPal]'),
    },
  };

  test('what pays the cart and packs it ends in the truth', async ({ page, phone, shop }) => {
    test.setTimeout(240_000);
    await recordToasts(page);
    await openCart(page, phone, shop, 'Tom');
    for (const [name, change] of Object.entries(changes)) await testMutationErrors(name, change, page, shop);
  });
});
