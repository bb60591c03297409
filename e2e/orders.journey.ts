import type { Locator, Page } from '@playwright/test';
import { dateIn } from '../local-shop/dates';
import { advanceOrder } from '../local-shop/orders';
import type { Shop } from '../local-shop/shop';
import { ResponseState } from '../src/app/core/response-state';
import { createOrder } from './create-order';
import { signIn, storeSignIn, TOM, waitForStoredSignIn } from './customers';
import { presetStorage } from './journey';
import { confirmButton, navigateTo } from './network-errors';
import { paypalButton, paypalWindow } from './paypal';
import { expect, test } from './phone';

/** Orders of Tom's: an unpaid one, one that arrived long ago, and one with two products that are out of stock. */
const [UNPAID_ORDER, OLD_ORDER, SHORT_ORDER] = ['26050818', '26045448', '26050248'];

const list = (page: Page) => page.locator('app-order-list:not(.ion-page-hidden)');
const card = (page: Page, id: string) => list(page).locator('article').filter({ hasText: id });
const detail = (page: Page) => page.locator('app-order-detail:not(.ion-page-hidden)');

async function openList(page: Page): Promise<void> {
  await navigateTo(page, '/order-list?orderStatus=0');
  await expect(list(page).locator('article').first()).toBeVisible({ timeout: 20_000 });
}

const advanceTo = (shop: Shop, status: string) => {
  while (advanceOrder(shop.state.orders.byNumber(UNPAID_ORDER)) !== status);
};

test.beforeEach(async ({ page, phone, shop }) => {
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await waitForStoredSignIn(shop);
});

test('shows the status of an order from its payment to the review', async ({ page, phone, shop }) => {
  await openList(page);
  await expect(card(page, UNPAID_ORDER)).toContainText('Pending');
  await expect(card(page, UNPAID_ORDER).locator('.zv-clock')).toHaveText(/^4\d:\d\d:\d\d$/);
  await card(page, UNPAID_ORDER).getByRole('button', { name: 'View Order' }).click();
  await expect(detail(page)).toContainText('Still Need to Pay:');

  // paid meanwhile: the list updates the order with a single request
  advanceTo(shop, 'Preparing');
  const requestsBefore = shop.control.count('order/getAllOrder');
  await phone.pressBack();
  await expect(card(page, UNPAID_ORDER)).toContainText('Preparing');
  await expect(card(page, UNPAID_ORDER).getByRole('button', { name: 'Make Payment' })).toHaveCount(0);
  await expect(list(page)).toContainText('Awaiting Payment (1)');
  expect(shop.control.count('order/getAllOrder')).toBe(requestsBefore + 1);

  advanceTo(shop, 'Sent');
  await card(page, UNPAID_ORDER).getByRole('button', { name: 'View Order' }).click();
  await expect(detail(page).locator('app-order-tracking')).toContainText('track.example.com');
  await detail(page).getByRole('button', { name: 'Review' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' }).click();

  const review = page.locator('app-order-review');
  await review.getByRole('button', { name: 'Submit' }).click();
  await expect(review.getByRole('alert')).toHaveText([/quality of our products/, /shipment/]);
  for (const [part, stars] of Object.entries({ 'Product Quality': '5', Shipment: '4' })) {
    await review.getByRole('group', { name: part }).getByRole('button', { name: stars }).click();
  }
  await review.getByRole('textbox', { name: 'Shipment' }).fill('<b>Fast</b> & well packed');
  await review.getByRole('button', { name: 'Submit' }).click();
  await expect(detail(page).locator('app-given-review')).toContainText('Fast & well packed');
  expect(shop.state.orders.byNumber(UNPAID_ORDER)!.review).toMatchObject({ qualityScore: 5, shipmentScore: 4 });
});

test('downloads pictures of ordered products, uploads a customer photo, and filters the purchase history by date', async ({
  page,
  phone,
  shop,
}) => {
  await navigateTo(page, `/order-detail?orderId=${OLD_ORDER}`);
  // the pictures have moved to a URL with non-ASCII characters
  const message = '{shop}/image/category/en/agate-slice.webp?für=Tom';
  shop.control.override('order/getAllItemImageUrl', { answer: { state: ResponseState.Success, message } });
  await detail(page).getByRole('button', { name: 'Download All Images' }).click();
  await expect.poll(() => phone.sharedFiles).toEqual([phone.photo]);

  await detail(page).locator('app-ordered-goods .zv-peek').first().click();
  await page.getByRole('button', { name: 'Upload Your Pictures' }).first().click();
  const upload = page.locator('app-upload-imgs');
  await upload.getByRole('button', { name: 'Choose File' }).click();
  await upload.getByLabel('Category').click();
  await page.locator('app-picker-sheet-modal').getByRole('button', { name: 'Bracelet' }).click();
  await upload.getByRole('button', { name: 'Submit' }).click();
  await expect(upload).toHaveCount(0);
  expect(shop.state.savedItems.of(1002).ownPhotos).toHaveLength(1);

  await navigateTo(page, '/purchase-history');
  const purchaseHistory = page.locator('app-purchase-history');
  const rows = purchaseHistory.locator('app-product-row');
  await expect(rows.first()).toBeVisible();
  const beginDate = purchaseHistory.getByRole('button', { name: 'Order Date' });
  await beginDate.click();
  await page.locator('app-date-sheet').getByRole('button', { name: 'Clear' }).click();
  await expect(beginDate).toHaveText('DD / MM / YYYY');
  await purchaseHistory.getByRole('button', { name: 'Past Month' }).click();
  await purchaseHistory.getByLabel('Item Code / Name').press('Enter');
  // the field loses the focus, so that the keyboard doesn't cover the results
  await expect(purchaseHistory.getByLabel('Item Code / Name')).not.toBeFocused();
  const monthAgo = dateIn(-32);
  const days = () => rows.allTextContents().then((texts) => texts.map((text) => /\d{4}-\d\d-\d\d/.exec(text)![0]));
  await expect.poll(async () => (await days()).sort()[0] >= monthAgo).toBe(true);
  await purchaseHistory.getByRole('button', { name: 'Reset' }).click();
  await expect.poll(async () => (await days()).sort()[0] < monthAgo).toBe(true);
});

test('cancels an order, and puts the products of another one into the cart again', async ({ page, phone, shop }) => {
  await openList(page);
  await card(page, UNPAID_ORDER).getByRole('button', { name: 'Cancel' }).click();
  const cancelPage = page.locator('app-order-cancel');
  await expect(cancelPage.getByRole('radio', { name: "I don't want it any more" })).toBeChecked();
  await cancelPage.getByRole('radio', { name: 'Other' }).click();
  await cancelPage.getByRole('textbox').fill(' wrong size');
  shop.control.override('order/cancel', { delay: 1000, times: 1 });
  await cancelPage.getByRole('button', { name: 'Cancel Order' }).click();
  // the back button is ignored until the response arrives, since that opens another page
  await expect(page.locator('ion-loading')).toBeVisible();
  await phone.pressBack();
  await expect(list(page)).toContainText(`Your order ${UNPAID_ORDER} has been cancelled.`);
  await expect(card(page, UNPAID_ORDER).locator('.zv-status')).toHaveText('Cancelled');
  expect(shop.state.orders.byNumber(UNPAID_ORDER)!.cancelReason).toBe('Other: wrong size');

  await phone.pressBack();
  await card(page, OLD_ORDER).getByRole('button', { name: 'Order Again' }).click();
  await expect(page.locator('app-cart-line').first()).toBeVisible();
  // products that are out of stock are not added
  const { id } = shop.state.byEmail(TOM.email)!;
  await expect(page.locator('app-cart-line')).toHaveCount(shop.state.cart(id).length);
});

test('filters the list of orders by status and by product', async ({ page, shop }) => {
  await openList(page);
  // the last such order has been settled meanwhile: the filter can still be removed
  const emptyList = { orderBeanList: [], pageCount: 0, awaitingPaymentQty: 0, replacementOrderQty: 0 };
  shop.control.override('order/getAllOrder', { answer: emptyList, times: 1 });
  await list(page).getByRole('button', { name: 'Replacement Needed (1)' }).click();
  await expect(list(page)).toContainText('There is nothing here yet');
  await list(page).getByRole('button', { name: 'Replacement Needed (0)' }).click();
  await expect(list(page).locator('article').first()).toBeVisible();
  await list(page).getByRole('button', { name: 'All', exact: true }).click();
  await page.locator('app-picker-sheet-modal').getByRole('button', { name: 'Sent' }).click();
  await expect(list(page).locator('article .zv-status')).toHaveText(['Sent', 'Sent']);
  await list(page).getByPlaceholder('Item Code / Name').fill('no such thing');
  await list(page).getByRole('button', { name: 'Search' }).click();
  await expect(list(page)).toContainText('There is nothing here yet');
  // clearing the search
  await list(page).getByPlaceholder('Item Code / Name').fill('');
  await list(page).locator('ion-refresher').dispatchEvent('ionRefresh');
  await expect(list(page).locator('article')).toHaveCount(2);
});

test('adds new orders to the list on the way back from an order, and ignores the response to an outdated filter', async ({
  page,
  phone,
  shop,
}) => {
  await openList(page);
  await card(page, UNPAID_ORDER).getByRole('button', { name: 'View Order' }).click();
  await expect(detail(page)).toContainText('Still Need to Pay:');
  const { id } = createOrder(shop, shop.state.byToken(TOM.token)!, 20);
  await phone.pressBack();
  await expect(list(page).locator('article').first()).toContainText(id);

  await card(page, UNPAID_ORDER).getByRole('button', { name: 'View Order' }).click();
  await expect(detail(page)).toContainText('Still Need to Pay:');
  shop.control.override('order/getAllOrder', { delay: 2500, times: 1 });
  await phone.pressBack();
  await list(page).getByRole('button', { name: 'All', exact: true }).click();
  await page.locator('app-picker-sheet-modal').getByRole('button', { name: 'Finished' }).click();
  await expect(list(page).locator('article')).toHaveCount(4);
  await page.waitForTimeout(2500);
  await expect(list(page).locator('article')).toHaveCount(4);
});

/** Holds back all responses of these endpoints until the returned function is called. */
async function delayResponses(page: Page, ...endpoints: string[]): Promise<() => void> {
  let sendResponses!: () => void;
  const delay = new Promise<void>((resolve) => (sendResponses = resolve));
  for (const endpoint of endpoints)
    await page.route(`**/${endpoint}/**`, (route) => delay.then(() => route.continue()));
  return sendResponses;
}

test('keeps the scroll position and removes outdated buttons when an order has changed', async ({
  page,
  phone,
  shop,
}) => {
  advanceTo(shop, 'Sent');
  for (let i = 0; i < 12; i++) createOrder(shop, shop.state.byToken(TOM.token)!, 20);
  await openList(page);
  const order = card(page, UNPAID_ORDER);
  const confirmButtons = (screen: Locator) => screen.getByRole('button', { name: /^Confirm/ });
  await expect(async () => {
    await list(page).locator('article').last().scrollIntoViewIfNeeded();
    await expect(order).toBeAttached({ timeout: 300 });
  }).toPass();
  await expect(list(page)).toContainText('Replacement Needed (1)');
  shop.control.override('order/confirmReceive', { answer: { state: 1 }, times: 1 });
  let sendResponses = await delayResponses(page, 'order/getAllOrder');
  await confirmButtons(order).click();
  await confirmButton(page).click();
  await expect(confirmButtons(order)).toHaveCount(0);
  await expect(order).toBeInViewport();
  sendResponses();
  await expect(confirmButtons(order)).toBeInViewport();

  await order.getByRole('button', { name: 'View Order' }).click();
  await expect(confirmButtons(detail(page))).toBeVisible();
  sendResponses = await delayResponses(page, 'order/getAllOrder', 'order/detail');
  await confirmButtons(detail(page)).click();
  await confirmButton(page).click();
  await expect(confirmButtons(detail(page))).toHaveCount(0);
  await expect(detail(page)).toContainText('Sent');
  // an overlay that is still closing would handle the back button
  await expect(page.locator('ion-alert, ion-loading')).toHaveCount(0);
  await phone.pressBack();
  await expect(order.locator('.zv-status')).toHaveText('Sent');
  await expect(confirmButtons(order)).toHaveCount(0);
  sendResponses();
  await expect(order.getByRole('button', { name: 'Order Again' })).toBeInViewport();
});

for (const [place, path, endpoint] of [
  ['list', '/order-list?orderStatus=0', 'order/getAllOrder'],
  ['order page', `/order-detail?orderId=${UNPAID_ORDER}`, 'order/detail'],
]) {
  test(`ignores an outdated response after an order has changed: ${place}`, async ({ page, phone, shop }) => {
    advanceTo(shop, 'Sent');
    await navigateTo(page, path);
    const order = place === 'list' ? card(page, UNPAID_ORDER) : detail(page);
    const confirmButtons = order.getByRole('button', { name: /^Confirm/ });
    await expect(confirmButtons).toBeVisible();
    await phone.tapPushMessage({ link: '/contact-us' });
    await expect(page.locator('app-contact-us')).toBeVisible();
    let sendOldResponse!: () => void;
    const oldResponse = new Promise<void>((resolve) => (sendOldResponse = resolve));
    const request = page.waitForRequest(`**/${endpoint}/**`);
    await page.route(
      `**/${endpoint}/**`,
      async (route) => {
        const response = await route.fetch();
        await oldResponse;
        // fails if the app has cancelled the request
        await route.fulfill({ response }).catch(() => undefined);
      },
      { times: 1 },
    );
    await phone.pressBack();
    await request;
    await order.getByRole('button', { name: 'Review' }).click();
    await confirmButton(page).click();
    await expect(page.locator('app-order-review')).toBeVisible();
    sendOldResponse();
    await page.waitForTimeout(300);
    const sendResponses = await delayResponses(page, endpoint);
    await phone.pressBack();
    await expect(order).toBeVisible();
    await expect(confirmButtons).toHaveCount(0);
    sendResponses();
    await expect(order.getByRole('button', { name: /Order$|Again$/ }).last()).toBeVisible();
  });
}

for (const [place, path, endpoint] of [
  ['list', '/order-list?orderStatus=0', 'order/getAllOrder'],
  ['order page', `/order-detail?orderId=${UNPAID_ORDER}`, 'order/detail'],
]) {
  test(`hides the payment button after the order was paid: ${place}`, async ({ page, phone }) => {
    await navigateTo(page, path);
    const order = place === 'list' ? card(page, UNPAID_ORDER) : detail(page);
    const paymentButtons = order.getByRole('button', { name: /^(Make Payment|Cancel)/ });
    await paymentButtons.filter({ hasText: 'Make Payment' }).click();
    await paypalButton(page).click();
    await paypalWindow(page).getByRole('button', { name: 'Continue' }).click();
    await page.getByRole('button', { name: 'Later' }).click();
    await expect(page.locator('app-picker-sheet-modal')).toHaveCount(0);
    const sendResponses = await delayResponses(page, endpoint);
    await phone.pressBack();
    await expect(order).toBeVisible();
    await expect(paymentButtons).toHaveCount(0);
    sendResponses();
    await expect(order).toContainText('Preparing');
  });
}

test('hides the review button after the order was reviewed', async ({ page, phone }) => {
  await openList(page);
  const reviewButton = card(page, OLD_ORDER).getByRole('button', { name: 'Review' });
  await reviewButton.click();
  const review = page.locator('app-order-review');
  for (const part of ['Product Quality', 'Shipment']) {
    await review.getByRole('group', { name: part }).getByRole('button', { name: '5' }).click();
  }
  await review.getByRole('button', { name: 'Submit' }).click();
  await expect(detail(page).locator('app-given-review')).toBeVisible();
  await delayResponses(page, 'order/getAllOrder');
  await phone.pressBack();
  await expect(card(page, OLD_ORDER)).toBeVisible();
  await expect(reviewButton).toHaveCount(0);
});

test('shows an order that changes while its page is loading', async ({ page, shop }) => {
  advanceTo(shop, 'Sent');
  await navigateTo(page, `/order-detail?orderId=${UNPAID_ORDER}`);
  const sendResponse = await delayResponses(page, 'order/confirmReceive');
  await detail(page)
    .getByRole('button', { name: /^Confirm/ })
    .click();
  await confirmButton(page).click();
  await expect(page.locator('ion-loading')).toBeVisible();
  // the loading overlay doesn't block the back button of the browser
  await page.goBack();
  await expect(detail(page)).toHaveCount(0);
  shop.control.override('order/detail', { delay: 3000, times: 1 });
  const request = page.waitForRequest('**/order/detail/**');
  await page.goForward();
  await request;
  sendResponse();
  await expect(detail(page).getByRole('button', { name: 'Order Again' })).toBeVisible();
});

test('hides the options for missing products after the customer has chosen one', async ({ page, shop }) => {
  await navigateTo(page, `/order-detail?orderId=${SHORT_ORDER}`);
  const replacementOptions = page.locator('app-stock-decision');
  await replacementOptions.getByRole('button', { name: 'Ship what is ready, send the rest later' }).click();
  shop.control.override('replacement/partOrder', { answer: { status: true }, times: 1 });
  const sendResponses = await delayResponses(page, 'order/detail');
  await page.locator('app-global-modal').getByRole('button', { name: 'Confirm' }).click();
  await expect(replacementOptions).toHaveCount(0);
  sendResponses();
  // the reloaded order still has missing products
  await expect(replacementOptions).toBeVisible();
});

test.describe('with a failing network', () => {
  test.use({ expectedErrors: ['500', 'ERR_'] });

  test('confirms the cancellation when the customer repeats it after an unknown outcome', async ({ page, shop }) => {
    await navigateTo(page, `/order-cancel?orderId=${UNPAID_ORDER}`);
    const cancelButton = page.locator('app-order-cancel').getByRole('button', { name: 'Cancel Order' });
    shop.control.override('order/cancel', { lose: true, times: 1 });
    shop.control.override('order/detail', { status: 500, times: 2 });
    await cancelButton.click();
    await expect(page.getByText('Please look before you try again.')).toBeVisible();
    await cancelButton.click();
    await expect(list(page)).toContainText(`Your order ${UNPAID_ORDER} has been cancelled.`);
  });

  for (const trigger of ['pulling the list down', 'returning from an order']) {
    test(`removes the old results when loading a changed search fails after ${trigger}`, async ({
      page,
      phone,
      shop,
    }) => {
      await openList(page);
      await list(page).getByPlaceholder('Item Code / Name').fill('no such thing');
      const returnsToList = trigger.startsWith('returning');
      if (returnsToList) {
        await list(page).locator('article').first().getByRole('button', { name: 'View Order' }).click();
        await expect(detail(page).locator('app-money-lines').first()).toBeVisible();
      }
      shop.control.override('order/getAllOrder', { status: 500 });
      if (returnsToList) await phone.pressBack();
      else await list(page).locator('ion-refresher').dispatchEvent('ionRefresh');
      const reload = list(page).getByRole('button', { name: 'Reload' });
      await expect(reload).toBeVisible();
      await expect(list(page).locator('article')).toHaveCount(0);
      shop.control.reset();
      await reload.click();
      await expect(list(page)).toContainText('There is nothing here yet');
    });
  }

  test('offers to reload the list when it fails to load after an order was paid', async ({ page, phone, shop }) => {
    await openList(page);
    await card(page, UNPAID_ORDER).getByRole('button', { name: 'View Order' }).click();
    await detail(page).getByRole('button', { name: 'Make Payment' }).click();
    await expect(page.locator('app-payment .zv-due')).toBeVisible();
    advanceTo(shop, 'Preparing');
    await phone.pressBack();
    await expect(detail(page)).toContainText('Preparing');
    shop.control.override('order/getAllOrder', { status: 500 });
    await phone.pressBack();
    const reload = list(page).getByRole('button', { name: 'Reload' });
    await expect(reload).toBeVisible();
    shop.control.reset();
    await reload.click();
    await expect(card(page, UNPAID_ORDER)).toContainText('Preparing');
  });

  test('offers to reload an order that fails to load after it was paid through a push message', async ({
    page,
    phone,
    shop,
  }) => {
    await navigateTo(page, `/order-detail?orderId=${UNPAID_ORDER}`);
    await expect(detail(page).getByRole('button', { name: 'Make Payment' })).toBeVisible();
    await phone.tapPushMessage({ link: `/payment?orderId=${UNPAID_ORDER}&payType=0&pageForm=paymentcenter` });
    await paypalButton(page).click();
    await paypalWindow(page).getByRole('button', { name: 'Continue' }).click();
    await page.getByRole('button', { name: 'Later' }).click();
    await expect(page.locator('app-picker-sheet-modal')).toHaveCount(0);
    shop.control.override('order/detail', { status: 500 });
    await phone.pressBack();
    await expect(detail(page).getByRole('button', { name: 'Reload' })).toBeVisible();
    await expect(detail(page).getByRole('button', { name: /^(Make Payment|Cancel)/ })).toHaveCount(0);
  });
});

test.describe('without a stored sign-in', () => {
  test('asks the visitor to sign in before it shows an order', async ({ browser, shop }) => {
    const page = await browser.newPage({ baseURL: shop.url });
    await presetStorage(page, { firstLoginApp: 'true' });
    await page.goto('/');
    await expect(page.locator('app-home')).toBeVisible();
    await navigateTo(page, `/order-detail?orderId=${OLD_ORDER}`);
    await signIn(page, TOM);
    await expect(detail(page)).toContainText(`Order Details ${OLD_ORDER}`);
    await page.close();
  });
});
