import type { Locator, Page } from '@playwright/test';
import { dateIn } from '../local-shop/dates';
import { advanceOrder } from '../local-shop/orders';
import type { Shop } from '../local-shop/shop';
import { ResponseState } from '../src/app/core/response-state';
import { createOrder } from './create-order';
import { signIn, storeSignIn, TOM } from './customers';
import { presetStorage } from './journey';
import { confirmButton, navigateTo } from './network-errors';
import { paypalButton, paypalWindow } from './paypal';
import { expect, test } from './phone';

/** Of Tom: waits for its payment, has arrived long ago, and lacks two of its items. */
const [UNPAID, OLD, SHORT] = ['26050818', '26045448', '26050248'];

const list = (page: Page) => page.locator('app-order-list:not(.ion-page-hidden)');
const card = (page: Page, id: string) => list(page).locator('article').filter({ hasText: id });
const detail = (page: Page) => page.locator('app-order-detail:not(.ion-page-hidden)');

async function openList(page: Page): Promise<void> {
  await navigateTo(page, '/order-list?orderStatus=0');
  await expect(list(page).locator('article').first()).toBeVisible({ timeout: 20_000 });
}

const moveTo = (shop: Shop, status: string) => {
  while (advanceOrder(shop.state.orders.byNumber(UNPAID)) !== status);
};

test.beforeEach(async ({ page, phone, shop }) => {
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
});

test('an order is followed from its payment to the review', async ({ page, phone, shop }) => {
  await openList(page);
  await expect(card(page, UNPAID)).toContainText('Pending');
  await expect(card(page, UNPAID).locator('.zv-clock')).toHaveText(/^4\d:\d\d:\d\d$/);
  await card(page, UNPAID).getByRole('button', { name: 'View Order' }).click();
  await expect(detail(page)).toContainText('Still Need to Pay:');

  // paid meanwhile: the card below follows, and the list stays where it was
  moveTo(shop, 'Preparing');
  const asked = shop.control.count('order/getAllOrder');
  await phone.pressBack();
  await expect(card(page, UNPAID)).toContainText('Preparing');
  await expect(card(page, UNPAID).getByRole('button', { name: 'Make Payment' })).toHaveCount(0);
  await expect(list(page)).toContainText('Awaiting Payment (1)');
  expect(shop.control.count('order/getAllOrder')).toBe(asked + 1);

  moveTo(shop, 'Sent');
  await card(page, UNPAID).getByRole('button', { name: 'View Order' }).click();
  await expect(detail(page).locator('app-order-tracking')).toContainText('Sent On');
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
  expect(shop.state.orders.byNumber(UNPAID)!.review).toMatchObject({ qualityScore: 5, shipmentScore: 4 });
});

test('what was ordered: pictures, what became of it, and when it was bought', async ({ page, phone, shop }) => {
  await navigateTo(page, `/order-detail?orderId=${OLD}`);
  // they lie elsewhere by now, under a name that is not English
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
  const bought = page.locator('app-purchase-history');
  const rows = bought.locator('app-product-row');
  await expect(rows.first()).toBeVisible();
  await bought.getByRole('button', { name: 'Past Month' }).click();
  await bought.getByLabel('Item Code / Name').press('Enter');
  // the keyboard would cover what is found
  await expect(bought.getByLabel('Item Code / Name')).not.toBeFocused();
  const monthAgo = dateIn(-32);
  const days = () => rows.allTextContents().then((texts) => texts.map((text) => /\d{4}-\d\d-\d\d/.exec(text)![0]));
  await expect.poll(async () => (await days()).sort()[0] >= monthAgo).toBe(true);
  await bought.getByRole('button', { name: 'Reset' }).click();
  await expect.poll(async () => (await days()).sort()[0] < monthAgo).toBe(true);
});

test('an order is called off, another one ordered again', async ({ page, phone, shop }) => {
  await openList(page);
  await card(page, UNPAID).getByRole('button', { name: 'Cancel' }).click();
  const cancel = page.locator('app-order-cancel');
  await expect(cancel.getByRole('radio', { name: "I don't want it any more" })).toBeChecked();
  await cancel.getByRole('radio', { name: 'Other' }).click();
  await cancel.getByRole('textbox').fill(' wrong size');
  shop.control.override('order/cancel', { delay: 1000, times: 1 });
  await cancel.getByRole('button', { name: 'Cancel Order' }).click();
  // nobody leaves before it is known: the answer would lead away from wherever the customer is by then
  await expect(page.locator('ion-loading')).toBeVisible();
  await phone.pressBack();
  await expect(list(page)).toContainText(`Your order ${UNPAID} has been cancelled.`);
  await expect(card(page, UNPAID).locator('.zv-status')).toHaveText('Cancelled');
  expect(shop.state.orders.byNumber(UNPAID)!.cancelReason).toBe('Other: wrong size');

  await phone.pressBack();
  await card(page, OLD).getByRole('button', { name: 'Order Again' }).click();
  await expect(page.locator('app-cart-line').first()).toBeVisible();
  // what is short stays behind
  const { id } = shop.state.byEmail(TOM.email)!;
  await expect(page.locator('app-cart-line')).toHaveCount(shop.state.cart(id).length);
});

test('orders are found by status and by what is in them', async ({ page, shop }) => {
  await openList(page);
  // the last one has been settled meanwhile: the filter can still be taken off
  const nothing = { orderBeanList: [], pageCount: 0, awaitingPaymentQty: 0, replacementOrderQty: 0 };
  shop.control.override('order/getAllOrder', { answer: nothing, times: 1 });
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
  // the way back
  await list(page).getByPlaceholder('Item Code / Name').fill('');
  await list(page).locator('ion-refresher').dispatchEvent('ionRefresh');
  await expect(list(page).locator('article')).toHaveCount(2);
});

test('the list knows what came while an order was open, and keeps to the last question', async ({
  page,
  phone,
  shop,
}) => {
  await openList(page);
  await card(page, UNPAID).getByRole('button', { name: 'View Order' }).click();
  await expect(detail(page)).toContainText('Still Need to Pay:');
  const { id } = createOrder(shop, shop.state.byToken(TOM.token)!, 20);
  await phone.pressBack();
  await expect(list(page).locator('article').first()).toContainText(id);

  await card(page, UNPAID).getByRole('button', { name: 'View Order' }).click();
  await expect(detail(page)).toContainText('Still Need to Pay:');
  shop.control.override('order/getAllOrder', { delay: 2500, times: 1 });
  await phone.pressBack();
  await list(page).getByRole('button', { name: 'All', exact: true }).click();
  await page.locator('app-picker-sheet-modal').getByRole('button', { name: 'Finished' }).click();
  await expect(list(page).locator('article')).toHaveCount(4);
  await page.waitForTimeout(2500);
  await expect(list(page).locator('article')).toHaveCount(4);
});

/** The line is slow from now on, until what it answers is called. */
async function holdBack(page: Page, ...endpoints: string[]): Promise<() => void> {
  let answer!: () => void;
  const slow = new Promise<void>((resolve) => (answer = resolve));
  for (const endpoint of endpoints) await page.route(`**/${endpoint}/**`, (route) => slow.then(() => route.continue()));
  return answer;
}

test('an order that has changed keeps its place, and offers nothing of before', async ({ page, phone, shop }) => {
  moveTo(shop, 'Sent');
  for (let i = 0; i < 12; i++) createOrder(shop, shop.state.byToken(TOM.token)!, 20);
  await openList(page);
  const order = card(page, UNPAID);
  const confirms = (screen: Locator) => screen.getByRole('button', { name: /^Confirm/ });
  await expect(async () => {
    await list(page).locator('article').last().scrollIntoViewIfNeeded();
    await expect(order).toBeAttached({ timeout: 300 });
  }).toPass();
  shop.control.override('order/confirmReceive', { answer: { state: 1 }, times: 1 });
  let answer = await holdBack(page, 'order/getAllOrder');
  await confirms(order).click();
  await confirmButton(page).click();
  await expect(confirms(order)).toHaveCount(0);
  await expect(order).toBeInViewport();
  answer();
  await expect(confirms(order)).toBeInViewport();

  await order.getByRole('button', { name: 'View Order' }).click();
  await expect(confirms(detail(page))).toBeVisible();
  answer = await holdBack(page, 'order/getAllOrder', 'order/detail');
  await confirms(detail(page)).click();
  await confirmButton(page).click();
  await expect(confirms(detail(page))).toHaveCount(0);
  await expect(detail(page)).toContainText('Sent');
  await phone.pressBack();
  await expect(order.locator('.zv-status')).toHaveText('Sent');
  await expect(confirms(order)).toHaveCount(0);
  answer();
  await expect(order.getByRole('button', { name: 'Order Again' })).toBeInViewport();
});

for (const [where, path, endpoint] of [
  ['list', '/order-list?orderStatus=0', 'order/getAllOrder'],
  ['own page', `/order-detail?orderId=${UNPAID}`, 'order/detail'],
]) {
  test(`a late answer brings nothing of before back to an order that has changed: ${where}`, async ({
    page,
    phone,
    shop,
  }) => {
    moveTo(shop, 'Sent');
    await navigateTo(page, path);
    const order = where === 'list' ? card(page, UNPAID) : detail(page);
    const confirms = order.getByRole('button', { name: /^Confirm/ });
    await expect(confirms).toBeVisible();
    await phone.tapPushMessage({ link: '/contact-us' });
    await expect(page.locator('app-contact-us')).toBeVisible();
    let arrive!: () => void;
    const late = new Promise<void>((resolve) => (arrive = resolve));
    const asked = page.waitForRequest(`**/${endpoint}/**`);
    await page.route(
      `**/${endpoint}/**`,
      async (route) => {
        const response = await route.fetch();
        await late;
        // nobody may wait for it any more
        await route.fulfill({ response }).catch(() => undefined);
      },
      { times: 1 },
    );
    await phone.pressBack();
    await asked;
    await order.getByRole('button', { name: 'Review' }).click();
    await confirmButton(page).click();
    await expect(page.locator('app-order-review')).toBeVisible();
    arrive();
    await page.waitForTimeout(300);
    const answer = await holdBack(page, endpoint);
    await phone.pressBack();
    await expect(order).toBeVisible();
    await expect(confirms).toHaveCount(0);
    answer();
    await expect(order.getByRole('button', { name: /Order$|Again$/ }).last()).toBeVisible();
  });
}

for (const [where, path, endpoint] of [
  ['list', '/order-list?orderStatus=0', 'order/getAllOrder'],
  ['own page', `/order-detail?orderId=${UNPAID}`, 'order/detail'],
]) {
  test(`an order just paid is not offered for payment on the way back: ${where}`, async ({ page, phone }) => {
    await navigateTo(page, path);
    const order = where === 'list' ? card(page, UNPAID) : detail(page);
    const offers = order.getByRole('button', { name: /^(Make Payment|Cancel)/ });
    await offers.filter({ hasText: 'Make Payment' }).click();
    await paypalButton(page).click();
    await paypalWindow(page).getByRole('button', { name: 'Continue' }).click();
    await page.getByRole('button', { name: 'Later' }).click();
    await expect(page.locator('app-picker-sheet-modal')).toHaveCount(0);
    const answer = await holdBack(page, endpoint);
    await phone.pressBack();
    await expect(order).toBeVisible();
    await expect(offers).toHaveCount(0);
    answer();
    await expect(order).toContainText('Preparing');
  });
}

test('an order just reviewed is not offered for review on the way back', async ({ page, phone }) => {
  await openList(page);
  const offer = card(page, OLD).getByRole('button', { name: 'Review' });
  await offer.click();
  const review = page.locator('app-order-review');
  for (const part of ['Product Quality', 'Shipment']) {
    await review.getByRole('group', { name: part }).getByRole('button', { name: '5' }).click();
  }
  await review.getByRole('button', { name: 'Submit' }).click();
  await expect(detail(page).locator('app-given-review')).toBeVisible();
  await holdBack(page, 'order/getAllOrder');
  await phone.pressBack();
  await expect(card(page, OLD)).toBeVisible();
  await expect(offer).toHaveCount(0);
});

test('the page of an order that changes while it opens is not left empty', async ({ page, shop }) => {
  moveTo(shop, 'Sent');
  await navigateTo(page, `/order-detail?orderId=${UNPAID}`);
  const take = await holdBack(page, 'order/confirmReceive');
  await detail(page)
    .getByRole('button', { name: /^Confirm/ })
    .click();
  await confirmButton(page).click();
  await expect(page.locator('ion-loading')).toBeVisible();
  // the buttons of the browser work all the same
  await page.goBack();
  await expect(detail(page)).toHaveCount(0);
  shop.control.override('order/detail', { delay: 3000, times: 1 });
  const asked = page.waitForRequest('**/order/detail/**');
  await page.goForward();
  await asked;
  take();
  await expect(detail(page).getByRole('button', { name: 'Order Again' })).toBeVisible();
});

test('an order that was settled offers no other way out', async ({ page, shop }) => {
  await navigateTo(page, `/order-detail?orderId=${SHORT}`);
  const choices = page.locator('app-stock-decision');
  await choices.getByRole('button', { name: 'Ship what is ready, send the rest later' }).click();
  shop.control.override('replacement/partOrder', { answer: { status: true }, times: 1 });
  const answer = await holdBack(page, 'order/detail');
  await page.locator('app-global-modal').getByRole('button', { name: 'Confirm' }).click();
  await expect(choices).toHaveCount(0);
  answer();
  // the shop says that it still lacks something
  await expect(choices).toBeVisible();
});

test.describe('on a bad line', () => {
  test.use({ expectedErrors: ['500', 'ERR_'] });

  test('who cancels once more, since nobody knew, hears that the order is cancelled', async ({ page, shop }) => {
    await navigateTo(page, `/order-cancel?orderId=${UNPAID}`);
    const cancel = page.locator('app-order-cancel').getByRole('button', { name: 'Cancel Order' });
    shop.control.override('order/cancel', { lose: true, times: 1 });
    shop.control.override('order/detail', { status: 500, times: 2 });
    await cancel.click();
    await expect(page.getByText('Please look before you try again.')).toBeVisible();
    await cancel.click();
    await expect(list(page)).toContainText(`Your order ${UNPAID} has been cancelled.`);
  });

  for (const how of ['pulls the list down', 'comes back from an order']) {
    test(`no orders of an earlier search stay when the customer types, ${how}, and loading fails`, async ({
      page,
      phone,
      shop,
    }) => {
      await openList(page);
      await list(page).getByPlaceholder('Item Code / Name').fill('no such thing');
      const comesBack = how.startsWith('comes');
      if (comesBack) {
        await list(page).locator('article').first().getByRole('button', { name: 'View Order' }).click();
        await expect(detail(page).locator('app-money-lines').first()).toBeVisible();
      }
      shop.control.override('order/getAllOrder', { status: 500 });
      if (comesBack) await phone.pressBack();
      else await list(page).locator('ion-refresher').dispatchEvent('ionRefresh');
      const reload = list(page).getByRole('button', { name: 'Reload' });
      await expect(reload).toBeVisible();
      await expect(list(page).locator('article')).toHaveCount(0);
      shop.control.reset();
      await reload.click();
      await expect(list(page)).toContainText('There is nothing here yet');
    });
  }

  test('what was paid from its own page is not offered for payment in the list', async ({ page, phone, shop }) => {
    await openList(page);
    await card(page, UNPAID).getByRole('button', { name: 'View Order' }).click();
    await detail(page).getByRole('button', { name: 'Make Payment' }).click();
    await expect(page.locator('app-payment .zv-due')).toBeVisible();
    moveTo(shop, 'Preparing');
    await phone.pressBack();
    await expect(detail(page)).toContainText('Preparing');
    shop.control.override('order/getAllOrder', { status: 500 });
    await phone.pressBack();
    const reload = list(page).getByRole('button', { name: 'Reload' });
    await expect(reload).toBeVisible();
    shop.control.reset();
    await reload.click();
    await expect(card(page, UNPAID)).toContainText('Preparing');
  });

  test('an order paid by way of a message offers to reload when it fails to load again', async ({
    page,
    phone,
    shop,
  }) => {
    await navigateTo(page, `/order-detail?orderId=${UNPAID}`);
    await expect(detail(page).getByRole('button', { name: 'Make Payment' })).toBeVisible();
    await phone.tapPushMessage({ link: `/payment?orderId=${UNPAID}&payType=0&pageForm=paymentcenter` });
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

test.describe('a visitor', () => {
  test('who follows a link to an order signs in first', async ({ browser, shop }) => {
    const page = await browser.newPage({ baseURL: shop.url });
    await presetStorage(page, { firstLoginApp: 'true' });
    await page.goto('/');
    await expect(page.locator('app-home')).toBeVisible();
    await navigateTo(page, `/order-detail?orderId=${OLD}`);
    await signIn(page, TOM);
    await expect(detail(page)).toContainText(`Order Details ${OLD}`);
    await page.close();
  });
});
