import type { Page } from '@playwright/test';
import { productById } from '../local-shop/catalogue';
import { productByPicture } from '../local-shop/catalogue/products';
import { advanceOrder, dueOf, overpaidOf, pay, statusOf, totalOf } from '../local-shop/orders';
import type { Shop } from '../local-shop/shop';
import { OrderStatus } from '../src/app/core/records/order-status';
import { storeSignIn, TOM } from './customers';
import { navigateTo } from './network-errors';
import { expect, test } from './phone';

/** Of Tom: two of its seven items ran short. */
const SHORT = '26050248';

const onTop = (page: Page, selector: string) => page.locator(`${selector}:not(.ion-page-hidden)`);
const detail = (page: Page) => onTop(page, 'app-order-detail');
const list = (page: Page) => onTop(page, 'app-replacement-list');
const cart = (page: Page) => onTop(page, 'app-replacement-cart');
const line = (page: Page, i: number) => cart(page).locator('app-replacement-line').nth(i);
const confirm = (page: Page) => page.locator('app-global-modal').getByRole('button', { name: 'Confirm' }).click();
const order = (shop: Shop) => shop.state.orders.byNumber(SHORT)!;
const chosen = (shop: Shop) => order(shop).shortageChoices?.substitutes.map(({ qty }) => qty) ?? [];
const usd = (amount: number) => `US $${amount.toFixed(2)}`;

async function add(page: Page, shop: Shop, i: number): Promise<void> {
  const before = chosen(shop).length;
  await list(page).locator('app-product-card').nth(i).getByRole('button', { name: 'Add To Cart' }).click();
  await expect.poll(() => chosen(shop)).toHaveLength(before + 1);
}

/** The amounts stand still first, else the button sleeps. */
async function place(page: Page, name: string): Promise<void> {
  await page.locator('.ion-page:not(.ion-page-hidden) app-settle-foot').getByRole('button', { name }).click();
  await confirm(page);
}

test.beforeEach(async ({ page, phone, shop }) => {
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
  await navigateTo(page, `/order-detail?orderId=${SHORT}`);
});

test('two other products, one of them in a larger quantity, take the place of what is short', async ({
  page,
  shop,
}) => {
  await detail(page).getByRole('button', { name: 'Select Replacements' }).click();
  const short = page.locator('app-replacement-product');
  await expect(short.locator('app-goods-row')).toHaveCount(2);
  await short.getByRole('button', { name: 'Select a Similar Item' }).last().click();
  await add(page, shop, 0);
  // nearly all of the first page has sold out: nobody can scroll to the next one
  await page.route(/showStockProduct.*currentPage=1&/, async (route) => {
    const response = await route.fetch();
    const json = await response.json();
    await route.fulfill({ response, json: { ...json, datas: json.datas.slice(0, 1) } });
  });
  await list(page).getByRole('button', { name: 'Find in Stock' }).click();
  await expect(page.getByRole('heading', { name: 'Find in Stock' })).toBeVisible();
  await add(page, shop, 1);
  await list(page).getByRole('button', { name: 'View & Checkout Replacement' }).click();

  await expect(line(page, 1)).toBeVisible();
  const goods = order(shop).shortageChoices!.substitutes.map(({ productId }) => productById(productId)!);
  const before = goods.map((each) => shop.state.stock.of(each));
  await line(page, 1).getByLabel('Quantity').fill('30');
  // straight from the field nobody orders the quantity of before
  const { x, y } = (await cart(page).locator('app-settle-foot button').boundingBox())!;
  await page.touchscreen.tap(x + 20, y + 20);
  await expect.poll(() => chosen(shop)[1]).toBe(30);
  await expect(page.locator('app-global-modal')).toHaveCount(0);
  const taken = chosen(shop);
  await expect(cart(page).locator('app-settle-foot')).toContainText('Still Need to Pay');
  const total = await cart(page).locator('.zv-sum .main dd').innerText();
  // goods run out in the last moment
  shop.control.override('replacement/checkReplacement', { answer: { state: 1 }, times: 1 });
  await place(page, 'Place Order with Replacement');
  await expect(page.locator('ion-toast', { hasText: 'Something in your order has changed.' })).toBeVisible();
  expect(shop.control.count('replacement/confirmReplacement')).toBe(0);
  await place(page, 'Place Order with Replacement');

  // what the goods cost more is still to be paid
  await expect(detail(page).getByRole('button', { name: 'Make Payment' })).toBeVisible();
  await expect(detail(page).locator('.zv-sum .main')).toContainText(total);
  await expect(detail(page).locator('app-stock-decision')).toHaveCount(0);
  const sent = goods.map(({ id }) => order(shop).lines.findLast(({ productId }) => productId === id)!.qty);
  expect([sent, goods.map((each, i) => before[i] - shop.state.stock.of(each))]).toEqual([taken, taken]);
  expect([usd(totalOf(order(shop))), dueOf(order(shop)) > 0]).toEqual([total, true]);
  expect(shop.control.count('replacement/confirmReplacement')).toBe(1);
  // there is no way back to goods that the order takes no more
  await expect(page.locator('app-replacement-list')).toHaveCount(0);
  pay(order(shop), { by: 'PayPal', usd: dueOf(order(shop)) });
  expect(statusOf(order(shop))).toBe(OrderStatus.Prepared);
});

test('what is ready goes first, and the rest follows in a way of its own', async ({ page, shop }) => {
  const gone = { status: false, message: 'ERROR_ORDER_SHIPIING_METHOD_NOT_EXIST', invoiceCategory: 5 };
  shop.control.override('replacement/partOrder', { answer: gone, times: 1 });
  await detail(page).getByRole('button', { name: 'Ship what is ready, send the rest later' }).click();
  await confirm(page);
  // she is not asked for a way in which the rest would be cancelled
  await expect(page.locator('ion-toast', { hasText: 'something is wrong with these items' })).toBeVisible();
  await detail(page).getByRole('button', { name: 'Ship what is ready, send the rest later' }).click();
  await confirm(page);
  const parts = page.locator('app-replacement-part-order');
  await parts.getByRole('button', { name: 'Calculate Shipping' }).first().click();
  const methods = page.locator('app-replacement-delivery');
  await methods.getByRole('radio', { name: 'DHL' }).click();
  await methods.getByRole('button', { name: 'Submit' }).click();
  await expect(parts.locator('app-parcel-costs').first()).toContainText('Via DHL');
  await expect(parts.locator('app-parcel-costs').last()).toContainText('Via UPS');
  const total = await parts.locator('.zv-sum .main dd').innerText();
  await place(page, 'Place Order');

  await expect(detail(page).locator('.zv-status')).toHaveText('Prepared');
  const { lines } = order(shop);
  // of one item three packages were ready
  expect(lines.filter(({ isBackOrder }) => isBackOrder).map(({ qty }) => qty)).toEqual([2, 7]);
  expect(lines.some(({ isCancelled }) => isCancelled)).toBe(false);
  expect(usd(totalOf(order(shop)))).toBe(total);
  // twice before the costs were seen
  expect(shop.control.count('replacement/partOrder')).toBe(3);
});

const LATER = 'Ship what is ready, send the rest later';
const decisions: Record<string, (page: Page, comeIn: () => void) => Promise<void>> = {
  'on its own page': async (page, comeIn) => {
    await expect(detail(page).getByRole('button', { name: LATER })).toBeVisible();
    comeIn();
    await detail(page).getByRole('button', { name: LATER }).click();
    await confirm(page);
  },
  'where its costs are shown': async (page, comeIn) => {
    await detail(page).getByRole('button', { name: LATER }).click();
    await confirm(page);
    await expect(page.locator('app-replacement-part-order app-goods-row')).toHaveCount(7);
    comeIn();
    await place(page, 'Place Order');
  },
};

for (const [where, decide] of Object.entries(decisions))
  test(`an order whose goods have come in before it is decided ${where} is shown complete`, async ({ page, shop }) => {
    await decide(page, () => {
      order(shop).hasMissingGoods = false;
      advanceOrder(order(shop));
    });
    await expect(detail(page).locator('.zv-status')).toHaveText('Prepared');
    await expect(detail(page).locator('app-stock-decision')).toHaveCount(0);
  });

test('who keeps waiting reads so, also when the order was loaded anew meanwhile', async ({ page, phone, shop }) => {
  shop.control.override('order/keepWaiting', { delay: 3000, times: 1 });
  await detail(page).getByRole('button', { name: 'Keep Waiting' }).click();
  await confirm(page);
  await detail(page).locator('.zv-peek').first().click();
  await expect(page.locator('app-order-item-row').first()).toBeVisible();
  await phone.pressBack();
  await expect(detail(page).getByRole('button', { name: 'Keep Waiting', pressed: true })).toBeVisible();
});

test('the rest is cancelled, and its money comes back', async ({ page, shop }) => {
  const gone = { status: false, message: 'ERROR_ORDER_SHIPIING_METHOD_NOT_EXIST', invoiceCategory: 6 };
  shop.control.override('replacement/refuseReplacement', { answer: gone, times: 1 });
  await detail(page).getByRole('button', { name: 'Ship what is ready, cancel the rest' }).click();
  await confirm(page);
  await page.locator('app-replacement-delivery').getByRole('radio', { name: 'FedEx' }).click();
  await page.locator('app-replacement-delivery').getByRole('button', { name: 'Submit' }).click();
  const refusal = page.locator('app-replacement-refuse-details');
  await expect(refusal.locator('app-goods-row')).toHaveCount(7);
  await expect(refusal).toContainText('Via FedEx');
  await refusal.getByRole('button', { name: 'Categories' }).click();
  await page.locator('app-cat-filter').getByRole('button', { name: 'Pearls' }).first().click();
  await expect(refusal.locator('app-goods-row')).toHaveCount(3);
  const back = await refusal.locator('app-settle-foot zv-price').innerText();
  shop.control.override('order/detail', { delay: 2000, times: 1 });
  await place(page, 'Place Order');

  // what was decided is not offered again while the order loads
  await expect(refusal).toHaveCount(0);
  expect(await detail(page).locator('app-stock-decision').count()).toBe(0);
  await expect(detail(page)).toContainText('We Owe You');
  const missing = order(shop).lines.filter(({ isCancelled }) => isCancelled);
  expect(missing.map(({ qty }) => qty)).toEqual([2, 7]);
  expect(usd(overpaidOf(order(shop)))).toBe(back.trim());
  // with the method that is gone, before the costs were seen, and then
  expect(shop.control.count('replacement/refuseReplacement')).toBe(3);
  // it is the page that the customer came from
  await expect(page.locator('app-order-detail')).toHaveCount(1);
  await expect(detail(page).locator('.zv-status')).toHaveText('Prepared');
});

test('the cart never shows a quantity that the shop does not have', async ({ page, shop }) => {
  await navigateTo(page, `/replacement-list?orderId=${SHORT}&isRestBatchType=true`);
  await add(page, shop, 0);
  await list(page).getByRole('button', { name: 'View & Checkout Replacement' }).click();
  const quantity = line(page, 0).getByLabel('Quantity');
  await expect(quantity).toHaveValue('1');

  for (const leave of [
    () => line(page, 0).getByRole('button', { name: 'Less' }).click(),
    async () => {
      await quantity.fill('0');
      await quantity.press('Enter');
    },
  ]) {
    await leave();
    await page.getByRole('button', { name: 'Cancel' }).click();
    await expect(quantity).toHaveValue('1');
  }
  await quantity.fill('');
  await quantity.press('Enter');
  await expect(quantity).toHaveValue('1');

  // others have bought nearly all of it
  const [{ productId }] = order(shop).shortageChoices!.substitutes;
  shop.state.stock.set({ id: productId }, 3);
  await quantity.fill('5');
  await quantity.press('Enter');
  await expect(page.locator('ion-toast', { hasText: 'Sorry, we only have 3 in stock.' })).toBeVisible();
  await expect(quantity).toHaveValue('1');
  shop.state.stock.set({ id: productId }, 0);
  await line(page, 0).getByRole('button', { name: 'More' }).click();
  const notice = page.locator('ion-alert');
  await expect(notice).toContainText(`${productById(productId)!.code} – out of stock.`);
  await notice.getByRole('button', { name: 'OK' }).click();
  await expect(line(page, 0)).toContainText('Shortage in Stock');
  expect(chosen(shop)).toEqual([1]);
  await line(page, 0).getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(cart(page)).toContainText('You have not selected any replacement yet.');
});

test('when the last product of a category is deleted, all others show', async ({ page, shop }) => {
  const substitutes = ['pearl-potato-peacock.webp', 'glass-round-rose.webp'].map((file, id) => ({
    id,
    productId: productByPicture(file).id,
    qty: 1,
  }));
  order(shop).shortageChoices = { substitutes };
  await navigateTo(page, `/replacement-cart?orderId=${SHORT}`);
  await expect(line(page, 1)).toBeVisible();
  await cart(page).getByRole('button', { name: 'Categories' }).click();
  await page.locator('app-cat-filter').getByRole('button', { name: 'Pearls' }).first().click();
  await expect(line(page, 1)).toBeHidden();
  await line(page, 0).getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' }).click();
  await expect(line(page, 0)).toContainText('Rose');
  await expect(cart(page)).toContainText('All Categories');
});

test.describe('a category that does not come', () => {
  test.use({ expectedErrors: ['500'] });

  test('comes at a second try', async ({ page, shop }) => {
    await navigateTo(page, `/replacement-refuse-details?orderId=${SHORT}`);
    const refusal = onTop(page, 'app-replacement-refuse-details');
    await refusal.getByRole('button', { name: 'Categories' }).click();
    shop.control.override('replacement/showRefuseReplacement', { status: 500, times: 1 });
    await page.locator('app-cat-filter').getByRole('button').last().click();
    await refusal.getByRole('button', { name: 'Reload' }).click();
    await expect(refusal.locator('app-settle-foot')).toBeVisible();
  });
});
