import { MARA, signIn, storeSignIn, TOM } from './customers';
import { confirmButton, navigateTo } from './network-errors';
import { openByLink } from './open-by-link';
import { expect, test } from './phone';

/** Has three wish lists and something in both recycle bins. */
const MARAS = 1001;

test('a product moves to another wish list, is deleted there and comes back', async ({ page, phone, shop }) => {
  const { wishLists } = shop.state.savedItems.of(MARAS);
  const [mine, summer, gifts] = wishLists;
  const [moved] = summer.productIds;
  const inList = page.locator('app-wish-list-product');
  const rows = inList.locator('app-product-row');
  const cards = page.locator('app-wish-list').locator('article');
  const edit = (place = inList) => place.getByRole('button', { name: 'Edit' }).click();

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

  await inList.getByRole('button', { name: 'Confirm' }).click();
  await inList.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(cards.filter({ hasText: gifts.name })).toContainText('2 Items');
  await cards.getByRole('button', { name: gifts.name }).click();
  await edit();
  await rows.first().getByRole('checkbox').click();
  await inList.getByRole('button', { name: 'Delete', exact: true }).last().click();
  await confirmButton(page).click();
  await expect(rows).toHaveCount(1);

  await inList.getByRole('button', { name: 'recycle bin' }).click();
  const bin = page.locator('app-recycle-bin');
  await expect(bin.locator('app-product-row')).toHaveCount(3);
  await edit(bin);
  await bin.locator('app-product-row').first().getByRole('checkbox').click();
  await bin.getByRole('button', { name: 'Recover' }).click();
  await expect(bin.locator('app-product-row')).toHaveCount(2);
  expect(mine.productIds).toContain(moved);
  await phone.pressBack();
  await expect(inList.getByText('The product has been successfully deleted.')).toBeHidden();
});

test('a wish list is made, renamed and deleted', async ({ page, phone, shop }) => {
  const grid = page.locator('app-wish-list');
  const form = page.locator('app-wish-list-dir');
  const name = form.getByPlaceholder('List Name');
  const save = () => form.getByRole('button', { name: 'Confirm' }).click();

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
  // who went back by hand would go back twice
  await expect(page.locator('ion-loading')).toBeVisible();
  await phone.pressBack();

  const made = grid.locator('article').filter({ hasText: 'Spring market' });
  await expect(made).toBeVisible();
  expect(shop.state.savedItems.of(MARAS).wishLists.at(-1)).toMatchObject({ name: 'Spring market', isPublic: false });
  await made.getByRole('button', { name: 'Delete' }).click();
  await confirmButton(page).click();
  await expect(made).toBeHidden();
});

test('what the cart does not take is named, and stays where it was', async ({ page, phone, shop }) => {
  const soldOut = 10540;
  const emerald = 10000;
  const { id } = shop.state.byToken(TOM.token)!;
  const shelf = shop.state.savedItems.of(id);
  const inCart = () => shop.state.cart(id).map(({ productId, qty }) => [productId, qty]);
  const said = page.locator('ion-toast').first();
  shop.state.stock.set({ id: soldOut }, 0);
  shelf.cartBin = shelf.wishLists[0].productIds = [soldOut, emerald];
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await openByLink(phone, shop, `/wish-list-product?id=${shelf.wishLists[0].id}`);
  const list = page.locator('app-wish-list-product');
  await expect(list.locator('app-product-row')).toHaveCount(2);
  await list.getByRole('button', { name: 'Edit' }).click();
  await list.getByRole('checkbox', { name: 'All' }).click();
  await list.getByRole('button', { name: 'Add', exact: true }).click();
  await expect(said).toContainText(/could not be added to your cart:\s+\S/);
  await expect(list.locator('app-product-row').getByRole('checkbox', { checked: true })).toHaveCount(1);
  await expect(said).toBeHidden();

  await navigateTo(page, '/recycle-bin');
  const bin = page.locator('app-recycle-bin');
  await expect(bin.locator('app-product-row')).toHaveCount(2);
  await bin.getByRole('button', { name: 'Edit' }).click();
  await bin.getByRole('checkbox', { name: 'All' }).click();
  await bin.getByRole('button', { name: 'Recover' }).click();
  await expect(bin.locator('app-product-row')).toHaveCount(1);
  expect([shelf.cartBin, inCart()]).toEqual([[soldOut], [[emerald, 2]]]);
});

test('of two products deleted quickly on a slow line both go', async ({ page, phone, shop }) => {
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

test('a product that leaves its last list is gone from all pages below', async ({ page, phone, shop }) => {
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

test.describe('while the shop refuses', () => {
  test.use({ expectedErrors: ['status of 500'] });

  test('nothing that was not done looks done, and nothing is lost', async ({ page, phone, shop }) => {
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

    // that another list has one of them all along says nothing
    const { wishLists, wishListBin } = shop.state.savedItems.of(MARAS);
    wishLists[1].productIds.push(wishListBin[0]);
    shop.control.override('wishlist/batchAddToWishList', { status: 500, times: 1 });
    await bin.getByRole('button', { name: 'Recover' }).click();
    await expect(page.locator('ion-toast').last()).toContainText("We don't know yet whether this has worked.");
    await expect(rows).toHaveCount(2);
    expect(wishListBin).toHaveLength(2);
  });
});
