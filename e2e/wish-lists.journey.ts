import { tryAddToCart } from '../local-shop/cart';
import { MARA, signIn, storeSignIn, TOM } from './customers';
import { confirmButton, navigateTo } from './network-errors';
import { openByLink } from './open-by-link';
import { expect, test } from './phone';

/** A customer with three wish lists and products in both recycle bins. */
const MARA_ID = 1001;

test('moves a product to another wish list, deletes it there, and restores it from the recycle bin', async ({
  page,
  phone,
  shop,
}) => {
  const { wishLists } = shop.state.savedItems.of(MARA_ID);
  const [mine, summer, gifts] = wishLists;
  const [moved] = summer.productIds;
  const listPage = page.locator('app-wish-list-product');
  const rows = listPage.locator('app-product-row');
  const cards = page.locator('app-wish-list').locator('article');
  const edit = (container = listPage) => container.getByRole('button', { name: 'Edit' }).click();

  await page.goto('/');
  await openByLink(phone, shop, '/wish-list');
  await signIn(page, MARA);
  await cards.getByRole('button', { name: summer.name }).click();
  await expect(rows).toHaveCount(7);
  await edit();
  await rows.first().getByRole('button', { name: 'Move To' }).click();
  await page.locator('app-add-to-wishlist').getByRole('button', { name: gifts.name }).click();
  await expect(rows).toHaveCount(6);
  expect([summer, gifts].map(({ productIds }) => productIds.includes(moved))).toEqual([false, true]);

  await listPage.getByRole('button', { name: 'Confirm' }).click();
  await listPage.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(cards.filter({ hasText: gifts.name })).toContainText('2 Items');
  await cards.getByRole('button', { name: gifts.name }).click();
  await edit();
  await rows.first().getByRole('checkbox').click();
  await listPage.getByRole('button', { name: 'Delete', exact: true }).last().click();
  await confirmButton(page).click();
  await expect(rows).toHaveCount(1);

  await listPage.getByRole('button', { name: 'recycle bin' }).click();
  const bin = page.locator('app-recycle-bin');
  await expect(bin.locator('app-product-row')).toHaveCount(3);
  await edit(bin);
  await bin.locator('app-product-row').first().getByRole('checkbox').click();
  await bin.getByRole('button', { name: 'Recover' }).click();
  await expect(bin.locator('app-product-row')).toHaveCount(2);
  expect(mine.productIds).toContain(moved);
  await phone.pressBack();
  await expect(listPage.getByText('The product has been successfully deleted.')).toBeHidden();
});

test('keeps a cart line if the customer closes the wish lists without choosing one', async ({ page, phone, shop }) => {
  tryAddToCart(shop, TOM.id, 10000, 1);
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await page.getByRole('tab', { name: 'Cart' }).click();
  const line = page.locator('app-cart-line');
  await line.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('alertdialog').getByRole('checkbox', { name: 'Move to Wish List' }).click();
  await confirmButton(page).click();
  const wishLists = page.locator('app-add-wishlist-pop');
  await expect(wishLists).toBeVisible();
  await phone.pressBack();
  await expect(wishLists).toBeHidden();
  await page.waitForTimeout(500);
  await expect(line).toHaveCount(1);
});

test('creates, renames and deletes a wish list', async ({ page, phone, shop }) => {
  const grid = page.locator('app-wish-list');
  const form = page.locator('app-wish-list-dir');
  const name = form.getByPlaceholder('List Name');
  const save = () => form.getByRole('button', { name: 'Confirm' }).click();
  const [, summer] = shop.state.savedItems.of(MARA_ID).wishLists;
  // some servers leave out that a list is private
  Object.assign(summer, { isPublic: undefined });

  await page.goto('/');
  await openByLink(phone, shop, '/wish-list');
  await signIn(page, MARA);
  await grid.getByRole('button', { name: 'Create a new List' }).click();
  await name.fill('gifts for ana');
  await save();
  await expect(form.getByText('Sorry! A list with this name already exists.')).toBeVisible();
  await name.fill('Winter market');
  await save();
  await grid.getByRole('button', { name: 'Edit' }).click();
  await grid.getByRole('button', { name: 'Winter market', exact: true }).click();
  await name.fill('Spring market');
  await form.getByRole('switch').click();
  shop.control.override('wishlist/editWishListDir', { delay: 1000, times: 1 });
  await save();
  // the back button is ignored, since the app itself goes back after saving
  await expect(page.locator('ion-loading')).toBeVisible();
  await phone.pressBack();

  const newList = grid.locator('article').filter({ hasText: 'Spring market' });
  await expect(newList).toBeVisible();
  expect(shop.state.savedItems.of(MARA_ID).wishLists.at(-1)).toMatchObject({ name: 'Spring market', isPublic: false });
  await newList.getByRole('button', { name: 'Delete' }).click();
  await confirmButton(page).click();
  await expect(newList).toBeHidden();

  await grid.getByRole('button', { name: summer.name, exact: true }).click();
  await name.fill('Autumn');
  await save();
  await expect(grid.getByRole('button', { name: 'Autumn', exact: true })).toBeVisible();
  expect(summer.isPublic).toBe(false);
});

test('names the products that could not be added to the cart, and keeps them in their list', async ({
  page,
  phone,
  shop,
}) => {
  const soldOut = 10540;
  const emerald = 10000;
  const { id } = shop.state.byToken(TOM.token)!;
  const savedItems = shop.state.savedItems.of(id);
  const inCart = () => shop.state.cart(id).map(({ productId, qty }) => [productId, qty]);
  const toast = page.locator('ion-toast').first();
  shop.state.stock.set({ id: soldOut }, 0);
  savedItems.cartBin = savedItems.wishLists[0].productIds = [soldOut, emerald];
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await openByLink(phone, shop, `/wish-list-product?id=${savedItems.wishLists[0].id}`);
  const list = page.locator('app-wish-list-product');
  await expect(list.locator('app-product-row')).toHaveCount(2);
  await list.getByRole('button', { name: 'Edit' }).click();
  await list.getByRole('checkbox', { name: 'All' }).click();
  await list.getByRole('button', { name: 'Add', exact: true }).click();
  await expect(toast).toContainText(/could not be added to your cart:\s+\S/);
  await expect(list.locator('app-product-row').getByRole('checkbox', { checked: true })).toHaveCount(1);
  await expect(toast).toBeHidden();

  await navigateTo(page, '/recycle-bin');
  const bin = page.locator('app-recycle-bin');
  await expect(bin.locator('app-product-row')).toHaveCount(2);
  await bin.getByRole('button', { name: 'Edit' }).click();
  await bin.getByRole('checkbox', { name: 'All' }).click();
  await bin.getByRole('button', { name: 'Recover' }).click();
  await expect(bin.locator('app-product-row')).toHaveCount(1);
  expect([savedItems.cartBin, inCart()]).toEqual([[soldOut], [[emerald, 2]]]);
});

test('deletes two products in quick succession on a slow network', async ({ page, phone, shop }) => {
  await storeSignIn(page, phone, MARA.token);
  await page.goto('/');
  await openByLink(phone, shop, '/recycle-bin');
  const bin = page.locator('app-recycle-bin');
  const rows = bin.locator('app-product-row');
  await bin.getByRole('button', { name: 'Edit' }).click();
  await expect(rows).toHaveCount(5);
  shop.control.override('product/deleteCartRecycleBin', { delay: 800 });
  for (const i of [0, 1]) await rows.nth(i).getByRole('button', { name: 'Delete' }).click();
  await expect(rows).toHaveCount(3);
});

test('updates the open pages below when a product is removed from its last wish list', async ({
  page,
  phone,
  shop,
}) => {
  const [mine] = shop.state.savedItems.of(shop.state.byToken(TOM.token)!.id).wishLists;
  mine.productIds = [10000];
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await openByLink(phone, shop, `/wish-list-product?id=${mine.id}`);
  await page.locator('app-wish-list-product .name').click();
  const heart = (name: string) => page.locator('app-product-foot').getByRole('button', { name, exact: true });
  await heart('Wish List').click();
  const list = page.locator('app-wish-list-product:not(.ion-page-hidden)');
  await list.getByRole('button', { name: 'Edit' }).click();
  await list.locator('app-product-row').getByRole('button', { name: 'Delete' }).click();
  await confirmButton(page).click();
  await list.getByRole('button', { name: 'Confirm' }).click();
  await phone.pressBack();
  await expect(heart('Add to Wish List')).toBeVisible();
  await phone.pressBack();
  await expect(list).toContainText('There is nothing here yet');
});

test.describe('with a failing server', () => {
  test.use({ expectedErrors: ['status of 500'] });

  test('keeps products in the recycle bin when restoring them fails', async ({ page, phone, shop }) => {
    const refusal = { answer: { state: 500 }, times: 1 };
    const bin = page.locator('app-recycle-bin');
    const rows = bin.locator('app-product-row');
    await page.goto('/');
    await openByLink(phone, shop, '/wish-list');
    await signIn(page, MARA);
    await openByLink(phone, shop, '/recycle-bin', { type: 2 });
    await expect(rows).toHaveCount(2);
    await bin.getByRole('button', { name: 'Edit' }).click();
    await bin.getByRole('checkbox', { name: 'All' }).click();
    shop.control.override('wishlist/batchAddToWishList', refusal);
    await bin.getByRole('button', { name: 'Recover' }).click();
    await expect(page.locator('ion-toast').first()).toContainText('Sorry, something went wrong.');
    await expect(rows).toHaveCount(2);

    // one of the products is in another wish list already, which must not count as success
    const { wishLists, wishListBin } = shop.state.savedItems.of(MARA_ID);
    wishLists[1].productIds.push(wishListBin[0]);
    shop.control.override('wishlist/batchAddToWishList', { status: 500, times: 1 });
    await bin.getByRole('button', { name: 'Recover' }).click();
    await expect(page.locator('ion-toast').last()).toContainText("We don't know yet whether this has worked.");
    await expect(rows).toHaveCount(2);
    expect(wishListBin).toHaveLength(2);
  });
});
