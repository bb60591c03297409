import type { Page } from '@playwright/test';
import type { Account, OwnedCoupon } from '../local-shop/accounts';
import { tryAddToCart } from '../local-shop/cart';
import { DealKind, displayAmount, products } from '../local-shop/catalogue';
import { dueOf, type Order } from '../local-shop/orders';
import type { Shop } from '../local-shop/shop';
import { ResponseState } from '../src/app/core/response-state';
import { signIn, signInByMenu, TOM } from './customers';
import { expect, test } from './journey';
import { advanceOneMinute, navigateTo, recordToasts, resumeAfterOneMinute } from './network-errors';
import { paypalButton, paypalWindow } from './paypal';
import { type Phone, test as onPhone } from './phone';

/** Ids of the products in the cart. Two of each cost 114.19 US dollars. */
const PRODUCT_IDS = [10010, 13050, 10130, 28900];
/** Gets no shipping discount. */
const HEAVY_PRODUCT = 10013;

/** The orders that the local shop starts with have lower ids. */
const FIRST_NEW_ORDER_ID = 26_051_001;

const ADDRESS_IN_CORK = {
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

/** Fills the cart, signs in, and opens the checkout from the cart tab. */
async function openCheckout(page: Page, shop: Shop, customer: Account) {
  for (const id of PRODUCT_IDS) tryAddToCart({ state: shop.state, customer }, customer.id, id, 2);
  await page.goto('/');
  await signInByMenu(page, customer);
  await page.getByRole('tab', { name: 'Cart' }).click();
  await page.getByRole('button', { name: 'Checkout' }).click();
}

/** Returns the only new order of this customer. Expects it to cost the amount that the checkout showed. */
async function expectOneOrder(shop: Shop, customer: Account, shownAmount: string): Promise<Order> {
  const orders = shop.state.orders.of(customer.id).filter(({ id }) => Number(id) >= FIRST_NEW_ORDER_ID);
  expect(orders).toHaveLength(1);
  expect(shop.state.cart(customer.id)).toHaveLength(0);
  const [order] = orders;
  const due = displayAmount(dueOf(order), order.currency).toFixed(order.currency.scale);
  expect(shownAmount.replaceAll(',', '')).toContain(due);
  return order;
}

/** Taps "Place Order" when the amount has been visible for a moment. Returns the shown amount. */
async function tapPlaceOrder(page: Page, tap: 'click' | 'dblclick' = 'click'): Promise<string> {
  await expect(placeOrder(page)).toBeEnabled();
  await page.waitForTimeout(500);
  const shownAmount = (await amount(page).textContent())!;
  await placeOrder(page)[tap]();
  return shownAmount;
}

test('a new customer orders and pays', async ({ page, shop }) => {
  const names = { firstName: 'Nora', lastName: 'Berg', email: 'nora.berg@example.com' };
  const nora = shop.state.register({ ...names, password: 'amber123', token: 'token-of-nora-berg' });
  nora.coupons.push({ code: 'App_1st_Coupon_1' });
  await openCheckout(page, shop, nora);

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
  const shownAmount = await tapPlaceOrder(page, 'dblclick');
  await expect(page).toHaveURL(/payment\?orderId=\d+&payType=0&pageForm=checkout/);
  const placed = await expectOneOrder(shop, nora, shownAmount);
  expect(page.url()).toContain(placed.id);
  expect(placed.coupon?.usd).toBe(6);

  await paypalButton(page).click();
  await paypalWindow(page).getByRole('button', { name: 'Continue' }).click();
  await expect(page.locator('app-payment-complete')).toContainText(placed.id);
  expect(dueOf(placed)).toBe(0);
});

test('understands the response states of a server whose numbers are set in the settings', async ({ page, shop }) => {
  const originalStates = { ...ResponseState };
  const names = Object.keys(originalStates);
  const changedStates = Object.fromEntries(names.map((name, i) => [name, i]));
  expect(changedStates['Success']).toBe(0);
  // patches the scripts like a build with other state numbers in its settings
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    const script = await response.text();
    const known = new RegExp(`\\b(${names.join('|')}): ?\\d+`, 'g');
    await route.fulfill({ response, body: script.replace(known, (_all, name) => `${name}:${changedStates[name]}`) });
  });
  Object.assign(ResponseState, changedStates);
  try {
    const tom = tomOf(shop);
    await openCheckout(page, shop, tom);
    const shownAmount = await tapPlaceOrder(page);
    await expect(page).toHaveURL(/payment\?orderId=/);
    await expectOneOrder(shop, tom, shownAmount);
    await navigateTo(page, '/coupon');
    const coupon = page.locator('app-coupon page-add-coupon');
    await coupon.getByRole('textbox').fill(tom.coupons[0].code);
    await coupon.getByRole('button').click();
    await expect(page.getByText('Sorry, you have already used this coupon!')).toBeVisible();
  } finally {
    Object.assign(ResponseState, originalStates);
  }
});

test('lists all items of the checkout, including one without product data, and filters them by kind', async ({
  page,
  shop,
}) => {
  const tom = tomOf(shop);
  for (const { id } of products
    .filter(({ listed, discontinued, stock }) => listed && !discontinued && stock > 9)
    .slice(0, 41)) {
    tryAddToCart({ state: shop.state, customer: tom }, tom.id, id, 3);
  }
  tryAddToCart({ state: shop.state, customer: tom }, tom.id, HEAVY_PRODUCT, 1);
  await page.route('**/checkout/loadCheckoutItems', async (route) => {
    const response = await route.fetch();
    const body = await response.json();
    delete body.zvPageData.datas[0].base;
    await route.fulfill({ response, json: body });
  });
  await openCheckout(page, shop, tom);
  await expect(placeOrder(page)).toBeEnabled();
  await expect(checkout(page).getByText('Some items do not qualify for the shipping discount.')).toBeVisible();
  await checkout(page)
    .getByRole('button', { name: /^\d+ items >$/ })
    .click();
  const list = page.locator('app-product-item-list');
  const items = list.locator('article');
  await expect(items.first().locator('.name')).toHaveText('Item');
  // the second list page loads at once, because the first one ends less than two screens below the visible part
  await expect(items).toHaveCount(40);
  await items.last().scrollIntoViewIfNeeded();
  await expect(items).toHaveCount(45);
  await list.getByRole('button', { name: 'All Items' }).click();
  await page.locator('ion-modal').getByRole('button', { name: 'Promotion Items' }).click();
  await expect(items).toHaveCount(10);
});

test('places an order to another country with its tax numbers and declared value', async ({ page, shop }) => {
  const tom = tomOf(shop);
  tom.credit = 3;
  tom.addresses.push({ ...tom.addresses[0], ...ADDRESS_IN_CORK, id: 601, addressType: 'NormalAddress' });
  await openCheckout(page, shop, tom);

  // first try: the customer declines to pay import duty in the United States and chooses another address
  await method(page, 'DHL').click();
  await tapPlaceOrder(page);
  await page.getByRole('button', { name: 'Disagree, Change Shipping' }).click();
  await checkout(page).getByRole('button', { name: 'CHANGE' }).first().click();
  await page.locator('app-shipping-address-list').getByText('Fade Street').click();
  await expect(checkout(page)).toContainText('VAT(23%)');

  await method(page, 'DHL').click();
  await tapPlaceOrder(page);
  await expect(checkout(page).getByRole('alert')).toHaveCount(2);
  await checkout(page).getByLabel('EORI No.:').fill('IE-1234567x');
  await checkout(page).getByLabel('VAT No.:').fill('IE99');
  await checkout(page).getByLabel('Goods value declared to customs:').fill('90');
  await checkout(page).getByLabel('Order Comments:').fill('Please ring twice.');
  const shownAmount = await tapPlaceOrder(page);
  await expect(page).toHaveURL(/payment\?/);
  expect(await expectOneOrder(shop, tom, shownAmount)).toMatchObject({
    address: { city: 'Cork', cPFCode: 'IE1234567x' },
    billAddress: { city: 'Minneapolis' },
    customs: { goodsValue: 90, mainCode: 'IE1234567x', secondCode: 'IE99' },
    costs: { vat: 20.7 },
    payments: [{ by: 'Cash', usd: 3 }],
    comment: 'Please ring twice.',
  });
});

test('places an order when the customer agrees to pay import duty in the United States', async ({ page, shop }) => {
  const tom = tomOf(shop);
  await openCheckout(page, shop, tom);
  await method(page, 'DHL').click();
  const shownAmount = await tapPlaceOrder(page);
  await page.getByRole('button', { name: 'Agree & Continue' }).click();
  await expect(page).toHaveURL(/payment\?orderId/);
  await expectOneOrder(shop, tom, shownAmount);
});

test('charges the shown amount in yen, a currency without decimals', async ({ page, shop }) => {
  const tom = tomOf(shop);
  tom.currencyId = shop.state.currencies.find(({ code }) => code === 'JPY')!.id;
  tom.coupons.push({ code: 'App_1st_Coupon_1' });
  Object.assign(tom.addresses[0], ADDRESS_IN_CORK);
  await openCheckout(page, shop, tom);
  await expect(checkout(page)).toContainText('VAT(23%)');
  const shownAmount = await tapPlaceOrder(page);
  await expect(page).toHaveURL(/payment\?orderId/);
  expect(await expectOneOrder(shop, tom, shownAmount)).toMatchObject({ coupon: { usd: 6 } });
});

test('does not spend a coupon and cash balance that the customer has deselected at the checkout', async ({
  page,
  shop,
}) => {
  const tom = tomOf(shop);
  tom.coupons = [{ code: 'BEADS5' }];
  tom.credit = 9.99;
  await openCheckout(page, shop, tom);
  await checkout(page).getByRole('checkbox', { name: 'BEADS5' }).click();
  await checkout(page).getByRole('switch', { name: 'cash balance' }).click();
  const shownAmount = await tapPlaceOrder(page);
  await paypalButton(page).click();
  await paypalWindow(page).getByRole('button', { name: 'Continue' }).click();
  await expect(page.locator('app-payment-complete')).toContainText('Thank you for your payment!');
  const [{ coupon, payments }] = shop.state.orders.of(tom.id);
  const usd = Number(shownAmount.replace('US $', ''));
  expect([coupon, payments]).toMatchObject([undefined, [{ by: 'PayPal', usd }]]);
});

test('uses the coupon for the payment if the server has not redeemed it with the order', async ({ page, shop }) => {
  const tom = tomOf(shop);
  tom.coupons = [{ code: 'BEADS5' }];
  await page.route('**/checkout/createOrder', async (route) => {
    const request = route.request().postDataJSON();
    const { checkedItemIds } = request.zvOtherInfo;
    await route.continue({ postData: JSON.stringify({ ...request, zvOtherInfo: { checkedItemIds } }) });
  });
  await openCheckout(page, shop, tom);
  const shownAmount = await tapPlaceOrder(page);
  await expect(page.locator('app-payment .zv-due')).toContainText(shownAmount);
});

/** Leaves the checkout by a tapped push message, calls `onLeave`, and returns with the phone's back button. */
async function visitOtherPage(page: Page, phone: Phone, onLeave: () => unknown) {
  await expect(placeOrder(page)).toBeEnabled();
  await phone.tapPushMessage({ link: `/product/detail?productId=${PRODUCT_IDS[0]}` });
  await expect(page).toHaveURL(/product\/detail/);
  await expect(page.getByRole('button', { name: 'Add To Cart' }).last()).toBeVisible();
  onLeave();
  await phone.pressBack();
}

onPhone('shows a changed cart and its new amount before the customer can order it', async ({ page, phone, shop }) => {
  const tom = tomOf(shop);
  const addToCart = () => tryAddToCart({ state: shop.state, customer: tom }, tom.id, PRODUCT_IDS[0], 2);
  await openCheckout(page, shop, tom);
  await checkout(page).getByLabel('Order Comments:').fill('Please ring twice.');
  const before = await amount(page).textContent();
  await visitOtherPage(page, phone, addToCart);
  await expect(amount(page)).not.toHaveText(before!);

  // the cart changes on the web site while the checkout is open
  await expect(placeOrder(page)).toBeEnabled();
  addToCart();
  await tapPlaceOrder(page);
  await expect(page.getByText('The amount to pay has changed.')).toBeVisible();
  const shownAmount = await tapPlaceOrder(page);
  await expect(page).toHaveURL(/payment\?orderId/);
  expect(await expectOneOrder(shop, tom, shownAmount)).toMatchObject({ comment: 'Please ring twice.' });
  // the shop chose the shipping discount for each changed cart
  const costRequests = shop.control.requests('checkout/shippingMethodList149');
  expect(costRequests.filter(({ body }) => (body as { rebateId?: number }).rebateId)).toEqual([]);
});

onPhone('shows an address that was changed elsewhere before the order can be placed', async ({ page, phone, shop }) => {
  const tom = tomOf(shop);
  tom.addresses.push({ ...tom.addresses[0], id: 9, street1: '9 Other Street', addressType: 'NormalAddress' });
  await openCheckout(page, shop, tom);
  await visitOtherPage(page, phone, () => {
    for (const address of tom.addresses)
      address.addressType = address.id === 9 ? 'ShippingBillingAddress' : 'NormalAddress';
    shop.control.override('checkout/checkCart', { answer: null, times: 1 });
  });
  await tapPlaceOrder(page);
  await expect(page.getByText('Something in your order has changed.')).toBeVisible();
  await expect(checkout(page)).toContainText('9 Other Street');
  // the address is edited on the web site
  tom.addresses.find(({ id }) => id === 9)!.street1 = '10 Other Street';
  await tapPlaceOrder(page);
  await expect(checkout(page)).toContainText('10 Other Street');
  const shownAmount = await tapPlaceOrder(page);
  await expect(page).toHaveURL(/payment\?orderId/);
  expect((await expectOneOrder(shop, tom, shownAmount)).address.street1).toBe('10 Other Street');
});

onPhone.describe('with a failing network', () => {
  onPhone.use({ expectedErrors: ['status of 500'] });

  onPhone(
    'places an order after the address was changed while the checkout was loading',
    async ({ page, phone, shop }) => {
      const tom = tomOf(shop);
      tom.addresses.push({ ...tom.addresses[0], id: 9, street1: '9 Other Street', addressType: 'NormalAddress' });
      shop.control.override('checkout/shippingMethodList149', { status: 500 });
      await openCheckout(page, shop, tom);
      const reload = checkout(page).getByRole('button', { name: 'Reload' });
      await expect(reload).toBeVisible();
      await phone.tapPushMessage({ link: '/delivery-fee' });
      await expect(page.locator('app-delivery-fee')).toBeVisible();
      shop.control.reset();
      shop.control.override('checkout/checkCart', { delay: 4000, times: 1 });
      await phone.pressBack();
      await expect.poll(() => shop.control.count('checkout/checkCart')).toBe(1);
      // the error must disappear before the cart check has finished
      await expect(reload).toHaveCount(0, { timeout: 2000 });
      await checkout(page).getByRole('button', { name: 'CHANGE' }).first().click();
      await page.locator('app-shipping-address-list').getByText('9 Other Street').click();
      await tapPlaceOrder(page);
      await expect(page).toHaveURL(/payment\?orderId/);
      expect(shop.state.orders.of(tom.id)[0].address.street1).toBe('9 Other Street');
    },
  );

  onPhone('keeps the comment when the customer goes back', async ({ page, phone, shop }) => {
    await openCheckout(page, shop, tomOf(shop));
    await checkout(page).getByLabel('Order Comments:').fill('Please ring twice.');
    await checkout(page).getByRole('button', { name: 'CHANGE' }).first().click();
    await page.locator('app-shipping-address-list').getByRole('button', { name: 'Edit' }).first().click();
    shop.control.override('checkout/saveAddress', { status: 500 });
    const form = page.locator('app-shipping-address-edit');
    await form.getByLabel('City/Town:').fill('Saint Paul');
    await form.getByRole('button', { name: 'Save' }).click();
    await expect(page.locator('ion-toast')).toBeVisible();
    await phone.pressBack();
    await expect(form).toHaveCount(0);
    await expect(checkout(page).getByLabel('Order Comments:')).toHaveValue('Please ring twice.');
    // many return to the cart for more
    for (const opened of [page.locator('app-shipping-address-list'), checkout(page)]) {
      await phone.pressBack();
      await expect(opened).toHaveCount(0);
    }
    await page.getByRole('button', { name: 'Checkout' }).click();
    await expect(checkout(page).getByLabel('Order Comments:')).toHaveValue('Please ring twice.');
  });

  onPhone('reloads costs that became stale during a failed order', async ({ page, phone, shop }) => {
    const tom = tomOf(shop);
    await openCheckout(page, shop, tom);
    shop.control.override('checkout/createOrder', { status: 500, delay: 2500, times: 1 });
    const oldAmount = await tapPlaceOrder(page);
    await expect.poll(() => shop.control.count('checkout/createOrder'), { intervals: [20] }).toBe(1);
    await resumeAfterOneMinute(page, phone);
    tryAddToCart({ state: shop.state, customer: tom }, tom.id, PRODUCT_IDS[0], 2);
    shop.control.override('checkout/shippingMethodList149', { status: 500 });
    const reload = checkout(page).getByRole('button', { name: 'Reload' });
    await expect(reload).toBeVisible();
    await expect(placeOrder(page)).toBeDisabled();
    shop.control.reset();
    await reload.click();
    await expect(placeOrder(page)).toBeEnabled();
    await expect(amount(page)).not.toHaveText(oldAmount);
  });
});

onPhone('closes the checkout when the cart was ordered elsewhere meanwhile', async ({ page, phone, shop }) => {
  const tom = tomOf(shop);
  await openCheckout(page, shop, tom);
  await visitOtherPage(page, phone, () => (shop.state.cart(tom.id).length = 0));
  await expect(page.getByText('Something in your cart has changed.')).toBeVisible();
  await expect(checkout(page)).toHaveCount(0);
});

onPhone(
  'places no second order and opens no other page while the payment page is loading',
  async ({ page, phone, shop }) => {
    const tom = tomOf(shop);
    await openCheckout(page, shop, tom);
    await expect(placeOrder(page)).toBeEnabled();
    await page.route('**/*.js', async (route) => {
      await page.waitForTimeout(1500);
      await route.continue();
    });
    const opening = page.waitForRequest('**/*.js');
    const shownAmount = await tapPlaceOrder(page);
    // the response arrives while the app has been in the background for a minute
    await phone.raise('App.appStateChange', { isActive: false });
    await advanceOneMinute(page);
    await opening;
    await expect(placeOrder(page)).toBeDisabled();
    await expect(checkout(page).getByRole('button', { name: 'CHANGE' }).first()).toBeDisabled();
    await phone.raise('App.appStateChange', { isActive: true });
    await expect(page.locator('app-payment .zv-due')).toBeVisible();
    await page.waitForTimeout(1500);
    await expect(page).toHaveURL(/payment\?orderId/);
    await expectOneOrder(shop, tom, shownAmount);
  },
);

onPhone.describe('after an expired sign-in', () => {
  onPhone.use({ expectedErrors: ['403', 'ERR_'] });

  onPhone('keeps the choices and the comment, and applies a new currency', async ({ page, phone, shop }) => {
    const tom = tomOf(shop);
    tom.coupons = [{ code: 'BEADS5' }];
    tom.credit = 9.99;
    await openCheckout(page, shop, tom);
    await checkout(page).getByRole('checkbox', { name: 'BEADS5' }).click();
    await checkout(page).getByRole('switch', { name: 'cash balance' }).click();
    await checkout(page).getByLabel('Order Comments:').fill('Please ring twice.');
    tom.token = 'new-token';
    await tapPlaceOrder(page);
    await expect(page.locator('app-login')).toBeVisible();
    await page.waitForTimeout(700);
    await resumeAfterOneMinute(page, phone);
    // chosen on the web site meanwhile
    tom.currencyId = shop.state.currencies.find(({ code }) => code === 'JPY')!.id;
    await signIn(page, TOM);
    const shownAmount = await tapPlaceOrder(page);
    await expect(page).toHaveURL(/payment\?orderId/);
    const { coupon, payments, comment } = await expectOneOrder(shop, tom, shownAmount);
    expect([coupon, payments, comment]).toEqual([undefined, [], 'Please ring twice.']);
  });

  onPhone('opens the list of addresses', async ({ page, shop }) => {
    const tom = tomOf(shop);
    await openCheckout(page, shop, tom);
    await expect(placeOrder(page)).toBeEnabled();
    tom.token = 'new-token';
    await checkout(page).getByRole('button', { name: 'CHANGE' }).first().click();
    await expect(page.locator('app-login')).toBeVisible();
    await page.waitForTimeout(700);
    await signIn(page, TOM);
    await page.locator('app-shipping-address-list').getByText('Bryant Avenue').click();
    await tapPlaceOrder(page);
    await expect(page).toHaveURL(/payment\?orderId/);
  });

  onPhone('opens the payment of an order whose response was lost', async ({ page, shop }) => {
    const tom = tomOf(shop);
    await openCheckout(page, shop, tom);
    shop.control.override('checkout/createOrder', { lose: true, times: 1 });
    const shownAmount = await tapPlaceOrder(page);
    await expect.poll(() => shop.control.count('checkout/createOrder'), { intervals: [20] }).toBe(1);
    tom.token = 'new-token';
    await expect(page.locator('app-login')).toBeVisible();
    await page.waitForTimeout(700);
    await signIn(page, TOM);
    await expect(page).toHaveURL(/payment\?orderId/);
    await expectOneOrder(shop, tom, shownAmount);
  });
});

test('closes the checkout when another page was opened while the order was being placed', async ({ page, shop }) => {
  await openCheckout(page, shop, tomOf(shop));
  shop.control.override('checkout/createOrder', { delay: 1000 });
  await tapPlaceOrder(page);
  await navigateTo(page, '/delivery-fee');
  await expect(page).toHaveURL(/payment\?orderId/);
  await page.locator('app-payment').getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(/tabs\/cart/);
});

test('returns the money to the gift card when the order is cancelled', async ({ page, shop }) => {
  const tom = tomOf(shop);
  const card: OwnedCoupon = { code: 'GIFT30', spent: 5 };
  tom.coupons = [card];
  await openCheckout(page, shop, tom);
  await checkout(page).getByRole('button', { name: 'View more coupons' }).click();
  await page.locator('app-more-coupons').getByRole('checkbox', { name: 'GIFT30' }).click();
  await page.locator('app-more-coupons').getByRole('button', { name: 'Use It' }).click();
  await expect(checkout(page)).toContainText('(-)Gift Card Payment');
  const shownAmount = await tapPlaceOrder(page);
  await expect(page).toHaveURL(/payment\?orderId/);
  const { id } = await expectOneOrder(shop, tom, shownAmount);
  expect(card).toMatchObject({ spent: 30, orderId: id });

  await navigateTo(page, `/order-cancel?orderId=${id}`);
  await page.getByRole('radio', { name: 'Payment failed' }).click();
  await page.locator('app-order-cancel').getByRole('button', { name: 'Cancel Order' }).click();
  await expect(page.getByText(`Your order ${id} has been cancelled.`)).toBeVisible();
  expect(card).toMatchObject({ spent: 5, orderId: undefined });
});

test('shows how to continue when the cart, an address or a coupon is no longer valid', async ({ page, shop }) => {
  const tom = tomOf(shop);
  const coupon: OwnedCoupon = { code: 'POINTS1', terms: { usd: 1, minGoodsUsd: 0, validDays: 1 } };
  tom.coupons = [coupon];
  const overrideCartCheck = (body: object) => shop.control.override('checkout/checkCart', { answer: body, times: 1 });
  const lastToast = () => page.evaluate(() => window.toastMessages.at(-1));
  await recordToasts(page);
  const checkoutButton = page.locator('app-cart-foot').getByRole('button', { name: 'Checkout' });
  overrideCartCheck({ res: { state: ResponseState.BackToCart } });
  const lastInStock = products.find(
    ({ deal, discontinued, stock }) => deal?.kind === DealKind.Clearance && !discontinued && stock > 0,
  )!;
  tryAddToCart({ state: shop.state, customer: tom }, tom.id, lastInStock.id, 1);
  await openCheckout(page, shop, tom);
  await expect.poll(lastToast).toContain('Something in your cart has changed.');
  await expect(checkout(page)).toHaveCount(0);

  overrideCartCheck({ res: { state: ResponseState.BillAddressInvalid }, billAddress: tom.addresses[0] });
  await checkoutButton.click();
  const form = page.locator('app-shipping-address-edit');
  await expect(form.getByLabel('Address line 1:')).toHaveValue('1904 Bryant Avenue South');
  await form.getByRole('button', { name: 'close' }).click();
  await expect(checkout(page)).toHaveCount(0);

  await checkoutButton.click();
  await checkout(page).getByLabel('Order Comments:').fill('Please ring twice.');
  // the coupon expires: the checkout reloads its data and keeps the typed comment
  await expect(placeOrder(page)).toBeEnabled();
  coupon.terms!.validDays = 0;
  await tapPlaceOrder(page);
  await expect.poll(lastToast).toContain('Something in your order has changed.');
  await expect(checkout(page).getByLabel('Order Comments:')).toHaveValue('Please ring twice.');
  // the button is enabled again after the costs are loaded
  await expect(placeOrder(page)).toBeEnabled();
  shop.state.stock.set(lastInStock, 0);
  await tapPlaceOrder(page);
  await expect(checkout(page)).toContainText('Sorry, the following item is sold out.');
  await tapPlaceOrder(page);
  await expect(page).toHaveURL(/payment\?orderId/);
  const [{ comment, lines }] = shop.state.orders.of(tom.id);
  expect([comment, lines.some(({ productId }) => productId === lastInStock.id)]).toEqual(['Please ring twice.', false]);
});

test.describe('with a failing network', () => {
  test.use({ expectedErrors: ['net::ERR_FAILED', 'status of 500'] });

  test('finds an order whose response was lost, and places no second one', async ({ page, shop }) => {
    const tom = tomOf(shop);
    await openCheckout(page, shop, tom);
    await expect(placeOrder(page)).toBeEnabled();
    // the server creates the order, but its response is lost, and the list of orders can't be loaded before or afterwards
    await page.route('**/order/getAllOrder/**', (route) => route.abort());
    await page.route('**/checkout/createOrder', async (route) => {
      await route.fetch();
      await route.abort();
    });
    const shownAmount = await tapPlaceOrder(page);
    const checkOutcome = checkout(page).getByRole('button', { name: 'Look for My Order' });
    await expect(checkOutcome).toBeEnabled();
    await expect(placeOrder(page)).toBeHidden();
    // the pending order still has the old address, so the checkout must not show another one
    await expect(checkout(page).getByRole('button', { name: 'CHANGE' }).first()).toBeDisabled();
    await checkOutcome.click();
    await page.unrouteAll();
    await expect(page).toHaveURL(/payment\?orderId/);
    await expectOneOrder(shop, tom, shownAmount);
  });

  test('lets the customer place an order again that never reached the server', async ({ page, shop }) => {
    const tom = tomOf(shop);
    await openCheckout(page, shop, tom);
    shop.control.override('checkout/createOrder', { status: 500, times: 1 });
    await tapPlaceOrder(page);
    await expect(page.getByText('No order has arrived so far. You can place it again.')).toBeVisible();
    const shownAmount = await tapPlaceOrder(page);
    await expect(page).toHaveURL(/payment\?orderId/);
    await expectOneOrder(shop, tom, shownAmount);
  });

  test('does not mistake an old order for one that never reached the server', async ({ page, shop }) => {
    await openCheckout(page, shop, tomOf(shop));
    await expect(placeOrder(page)).toBeEnabled();
    shop.control.override('order/getAllOrder', { answer: null, times: 1 });
    shop.control.override('checkout/createOrder', { status: 500, times: 1 });
    await tapPlaceOrder(page);
    await expect(page.getByText('No order has arrived so far. You can place it again.')).toBeVisible();
  });

  test('places no order and shows an error when its costs can not be checked', async ({ page, shop }) => {
    await openCheckout(page, shop, tomOf(shop));
    await expect(placeOrder(page)).toBeEnabled();
    shop.control.override('checkout/shippingMethodList149', { answer: { state: 500 }, times: 1 });
    await tapPlaceOrder(page);
    await expect(page.getByText('Sorry, something went wrong.')).toBeVisible();
    expect(shop.control.count('checkout/createOrder')).toBe(0);
  });

  test('offers to reload the items that failed to load after a change of address', async ({ page, shop }) => {
    const tom = tomOf(shop);
    tom.addresses.push({ ...tom.addresses[0], ...ADDRESS_IN_CORK, id: 601, addressType: 'NormalAddress' });
    await openCheckout(page, shop, tom);
    await expect(placeOrder(page)).toBeEnabled();
    shop.control.override('checkout/loadCheckoutItems', { status: 500, times: 1 });
    await checkout(page).getByRole('button', { name: 'CHANGE' }).first().click();
    await page.locator('app-shipping-address-list').getByText('Fade Street').click();
    await checkout(page).getByRole('button', { name: 'Reload' }).click();
    await expect(placeOrder(page)).toBeEnabled();
  });

  test('shows the previous address again when the server has not accepted the new one', async ({ page, shop }) => {
    const tom = tomOf(shop);
    tom.addresses.push({ ...tom.addresses[0], ...ADDRESS_IN_CORK, id: 601, addressType: 'NormalAddress' });
    await openCheckout(page, shop, tom);
    // the server has no defined response for a refused address
    for (const override of [{ status: 500 }, { answer: false }, { answer: { state: -1 } }]) {
      await expect(placeOrder(page)).toBeEnabled();
      shop.control.override('checkout/selectAddress', override);
      await checkout(page).getByRole('button', { name: 'CHANGE' }).nth(1).click();
      await page.locator('app-shipping-address-list').getByText('Fade Street').click();
      await expect(placeOrder(page)).toBeEnabled();
      await expect(checkout(page)).not.toContainText('Fade Street');
    }
  });
});
