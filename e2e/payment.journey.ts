import type { Page } from '@playwright/test';
import { displayAmount } from '../local-shop/catalogue';
import { dueOf, type Order, pay, setStatus, statusOf } from '../local-shop/orders';
import type { Shop } from '../local-shop/shop';
import { OrderStatus } from '../src/app/core/records/order-status';
import { ResponseState } from '../src/app/core/response-state';
import { createOrder } from './create-order';
import { type Credentials, signIn, signInByMenu, storeSignIn, TOM, waitForStoredSignIn } from './customers';
import { presetStorage, test as browserTest } from './journey';
import {
  advanceOneMinute,
  type MutationCase,
  navigateTo,
  recordToasts,
  testLoadErrors,
  testMutationErrors,
} from './network-errors';
import { paypalButton, paypalButtons, paypalWindow } from './paypal';
import { expect, type Phone, test } from './phone';

const [EMIRATES, RUSSIA] = [2, 88];
const ROUBLE = 5;

const payment = (page: Page) => page.locator('app-payment');
const method = (page: Page, name: string) => payment(page).getByRole('radio', { name, exact: true });
const due = (page: Page) => payment(page).locator('.zv-due');
const completePage = (page: Page) => page.locator('app-payment-complete');

/** Creates an order for this customer, who has a stored sign-in, and opens its payment page. */
async function openPayment(
  page: Page,
  phone: Phone,
  shop: Shop,
  name: string,
  usd: number,
  { pageForm = 'checkout', zip, country }: { pageForm?: string; zip?: string; country?: number } = {},
) {
  const customer = shop.state.accounts.find(({ firstName }) => firstName === name)!;
  customer.hasSeenVipNews = true;
  if (country === RUSSIA) customer.currencyId = ROUBLE;
  const order = createOrder(shop, customer, usd);
  order.address.countryId = country ?? order.address.countryId;
  order.address.zip = zip ?? order.address.zip;
  await storeSignIn(page, phone, customer.token);
  const { currency } = order;
  await presetStorage(page, { lang: '"en"', currency: JSON.stringify(currency), currencyId: `${currency.id}` });
  await page.goto('/');
  await waitForStoredSignIn(shop);
  // the app opens the home tab at the end of its start, which would replace a page that was opened earlier
  await expect(page.locator('app-home').getByRole('button', { name: 'Add To Wish List' }).first()).toBeVisible();
  await navigateTo(page, `/payment?orderId=${order.id}&payType=0&pageForm=${pageForm}`);
  await expect(due(page)).toBeVisible();
  return { customer, order };
}

/** Expects that the payment page and the local shop both show the order as paid, by exactly these payments. */
async function expectPaid(page: Page, order: Order, ...payments: object[]) {
  await expect(completePage(page)).toContainText('Thank you for your payment!', { timeout: 15_000 });
  await expect(completePage(page)).toContainText(order.id);
  expect([dueOf(order), statusOf(order)]).toEqual([0, OrderStatus.Preparing]);
  expect(order.payments).toMatchObject(payments);
}

async function expectUnpaid(page: Page, order: Order, usd: number) {
  await expect(due(page)).toContainText(displayAmount(usd, order.currency).toFixed(order.currency.scale));
  expect(dueOf(order)).toBe(usd);
}

/** Opens the page of the card company in a window of the phone. Returns its URL. */
async function openCardWindow(page: Page, phone: Phone): Promise<string> {
  await method(page, 'Credit / Debit Card').click();
  await payment(page).getByRole('button', { name: 'Pay Now' }).click();
  await expect.poll(() => phone.callOptions('InAppBrowser.openInWebView')).toHaveLength(1);
  return phone.callOptions('InAppBrowser.openInWebView')[0].url;
}

/** Sends the same request as a button on the page of the card company. */
const chooseInCardWindow = (url: string, choice: string) =>
  fetch(url, { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify({ choice }) });

async function payWithPaypal(page: Page) {
  await paypalButton(page).click();
  await paypalWindow(page).getByRole('button', { name: 'Continue' }).click();
}

test('stays on the payment page when the PayPal payment is cancelled, and accepts a second try', async ({
  page,
  phone,
  shop,
}) => {
  shop.state.paypalFundingSources = ['paypal'];
  const { order } = await openPayment(page, phone, shop, 'Tom', 71.77);
  await method(page, 'Credit / Debit Card via PayPal').click();
  await expect(payment(page)).toContainText('PayPal does not offer this way to pay here.');
  await method(page, 'PayPal').click();
  await paypalButton(page).click();
  await paypalWindow(page).getByRole('button', { name: 'Cancel' }).click();
  await expectUnpaid(page, order, 71.77);
  await paypalButton(page).dblclick();
  await expect(paypalWindow(page).getByRole('button', { name: 'Continue' })).toBeVisible();
  // the back button must not close the page below PayPal's window, since only that page can complete the payment
  await phone.pressBack();
  await paypalWindow(page).getByRole('button', { name: 'Continue' }).click();
  await expectPaid(page, order, { by: 'PayPal', usd: 71.77 });
});

test('confirms a payment only when the server has it, and offers no second one for a paid order', async ({
  page,
  phone,
  shop,
}) => {
  const { order } = await openPayment(page, phone, shop, 'Tom', 71.77);
  const confirmationUrl = `/payment/payment-complete?orderId=${order.id}&payMethod=2&pageForm=checkout`;
  // a response without the order's amounts doesn't mean that nothing is due
  shop.control.override('payment/center', { answer: { needToPayAmount: 0 }, times: 1 });
  await navigateTo(page, confirmationUrl);
  const reload = completePage(page).getByRole('button', { name: 'Reload' });
  await expect(reload).toBeVisible();
  shop.control.override('payment/center', { answer: { orderAmount: {} }, times: 1 });
  await reload.click();
  await expect.poll(() => shop.control.count('payment/center')).toBe(3);
  await reload.click();
  await expect(payment(page).last()).toContainText('Still Need to Pay');
  pay(order, { by: 'PayPal', usd: 71.77 });
  await navigateTo(page, `/payment;visit=9?orderId=${order.id}&payType=0&pageForm=paymentcenter`);
  await expect(payment(page).last()).toContainText('There is nothing left to pay for this order.');
  await expect(payment(page).last().getByRole('button', { name: 'Pay Now' })).toHaveCount(0);
  await navigateTo(page, confirmationUrl);
  await expect(completePage(page)).toContainText('Thank you for your payment!');
});

test('does not offer to pay a cancelled order', async ({ page, phone, shop }) => {
  const { order } = await openPayment(page, phone, shop, 'Tom', 71.77);
  setStatus(order, OrderStatus.Cancelled);
  await navigateTo(page, `/payment;visit=9?orderId=${order.id}&payType=0&pageForm=paymentcenter`);
  await expect(payment(page).last()).toContainText('There is nothing left to pay for this order.');
  await expect(payment(page).last().getByRole('button', { name: 'Pay Now' })).toHaveCount(0);
});

test('asks a visitor to sign in before it shows the payment of an order', async ({ page, shop }) => {
  const [order] = shop.state.orders.of(shop.state.byEmail(TOM.email)!.id);
  await page.goto('/');
  await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  await navigateTo(page, `/payment?orderId=${order.id}&payType=0&pageForm=paymentcenter`);
  await payment(page).getByRole('button', { name: 'Sign In' }).click();
  await signIn(page, TOM);
  await expectUnpaid(page, order, dueOf(order));
});

test('shows the current amount when the server refuses a payment', async ({ page, phone, shop }) => {
  const { order } = await openPayment(page, phone, shop, 'Tom', 71.77, { pageForm: 'paymentcenter' });
  order.costs.goods = 50;
  await paypalButton(page).click();
  await expectUnpaid(page, order, 50);
  pay(order, { by: 'Web', usd: 50 });
  await method(page, 'Check').click();
  await payment(page).getByLabel('Amount:').fill('50');
  await payment(page).getByRole('button', { name: 'Submit' }).click();
  await expect(payment(page)).toContainText('There is nothing left to pay for this order.');
});

test('reloads an outdated amount before the customer pays it', async ({ page, phone, shop }) => {
  const { order } = await openPayment(page, phone, shop, 'Tom', 71.77, { pageForm: 'paymentcenter' });
  await expect(paypalButton(page)).toBeVisible();
  for (const [usd, expectedText] of [
    [50, 'US $21.77'],
    [21.77, 'There is nothing left to pay for this order.'],
  ] as const) {
    pay(order, { by: 'Web', usd });
    await advanceOneMinute(page);
    await paypalButton(page).click();
    await expect(payment(page)).toContainText(expectedText);
  }
  expect(shop.control.count('payment/setMarkExpressCheckout')).toBe(0);
});

test('converts the amount into the chosen PayPal currency at the rate of the order, even if that rate loads slowly', async ({
  page,
  phone,
  shop,
}) => {
  await openPayment(page, phone, shop, 'Tom', 71.77, { country: RUSSIA });
  const euro = shop.state.currencies.find(({ code }) => code === 'EUR')!;
  const rateOfOrder = { ...euro, rate: euro.rate * 0.9 };
  shop.control.override('payment/getCheckOrderCurr', { delay: 2000, answer: rateOfOrder });
  await payment(page).locator('pp-nosupport-curr .zv-choice').click();
  await page.getByRole('radio', { name: 'Euro' }).click();
  await paypalButton(page).click();
  await expect(paypalWindow(page).getByRole('button', { name: 'Continue' })).toBeVisible();
  expect([...shop.state.paypalOrders.values()]).toMatchObject([{ amount: displayAmount(71.77, rateOfOrder) }]);
});

test('accepts a large order in two payments', async ({ page, phone, shop }) => {
  const { order } = await openPayment(page, phone, shop, 'Tom', 600, { pageForm: 'paymentcenter' });
  const amount = payment(page).locator('page-part-payment input');
  for (const [typed, error] of [
    ['0', 'Please enter a valid amount.'],
    // a digit too many must not turn 12 dollars into 12,345
    ['12.345', 'Please enter a valid amount.'],
    ['700', 'This is more than you need to pay.'],
  ]) {
    await amount.fill(typed);
    await paypalButton(page).click();
    await expect(payment(page).getByRole('alert')).toHaveText(error);
  }
  await amount.fill('200');
  await payWithPaypal(page);
  await expectUnpaid(page, order, 400);
  await payWithPaypal(page);
  await expectPaid(page, order, { by: 'PayPal', usd: 200 }, { by: 'PayPal', usd: 400 });
});

test('pays an order in full with a gift card and the cash balance', async ({ page, phone, shop }) => {
  const { order, customer } = await openPayment(page, phone, shop, 'Mara', 30);
  await payment(page).getByRole('button', { name: 'View more coupons' }).click();
  const list = page.locator('app-more-coupons');
  await list.getByRole('checkbox', { name: 'GIFT30' }).click();
  await list.getByRole('button', { name: 'Use It' }).click();
  await expect(due(page)).toContainText('0.00');
  await expect(page.locator('.zv-told')).toContainText('You need to pay: US $0.00');
  await payment(page).getByRole('button', { name: 'Pay Now' }).dblclick();
  await expectPaid(page, order, { by: 'Cash', usd: 11.5 });
  expect([order.coupon, customer.credit]).toEqual([{ code: 'GIFT30', usd: 18.5 }, 6.9]);
});

test('lets the customer confirm an order for which nothing was due from the start', async ({ page, phone, shop }) => {
  const { order } = await openPayment(page, phone, shop, 'Tom', 0);
  await payment(page).getByRole('button', { name: 'Pay Now' }).click();
  await expect(completePage(page)).toContainText(order.id);
  expect(shop.control.count('payment/doCashAndCoupon')).toBe(1);
});

test('recognizes a payment from the cash balance by the response state or by an amount due of 0', async ({
  page,
  phone,
  shop,
}) => {
  await recordToasts(page);
  // prevents the dialog to rate the app
  await presetStorage(page, { appRate: '"1"' });
  const { order, customer } = await openPayment(page, phone, shop, 'Mara', 10, { pageForm: 'paymentcenter' });
  const payNow = payment(page).last().getByRole('button', { name: 'Pay Now' });
  // an unknown state doesn't tell whether the payment was refused
  customer.credit = 4;
  shop.control.override('payment/doCashAndCoupon', { answer: { state: -1 }, times: 1 });
  await payNow.click();
  await expect(due(page)).toContainText('6.00');
  await expect(method(page, 'PayPal')).toBeVisible();
  await expect(payment(page)).toContainText('No payment has arrived so far.');

  for (const [visits, json] of [null, { state: ResponseState.OrderPaid }].entries()) {
    customer.credit = 10;
    const { id } = visits ? createOrder(shop, customer, 10) : order;
    await navigateTo(page, `/payment;visit=${visits}?orderId=${id}&payType=0&pageForm=paymentcenter`);
    await page.route('**/payment/doCashAndCoupon**', async (route) => {
      await route.fetch();
      await route.fulfill({ json });
    });
    await payNow.click();
    await expect(completePage(page).last()).toContainText(id);
  }
  expect(await page.evaluate(() => window.toastMessages)).toHaveLength(1);
  const events = phone.callOptions('FirebaseAnalytics.logEvent').filter(({ name }) => name === 'add_payment_info');
  expect(events).toHaveLength(2);
});

test('reports a bank transfer with two photos of the receipt', async ({ page, phone, shop }) => {
  const photo = { webPath: `data:image/webp;base64,${phone.photo.toString('base64')}`, format: 'webp' };
  phone.methods['Camera.pickImages'] = () => ({ photos: [photo, photo] });
  const { order } = await openPayment(page, phone, shop, 'Tom', 71.77, { pageForm: 'paymentcenter' });
  await method(page, 'Bank Transfer').click();
  const submit = payment(page).getByRole('button', { name: 'Submit' });
  await payment(page).getByLabel('Amount:').fill('71.775');
  await submit.click();
  await expect(payment(page).getByRole('alert')).toHaveCount(3);
  await payment(page).getByLabel('Amount:').fill('71.77');
  await payment(page).getByRole('button', { name: 'Payment Date' }).click();
  // choosing another year must not select a day yet
  const calendar = page.locator('ion-datetime');
  await calendar.locator('.calendar-month-year-toggle').click();
  await calendar.locator('ion-picker-column').last().getByText('2030').click();
  await expect(calendar.locator('.calendar-month-year-toggle')).toContainText('2030');
  await calendar.locator('.calendar-month-year-toggle').click();
  await calendar.locator('.calendar-month').nth(1).getByText('5', { exact: true }).click();
  await payment(page).getByRole('button', { name: 'Choose File' }).click();
  await page.locator('app-camera-preview').getByRole('button', { name: 'Photos on this phone' }).click();
  await expect(payment(page).locator('app-receipts .zv-shots > :not(.pale)')).toHaveCount(2);
  await submit.click();
  await page.locator('app-global-modal').getByRole('button', { name: 'close' }).click();
  await expect(page).toHaveURL(/order-detail\?orderId=/);
  expect(order.payments).toMatchObject([{ by: 'BankTransfer', usd: 71.77, isPending: true }]);
  expect(dueOf(order)).toBe(71.77);
  const [{ query }] = shop.control.requests('payment/doBankTransfer');
  expect(query['fileNames'].split(',')).toHaveLength(2);
  expect(query['paymentDate']).toMatch(/^2030-\d\d-05$/);
});

test('requires the name of the sender for a Russian bank transfer', async ({ page, phone, shop }) => {
  phone.methods['Camera.pickImages'] = () => ({
    photos: [{ webPath: `data:image/webp;base64,${phone.photo.toString('base64')}`, format: 'webp' }],
  });
  const { order } = await openPayment(page, phone, shop, 'Tom', 71.77, { pageForm: 'paymentcenter', country: RUSSIA });
  await method(page, 'Bank Transfer').click();
  const form = payment(page).locator('bank-transfer');
  await form.getByLabel('Payment Amount:').fill('6638.73');
  await form.getByRole('button', { name: 'Transfer Time' }).click();
  await page.locator('ion-datetime .calendar-month').nth(1).getByText('5', { exact: true }).click();
  await form.getByRole('button', { name: 'Choose File' }).click();
  await page.locator('app-camera-preview').getByRole('button', { name: 'Photos on this phone' }).click();
  await expect(form.locator('app-receipts .zv-shots > :not(.pale)')).toHaveCount(1);
  await form.getByRole('button', { name: 'Submit' }).click();
  await expect(form.getByRole('alert')).toHaveText("Please enter the sender's name in English.");
  await form.getByLabel('Sender Name').fill('Anna Petrova');
  await form.getByRole('button', { name: 'Submit' }).click();
  await page.locator('app-global-modal').getByRole('button', { name: 'close' }).click();
  await expect(page).toHaveURL(/order-detail\?orderId=/);
  expect(order.payments).toMatchObject([{ by: 'BankTransfer', isPending: true }]);
});

test('still offers the other payment methods when the window with a payment link fails to open', async ({
  page,
  phone,
  shop,
}) => {
  phone.methods['InAppBrowser.openInWebView'] = () => Promise.reject(new Error('no window'));
  const { order } = await openPayment(page, phone, shop, 'Tom', 71.77, { country: EMIRATES });
  await method(page, 'Bank Transfer').click();
  await payment(page).getByRole('button', { name: 'Request Payment Link' }).click();
  await expect.poll(() => phone.callOptions('InAppBrowser.openInWebView')).toHaveLength(1);
  await method(page, 'PayPal').click();
  await payWithPaypal(page);
  await expectPaid(page, order, { by: 'PayPal', usd: 71.77 });
});

test('lets the customer correct a postal code that PayPal rejects, and pay then', async ({ page, phone, shop }) => {
  const { order } = await openPayment(page, phone, shop, 'Tom', 71.77, { zip: '10001' });
  await paypalButton(page).click();
  const dialog = page.locator('app-global-modal');
  await expect(dialog.getByLabel('Suggested ZIP/Postal Code')).toHaveValue('55401');
  await dialog.getByLabel('Suggested ZIP/Postal Code').fill('5540_');
  await dialog.getByRole('button', { name: 'Confirm and save' }).click();
  await expect(dialog).toContainText('Latin letters, digits, spaces and hyphens only');
  await dialog.getByLabel('Suggested ZIP/Postal Code').fill('55403');
  await dialog.getByRole('button', { name: 'Confirm and save' }).click();
  await expect(dialog).toBeHidden();
  expect(order.address.zip).toBe('55403');
  await payWithPaypal(page);
  await expectPaid(page, order, { by: 'PayPal' });
});

test.describe('card payment', () => {
  const card = (page: Page) => page.frameLocator('iframe[title=Payment]');

  /** Creates an order and opens its card payment in a plain browser, which shows the payment window in a frame. */
  async function openCardPayment(page: Page, shop: Shop, customer: Credentials, country: number, usd = 50) {
    const account = shop.state.byEmail(customer.email)!;
    account.hasSeenVipNews = true;
    const order = createOrder(shop, account, usd);
    order.address.countryId = country;
    await page.goto('/');
    await signInByMenu(page, customer);
    await navigateTo(page, `/payment?orderId=${order.id}&payType=0&pageForm=checkout`);
    await method(page, 'Credit / Debit Card').click();
    return order;
  }

  for (const [company, country] of [
    ['PCart', 103],
    ['PingPong', 88],
    ['Pacy', 34],
  ] as const) {
    browserTest(
      `accepts a ${company} payment after the customer has closed the first payment window`,
      async ({ page, shop }) => {
        const order = await openCardPayment(page, shop, TOM, country);
        const payNow = payment(page).getByRole('button', { name: 'Pay Now' });
        await payNow.click();
        await expect(card(page).getByRole('button', { name: 'Pay', exact: true })).toBeVisible();
        await page.getByRole('button', { name: 'Close window' }).click();
        await expect(payNow).toBeEnabled({ timeout: 10_000 });
        await expectUnpaid(page, order, 50);
        await payNow.click();
        await card(page).getByRole('button', { name: 'Pay', exact: true }).click();
        await expectPaid(page, order, { by: company, usd: 50 });
      },
    );
  }

  browserTest('lets the customer pay the rest while a first part payment is not booked yet', async ({ page, shop }) => {
    const order = await openCardPayment(page, shop, TOM, 103, 600);
    const payNow = payment(page).getByRole('button', { name: 'Pay Now' });
    await payment(page).locator('page-part-payment input').fill('200');
    shop.state.cardPayments.set(order.id, 'paid');
    await payNow.click();
    await card(page).getByRole('button', { name: 'Close', exact: true }).click();
    await expect(completePage(page)).toContainText('Thank you for your payment!');
    await expect(completePage(page)).toContainText('Please pay the rest as well.');
    await navigateTo(page, `/payment;visit=2?orderId=${order.id}&payType=0&pageForm=paymentcenter`);
    await expect(payment(page)).toContainText('No payment has arrived so far.');
    await method(page, 'Credit / Debit Card').click();
    await payNow.click();
    await page.getByRole('button', { name: 'Close window' }).click();
    await expect(payNow).toBeEnabled({ timeout: 10_000 });
  });

  browserTest('accepts a second card through PayPal when the first one is declined', async ({ page, shop }) => {
    const order = await openCardPayment(page, shop, TOM, 103);
    await method(page, 'Credit / Debit Card via PayPal').click();
    const form = paypalButtons(page);
    await form.getByRole('button', { name: 'Debit or Credit Card' }).click();
    await form.getByLabel('Card number').fill('4000');
    await form.getByRole('button', { name: 'Pay with card' }).click();
    await expect(form.getByText('This card was declined.')).toBeVisible();
    // PayPal doesn't report a declined card to the page, so the coupons stay locked until the customer gives up
    await expect(payment(page).locator('zv-cash-coupon')).toHaveAttribute('inert');
    await payment(page).getByRole('button', { name: 'PayPal Is Not Taking My Card' }).click();
    await expect(payment(page).getByRole('button', { name: 'Pay Now' })).toBeEnabled();
    await expect(payment(page).locator('zv-cash-coupon')).not.toHaveAttribute('inert');
    await method(page, 'Credit / Debit Card via PayPal').click();
    await form.getByRole('button', { name: 'Debit or Credit Card' }).click();
    await form.getByLabel('Card number').fill('4001');
    await form.getByRole('button', { name: 'Pay with card' }).click();
    await expectPaid(page, order, { by: 'PayPal', usd: 50 });
  });

  browserTest('accepts a payment by a payment link that was closed and requested again', async ({ page, shop }) => {
    const order = await openCardPayment(page, shop, TOM, EMIRATES);
    await method(page, 'Bank Transfer').click();
    const requestLink = payment(page).getByRole('button', { name: 'Request Payment Link' });
    await requestLink.click();
    await expect(card(page).getByRole('button', { name: 'Pay', exact: true })).toBeVisible();
    const src = await page.locator('iframe').getAttribute('src');
    expect(new URL(src!, page.url()).searchParams.get('url')).toMatch(/shop=Beads%26More$/);
    await page.getByRole('button', { name: 'Close window' }).click();
    await expect(requestLink).toBeEnabled();
    const link = `https://payoneer.test/pay?invoice=${order.id}&payer=${TOM.id}`;
    shop.control.override('payment/getPayoneerUrl', { answer: { state: 0, data: encodeURIComponent(link) } });
    await requestLink.click();
    await card(page).getByRole('button', { name: 'Pay', exact: true }).click();
    await expect(page).toHaveURL(/order-detail\?orderId=/);
    expect(order.payments).toMatchObject([{ by: 'Payoneer', usd: 50 }]);
  });

  browserTest('opens the list of unpaid orders when the card is declined', async ({ page, shop }) => {
    const order = await openCardPayment(page, shop, TOM, 103);
    await payment(page).getByRole('button', { name: 'Pay Now' }).click();
    await card(page).getByRole('button', { name: 'Decline' }).click();
    await expect(page).toHaveURL(/order-list\?orderStatus=1/);
    expect(dueOf(order)).toBe(50);
  });

  test("closes the payment window when its last page is on the shop's web site", async ({ page, phone, shop }) => {
    const { order } = await openPayment(page, phone, shop, 'Tom', 71.77);
    const url = await openCardWindow(page, phone);
    await chooseInCardWindow(url, 'pay');
    const lastUrl = 'https://www.zorvani.test/mobile/closePcartUI';
    await phone.raise('InAppBrowser.browserPageNavigationCompleted', { url: lastUrl });
    await expectPaid(page, order, { by: 'PCart', usd: 71.77 });
  });

  test('finds a card payment when the window was closed before the phone received the result', async ({
    page,
    phone,
    shop,
  }) => {
    const { order } = await openPayment(page, phone, shop, 'Tom', 71.77);
    const url = await openCardWindow(page, phone);
    // the address of another site must not count as the result of the payment
    await phone.raise('InAppBrowser.browserPageNavigationCompleted', { url: `https://x.test/mobile/closePcartUI` });
    expect(phone.callOptions('InAppBrowser.close')).toHaveLength(0);
    await chooseInCardWindow(url, 'pay');
    await phone.raise('InAppBrowser.browserClosed');
    await expectPaid(page, order, { by: 'PCart', usd: 71.77 });
  });
});

test('shows the typed amount above the keyboard of a small phone after a payment has not arrived', async ({
  page,
  phone,
  shop,
}) => {
  await openPayment(page, phone, shop, 'Tom', 600, { pageForm: 'paymentcenter' });
  await openCardWindow(page, phone);
  await phone.raise('InAppBrowser.browserClosed');
  await expect(due(page)).toContainText('No payment has arrived so far.', { timeout: 30_000 });
  await page.setViewportSize({ width: 320, height: 568 });
  const amount = payment(page).locator('page-part-payment input');
  await amount.click();
  // the keyboard shrinks the page
  await page.setViewportSize({ width: 320, height: 300 });
  const isVisible = (field: Element) => {
    const { x, y, width, height } = field.getBoundingClientRect();
    return document.elementFromPoint(x + width / 2, y + height / 2) === field;
  };
  await expect.poll(() => amount.evaluate(isVisible)).toBe(true);
});

test.describe('after the phone has ended the app during a card payment', () => {
  for (const [outcome, choice, message] of [
    ['paid', 'pay', 'Thank you for your payment!'],
    ['not paid', 'close', 'No payment has arrived so far.'],
  ]) {
    test(`shows the outcome of the payment at the next start: ${outcome}`, async ({ page, phone, shop }) => {
      const { order } = await openPayment(page, phone, shop, 'Tom', 71.77);
      const url = await openCardWindow(page, phone);
      await chooseInCardWindow(url, choice);
      await page.goto('/');
      await expect(page.getByText(message)).toBeVisible();
      expect(order.payments).toHaveLength(choice === 'pay' ? 1 : 0);
    });
  }

  test('does not thank for the payment of an order that was cancelled meanwhile', async ({ page, phone, shop }) => {
    const { order } = await openPayment(page, phone, shop, 'Tom', 71.77);
    await openCardWindow(page, phone);
    await page.goto('/');
    await expect(page.getByText('No payment has arrived so far.')).toBeVisible();
    await phone.pressBack();
    await expect(payment(page)).toHaveCount(0);
    await navigateTo(page, `/order-cancel?orderId=${order.id}`);
    await page.locator('app-order-cancel').getByRole('button', { name: 'Cancel Order' }).click();
    await expect(page.getByText(`Your order ${order.id} has been cancelled.`)).toBeVisible();
    await page.goto('/');
    await expect(page.locator('app-home').getByRole('button', { name: 'Add To Wish List' }).first()).toBeVisible();
    // the app would open the payment now
    await page.waitForTimeout(2000);
    await expect(page).toHaveURL(/tabs\/home/);
  });
});

test.describe('with a failing network', () => {
  test.use({ expectedErrors: ['status of', 'ERR_'], actionTimeout: 10_000 });

  test('finds an approved PayPal payment whose response was lost, and does not repeat it', async ({
    page,
    phone,
    shop,
  }) => {
    const { order } = await openPayment(page, phone, shop, 'Tom', 71.77);
    shop.control.override('payment/getMarkExpressCheckoutDetails', { lose: true });
    await payWithPaypal(page);
    await expectPaid(page, order, { by: 'PayPal', usd: 71.77 });
    expect(shop.control.count('payment/getMarkExpressCheckoutDetails')).toBe(1);
  });

  test('offers no further payment until the outcome of the last one is known', async ({ page, phone, shop }) => {
    const { order } = await openPayment(page, phone, shop, 'Tom', 71.77);
    await expect(paypalButton(page)).toBeVisible();
    shop.control.override('payment/getMarkExpressCheckoutDetails', { lose: true });
    shop.control.override('payment/center', { status: 500 });
    await payWithPaypal(page);
    const checkOutcome = payment(page).getByRole('button', { name: 'Look for My Payment' });
    await expect(checkOutcome).toBeEnabled({ timeout: 15_000 });
    await expect(paypalButton(page)).toBeHidden();
    shop.control.reset();
    await checkOutcome.click();
    await expectPaid(page, order, { by: 'PayPal', usd: 71.77 });
  });

  test('keeps the typed payment data after a failed refresh and after an expired sign-in', async ({
    page,
    phone,
    shop,
  }) => {
    const { customer } = await openPayment(page, phone, shop, 'Tom', 71.77, { pageForm: 'paymentcenter' });
    await method(page, 'Bank Transfer').click();
    const typed = payment(page).locator('bank-transfer').getByLabel('Amount:');
    await typed.fill('71.77');
    const pullDown = () =>
      payment(page)
        .locator('ion-refresher')
        .evaluate((refresher) => refresher.dispatchEvent(new CustomEvent('ionRefresh')));
    for (const endpoint of ['payment/getAllPayMethod', 'payment/center']) {
      shop.control.override(endpoint, { status: 500 });
      await pullDown();
      const message = page.locator('ion-toast', { hasText: 'Loading failed.' });
      await expect(message).toBeVisible();
      await expect(typed).toHaveValue('71.77');
      shop.control.reset();
      await expect(message).toHaveCount(0);
    }
    customer.token = 'new-token';
    await pullDown();
    await signIn(page, TOM);
    await expect(typed).toBeVisible();
    await expect(typed).toHaveValue('71.77');
  });

  test('tells the customer after each failure whether the payment was made', async ({ page, phone, shop }) => {
    test.setTimeout(240_000);
    await recordToasts(page);
    // prevents the dialog to rate the app
    await presetStorage(page, { appRate: '"1"' });
    const { customer } = await openPayment(page, phone, shop, 'Mara', 10);
    const newPaymentUrl = (pageForm: string) =>
      `/payment?orderId=${createOrder(shop, customer, 10).id}&payType=0&pageForm=${pageForm}`;
    const payNow: MutationCase = {
      endpoint: 'payment/doCashAndCoupon',
      mayBeEmpty: true,
      unknownOutcomeText: 'No payment has arrived so far. If you have paid, please wait a little before you pay again.',
      button: (page) => payment(page).getByRole('button', { name: 'Pay Now' }),
      expectedResult: completePage,
    };
    await testMutationErrors('paying with coupon and cash', payNow, page, shop);
    customer.credit = 0;
    const check: MutationCase = {
      endpoint: 'payment/doCheck',
      path: newPaymentUrl('paymentcenter'),
      prepare: async (page) => {
        await method(page, 'Check').click();
        await payment(page).getByLabel('Amount:').fill('10');
      },
      button: (page) => payment(page).getByRole('button', { name: 'Submit' }),
      expectedResult: (page) => page.locator('app-payment-complete:not(.ion-page-hidden)'),
    };
    await testMutationErrors('reporting a check', check, page, shop);
    const photo = { webPath: `data:image/webp;base64,${phone.photo.toString('base64')}`, format: 'webp' };
    phone.methods['Camera.pickImages'] = () => ({ photos: [photo] });
    const transfer: MutationCase = {
      endpoint: 'payment/doBankTransfer',
      path: newPaymentUrl('paymentcenter'),
      prepare: async (page) => {
        const receipt = payment(page).locator('app-receipts .zv-shots > :not(.pale)');
        if (await receipt.isVisible()) return;
        await method(page, 'Bank Transfer').click();
        await payment(page).getByLabel('Amount:').fill('10');
        await payment(page).getByRole('button', { name: 'Payment Date' }).click();
        await page.locator('ion-datetime .calendar-month').nth(1).getByText('5', { exact: true }).click();
        await payment(page).getByRole('button', { name: 'Choose File' }).click();
        await page.locator('app-camera-preview').getByRole('button', { name: 'Photos on this phone' }).click();
        await expect(receipt).toBeVisible();
      },
      button: (page) => payment(page).getByRole('button', { name: 'Submit' }),
      expectedResult: (page) => page.locator('app-global-modal'),
    };
    await testMutationErrors('reporting a bank transfer', transfer, page, shop);
  });

  test('offers to reload a payment page that failed to load', async ({ page, phone, shop }) => {
    test.setTimeout(240_000);
    await recordToasts(page);
    const { order } = await openPayment(page, phone, shop, 'Tom', 71.77);
    const path = `/payment?orderId=${order.id}&payType=0&pageForm=paymentcenter`;
    const paypalMethod = (page: Page) => method(page, 'PayPal');
    await testLoadErrors(
      'amount to pay',
      { endpoint: 'payment/center', path, loadedContent: paypalMethod },
      page,
      shop,
    );
    await testLoadErrors(
      'payment methods',
      { endpoint: 'payment/getAllPayMethod', path, loadedContent: paypalMethod },
      page,
      shop,
    );
  });
});
