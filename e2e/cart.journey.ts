import type { Page } from '@playwright/test';
import { billOf, tryAddToCart } from '../local-shop/cart';
import { products } from '../local-shop/catalogue';
import type { Shop } from '../local-shop/shop';
import type { CartProductResult } from '../src/app/core/records/cart';
import { signIn, TOM } from './customers';
import { expect, test } from './journey';
import { recordToasts } from './network-errors';

/** Product ids. */
const EMERALD_ID = 10010; // cheaper from 10 packages
const MALACHITE_ID = 13050; // 6 in stock
const AMBER_ID = 10130;
const PEARLS_ID = 28900; // minimum quantity 3
const MAGNETS_ID = 20400; // excluded from some shipping methods

const lines = (page: Page) => page.locator('app-cart-line');
const line = (page: Page, name: string) => lines(page).filter({ hasText: name });
const quantity = (page: Page, name: string) => line(page, name).getByRole('textbox', { name: 'Quantity' });
const checkbox = (page: Page, name: string) => lines(page).getByRole('checkbox', { name });
const total = (page: Page) => page.locator('app-cart-foot zv-price');
const addFirst = (page: Page) =>
  page.locator('app-home-block app-product-card').first().getByRole('button', { name: 'Add To Cart' }).click();
/** Also finds the message of a toast that is already hidden. */
const expectToast = (page: Page, message: string) =>
  expect.poll(() => page.evaluate(() => window.toastMessages)).toContain(message);

/** Adds products to the only existing cart. Returns the id of its owner. */
function addToCart(shop: Shop, ...productIds: number[]): number {
  const [owner] = shop.state.carts.keys();
  for (const id of productIds) tryAddToCart(shop, owner, id, 1);
  return owner;
}

/** Opens the cart tab as a visitor with these products in the cart. The cart shows the last one first. */
async function openCart(page: Page, shop: Shop, ...productIds: number[]): Promise<number> {
  await recordToasts(page);
  await page.goto('/');
  await addFirst(page);
  await expect(page.getByRole('status').filter({ hasText: 'Added to your cart' })).toBeVisible();
  const owner = addToCart(shop, ...productIds);
  shop.state.carts.get(owner)!.pop();
  await page.getByRole('tab', { name: 'Cart' }).click();
  await expect(lines(page)).toHaveCount(productIds.length);
  return owner;
}

/** Returns the total of Tom's cart or of its selected lines, before coupons. */
function cartTotal(shop: Shop, selectedIds?: number[]): number {
  const customer = shop.state.accounts.find(({ id }) => id === TOM.id);
  return billOf({ state: shop.state, customer, owner: TOM.id }, selectedIds).total;
}

test('keeps the cart of a visitor who signs in, and shows the total that the server charges', async ({
  page,
  shop,
}) => {
  await openCart(page, shop, PEARLS_ID, AMBER_ID, MALACHITE_ID, EMERALD_ID);

  // the typed number replaces the old one
  await quantity(page, 'Emerald').click();
  await page.keyboard.type('10');
  await page.keyboard.press('Enter');
  await expect(line(page, 'Emerald').locator('zv-price')).toContainText('2.26');
  await quantity(page, 'Malachite').fill('9');
  await page.keyboard.press('Enter');
  await expectToast(page, 'Sorry, we only have 6 in stock.');
  await expect(quantity(page, 'Malachite')).toHaveValue('6');
  await line(page, 'Amber').getByRole('button', { name: 'More' }).dblclick();
  await expect(quantity(page, 'Amber')).toHaveValue('3');
  await checkbox(page, 'Pearl').click();

  const gift = page.locator('app-gift-row');
  await gift.getByText('Choose another gift').click();
  await page.getByRole('listitem').filter({ hasText: 'Organza' }).getByRole('radio').click();
  await expect(gift).toContainText('Organza');
  await expect(gift.getByRole('checkbox')).toBeChecked();

  await page.getByText('Use coupon:').click();
  await signIn(page, TOM);
  await page.getByRole('button', { name: 'Use Coupon' }).click();
  const quantityFields = lines(page).getByRole('textbox', { name: 'Quantity' });
  await expect
    .poll(() => quantityFields.evaluateAll((fields) => fields.map((field) => (field as HTMLInputElement).value)))
    .toEqual(['10', '6', '3', '3']);
  await expect(checkbox(page, 'Pearl')).not.toBeChecked();
  await expect(checkbox(page, 'Amber')).toBeChecked();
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

  const selectedLines = shop.state.cart(TOM.id).filter(({ productId }) => productId !== PEARLS_ID);
  const due =
    cartTotal(
      shop,
      selectedLines.map(({ id }) => id),
    ) - 5;
  await expect(total(page)).toHaveText(`US $${due.toFixed(2)}`);
  await page.getByRole('button', { name: 'Checkout' }).click();
  await expect(page).toHaveURL(/\/check-out/);
  expect(shop.state.gifts.get(TOM.id)).toMatchObject({ activityId: 70 });
});

test('lets keyboard users skip the cart lines to the checkout button', async ({ page, shop }) => {
  await openCart(page, shop, PEARLS_ID, AMBER_ID, MALACHITE_ID, EMERALD_ID);
  const skipLinks = page.locator('app-cart').getByRole('link', { name: 'Checkout' });
  // one skips the cart lines, the other one the recommendations
  await expect(skipLinks).toHaveCount(2);
  for (const skipLink of await skipLinks.all()) {
    await skipLink.press('Enter');
    await expect(page.getByRole('button', { name: 'Checkout' })).toBeFocused();
  }
  await page.keyboard.press('Enter');
  await expect(page.locator('app-login')).toBeVisible();
});

test('shows a cart line without product data and lets the customer delete it', async ({ page, shop }) => {
  await page.route('**/cart/getCartProduct', async (route) => {
    const response = await route.fetch();
    const json = (await response.json()) as CartProductResult;
    for (const cartProduct of json.zvPageData!.datas!)
      if (cartProduct.base.id === AMBER_ID) Object.assign(cartProduct, { base: undefined });
    await route.fulfill({ response, json });
  });
  const owner = await openCart(page, shop, AMBER_ID, EMERALD_ID);
  await line(page, 'Item').getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect(lines(page)).toHaveCount(1);
  expect(shop.state.cart(owner)).toMatchObject([{ productId: EMERALD_ID }]);
});

test('removes the filter of the cart with one tap', async ({ page, shop }) => {
  await openCart(page, shop, PEARLS_ID, MALACHITE_ID, EMERALD_ID);
  await page.getByRole('button', { name: 'Stock', exact: true }).click();
  await page.locator('ion-modal').getByText('Limited Quantity').click();
  await expect(lines(page)).toHaveCount(1);
  await page.locator('app-cart-tools .on').getByRole('button').click();
  await expect(lines(page)).toHaveCount(3);
});

test.describe('with a failing network', () => {
  test.use({ expectedErrors: ['status of', 'ERR_'] });

  test('sends each change of the cart once, and shows the quantities of the server after a failure', async ({
    page,
    shop,
  }) => {
    const { control } = shop;
    const owner = await openCart(page, shop, AMBER_ID, MALACHITE_ID, EMERALD_ID);
    const qtyOnServer = (productId: number) =>
      shop.state.cart(owner).find((cartLine) => cartLine.productId === productId)?.qty;
    const moreButton = line(page, 'Emerald').getByRole('button', { name: 'More' });
    const requestCount = () => control.count('cart/updateQty');

    // while a request is pending, each tap is shown, but only the last quantity is sent afterwards
    let sendResponse!: () => void;
    const delay = new Promise<void>((resolve) => (sendResponse = resolve));
    await page.route('**/cart/updateQty', (route) => delay.then(() => route.continue()), { times: 1 });
    const first = page.waitForRequest('**/cart/updateQty');
    await moreButton.click();
    await first;
    for (let tap = 0; tap < 4; tap++) await moreButton.click();
    await expect(quantity(page, 'Emerald')).toHaveValue('6');
    sendResponse();
    await expect.poll(() => [qtyOnServer(EMERALD_ID), requestCount()]).toEqual([6, 2]);

    control.override('cart/updateQty', { status: 403, times: 1 });
    await moreButton.click();
    await expectToast(page, 'Sorry, something went wrong.');
    await expect(quantity(page, 'Emerald')).toHaveValue('6');

    control.override('cart/updateQty', { lose: true, times: 1 });
    await moreButton.click();
    await expectToast(page, 'Please check your internet connection.');
    await expect(quantity(page, 'Emerald')).toHaveValue('7');
    expect([qtyOnServer(EMERALD_ID), requestCount()]).toEqual([7, 4]);

    control.override('cart/removeSingle', { lose: true, times: 1 });
    control.override('cart/getCartInfo', { status: 500, times: 1 });
    await line(page, 'Amber').getByRole('button', { name: 'Delete' }).dblclick();
    await page.getByRole('button', { name: 'Confirm' }).click();
    await expect(lines(page)).toHaveCount(2);
    expect([qtyOnServer(AMBER_ID), control.count('cart/removeSingle')]).toEqual([undefined, 1]);

    control.override('cart/getCartInfo', { status: 500, times: 1 });
    await checkbox(page, 'Malachite').click();
    await page.getByRole('button', { name: 'Reload' }).click();
    await expect(checkbox(page, 'Malachite')).not.toBeChecked();
    await expect(checkbox(page, 'Emerald')).toBeChecked();
  });

  test('updates the total when more cart lines are loaded', async ({ page, shop }) => {
    const owner = await openCart(page, shop, MALACHITE_ID, EMERALD_ID);
    const moreProducts = products
      .filter(({ listed, discontinued, stock }) => listed && !discontinued && stock > 9)
      .slice(0, 20);
    addToCart(shop, ...moreProducts.map(({ id }) => id));
    await checkbox(page, 'Malachite').click();
    await expect(lines(page)).toHaveCount(20);
    shop.control.override('cart/getCartInfo', { delay: 500 });
    await page.getByRole('checkbox', { name: 'Select All' }).click();
    await page.getByRole('button', { name: 'View More' }).click();
    await expect(lines(page)).toHaveCount(shop.state.cart(owner).length);
    await expect(total(page)).toHaveText(`US $${billOf({ state: shop.state, owner }).total.toFixed(2)}`);

    // a collapsed cart also expands with one tap after it was reloaded
    await page.getByRole('button', { name: 'Show Less' }).click();
    await page.locator('app-cart ion-refresher').dispatchEvent('ionRefresh');
    await page.getByRole('button', { name: 'View More' }).click();
    await expect(lines(page)).toHaveCount(shop.state.cart(owner).length);
  });

  test('deletes two cart lines in quick succession', async ({ page, shop }) => {
    await openCart(page, shop, MALACHITE_ID, EMERALD_ID);
    shop.control.override('cart/removeSingle', { delay: 500 });
    for (const name of ['Malachite', 'Emerald']) {
      await line(page, name).getByRole('button', { name: 'Delete' }).click();
      await page.getByRole('button', { name: 'Confirm' }).click();
    }
    await expect(page.getByText('Your shopping cart is empty')).toBeVisible();
  });

  test('deletes only the selected cart lines while a changed selection is still loading', async ({ page, shop }) => {
    const owner = await openCart(page, shop, MAGNETS_ID, MALACHITE_ID, EMERALD_ID);
    shop.control.override('cart/getCartInfo', { delay: 1000, times: 1 });
    await page.getByRole('button', { name: 'Shipping Restriction' }).first().click();
    await page.locator('app-cart zv-header').getByRole('button', { name: 'Delete' }).click();
    await page.getByRole('button', { name: 'Confirm' }).click();
    await expect
      .poll(() => shop.state.cart(owner).map(({ productId }) => productId))
      .toEqual([EMERALD_ID, MALACHITE_ID]);
  });

  test('shows a product in the cart that is still being added when the cart is opened', async ({ page, shop }) => {
    await page.goto('/');
    shop.control.override('cart/addToCart', { delay: 1500 });
    await addFirst(page);
    await page.getByRole('tab', { name: 'Cart' }).click();
    await expect(lines(page)).toHaveCount(1);
  });

  test('opens the checkout once and with the gift when "Checkout" is tapped twice', async ({ page, shop }) => {
    await openCart(page, shop, MALACHITE_ID, EMERALD_ID);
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
    // the visitor had the gift for new customers
    expect(shop.state.gifts.get(TOM.id)).toMatchObject({ activityId: 70 });
  });
});
