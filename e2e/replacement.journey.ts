import type { Page } from '@playwright/test';
import { productById } from '../local-shop/catalogue';
import { productByPicture } from '../local-shop/catalogue/products';
import { advanceOrder, dueOf, overpaidOf, pay, statusOf, totalOf } from '../local-shop/orders';
import type { Shop } from '../local-shop/shop';
import { OrderStatus } from '../src/app/core/records/order-status';
import { storeSignIn, TOM, waitForStoredSignIn } from './customers';
import { navigateTo } from './network-errors';
import { expect, test } from './phone';

/** An order of Tom's in which two of seven products are out of stock. */
const SHORT_ORDER = '26050248';

const onTop = (page: Page, selector: string) => page.locator(`${selector}:not(.ion-page-hidden)`);
const detail = (page: Page) => onTop(page, 'app-order-detail');
const list = (page: Page) => onTop(page, 'app-replacement-list');
const cart = (page: Page) => onTop(page, 'app-replacement-cart');
const line = (page: Page, i: number) => cart(page).locator('app-replacement-line').nth(i);
const confirmModal = (page: Page) => page.locator('app-global-modal').getByRole('button', { name: 'Confirm' }).click();
const order = (shop: Shop) => shop.state.orders.byNumber(SHORT_ORDER)!;
const chosenQuantities = (shop: Shop) => order(shop).shortageChoices?.substitutes.map(({ qty }) => qty) ?? [];
const dollars = (amount: number) => `US $${amount.toFixed(2)}`;

async function addReplacement(page: Page, shop: Shop, i: number): Promise<void> {
  const before = chosenQuantities(shop).length;
  await list(page).locator('app-product-card').nth(i).getByRole('button', { name: 'Add To Cart' }).click();
  await expect.poll(() => chosenQuantities(shop)).toHaveLength(before + 1);
}

/** Places the order of the visible replacement page and confirms it. */
async function placeOrder(page: Page, name: string): Promise<void> {
  await page.locator('.ion-page:not(.ion-page-hidden) app-settle-foot').getByRole('button', { name }).click();
  await confirmModal(page);
}

test.beforeEach(async ({ page, phone, shop }) => {
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await waitForStoredSignIn(shop);
  await navigateTo(page, `/order-detail?orderId=${SHORT_ORDER}`);
});

test('replaces missing products of an order with two others, one of them in a larger quantity', async ({
  page,
  shop,
}) => {
  await detail(page).getByRole('button', { name: 'Select Replacements' }).click();
  const missingProducts = page.locator('app-replacement-product');
  await expect(missingProducts.locator('app-goods-row')).toHaveCount(2);
  await missingProducts.getByRole('button', { name: 'Select a Similar Item' }).last().click();
  await addReplacement(page, shop, 0);
  // the first list page has a single product, too few to scroll to the next one
  await page.route(/showStockProduct.*currentPage=1&/, async (route) => {
    const response = await route.fetch();
    const json = await response.json();
    await route.fulfill({ response, json: { ...json, datas: json.datas.slice(0, 1) } });
  });
  await list(page).getByRole('button', { name: 'Find in Stock' }).click();
  await expect(page.getByRole('heading', { name: 'Find in Stock' })).toBeVisible();
  await addReplacement(page, shop, 1);
  await list(page).getByRole('button', { name: 'View & Checkout Replacement' }).click();

  await expect(line(page, 1)).toBeVisible();
  const replacements = order(shop).shortageChoices!.substitutes.map(({ productId }) => productById(productId)!);
  const before = replacements.map((product) => shop.state.stock.of(product));
  await line(page, 1).getByLabel('Quantity').fill('30');
  // a tap on the button right after typing must not order the previous quantity
  const { x, y } = (await cart(page).locator('app-settle-foot button').boundingBox())!;
  await page.touchscreen.tap(x + 20, y + 20);
  await expect.poll(() => chosenQuantities(shop)[1]).toBe(30);
  await expect(page.locator('app-global-modal')).toHaveCount(0);
  const expectedQuantities = chosenQuantities(shop);
  await expect(cart(page).locator('app-settle-foot')).toContainText('Still Need to Pay');
  const total = await cart(page).locator('.zv-sum .main dd').innerText();
  // products sell out at the last moment
  shop.control.override('replacement/checkReplacement', { answer: { state: 1 }, times: 1 });
  await placeOrder(page, 'Place Order with Replacement');
  await expect(page.locator('ion-toast', { hasText: 'Something in your order has changed.' })).toBeVisible();
  expect(shop.control.count('replacement/confirmReplacement')).toBe(0);
  await placeOrder(page, 'Place Order with Replacement');

  // the price difference is still to be paid
  await expect(detail(page).getByRole('button', { name: 'Make Payment' })).toBeVisible();
  await expect(detail(page).locator('.zv-sum .main')).toContainText(total);
  await expect(detail(page).locator('app-stock-decision')).toHaveCount(0);
  const orderedQuantities = replacements.map(
    ({ id }) => order(shop).lines.findLast(({ productId }) => productId === id)!.qty,
  );
  expect([orderedQuantities, replacements.map((product, i) => before[i] - shop.state.stock.of(product))]).toEqual([
    expectedQuantities,
    expectedQuantities,
  ]);
  expect([dollars(totalOf(order(shop))), dueOf(order(shop)) > 0]).toEqual([total, true]);
  expect(shop.control.count('replacement/confirmReplacement')).toBe(1);
  // the list of replacements is closed, since the order accepts no more
  await expect(page.locator('app-replacement-list')).toHaveCount(0);
  pay(order(shop), { by: 'PayPal', usd: dueOf(order(shop)) });
  expect(statusOf(order(shop))).toBe(OrderStatus.Prepared);
});

test('ships the available products first and the rest later, each with its own shipping method', async ({
  page,
  shop,
}) => {
  const methodGone = { status: false, message: 'ERROR_ORDER_SHIPIING_METHOD_NOT_EXIST', invoiceCategory: 5 };
  shop.control.override('replacement/partOrder', { answer: methodGone, times: 1 });
  await detail(page).getByRole('button', { name: 'Ship what is ready, send the rest later' }).click();
  await confirmModal(page);
  // the app must not ask for the shipping method of an order without the rest
  await expect(page.locator('ion-toast', { hasText: 'something is wrong with these items' })).toBeVisible();
  await detail(page).getByRole('button', { name: 'Ship what is ready, send the rest later' }).click();
  await confirmModal(page);
  const twoParcelsPage = page.locator('app-replacement-part-order');
  await twoParcelsPage.getByRole('button', { name: 'Calculate Shipping' }).first().click();
  const methods = page.locator('app-replacement-delivery');
  await methods.getByRole('radio', { name: 'DHL' }).click();
  await methods.getByRole('button', { name: 'Submit' }).click();
  await expect(twoParcelsPage.locator('app-parcel-costs').first()).toContainText('Via DHL');
  await expect(twoParcelsPage.locator('app-parcel-costs').last()).toContainText('Via UPS');
  const total = await twoParcelsPage.locator('.zv-sum .main dd').innerText();
  await placeOrder(page, 'Place Order');

  await expect(detail(page).locator('.zv-status')).toHaveText('Prepared');
  const { lines } = order(shop);
  // three packages of one product were available
  expect(lines.filter(({ isBackOrder }) => isBackOrder).map(({ qty }) => qty)).toEqual([2, 7]);
  expect(lines.some(({ isCancelled }) => isCancelled)).toBe(false);
  expect(dollars(totalOf(order(shop)))).toBe(total);
  // two of the requests were sent before the costs were shown
  expect(shop.control.count('replacement/partOrder')).toBe(3);
});

const SHIP_REST_LATER = 'Ship what is ready, send the rest later';
const decisions: Record<string, (page: Page, restock: () => void) => Promise<void>> = {
  'on the order page': async (page, restock) => {
    await expect(detail(page).getByRole('button', { name: SHIP_REST_LATER })).toBeVisible();
    restock();
    await detail(page).getByRole('button', { name: SHIP_REST_LATER }).click();
    await confirmModal(page);
  },
  'on the page with the costs': async (page, restock) => {
    await detail(page).getByRole('button', { name: SHIP_REST_LATER }).click();
    await confirmModal(page);
    await expect(page.locator('app-replacement-part-order app-goods-row')).toHaveCount(7);
    restock();
    await placeOrder(page, 'Place Order');
  },
};

for (const [place, decide] of Object.entries(decisions))
  test(`shows the order as complete when its missing products arrive before the customer decides ${place}`, async ({
    page,
    shop,
  }) => {
    await decide(page, () => {
      order(shop).hasMissingGoods = false;
      advanceOrder(order(shop));
    });
    await expect(detail(page).locator('.zv-status')).toHaveText('Prepared');
    await expect(detail(page).locator('app-stock-decision')).toHaveCount(0);
  });

test('shows the decision to keep waiting, even if the order was reloaded meanwhile', async ({ page, phone, shop }) => {
  shop.control.override('order/keepWaiting', { delay: 3000, times: 1 });
  await detail(page).getByRole('button', { name: 'Keep Waiting' }).click();
  await confirmModal(page);
  await detail(page).locator('.zv-peek').first().click();
  await expect(page.locator('app-order-item-row').first()).toBeVisible();
  await phone.pressBack();
  await expect(detail(page).getByRole('button', { name: 'Keep Waiting', pressed: true })).toBeVisible();
});

test('cancels missing products and refunds their price', async ({ page, shop }) => {
  const methodGone = { status: false, message: 'ERROR_ORDER_SHIPIING_METHOD_NOT_EXIST', invoiceCategory: 6 };
  shop.control.override('replacement/refuseReplacement', { answer: methodGone, times: 1 });
  await detail(page).getByRole('button', { name: 'Ship what is ready, cancel the rest' }).click();
  await confirmModal(page);
  await page.locator('app-replacement-delivery').getByRole('radio', { name: 'FedEx' }).click();
  await page.locator('app-replacement-delivery').getByRole('button', { name: 'Submit' }).click();
  const cancelRestPage = page.locator('app-replacement-refuse-details');
  await expect(cancelRestPage.locator('app-goods-row')).toHaveCount(7);
  await expect(cancelRestPage).toContainText('Via FedEx');
  await cancelRestPage.getByRole('button', { name: 'Categories' }).click();
  await page.locator('app-cat-filter').getByRole('button', { name: 'Pearls' }).first().click();
  await expect(cancelRestPage.locator('app-goods-row')).toHaveCount(3);
  const refund = await cancelRestPage.locator('app-settle-foot zv-price').innerText();
  shop.control.override('order/detail', { delay: 2000, times: 1 });
  await placeOrder(page, 'Place Order');

  // the options are not shown again while the order loads
  await expect(cancelRestPage).toHaveCount(0);
  expect(await detail(page).locator('app-stock-decision').count()).toBe(0);
  await expect(detail(page)).toContainText('We Owe You');
  const cancelledLines = order(shop).lines.filter(({ isCancelled }) => isCancelled);
  expect(cancelledLines.map(({ qty }) => qty)).toEqual([2, 7]);
  expect(dollars(overpaidOf(order(shop)))).toBe(refund.trim());
  // first with a shipping method that no longer exists, then before and after the costs were shown
  expect(shop.control.count('replacement/refuseReplacement')).toBe(3);
  // the app returns to the existing page of the order
  await expect(page.locator('app-order-detail')).toHaveCount(1);
  await expect(detail(page).locator('.zv-status')).toHaveText('Prepared');
});

test('opens the cart with a replacement from a product page before the new totals arrive', async ({
  page,
  phone,
  shop,
}) => {
  await navigateTo(page, `/replacement-list?orderId=${SHORT_ORDER}&isRestBatchType=true`);
  await list(page).locator('app-product-card').first().click();
  await onTop(page, 'page-product-detail').getByRole('button', { name: 'Add to Cart' }).last().click();
  await expect.poll(() => chosenQuantities(shop)).toHaveLength(1);
  shop.control.override('replacement/getUpdateReplaceListInfo', { delay: 5000, times: 1 });
  await phone.pressBack();
  await list(page).getByRole('button', { name: 'View & Checkout Replacement' }).click();
  await expect(line(page, 0)).toBeVisible();
});

test('resets the quantity of a replacement when the server refuses it', async ({ page, shop }) => {
  await navigateTo(page, `/replacement-list?orderId=${SHORT_ORDER}&isRestBatchType=true`);
  await addReplacement(page, shop, 0);
  await list(page).getByRole('button', { name: 'View & Checkout Replacement' }).click();
  const quantity = line(page, 0).getByLabel('Quantity');
  await expect(quantity).toHaveValue('1');

  for (const enterZero of [
    () => line(page, 0).getByRole('button', { name: 'Less' }).click(),
    async () => {
      await quantity.fill('0');
      await quantity.press('Enter');
    },
  ]) {
    await enterZero();
    await page.getByRole('button', { name: 'Cancel' }).click();
    await expect(quantity).toHaveValue('1');
  }
  await quantity.fill('');
  await quantity.press('Enter');
  await expect(quantity).toHaveValue('1');

  // other customers have bought most of the stock
  const [{ productId }] = order(shop).shortageChoices!.substitutes;
  shop.state.stock.set({ id: productId }, 3);
  await quantity.fill('5');
  await quantity.press('Enter');
  await expect(page.locator('ion-toast', { hasText: 'Sorry, we only have 3 in stock.' })).toBeVisible();
  await expect(quantity).toHaveValue('1');
  shop.state.stock.set({ id: productId }, 0);
  await line(page, 0).getByRole('button', { name: 'More' }).click();
  const alert = page.locator('ion-alert');
  await expect(alert).toContainText(`${productById(productId)!.code} – out of stock.`);
  await alert.getByRole('button', { name: 'OK' }).click();
  await expect(line(page, 0)).toContainText('Shortage in Stock');
  expect(chosenQuantities(shop)).toEqual([1]);
  await line(page, 0).getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(cart(page)).toContainText('You have not selected any replacement yet.');
});

test('shows all replacements again when the last one of the chosen category is deleted', async ({ page, shop }) => {
  const substitutes = ['pearl-potato-peacock.webp', 'glass-round-rose.webp'].map((file, id) => ({
    id,
    productId: productByPicture(file).id,
    qty: 1,
  }));
  order(shop).shortageChoices = { substitutes };
  // a server that counts only the replacements of the category
  await page.route(/showReplacement.*categoryId=[1-9]/, async (route) => {
    const response = await route.fetch();
    const json = await response.json();
    await route.fulfill({ response, json: { ...json, replacementCartsCount: json.replacementCarts?.length } });
  });
  await navigateTo(page, `/replacement-cart?orderId=${SHORT_ORDER}`);
  await expect(line(page, 1)).toBeVisible();
  await cart(page).getByRole('button', { name: 'Categories' }).click();
  await page.locator('app-cat-filter').getByRole('button', { name: 'Pearls' }).first().click();
  await expect(line(page, 1)).toBeHidden();
  await line(page, 0).getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' }).click();
  await expect(line(page, 0)).toContainText('Rose');
  await expect(cart(page)).toContainText('All Categories');
});

test.describe('with a failing server', () => {
  test.use({ expectedErrors: ['500'] });

  test('offers to reload the missing products when loading a category fails', async ({ page, shop }) => {
    await navigateTo(page, `/replacement-refuse-details?orderId=${SHORT_ORDER}`);
    const cancelRestPage = onTop(page, 'app-replacement-refuse-details');
    await cancelRestPage.getByRole('button', { name: 'Categories' }).click();
    shop.control.override('replacement/showRefuseReplacement', { status: 500, times: 1 });
    await page.locator('app-cat-filter').getByRole('button').last().click();
    await cancelRestPage.getByRole('button', { name: 'Reload' }).click();
    await expect(cancelRestPage.locator('app-settle-foot')).toBeVisible();
  });
});
