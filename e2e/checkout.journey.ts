import type { Page } from '@playwright/test';
import { tryAddToCart } from '../local-shop/cart';
import { DealKind, displayAmount, products } from '../local-shop/catalogue';
import { dueOf, type Order } from '../local-shop/orders';
import type { Shop } from '../local-shop/shop';
import type { Account, OwnedCoupon } from '../local-shop/state';
import { ResponseState } from '../src/app/core/response-state';
import { signIn, signInByMenu, TOM } from './customers';
import { expect, test } from './journey';
import { advanceOneMinute, navigateTo, recordToasts, resumeAfterOneMinute } from './network-errors';
import { paypalButton, paypalWindow } from './paypal';
import { type Phone, test as onPhone } from './phone';

/** Goods in the cart, by their product id: 114.19 US dollars in all. */
const GOODS = [10010, 13050, 10130, 28900];

/** Orders of the past have lower ones. */
const FIRST_NUMBER = 26_051_001;

const CORK = {
  street1: '14 Fade Street',
  companyName: 'Lind & Daughter Studio',
  city: 'Cork',
  state: 'Co. Cork',
  zip: 'T12 N2E5',
  countryId: 44,
  countryName: 'Ireland',
};

const checkout = (page: Page) => page.locator('app-check-out');
const placeOrder = (page: Page) => checkout(page).getByRole('button', { name: 'Place Order' });
const amount = (page: Page) => checkout(page).locator('footer zv-price');
const method = (page: Page, name: string) => checkout(page).getByRole('radio', { name, exact: true });

const tomOf = (shop: Shop) => shop.state.byEmail(TOM.email)!;

/** Signs in, and goes from the cart to the checkout. */
async function toCheckout(page: Page, shop: Shop, customer: Account) {
  for (const id of GOODS) tryAddToCart({ state: shop.state, customer }, customer.id, id, 2);
  await page.goto('/');
  await signInByMenu(page, customer);
  await page.getByRole('tab', { name: 'Cart' }).click();
  await page.getByRole('button', { name: 'Checkout' }).click();
}

/** The one order of today in the shop's books, which costs what the screen said. */
async function onlyOrder(shop: Shop, customer: Account, shown: string): Promise<Order> {
  const orders = shop.state.orders.of(customer.id).filter(({ id }) => Number(id) >= FIRST_NUMBER);
  expect(orders).toHaveLength(1);
  expect(shop.state.cart(customer.id)).toHaveLength(0);
  const [order] = orders;
  const due = displayAmount(dueOf(order), order.currency).toFixed(order.currency.scale);
  expect(shown.replaceAll(',', '')).toContain(due);
  return order;
}

/** The amount that a customer has seen, and then the tap. */
async function order(page: Page, tap: 'click' | 'dblclick' = 'click'): Promise<string> {
  await expect(placeOrder(page)).toBeEnabled({ timeout: 10_000 });
  await page.waitForTimeout(500);
  const shown = (await amount(page).textContent())!;
  await placeOrder(page)[tap]();
  return shown;
}

test('a new customer orders and pays', async ({ page, shop }) => {
  const names = { firstName: 'Nora', lastName: 'Berg', email: 'nora.berg@example.com' };
  const nora = shop.state.register({ ...names, password: 'amber123', token: 'token-of-nora-berg' });
  nora.coupons.push({ code: 'App_1st_Coupon_1' });
  await toCheckout(page, shop, nora);

  const form = page.locator('app-shipping-address-edit');
  const texts = {
    'First Name': 'Nora',
    'Last Name': 'Berg',
    Phone: '5035550119',
    'Address line 1': '28 SE Alder Street',
  };
  for (const [label, text] of Object.entries(texts)) await form.getByLabel(`${label}:`).fill(text);
  await form.getByLabel('City/Town:').fill('Portland');
  await form.getByRole('button', { name: 'State/Province' }).click();
  await page.locator('zv-place-picker').getByRole('radio', { name: 'Oregon' }).click();
  await form.getByLabel('ZIP/Postal Code:').fill('97214');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form).toBeHidden();
  await expect(page.getByText('Tap "Checkout" once more to go on.')).toBeVisible();
  await page.getByRole('button', { name: 'Checkout' }).click();

  await expect(method(page, 'Free Shipping')).toBeChecked();
  const shown = await order(page, 'dblclick');
  await expect(page).toHaveURL(/payment\?orderId=\d+&payType=0&pageForm=checkout/);
  const placed = await onlyOrder(shop, nora, shown);
  expect(page.url()).toContain(placed.id);
  expect(placed.coupon?.usd).toBe(6);

  await paypalButton(page).click();
  await paypalWindow(page).getByRole('button', { name: 'Continue' }).click();
  await expect(page.locator('app-payment-complete')).toContainText(placed.id);
  expect(dueOf(placed)).toBe(0);
});

test('a shop with numbers of its own is understood, in what it takes and in what it refuses', async ({
  page,
  shop,
}) => {
  const usual = { ...ResponseState };
  const names = Object.keys(usual);
  const own = Object.fromEntries(names.map((name, i) => [name, i]));
  expect(own['Success']).toBe(0);
  // as a build with these settings
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    const script = await response.text();
    const known = new RegExp(`\\b(${names.join('|')}): ?\\d+`, 'g');
    await route.fulfill({ response, body: script.replace(known, (_all, name) => `${name}:${own[name]}`) });
  });
  Object.assign(ResponseState, own);
  try {
    const tom = tomOf(shop);
    await toCheckout(page, shop, tom);
    const shown = await order(page);
    await expect(page).toHaveURL(/payment\?orderId=/);
    await onlyOrder(shop, tom, shown);
    await navigateTo(page, '/coupon');
    const coupon = page.locator('app-coupon page-add-coupon');
    await coupon.getByRole('textbox').fill(tom.coupons[0].code);
    await coupon.getByRole('button').click();
    await expect(page.getByText('Sorry, you have already used this coupon!')).toBeVisible();
  } finally {
    Object.assign(ResponseState, usual);
  }
});

test('the number of items leads to all of them, also to one without a product, and to those of one kind', async ({
  page,
  shop,
}) => {
  const tom = tomOf(shop);
  for (const { id } of products
    .filter(({ listed, discontinued, stock }) => listed && !discontinued && stock > 9)
    .slice(0, 41)) {
    tryAddToCart({ state: shop.state, customer: tom }, tom.id, id, 3);
  }
  await page.route('**/checkout/loadCheckoutItems', async (route) => {
    const response = await route.fetch();
    const answer = await response.json();
    delete answer.zvPageData.datas[0].base;
    await route.fulfill({ response, json: answer });
  });
  await toCheckout(page, shop, tom);
  await expect(placeOrder(page)).toBeEnabled();
  await checkout(page)
    .getByRole('button', { name: /^\d+ items >$/ })
    .click();
  const list = page.locator('app-product-item-list');
  await expect(list.locator('article').first().locator('.name')).toHaveText('Item');
  await expect(list.locator('article')).toHaveCount(20);
  await list.locator('article').last().scrollIntoViewIfNeeded();
  await expect(list.locator('article')).toHaveCount(40);
  await list.getByRole('button', { name: 'All Items' }).click();
  await page.locator('ion-modal').getByRole('button', { name: 'Promotion Items' }).click();
  await expect(list.locator('article .zv-off')).not.toHaveCount(0);
  expect(await list.locator('article').count()).toBeLessThan(20);
});

test('to another country, with duty and numbers for customs', async ({ page, shop }) => {
  const tom = tomOf(shop);
  tom.credit = 3;
  tom.addresses.push({ ...tom.addresses[0], ...CORK, id: 601, addressType: 'NormalAddress' });
  await toCheckout(page, shop, tom);

  // the duty of the United States first: the customer would rather have it sent elsewhere
  await method(page, 'DHL').click();
  await order(page);
  await page.getByRole('button', { name: 'Disagree, Change Shipping' }).click();
  await checkout(page).getByRole('button', { name: 'CHANGE' }).first().click();
  await page.locator('app-shipping-address-list').getByText('Fade Street').click();
  await expect(checkout(page)).toContainText('VAT(23%)');

  await method(page, 'DHL').click();
  await order(page);
  await expect(checkout(page).getByRole('alert')).toHaveCount(2);
  await checkout(page).getByLabel('EORI No.:').fill('IE-1234567x');
  await checkout(page).getByLabel('VAT No.:').fill('IE99');
  await checkout(page).getByLabel('Goods value declared to customs:').fill('90');
  await checkout(page).getByLabel('Order Comments:').fill('Please ring twice.');
  const shown = await order(page);
  await expect(page).toHaveURL(/payment\?/);
  expect(await onlyOrder(shop, tom, shown)).toMatchObject({
    address: { city: 'Cork', cPFCode: 'IE1234567x' },
    billAddress: { city: 'Minneapolis' },
    customs: { goodsValue: 90, mainCode: 'IE1234567x', secondCode: 'IE99' },
    costs: { vat: 20.7 },
    payments: [{ by: 'Cash', usd: 3 }],
    comment: 'Please ring twice.',
  });
});

test('whoever agrees to pay the duty of the United States orders', async ({ page, shop }) => {
  const tom = tomOf(shop);
  await toCheckout(page, shop, tom);
  await method(page, 'DHL').click();
  const shown = await order(page);
  await page.getByRole('button', { name: 'Agree & Continue' }).click();
  await expect(page).toHaveURL(/payment\?orderId/);
  await onlyOrder(shop, tom, shown);
});

test('in a currency in which a dollar is 151 the shop charges what the screen said', async ({ page, shop }) => {
  const tom = tomOf(shop);
  tom.currencyId = shop.state.currencies.find(({ code }) => code === 'JPY')!.id;
  tom.coupons.push({ code: 'App_1st_Coupon_1' });
  Object.assign(tom.addresses[0], CORK);
  await toCheckout(page, shop, tom);
  await expect(checkout(page)).toContainText('VAT(23%)');
  const shown = await order(page);
  await expect(page).toHaveURL(/payment\?orderId/);
  expect(await onlyOrder(shop, tom, shown)).toMatchObject({ coupon: { usd: 6 } });
});

test('coupon and cash balance that the customer keeps at the checkout are not spent by the payment', async ({
  page,
  shop,
}) => {
  const tom = tomOf(shop);
  tom.coupons = [{ code: 'BEADS5' }];
  tom.credit = 9.99;
  await toCheckout(page, shop, tom);
  await checkout(page).getByRole('checkbox', { name: 'BEADS5' }).click();
  await checkout(page).getByRole('switch', { name: 'cash balance' }).click();
  const shown = await order(page);
  await paypalButton(page).click();
  await paypalWindow(page).getByRole('button', { name: 'Continue' }).click();
  await expect(page.locator('app-payment-complete')).toContainText('Thank you for your payment!');
  const [{ coupon, payments }] = shop.state.orders.of(tom.id);
  const usd = Number(shown.replace('US $', ''));
  expect([coupon, payments]).toMatchObject([undefined, [{ by: 'PayPal', usd }]]);
});

/** A tapped message leads away from the checkout, and the phone's back button to it again. */
async function awayAndBack(page: Page, phone: Phone, happens: () => unknown) {
  await expect(placeOrder(page)).toBeEnabled();
  await phone.tapPushMessage({ link: `/product/detail?productId=${GOODS[0]}` });
  await expect(page).toHaveURL(/product\/detail/);
  await expect(page.getByRole('button', { name: 'Add To Cart' }).last()).toBeVisible();
  happens();
  await phone.pressBack();
}

onPhone('what becomes of the cart meanwhile is on the screen before it is ordered', async ({ page, phone, shop }) => {
  const tom = tomOf(shop);
  const addMore = () => tryAddToCart({ state: shop.state, customer: tom }, tom.id, GOODS[0], 2);
  await toCheckout(page, shop, tom);
  await checkout(page).getByLabel('Order Comments:').fill('Please ring twice.');
  const before = await amount(page).textContent();
  await awayAndBack(page, phone, addMore);
  await expect(amount(page)).not.toHaveText(before!);

  // the customer goes on at the web site
  await expect(placeOrder(page)).toBeEnabled();
  addMore();
  await order(page);
  await expect(page.getByText('The amount to pay has changed.')).toBeVisible();
  const shown = await order(page);
  await expect(page).toHaveURL(/payment\?orderId/);
  expect(await onlyOrder(shop, tom, shown)).toMatchObject({ comment: 'Please ring twice.' });
});

onPhone('an order goes only where the screen says, whatever was chosen elsewhere', async ({ page, phone, shop }) => {
  const tom = tomOf(shop);
  tom.addresses.push({ ...tom.addresses[0], id: 9, street1: '9 Other Street', addressType: 'NormalAddress' });
  await toCheckout(page, shop, tom);
  await awayAndBack(page, phone, () => {
    for (const address of tom.addresses)
      address.addressType = address.id === 9 ? 'ShippingBillingAddress' : 'NormalAddress';
    shop.control.override('checkout/checkCart', { answer: null, times: 1 });
  });
  await order(page);
  await expect(page.getByText('Something in your order has changed.')).toBeVisible();
  await expect(checkout(page)).toContainText('9 Other Street');
  // edited on the web site
  tom.addresses.find(({ id }) => id === 9)!.street1 = '10 Other Street';
  await order(page);
  await expect(checkout(page)).toContainText('10 Other Street');
  const shown = await order(page);
  await expect(page).toHaveURL(/payment\?orderId/);
  expect((await onlyOrder(shop, tom, shown)).address.street1).toBe('10 Other Street');
});

onPhone.describe('on a bad line', () => {
  onPhone.use({ expectedErrors: ['status of 500'] });

  onPhone('whoever changes the address while the checkout loads can still order', async ({ page, phone, shop }) => {
    const tom = tomOf(shop);
    tom.addresses.push({ ...tom.addresses[0], id: 9, street1: '9 Other Street', addressType: 'NormalAddress' });
    shop.control.override('checkout/shippingMethodList149', { status: 500 });
    await toCheckout(page, shop, tom);
    const reload = checkout(page).getByRole('button', { name: 'Reload' });
    await expect(reload).toBeVisible();
    await phone.tapPushMessage({ link: '/delivery-fee' });
    await expect(page.locator('app-delivery-fee')).toBeVisible();
    shop.control.reset();
    shop.control.override('checkout/checkCart', { delay: 4000, times: 1 });
    await phone.pressBack();
    await expect.poll(() => shop.control.count('checkout/checkCart')).toBe(1);
    // the methods can't come before the answer
    await expect(reload).toHaveCount(0, { timeout: 2000 });
    await checkout(page).getByRole('button', { name: 'CHANGE' }).first().click();
    await page.locator('app-shipping-address-list').getByText('9 Other Street').click();
    await order(page);
    await expect(page).toHaveURL(/payment\?orderId/);
    expect(shop.state.orders.of(tom.id)[0].address.street1).toBe('9 Other Street');
  });

  onPhone('costs that became stale during a failed order are loaded again', async ({ page, phone, shop }) => {
    const tom = tomOf(shop);
    await toCheckout(page, shop, tom);
    shop.control.override('checkout/createOrder', { status: 500, delay: 2500, times: 1 });
    const old = await order(page);
    await expect.poll(() => shop.control.count('checkout/createOrder'), { intervals: [20] }).toBe(1);
    await resumeAfterOneMinute(page, phone);
    tryAddToCart({ state: shop.state, customer: tom }, tom.id, GOODS[0], 2);
    shop.control.override('checkout/shippingMethodList149', { status: 500 });
    const reload = checkout(page).getByRole('button', { name: 'Reload' });
    await expect(reload).toBeVisible();
    await expect(placeOrder(page)).toBeDisabled();
    shop.control.reset();
    await reload.click();
    await expect(placeOrder(page)).toBeEnabled();
    await expect(amount(page)).not.toHaveText(old);
  });
});

onPhone('what was ordered elsewhere meanwhile is not offered once more', async ({ page, phone, shop }) => {
  const tom = tomOf(shop);
  await toCheckout(page, shop, tom);
  await awayAndBack(page, phone, () => (shop.state.cart(tom.id).length = 0));
  await expect(page.getByText('Something in your cart has changed.')).toBeVisible();
  await expect(checkout(page)).toHaveCount(0);
});

onPhone(
  'while the payment opens, nothing more is ordered and nothing leads away from it',
  async ({ page, phone, shop }) => {
    const tom = tomOf(shop);
    await toCheckout(page, shop, tom);
    await expect(placeOrder(page)).toBeEnabled();
    await page.route('**/*.js', async (route) => {
      await page.waitForTimeout(1500);
      await route.continue();
    });
    const opening = page.waitForRequest('**/*.js');
    const shown = await order(page);
    // the answer comes when the phone has long been laid aside
    await phone.raise('App.appStateChange', { isActive: false });
    await advanceOneMinute(page);
    await opening;
    await expect(placeOrder(page)).toBeDisabled();
    await expect(checkout(page).getByRole('button', { name: 'CHANGE' }).first()).toBeDisabled();
    await phone.raise('App.appStateChange', { isActive: true });
    await expect(page.locator('app-payment .zv-due')).toBeVisible();
    await page.waitForTimeout(1500);
    await expect(page).toHaveURL(/payment\?orderId/);
    await onlyOrder(shop, tom, shown);
  },
);

onPhone.describe('whoever has to sign in again', () => {
  onPhone.use({ expectedErrors: ['403', 'ERR_'] });

  onPhone('finds the checkout as she left it, password looked up and all', async ({ page, phone, shop }) => {
    const tom = tomOf(shop);
    tom.coupons = [{ code: 'BEADS5' }];
    tom.credit = 9.99;
    await toCheckout(page, shop, tom);
    await checkout(page).getByRole('checkbox', { name: 'BEADS5' }).click();
    await checkout(page).getByRole('switch', { name: 'cash balance' }).click();
    await checkout(page).getByLabel('Order Comments:').fill('Please ring twice.');
    tom.token = 'another one';
    const shown = await order(page);
    await expect(page.locator('app-login')).toBeVisible();
    await page.waitForTimeout(700);
    await resumeAfterOneMinute(page, phone);
    await signIn(page, TOM);
    expect(await order(page)).toBe(shown);
    await expect(page).toHaveURL(/payment\?orderId/);
    const { coupon, payments, comment } = await onlyOrder(shop, tom, shown);
    expect([coupon, payments, comment]).toEqual([undefined, [], 'Please ring twice.']);
  });

  onPhone('finds her addresses', async ({ page, shop }) => {
    const tom = tomOf(shop);
    await toCheckout(page, shop, tom);
    await expect(placeOrder(page)).toBeEnabled();
    tom.token = 'another one';
    await checkout(page).getByRole('button', { name: 'CHANGE' }).first().click();
    await expect(page.locator('app-login')).toBeVisible();
    await page.waitForTimeout(700);
    await signIn(page, TOM);
    await page.locator('app-shipping-address-list').getByText('Bryant Avenue').click();
    await order(page);
    await expect(page).toHaveURL(/payment\?orderId/);
  });

  onPhone('hears of the order whose answer was lost', async ({ page, shop }) => {
    const tom = tomOf(shop);
    await toCheckout(page, shop, tom);
    shop.control.override('checkout/createOrder', { lose: true, times: 1 });
    const shown = await order(page);
    await expect.poll(() => shop.control.count('checkout/createOrder'), { intervals: [20] }).toBe(1);
    tom.token = 'another one';
    await expect(page.locator('app-login')).toBeVisible();
    await page.waitForTimeout(700);
    await signIn(page, TOM);
    await expect(page).toHaveURL(/payment\?orderId/);
    await onlyOrder(shop, tom, shown);
  });
});

test('a page that opens while the order is on its way leaves no checkout behind', async ({ page, shop }) => {
  await toCheckout(page, shop, tomOf(shop));
  shop.control.override('checkout/createOrder', { delay: 1000 });
  await order(page);
  await navigateTo(page, '/delivery-fee');
  await expect(page).toHaveURL(/payment\?orderId/);
  await page.locator('app-payment').getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(/tabs\/cart/);
});

test('a gift card that pays for an order has its money again when that is cancelled', async ({ page, shop }) => {
  const tom = tomOf(shop);
  const card: OwnedCoupon = { code: 'GIFT30', spent: 5 };
  tom.coupons = [card];
  await toCheckout(page, shop, tom);
  await checkout(page).getByRole('button', { name: 'View more coupons' }).click();
  await page.locator('app-more-coupons').getByRole('checkbox', { name: 'GIFT30' }).click();
  await page.locator('app-more-coupons').getByRole('button', { name: 'Use It' }).click();
  await expect(checkout(page)).toContainText('(-)Gift Card Payment');
  const shown = await order(page);
  await expect(page).toHaveURL(/payment\?orderId/);
  const { id } = await onlyOrder(shop, tom, shown);
  expect(card).toMatchObject({ spent: 30, orderId: id });

  await navigateTo(page, `/order-cancel?orderId=${id}`);
  await page.getByRole('radio', { name: 'Payment failed' }).click();
  await page.locator('app-order-cancel').getByRole('button', { name: 'Cancel Order' }).click();
  await expect(page.getByText(`Your order ${id} has been cancelled.`)).toBeVisible();
  expect(card).toMatchObject({ spent: 5, orderId: undefined });
});

test('whatever is wrong with the cart or an address leads on', async ({ page, shop }) => {
  const tom = tomOf(shop);
  const coupon: OwnedCoupon = { code: 'POINTS1', terms: { usd: 1, minGoodsUsd: 0, validDays: 1 } };
  tom.coupons = [coupon];
  const check = (answer: object) => shop.control.override('checkout/checkCart', { answer, times: 1 });
  const told = () => page.evaluate(() => window.toastMessages.at(-1));
  await recordToasts(page);
  const back = page.locator('app-cart-foot').getByRole('button', { name: 'Checkout' });
  check({ res: { state: ResponseState.BackToCart } });
  const last = products.find(
    ({ deal, discontinued, stock }) => deal?.kind === DealKind.Clearance && !discontinued && stock > 0,
  )!;
  tryAddToCart({ state: shop.state, customer: tom }, tom.id, last.id, 1);
  await toCheckout(page, shop, tom);
  await expect.poll(told).toContain('Something in your cart has changed.');
  await expect(checkout(page)).toHaveCount(0);

  check({ res: { state: ResponseState.BillAddressInvalid }, billAddress: tom.addresses[0] });
  await back.click();
  const form = page.locator('app-shipping-address-edit');
  await expect(form.getByLabel('Address line 1:')).toHaveValue('1904 Bryant Avenue South');
  await form.getByRole('button', { name: 'close' }).click();
  await expect(checkout(page)).toHaveCount(0);

  await back.click();
  await checkout(page).getByLabel('Order Comments:').fill('Please ring twice.');
  // the coupon is over by now: the shop is asked once more, and what was typed is still there
  await expect(placeOrder(page)).toBeEnabled();
  coupon.terms!.validDays = 0;
  await order(page);
  await expect.poll(told).toContain('Something in your order has changed.');
  await expect(checkout(page).getByLabel('Order Comments:')).toHaveValue('Please ring twice.');
  // it is not gone before the shop has answered
  await expect(placeOrder(page)).toBeEnabled();
  shop.state.stock.set(last, 0);
  await order(page);
  await expect(checkout(page)).toContainText('Sorry, the following item is sold out.');
  await order(page);
  await expect(page).toHaveURL(/payment\?orderId/);
  const [{ comment, lines }] = shop.state.orders.of(tom.id);
  expect([comment, lines.some(({ productId }) => productId === last.id)]).toEqual(['Please ring twice.', false]);
});

test.describe('on a bad line', () => {
  test.use({ expectedErrors: ['net::ERR_FAILED', 'status of 500'] });

  test('an order whose answer was lost is found, and is the only one', async ({ page, shop }) => {
    const tom = tomOf(shop);
    await toCheckout(page, shop, tom);
    await expect(placeOrder(page)).toBeEnabled();
    // the shop does its work, but the phone never hears of it, and can't ask either, not even before
    await page.route('**/order/getAllOrder/**', (question) => question.abort());
    await page.route('**/checkout/createOrder', async (route) => {
      await route.fetch();
      await route.abort();
    });
    const shown = await order(page);
    const ask = checkout(page).getByRole('button', { name: 'Look for My Order' });
    await expect(ask).toBeEnabled();
    await expect(placeOrder(page)).toBeHidden();
    // an order that still comes would go to another address than she ordered to
    await expect(checkout(page).getByRole('button', { name: 'CHANGE' }).first()).toBeDisabled();
    await ask.click();
    await page.unrouteAll();
    await expect(page).toHaveURL(/payment\?orderId/);
    await onlyOrder(shop, tom, shown);
  });

  test('an order that never arrived can be placed again', async ({ page, shop }) => {
    const tom = tomOf(shop);
    await toCheckout(page, shop, tom);
    shop.control.override('checkout/createOrder', { status: 500, times: 1 });
    await order(page);
    await expect(page.getByText('No order has arrived so far. You can place it again.')).toBeVisible();
    const shown = await order(page);
    await expect(page).toHaveURL(/payment\?orderId/);
    await onlyOrder(shop, tom, shown);
  });

  test('an old order is not taken for one that never arrived', async ({ page, shop }) => {
    await toCheckout(page, shop, tomOf(shop));
    await expect(placeOrder(page)).toBeEnabled();
    shop.control.override('order/getAllOrder', { answer: null, times: 1 });
    shop.control.override('checkout/createOrder', { status: 500, times: 1 });
    await order(page);
    await expect(page.getByText('No order has arrived so far. You can place it again.')).toBeVisible();
  });

  test('an order whose costs nobody can tell is not placed, and the customer hears so', async ({ page, shop }) => {
    await toCheckout(page, shop, tomOf(shop));
    await expect(placeOrder(page)).toBeEnabled();
    shop.control.override('checkout/shippingMethodList149', { answer: { state: 500 }, times: 1 });
    await order(page);
    await expect(page.getByText('Sorry, something went wrong.')).toBeVisible();
    expect(shop.control.count('checkout/createOrder')).toBe(0);
  });

  test('goods that do not come after another address are asked for again', async ({ page, shop }) => {
    const tom = tomOf(shop);
    tom.addresses.push({ ...tom.addresses[0], ...CORK, id: 601, addressType: 'NormalAddress' });
    await toCheckout(page, shop, tom);
    await expect(placeOrder(page)).toBeEnabled();
    shop.control.override('checkout/loadCheckoutItems', { status: 500, times: 1 });
    await checkout(page).getByRole('button', { name: 'CHANGE' }).first().click();
    await page.locator('app-shipping-address-list').getByText('Fade Street').click();
    await checkout(page).getByRole('button', { name: 'Reload' }).click();
    await expect(placeOrder(page)).toBeEnabled();
  });

  test('an address that the shop did not take is taken back', async ({ page, shop }) => {
    const tom = tomOf(shop);
    tom.addresses.push({ ...tom.addresses[0], ...CORK, id: 601, addressType: 'NormalAddress' });
    await toCheckout(page, shop, tom);
    // it has no agreed way to say so
    for (const instruction of [{ status: 500 }, { answer: false }, { answer: { state: -1 } }]) {
      await expect(placeOrder(page)).toBeEnabled();
      shop.control.override('checkout/selectAddress', instruction);
      await checkout(page).getByRole('button', { name: 'CHANGE' }).nth(1).click();
      await page.locator('app-shipping-address-list').getByText('Fade Street').click();
      await expect(placeOrder(page)).toBeEnabled();
      await expect(checkout(page)).not.toContainText('Fade Street');
    }
  });
});
