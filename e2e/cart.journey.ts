import type { Page } from '@playwright/test';
import { billOf, tryAddToCart } from '../local-shop/cart';
import { products } from '../local-shop/catalogue';
import type { Shop } from '../local-shop/shop';
import type { CartProductResult } from '../src/app/core/records/cart';
import { signIn, TOM } from './customers';
import { expect, test } from './journey';
import { recordToasts } from './network-errors';

/** Goods in the cart, by their product id. */
const EMERALD = 10010; // better prices from 10 on
const MALACHITE = 13050; // the last 6
const AMBER = 10130;
const PEARLS = 28900; // sold from 3 on
const MAGNETS = 20400; // not every carrier takes them

const lines = (page: Page) => page.locator('app-cart-line');
const line = (page: Page, name: string) => lines(page).filter({ hasText: name });
const quantity = (page: Page, name: string) => line(page, name).getByRole('textbox', { name: 'Quantity' });
const tick = (page: Page, name: string) => lines(page).getByRole('checkbox', { name });
const total = (page: Page) => page.locator('app-cart-foot zv-price');
const addFirst = (page: Page) =>
  page.locator('app-home-block app-product-card').first().getByRole('button', { name: 'Add To Cart' }).click();
/** A busy machine may look only when the toast has gone. */
const hears = (page: Page, message: string) =>
  expect.poll(() => page.evaluate(() => window.toastMessages)).toContain(message);

/** Puts these products into the cart of whoever has one already. */
function fill(shop: Shop, ...productIds: number[]): number {
  const [owner] = shop.state.carts.keys();
  for (const id of productIds) tryAddToCart(shop, owner, id, 1);
  return owner;
}

/** Opens the cart tab as a visitor who has these products in the cart, the last one first. */
async function openCart(page: Page, shop: Shop, ...productIds: number[]): Promise<number> {
  await recordToasts(page);
  await page.goto('/');
  await addFirst(page);
  await expect(page.getByRole('status').filter({ hasText: 'Added to your cart' })).toBeVisible();
  const owner = fill(shop, ...productIds);
  shop.state.carts.get(owner)!.pop();
  await page.getByRole('tab', { name: 'Cart' }).click();
  await expect(lines(page)).toHaveCount(productIds.length);
  return owner;
}

/** What a customer would pay for the ticked lines, before coupons. */
function billed(shop: Shop, ticked?: number[]): number {
  const customer = shop.state.accounts.find(({ id }) => id === TOM.id);
  return billOf({ state: shop.state, customer, owner: TOM.id }, ticked).total;
}

test("a visitor's cart becomes the customer's, and its total is what the shop wants", async ({ page, shop }) => {
  await openCart(page, shop, PEARLS, AMBER, MALACHITE, EMERALD);

  await quantity(page, 'Emerald').fill('10');
  await page.keyboard.press('Enter');
  await expect(line(page, 'Emerald').locator('zv-price')).toContainText('2.26');
  await quantity(page, 'Malachite').fill('9');
  await page.keyboard.press('Enter');
  await hears(page, 'Sorry, we only have 6 in stock.');
  await expect(quantity(page, 'Malachite')).toHaveValue('6');
  await line(page, 'Amber').getByRole('button', { name: 'More' }).dblclick();
  await expect(quantity(page, 'Amber')).toHaveValue('3');
  await tick(page, 'Pearl').click();

  const gift = page.locator('app-gift-row');
  await gift.getByText('Choose another gift').click();
  await page.getByRole('listitem').filter({ hasText: 'Organza' }).getByRole('radio').click();
  await expect(gift).toContainText('Organza');
  await expect(gift.getByRole('checkbox')).toBeChecked();

  await page.getByText('Use coupon:').click();
  await signIn(page, TOM);
  await page.getByRole('button', { name: 'Use Coupon' }).click();
  const found = lines(page).getByRole('textbox', { name: 'Quantity' });
  await expect
    .poll(() => found.evaluateAll((fields) => fields.map((field) => (field as HTMLInputElement).value)))
    .toEqual(['10', '6', '3', '3']);
  await expect(tick(page, 'Pearl')).not.toBeChecked();
  await expect(tick(page, 'Amber')).toBeChecked();
  await expect(gift).toContainText('Organza');

  await page.getByPlaceholder('Enter your coupon code').fill('BEADS5');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('button', { name: 'Use Coupon' })).toContainText('- US $5.00');

  await line(page, 'Amber').getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.locator('app-cart').getByText('The product has been successfully deleted.')).toBeVisible();
  await expect(line(page, 'Amber')).toHaveCount(0);

  await line(page, 'Malachite').getByRole('button', { name: 'Add To Wish List' }).click();
  await page.getByRole('button', { name: 'Add Now' }).click();
  await expect(line(page, 'Malachite').getByRole('button', { name: 'Wish List', exact: true })).toBeVisible();

  await line(page, 'Emerald').getByRole('button', { name: 'Repacking Requirement' }).click();
  await page.getByRole('button', { name: 'No repacking', exact: true }).click();
  await page.getByRole('button', { name: 'Divide into Small Bags by Strands' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(line(page, 'Emerald')).toContainText('Packing+:');

  const ticked = shop.state.cart(TOM.id).filter(({ productId }) => productId !== PEARLS);
  const due =
    billed(
      shop,
      ticked.map(({ id }) => id),
    ) - 5;
  await expect(total(page)).toHaveText(`US $${due.toFixed(2)}`);
  await page.getByRole('button', { name: 'Checkout' }).click();
  await expect(page).toHaveURL(/\/check-out/);
  expect(shop.state.gifts.get(TOM.id)).toMatchObject({ activityId: 70 });
});

test('a keyboard gets past the lines, and into the checkout', async ({ page, shop }) => {
  await openCart(page, shop, PEARLS, AMBER, MALACHITE, EMERALD);
  const ways = page.locator('app-cart').getByRole('link', { name: 'Checkout' });
  // past the lines, and past what else she may like
  await expect(ways).toHaveCount(2);
  for (const way of await ways.all()) {
    await way.press('Enter');
    await expect(page.getByRole('button', { name: 'Checkout' })).toBeFocused();
  }
  await page.keyboard.press('Enter');
  await expect(page.locator('app-login')).toBeVisible();
});

test('a line whose product the shop leaves out is in sight, and can be taken out', async ({ page, shop }) => {
  await page.route('**/cart/getCartProduct', async (route) => {
    const response = await route.fetch();
    const json = (await response.json()) as CartProductResult;
    for (const one of json.zvPageData!.datas!) if (one.base.id === AMBER) Object.assign(one, { base: undefined });
    await route.fulfill({ response, json });
  });
  const owner = await openCart(page, shop, AMBER, EMERALD);
  await line(page, 'Item').getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(lines(page)).toHaveCount(1);
  expect(shop.state.cart(owner)).toMatchObject([{ productId: EMERALD }]);
});

test('whoever looks at a part of the cart is one tap away from all of it', async ({ page, shop }) => {
  await openCart(page, shop, PEARLS, MALACHITE, EMERALD);
  await page.getByRole('button', { name: 'Stock', exact: true }).click();
  await page.locator('ion-modal').getByText('Limited Quantity').click();
  await expect(lines(page)).toHaveCount(1);
  await page.locator('app-cart-tools .on').getByRole('button').click();
  await expect(lines(page)).toHaveCount(3);
});

test.describe('over a bad line', () => {
  test.use({ expectedErrors: ['status of', 'ERR_'] });

  test('no change is made twice, and the page shows what the shop has', async ({ page, shop }) => {
    const { control } = shop;
    const owner = await openCart(page, shop, AMBER, MALACHITE, EMERALD);
    const inShop = (productId: number) => shop.state.cart(owner).find((each) => each.productId === productId)?.qty;
    const more = line(page, 'Emerald').getByRole('button', { name: 'More' });
    const changes = () => control.count('cart/updateQty');

    // slow: the customer sees every tap, the shop gets the first wish and the last one
    let answer!: () => void;
    const slow = new Promise<void>((resolve) => (answer = resolve));
    await page.route('**/cart/updateQty', (route) => slow.then(() => route.continue()), { times: 1 });
    const first = page.waitForRequest('**/cart/updateQty');
    await more.click();
    await first;
    for (let tap = 0; tap < 4; tap++) await more.click();
    await expect(quantity(page, 'Emerald')).toHaveValue('6');
    answer();
    await expect.poll(() => [inShop(EMERALD), changes()]).toEqual([6, 2]);

    control.override('cart/updateQty', { status: 403, times: 1 });
    await more.click();
    await hears(page, 'Sorry, something went wrong.');
    await expect(quantity(page, 'Emerald')).toHaveValue('6');

    control.override('cart/updateQty', { lose: true, times: 1 });
    await more.click();
    await hears(page, 'Please check your internet connection.');
    await expect(quantity(page, 'Emerald')).toHaveValue('7');
    expect([inShop(EMERALD), changes()]).toEqual([7, 4]);

    control.override('cart/removeSingle', { lose: true, times: 1 });
    control.override('cart/getCartInfo', { status: 500, times: 1 });
    await line(page, 'Amber').getByRole('button', { name: 'Delete' }).dblclick();
    await page.getByRole('button', { name: 'Confirm' }).click();
    await expect(lines(page)).toHaveCount(2);
    expect([inShop(AMBER), control.count('cart/removeSingle')]).toEqual([undefined, 1]);

    control.override('cart/getCartInfo', { status: 500, times: 1 });
    await tick(page, 'Malachite').click();
    await page.getByRole('button', { name: 'Reload' }).click();
    await expect(tick(page, 'Malachite')).not.toBeChecked();
    await expect(tick(page, 'Emerald')).toBeChecked();
  });

  test('whoever asks for more lines gets the sums as well', async ({ page, shop }) => {
    const owner = await openCart(page, shop, MALACHITE, EMERALD);
    const more = products
      .filter(({ listed, discontinued, stock }) => listed && !discontinued && stock > 9)
      .slice(0, 20);
    fill(shop, ...more.map(({ id }) => id));
    await tick(page, 'Malachite').click();
    await expect(lines(page)).toHaveCount(20);
    shop.control.override('cart/getCartInfo', { delay: 500 });
    await page.getByRole('checkbox', { name: 'Select All' }).click();
    await page.getByRole('button', { name: 'View More' }).click();
    await expect(lines(page)).toHaveCount(shop.state.cart(owner).length);
    await expect(total(page)).toHaveText(`US $${billOf({ state: shop.state, owner }).total.toFixed(2)}`);

    // a folded cart that begins anew unfolds by one tap as well
    await page.getByRole('button', { name: 'Show Less' }).click();
    await page.locator('app-cart ion-refresher').dispatchEvent('ionRefresh');
    await page.getByRole('button', { name: 'View More' }).click();
    await expect(lines(page)).toHaveCount(shop.state.cart(owner).length);
  });

  test('what is deleted goes, however fast one follows the other', async ({ page, shop }) => {
    await openCart(page, shop, MALACHITE, EMERALD);
    shop.control.override('cart/removeSingle', { delay: 500 });
    for (const name of ['Malachite', 'Emerald']) {
      await line(page, name).getByRole('button', { name: 'Delete' }).click();
      await page.getByRole('button', { name: 'Confirm' }).click();
    }
    await expect(page.getByText('Your shopping cart is empty')).toBeVisible();
  });

  test('only what shows a tick is deleted, also by who is faster than the line', async ({ page, shop }) => {
    const owner = await openCart(page, shop, MAGNETS, MALACHITE, EMERALD);
    shop.control.override('cart/getCartInfo', { delay: 1000, times: 1 });
    await page.getByRole('button', { name: 'Shipping Restriction' }).first().click();
    await page.locator('app-cart zv-header').getByRole('button', { name: 'Delete' }).click();
    await page.getByRole('button', { name: 'Confirm' }).click();
    await expect.poll(() => shop.state.cart(owner).map(({ productId }) => productId)).toEqual([EMERALD, MALACHITE]);
  });

  test('what is still on its way into the cart shows there', async ({ page, shop }) => {
    await page.goto('/');
    shop.control.override('cart/addToCart', { delay: 1500 });
    await addFirst(page);
    await page.getByRole('tab', { name: 'Cart' }).click();
    await expect(lines(page)).toHaveCount(1);
  });

  test('two taps on "Checkout" lead there once, with the gift', async ({ page, shop }) => {
    await openCart(page, shop, MALACHITE, EMERALD);
    await line(page, 'Malachite').getByRole('button', { name: 'More' }).click();
    await expect(page.locator('app-gift-row').getByRole('checkbox')).toBeChecked();
    shop.control.override('cart/checkGift', { delay: 400 });
    shop.control.override('cart/updateQty', { delay: 400 });
    await line(page, 'Malachite').getByRole('button', { name: 'More' }).click();
    await page.getByRole('button', { name: 'Checkout' }).dblclick();
    await signIn(page, TOM);
    await expect(page).toHaveURL(/\/check-out/);
    expect(shop.control.count('cart/checkGift')).toBe(1);
    expect(shop.state.cart(TOM.id).map(({ qty }) => qty)).toEqual([1, 3]);
    // the visitor's was for newcomers
    expect(shop.state.gifts.get(TOM.id)).toMatchObject({ activityId: 70 });
  });
});
