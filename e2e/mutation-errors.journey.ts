import type { Locator, Page } from '@playwright/test';
import { chooseGift, tryAddToCart } from '../local-shop/cart';
import { productById, productByPicture, products } from '../local-shop/catalogue';
import type { Shop } from '../local-shop/shop';
import { setSubstitute } from '../local-shop/shortages';
import { ResponseState } from '../src/app/core/response-state';
import { AreaType } from '../src/app/core/search/area-type';
import { caseGroups } from './case-groups';
import { createOrder } from './create-order';
import { MARA, readImageCode, storeSignIn, TOM, waitForStoredSignIn } from './customers';
import { discoveryMutations } from './discovery-cases';
import { confirmButton, type MutationCase, navigateTo, recordToasts, testMutationErrors } from './network-errors';
import { paypalButton } from './paypal';
import { expect, test } from './phone';
import { programmeMutations } from './programme-cases';
import { projectMutations } from './project-cases';
import { rewardMutations } from './reward-cases';

test.use({ expectedErrors: ['status of', 'ERR_'], actionTimeout: 10_000 });

const SIMILAR = '/similar?isSearch=0&img=/server/pictures/glass-round-emerald.webp';
const SUPPLIER = { areaType: AreaType.BrandsQuorbel, supplierName: 'Fernlight Glassworks' };

const similarProduct = (page: Page, i: number) => page.locator('app-similar app-product-card').nth(i);
const wishListSheet = (page: Page) => page.locator('app-add-wishlist-pop');
/** The buttons at the bottom of the visible product page. */
const productFoot = (page: Page) => page.locator('page-product-detail:not(.ion-page-hidden) app-product-foot');
const placeOrderButton = (page: Page) => page.locator('app-check-out').getByRole('button', { name: 'Place Order' });
const upgradeButton = (page: Page) => page.getByRole('button', { name: 'Upgrade Now' });
const settings = (page: Page) => page.locator('app-acount-setting');

async function openWishSheet(page: Page, i: number): Promise<void> {
  if (!(await wishListSheet(page).isVisible()))
    await similarProduct(page, i).getByRole('button', { name: 'Add To Wish List' }).click();
}

async function fill(form: Locator, texts: Record<string, string>): Promise<void> {
  for (const [field, text] of Object.entries(texts)) {
    await form
      .getByLabel(field)
      .or(form.getByPlaceholder(field, { exact: true }))
      .first()
      .fill(text);
  }
}

const accountChanges: Record<string, MutationCase> = {
  'claiming a coupon': {
    endpoint: 'coupon/bandFacebookCoupon',
    isRetriedByCustomer: true,
    button: (page) => page.locator('app-coupon-ads').getByRole('button').first(),
    // the customer has it since the attempt whose response was lost
    expectedResult: 'Sorry, you have already added this coupon!',
  },
  'adding a product to the cart': {
    endpoint: 'cart/addToCart',
    path: SIMILAR,
    refusal: { res: { state: ResponseState.ProductOffShelf } },
    button: (page) => similarProduct(page, 0).getByRole('button', { name: 'Add To Cart' }),
    expectedResult: 'You have 1 of this product in your shopping cart.',
  },
  'removing a cart line': {
    endpoint: 'cart/removeSingle',
    setUp: (shop) => shop.state.cart(TOM.id).length || tryAddToCart(shop, TOM.id, 10000, 1),
    path: '/cart',
    prepare: async (page) => {
      // the second tap of a double tap may have opened the product below the dialog
      if (!page.url().endsWith('/cart')) await navigateTo(page, '/cart');
      await page.locator('app-cart-line').getByRole('button', { name: 'Delete' }).click();
    },
    button: (page) => page.getByRole('button', { name: 'Confirm' }),
    expectedResult: (page) => page.getByText('Your shopping cart is empty'),
  },
  'adding a product to a wish list': {
    endpoint: 'wishlist/addToWishListApp',
    path: SIMILAR,
    prepare: (page) => openWishSheet(page, 0),
    button: (page) => wishListSheet(page).getByRole('button', { name: 'Add Now' }),
    expectedResult: (page) => similarProduct(page, 0).getByRole('button', { name: 'Wish List', exact: true }),
  },
  'creating a wish list in the wish list sheet': {
    endpoint: 'wishlist/addToWishListApp',
    prepare: async (page) => {
      await openWishSheet(page, 1);
      await wishListSheet(page).getByPlaceholder('Create a new wish list').fill('For Anna');
    },
    button: (page) => wishListSheet(page).getByRole('button', { name: 'Create a new wish list' }),
    expectedResult: (page) => wishListSheet(page).getByRole('radio', { name: 'For Anna', checked: true }),
  },
  'adding a favorite supplier': {
    endpoint: 'product/addToBrandsFavorite',
    path: `/product-list?searchCond=${JSON.stringify(SUPPLIER)}`,
    mayBeEmpty: true,
    isRetriedByCustomer: true,
    button: (page) => page.getByRole('button', { name: 'Add to Favorites' }),
    expectedResult: (page) => page.locator('app-feed-head zv-icon.on'),
  },
  'choosing a replacement on the product page': {
    endpoint: 'replacement/selectReplacement',
    path: '/product/detail/1?productId=10000&isReplaceProduct=1&replaceOrdeId=26050248',
    refusal: { message: 'ERROR_ORDER_CLOSED' },
    button: (page) => productFoot(page).getByRole('button', { name: 'Add To Cart' }),
    expectedResult: 'Added to your cart',
  },
  'requesting an in-stock notice': {
    endpoint: 'product/inStockNotice',
    path: '/product/detail/2?productId=10201',
    button: (page) => productFoot(page).getByRole('button', { name: 'In-stock Notice' }),
    expectedResult: (page) => productFoot(page).getByRole('button', { name: 'In-stock Notice', disabled: true }),
  },
  'liking a customer photo': {
    endpoint: 'product/saveLikeImage',
    path: '/product/detail/3?productId=10000',
    isRetriedByCustomer: true,
    button: (page) => page.locator('app-photo').first().getByRole('button', { name: 'Like' }),
    expectedResult: (page) => page.locator('app-photo').first().getByRole('button', { name: 'Like', pressed: true }),
  },
  'applying for early VIP access': {
    endpoint: 'customer/customerApplyOpenVip',
    path: '/myaccount',
    mayBeEmpty: true,
    prepare: async (page) => {
      if (!(await upgradeButton(page).isVisible())) {
        await page.getByRole('button', { name: 'Apply Now for Early Access' }).click();
      }
    },
    button: upgradeButton,
    expectedResult: (page) => page.getByText('Your VIP application has been submitted.'),
  },
  'editing an address in the address book': {
    endpoint: 'customer/saveCustomerAddress',
    path: '/address-book',
    prepare: async (page) => {
      const editor = page.locator('app-address-book-edit');
      if (!(await editor.isVisible())) await page.getByRole('button', { name: 'Edit' }).click();
      await fill(editor, { 'Address line 2:': 'Floor 3' });
    },
    button: (page) => page.locator('app-address-book-edit').getByRole('button', { name: 'Save' }),
    expectedResult: (page) => page.locator('app-address-book').getByText('Floor 3'),
  },
  'deleting an address': {
    endpoint: 'customer/delCustomerAddress',
    path: '/address-book',
    refusal: false,
    prepare: (page) => page.getByRole('button', { name: 'Delete' }).click(),
    button: (page) => page.getByRole('button', { name: 'Confirm' }),
    expectedResult: (page) => page.locator('app-address-book ion-content:not(:has(article))'),
  },
  'changing the name': {
    endpoint: 'customer/saveMyProfile',
    path: '/acount-setting',
    isRetriedByCustomer: true,
    prepare: (page) => fill(settings(page), { 'First Name:': 'Thomas' }),
    button: (page) => settings(page).getByRole('button', { name: 'Save' }),
    expectedResult: 'Your changes have been saved.',
  },
  'changing the password': {
    endpoint: 'customer/changePassword',
    isCheckedBySameEndpoint: true,
    prepare: async (page) => {
      await settings(page).getByRole('button', { name: 'Change Password' }).click();
      await fill(settings(page), {
        'Old Password:': TOM.password,
        '* New Password:': 'garnet77',
        'Confirm New Password:': 'garnet77',
      });
    },
    button: (page) => settings(page).getByRole('button', { name: 'Save' }),
    expectedResult: 'Your changes have been saved.',
  },
  'deleting the account': {
    endpoint: 'customer/deactivateAccount',
    path: '/delete-account',
    prepare: (page) => page.locator('app-delete-account .zv-foot button').click(),
    button: (page) => page.getByRole('button', { name: 'Confirm' }),
    expectedResult: (page) => page.getByRole('tab', { name: 'Home', selected: true }),
  },
};

const wishListPage = (page: Page) => page.locator('app-wish-list-product');
const recycleBin = (page: Page) => page.locator('app-recycle-bin');
const favoriteSuppliers = (page: Page) => page.locator('app-favorite-brands');
const browsingHistory = (page: Page) => page.locator('app-history-browsing');
const button = (of: Locator, name: string) => of.getByRole('button', { name, exact: true });

async function startEditing(list: Locator): Promise<void> {
  const button = list.locator('zv-header').getByRole('button', { name: /Edit|Confirm/ });
  if ((await button.getAttribute('aria-label')) === 'Edit') await button.click();
}

/** Selects the first of these rows. */
async function selectRow(rows: Locator): Promise<void> {
  const box = rows.getByRole('checkbox').first();
  if ((await box.getAttribute('aria-checked')) === 'false') await box.click();
}

async function selectFirstRow(list: Locator, row = 'app-product-row'): Promise<void> {
  await startEditing(list);
  await selectRow(list.locator(row));
}

/** Opens the dialog to delete the first product of the recycle bin for good. */
async function openBinDeletionDialog(page: Page): Promise<void> {
  await selectFirstRow(recycleBin(page));
  await button(recycleBin(page), 'Delete').last().click();
}

/** For the customer Mara, whose lists are all filled. */
const listChanges: Record<string, MutationCase> = {
  'removing a product from a wish list': {
    endpoint: 'wishlist/deleteProductFromWishList',
    path: '/wish-list-product?id=7002&dirName=Summer',
    prepare: async (page) => {
      await startEditing(wishListPage(page));
      await wishListPage(page).locator('app-product-row').first().getByRole('button', { name: 'Delete' }).click();
    },
    button: confirmButton,
    expectedResult: (page) => page.getByRole('heading', { name: 'Summer (6)' }),
  },
  'moving a product from a wish list to the recycle bin': {
    endpoint: 'product/addRecycleBinWish',
    mayBeEmpty: true,
    isRetriedByCustomer: true,
    prepare: async (page) => {
      await startEditing(wishListPage(page));
      await wishListPage(page).locator('app-product-row').first().getByRole('button', { name: 'Delete' }).click();
    },
    button: confirmButton,
    expectedResult: (page) => page.getByRole('heading', { name: 'Summer (5)' }),
  },
  'removing selected products from a wish list': {
    endpoint: 'wishlist/deleteBatchWishList',
    prepare: async (page) => {
      await selectFirstRow(wishListPage(page));
      await wishListPage(page).locator('zv-selection-foot').getByRole('button', { name: 'Delete' }).click();
    },
    button: confirmButton,
    expectedResult: (page) => page.getByRole('heading', { name: 'Summer (4)' }),
  },
  'adding selected products of a wish list to the cart': {
    endpoint: 'cart/batchAddToCart',
    refusal: { total: 0, cartCount: 0 },
    prepare: (page) => selectFirstRow(wishListPage(page)),
    button: (page) => wishListPage(page).locator('zv-selection-foot').getByRole('button', { name: 'Add' }),
    expectedResult: 'Added to your cart',
  },
  'creating a wish list on its own page': {
    endpoint: 'wishlist/createWishListDir',
    path: '/wish-list-dir?id=0',
    prepare: (page) => fill(page.locator('app-wish-list-dir'), { 'List Name': 'For Anna' }),
    button: (page) => page.locator('app-wish-list-dir').getByRole('button', { name: 'Confirm' }),
    expectedResult: (page) => page.locator('body:not(:has(app-wish-list-dir))'),
  },
  'changing the description of a wish list': {
    endpoint: 'wishlist/editWishListDir',
    path: '/wish-list-dir?id=7002&dirName=Summer%20bracelets&isPublic=true',
    prepare: (page) => fill(page.locator('app-wish-list-dir'), { Description: 'Size 7' }),
    button: (page) => page.locator('app-wish-list-dir').getByRole('button', { name: 'Confirm' }),
    expectedResult: (page) => page.locator('body:not(:has(app-wish-list-dir))'),
  },
  'deleting a wish list': {
    endpoint: 'wishlist/delWishListDir',
    setUp: ({ state }) => state.savedItems.of(MARA.id).createList('For Anna'),
    path: '/wish-list',
    prepare: async (page) => {
      await startEditing(page.locator('app-wish-list'));
      await page.getByRole('button', { name: 'Delete: For Anna' }).click();
    },
    button: confirmButton,
    expectedResult: (page) => page.locator('app-wish-list ion-content:not(:has-text("For Anna"))'),
  },
  'restoring a product to a wish list': {
    endpoint: 'wishlist/batchAddToWishList',
    setUp: ({ state }) => (state.savedItems.of(MARA.id).wishListBin = products.slice(0, 5).map(({ id }) => id)),
    path: '/recycle-bin?type=2',
    mayBeEmpty: true,
    prepare: (page) => selectFirstRow(recycleBin(page)),
    button: (page) => recycleBin(page).getByRole('button', { name: 'Recover' }),
    expectedResult: (page) => recycleBin(page).locator('ion-content:not(:has(app-product-row:nth-of-type(5)))'),
  },
  'deleting a wish list product for good': {
    endpoint: 'product/deleteWishRecycleBin',
    mayBeEmpty: true,
    prepare: openBinDeletionDialog,
    button: confirmButton,
    expectedResult: (page) => recycleBin(page).locator('ion-content:not(:has(app-product-row:nth-of-type(4)))'),
  },
  'cancelling an in-stock notice': {
    endpoint: 'myAccount/removeNotice',
    path: '/in-stock-notice',
    prepare: (page) => page.locator('app-in-stock-notice').getByRole('button', { name: 'Delete' }).first().click(),
    button: confirmButton,
    expectedResult: (page) => page.locator('app-in-stock-notice ion-content:not(:has-text("Open Jump Rings"))'),
  },
  'removing a favorite supplier': {
    endpoint: 'product/deleteBrandsFavorite',
    path: '/favorite-brands',
    mayBeEmpty: true,
    prepare: async (page) => {
      await selectFirstRow(favoriteSuppliers(page), 'app-supplier');
      await favoriteSuppliers(page).getByRole('button', { name: 'Delete' }).click();
    },
    button: confirmButton,
    expectedResult: (page) => page.locator('app-favorite-brands ion-content:not(:has-text("Hollow Lane Beads"))'),
  },
  'deleting a product from the browsing history': {
    endpoint: 'customer/delBrowsingHistoryByPid',
    path: '/history-browsing',
    mayBeEmpty: true,
    prepare: async (page) => {
      await expect(browsingHistory(page).locator('app-product-row').first()).toBeVisible();
      const choose = button(browsingHistory(page).locator('zv-header'), 'Delete');
      if (await choose.isVisible()) await choose.click();
      await selectRow(browsingHistory(page).locator('app-product-row'));
    },
    button: (page) => button(browsingHistory(page).locator('zv-selection-foot'), 'Delete'),
    expectedResult: (page) => page.locator('app-history-browsing ion-content:not(:has-text("Lapis Lazuli"))'),
  },
};

const cart = (page: Page) => page.locator('app-cart:not(.ion-page-hidden)');

async function openCartDeletionDialog(page: Page, shop: Shop): Promise<void> {
  const { id } = shop.state.byToken(TOM.token)!;
  if (!shop.state.cart(id).length) {
    for (const productId of [10000, 10010]) tryAddToCart(shop, id, productId, 1);
    await navigateTo(page, `/cart/${Date.now()}`);
  }
  await button(cart(page).locator('zv-header'), 'Delete').click();
}

const giftOption = (page: Page, name: string) =>
  page.locator('app-gift-modal').getByRole('listitem').filter({ hasText: name });

const cartChanges: Record<string, MutationCase> = {
  'choosing another gift': {
    endpoint: 'cart/addGiftToCart',
    path: '/cart',
    prepare: async (page, shop) => {
      const { id } = shop.state.byToken(TOM.token)!;
      if (!shop.state.cart(id).length) {
        tryAddToCart(shop, id, 10000, 200);
        chooseGift({ ...shop, owner: id }, productByPicture('enamel-cherry.webp').id, 70);
        await navigateTo(page, `/cart/${Date.now()}`);
      }
      if (!(await giftOption(page, 'Organza').isVisible())) await cart(page).getByText('Choose another gift').click();
    },
    button: (page) => giftOption(page, 'Organza').getByRole('radio'),
    expectedResult: (page) =>
      cart(page).locator('app-gift-row', { hasText: 'Organza' }).getByRole('checkbox', { checked: true }),
  },
  'moving cart lines to a wish list': {
    endpoint: 'wishlist/addToWishListApp',
    prepare: async (page, shop) => {
      if (await wishListSheet(page).isVisible()) return;
      await openCartDeletionDialog(page, shop);
      await page.getByRole('alertdialog').getByRole('checkbox', { name: 'Move to Wish List' }).click();
      await confirmButton(page).click();
    },
    button: (page) => button(wishListSheet(page), 'Add Now'),
    expectedResult: (page) => cart(page).getByText('Your shopping cart is empty'),
  },
  'removing several cart lines': {
    endpoint: 'cart/remove',
    prepare: openCartDeletionDialog,
    button: confirmButton,
    expectedResult: (page) => cart(page).getByText('Your shopping cart is empty'),
  },
  'restoring a product to the cart': {
    endpoint: 'cart/recoverProductInRecycleBin',
    setUp: ({ state }) => (state.savedItems.of(TOM.id).cartBin = [10000, 10010]),
    path: '/recycle-bin?type=1',
    mayBeEmpty: true,
    prepare: (page) => selectFirstRow(recycleBin(page)),
    button: (page) => button(recycleBin(page), 'Recover'),
    expectedResult: (page) => recycleBin(page).locator('ion-content:not(:has(app-product-row:nth-of-type(2)))'),
  },
  'deleting a cart product for good': {
    endpoint: 'product/deleteCartRecycleBin',
    mayBeEmpty: true,
    prepare: openBinDeletionDialog,
    button: confirmButton,
    expectedResult: (page) => recycleBin(page).locator('ion-content:not(:has(app-product-row))'),
  },
};

const orderPage = (page: Page) => page.locator('app-order-detail:not(.ion-page-hidden)');

/** Lets PayPal reject an order because of its postal code, which opens a dialog with a suggested one. */
async function openPostalCodeDialog(page: Page, shop: Shop): Promise<void> {
  const code = page.getByLabel('Suggested ZIP/Postal Code');
  if (await code.isVisible()) return;
  const { id, address } = createOrder(shop, shop.state.byToken(TOM.token)!, 20);
  address.zip = '10001';
  await navigateTo(page, `/payment?orderId=${id}&payType=0&pageForm=checkout`);
  await paypalButton(page).click();
  await expect(code).toBeVisible();
}

/** For the customer Tom, who has an order in every state. */
const orderChanges: Record<string, MutationCase> = {
  'cancelling an order': {
    endpoint: 'order/cancel',
    path: '/order-cancel?orderId=26050818',
    refusal: { state: 1 },
    prepare: (page) => page.getByRole('radio', { name: 'Payment failed' }).click(),
    button: (page) => button(page.locator('app-order-cancel'), 'Cancel Order'),
    expectedResult: (page) => page.getByText('Your order 26050818 has been cancelled.'),
  },
  'correcting the postal code of an order': {
    endpoint: 'payment/updateOrderShippingAddress',
    mayBeEmpty: true,
    prepare: openPostalCodeDialog,
    button: (page) => button(page.locator('app-global-modal'), 'Confirm and save'),
    expectedResult: (page) => page.locator('body:not(:has(app-global-modal))'),
  },
  'confirming that an order has arrived': {
    endpoint: 'order/confirmReceive',
    path: '/order-detail;visit=71?orderId=26048148',
    refusal: { state: 1 },
    prepare: (page) => button(orderPage(page), 'Confirm Order Received').click(),
    button: (page) => confirmButton(page),
    expectedResult: (page) => orderPage(page).locator('.zv-status', { hasText: 'Finished' }),
  },
  'reviewing an order': {
    endpoint: 'order/review',
    path: '/order-review?orderId=26048148',
    refusal: { state: 1 },
    prepare: async (page) => {
      for (const part of ['Product Quality', 'Shipment']) {
        await button(page.getByRole('group', { name: part }), '5').click();
      }
    },
    button: (page) => button(page.locator('app-order-review'), 'Submit'),
    expectedResult: (page) => page.locator('app-given-review'),
  },
  'waiting for missing products': {
    endpoint: 'order/keepWaiting',
    path: '/order-detail;visit=72?orderId=26050248',
    mayBeEmpty: true,
    prepare: (page) => orderPage(page).getByRole('button', { name: 'Keep Waiting' }).click(),
    button: (page) => button(page.locator('app-global-modal'), 'Confirm'),
    expectedResult: (page) => orderPage(page).getByRole('button', { name: 'Keep Waiting', pressed: true }),
  },
  'requesting a refund for an order': {
    endpoint: 'customer/refundRequest',
    path: '/order-detail;visit=73?orderId=26049948',
    mayBeEmpty: true,
    button: (page) => button(orderPage(page), 'Refund'),
    expectedResult: (page) => page.getByText('We have received your request'),
  },
  'ordering again': {
    endpoint: 'order/reOrder',
    path: '/order-detail;visit=74?orderId=26045448',
    refusal: { state: 1 },
    button: (page) => button(orderPage(page), 'Order Again'),
    expectedResult: (page) => page.locator('app-cart-line').first(),
  },
  'requesting an in-stock notice for a cancelled product': {
    endpoint: 'myAccount/sendNotice',
    path: '/cancel-item',
    button: (page) => button(page.locator('app-cancel-item'), 'In-stock Notice').first(),
    expectedResult: (page) => page.locator('app-cancel-item').getByText('Waiting for Stock'),
  },
  'deleting a cancelled product': {
    endpoint: 'myAccount/removeCanceledList',
    prepare: (page) => button(page.locator('app-cancel-item'), 'Delete').last().click(),
    button: confirmButton,
    expectedResult: (page) => page.locator('app-cancel-item ion-content:not(:has-text("Nylon Beading Thread"))'),
  },
};

/** An order of Tom's with products that are out of stock. */
const SHORT_ORDER = '26050248';

function chooseReplacement({ state }: Shop): void {
  const order = state.orders.byNumber(SHORT_ORDER)!;
  if (!order.shortageChoices?.substitutes.length) setSubstitute(order, productById(10000)!, 1, state);
}

const replacementCart = (page: Page) => page.locator('app-replacement-cart:not(.ion-page-hidden)');
const shippingMethods = (page: Page) => page.locator('app-replacement-delivery');

/** Opens the dialog to settle a copy of the short order: each order can be settled only once. */
async function openSettlementDialog(page: Page, shop: Shop, path: string, orderId: string): Promise<void> {
  const { orders } = shop.state;
  if (!orders.byNumber(orderId)) {
    orders.add({ ...structuredClone(orders.byNumber(SHORT_ORDER)!), id: orderId });
    await navigateTo(page, `/${path};visit=${orderId}?orderId=${orderId}`);
  }
  await page
    .locator('.ion-page:not(.ion-page-hidden) app-settle-foot')
    .getByRole('button', { name: /^Place Order/ })
    .click();
}

const settledOrder = (orderId: string) => (page: Page) =>
  orderPage(page).filter({ hasText: `Order Details ${orderId}` });
const modalConfirmButton = (page: Page) => button(page.locator('app-global-modal'), 'Confirm');

const replacementChanges: Record<string, MutationCase> = {
  'choosing a replacement from a list': {
    endpoint: 'replacement/selectReplacement',
    path: `/replacement-list?orderId=${SHORT_ORDER}&isRestBatchType=true`,
    refusal: { message: 'ERROR_ORDER_CLOSED' },
    button: (page) => page.locator('app-replacement-list').getByRole('button', { name: 'Add To Cart' }).first(),
    expectedResult: 'Added to your cart',
  },
  'changing the shipping method of a replacement': {
    endpoint: 'replacement/reSelectShippingMethod',
    setUp: chooseReplacement,
    path: `/replacement-cart?orderId=${SHORT_ORDER}`,
    mayBeEmpty: true,
    isRetriedByCustomer: true,
    prepare: async (page) => {
      if (!(await shippingMethods(page).isVisible())) await button(replacementCart(page), 'Calculate Shipping').click();
      await shippingMethods(page).getByRole('radio', { name: 'DHL' }).click();
    },
    button: (page) => button(shippingMethods(page), 'Submit'),
    expectedResult: (page) => replacementCart(page).getByText('Via DHL'),
  },
  'settling an order with replacements': {
    endpoint: 'replacement/confirmReplacement',
    refusal: { message: 'ERROR' },
    prepare: (page, shop) => openSettlementDialog(page, shop, 'replacement-cart', '26050001'),
    button: modalConfirmButton,
    expectedResult: settledOrder('26050001'),
  },
  'settling an order in two parcels': {
    endpoint: 'replacement/partOrder',
    refusal: { status: false, message: 'ERROR_DATA_PARAM' },
    prepare: (page, shop) => openSettlementDialog(page, shop, 'replacement-part-order', '26050002'),
    button: modalConfirmButton,
    expectedResult: settledOrder('26050002'),
  },
  'settling an order without the missing products': {
    endpoint: 'replacement/refuseReplacement',
    refusal: { status: false, message: 'NEED_RECALCULATE_SHIPPING' },
    prepare: (page, shop) => openSettlementDialog(page, shop, 'replacement-refuse-details', '26050003'),
    button: modalConfirmButton,
    expectedResult: settledOrder('26050003'),
  },
  'removing a replacement': {
    endpoint: 'replacement/deleteReplacement',
    setUp: chooseReplacement,
    path: `/replacement-cart;visit=9?orderId=${SHORT_ORDER}`,
    mayBeEmpty: true,
    prepare: (page) => button(replacementCart(page), 'Delete').click(),
    button: (page) => page.locator('ion-alert').getByRole('button', { name: 'Confirm' }),
    expectedResult: (page) => replacementCart(page).getByText('You have not selected any replacement yet.'),
  },
};

async function openCheckout(page: Page, shop: Shop): Promise<void> {
  const { id } = shop.state.byToken(TOM.token)!;
  if (!shop.state.cart(id).length) tryAddToCart(shop, id, 10010, 1);
  if (!(await placeOrderButton(page).isVisible())) {
    // a new URL opens a new instance of the cart page
    await navigateTo(page, `/cart/${Date.now()}`);
    await page.locator('app-cart-foot').last().getByRole('button', { name: 'Checkout' }).click();
  }
  await expect(placeOrderButton(page)).toBeEnabled();
  // the button ignores taps until the amount has been visible for a moment
  await page.waitForTimeout(500);
}

const checkoutChanges: Record<string, MutationCase> = {
  'choosing another address at the checkout': {
    endpoint: 'checkout/selectAddress',
    mayBeEmpty: true,
    prepare: async (page, shop) => {
      const { addresses } = shop.state.byToken(TOM.token)!;
      if (addresses.length < 2) {
        addresses.push({ ...addresses[0], id: 601, street1: '14 Fade Street', addressType: 'NormalAddress' });
      }
      await openCheckout(page, shop);
      await page.locator('app-check-out').getByRole('button', { name: 'CHANGE' }).first().click();
    },
    button: (page) => page.locator('app-shipping-address-list').getByRole('button', { name: '14 Fade Street' }),
    expectedResult: (page) => page.locator('app-check-out app-address-block').first().getByText('14 Fade Street'),
  },
  'editing the address at the checkout': {
    endpoint: 'checkout/saveAddress',
    refusal: { res: { state: ResponseState.SystemError } },
    prepare: async (page) => {
      const form = page.locator('app-shipping-address-edit');
      if (!(await form.isVisible())) {
        await page.locator('app-check-out').getByRole('button', { name: 'CHANGE' }).first().click();
        await page.locator('app-shipping-address-list').getByRole('button', { name: 'Edit' }).last().click();
      }
      await fill(form, { 'Address line 2:': 'Floor 3' });
    },
    button: (page) => button(page.locator('app-shipping-address-edit'), 'Save'),
    expectedResult: (page) => page.locator('app-check-out app-address-block').first().getByText('Floor 3'),
  },
  'placing an order': {
    endpoint: 'checkout/createOrder',
    unknownOutcomeText: 'No order has arrived so far. You can place it again.',
    prepare: openCheckout,
    button: placeOrderButton,
    expectedResult: (page) => page.locator('body:not(:has(app-check-out)):not(:has(app-cart:not(.ion-page-hidden)))'),
  },
};

const onTop = (page: Page, name: string) => page.locator(`${name}:not(.ion-page-hidden)`);

const messageChanges: Record<string, MutationCase> = {
  'creating a ticket': {
    endpoint: 'ticket/addTicket',
    path: '/send-message-detail',
    refusal: { state: 1 },
    prepare: async (page) => {
      const form = onTop(page, 'app-send-message-detail');
      if (await form.getByText('Select a Category', { exact: true }).isVisible()) {
        await form.getByLabel('Category').click();
        await page.locator('app-picker-sheet-modal').getByRole('button', { name: 'Advice' }).click();
      }
      await fill(form, { Subject: 'Beads', Message: 'More blue ones, please' });
    },
    button: (page) => button(onTop(page, 'app-send-message-detail'), 'Send'),
    expectedResult: (page) => onTop(page, 'app-message-detail').getByText('More blue ones, please'),
  },
  'replying to a ticket': {
    endpoint: 'ticket/addTicketReply',
    prepare: (page) => fill(onTop(page, 'app-message-detail'), { Message: 'And green ones' }),
    button: (page) => button(onTop(page, 'app-message-detail'), 'Send'),
    expectedResult: (page) => onTop(page, 'app-message-detail').locator('.zv-talk', { hasText: 'And green ones' }),
  },
  'sending a contact message': {
    endpoint: 'help/saveHelpUs',
    path: '/contact-us',
    refusal: { state: 1 },
    isRetriedByCustomer: true,
    prepare: async (page) => {
      const form = onTop(page, 'app-contact-us');
      await fill(form, { Message: 'Do you ship bead looms?' });
      const about = form.getByRole('checkbox', { name: 'About Products or Orders' });
      if ((await about.getAttribute('aria-checked')) === 'false') await about.click();
    },
    button: (page) => button(onTop(page, 'app-contact-us'), 'Send'),
    expectedResult: (page) => onTop(page, 'app-contact-us').getByText('We have received your message'),
  },
  'unsubscribing from the newsletter': {
    endpoint: 'index/cancelMail',
    path: '/cancel-mail?email=tom.becker@example.com',
    refusal: { state: 1 },
    isRetriedByCustomer: true,
    button: (page) => page.getByRole('button', { name: 'Unsubscribe' }),
    expectedResult: (page) => page.getByText('You Have Unsubscribed'),
  },
};

/** Sign-in data of the customer Tom and of a new customer. */
const identityChanges: Record<string, MutationCase> = {
  'changing the e-mail address': {
    endpoint: 'customer/changeEmail',
    path: '/acount-setting',
    prepare: async (page, shop) => {
      await settings(page).getByRole('button', { name: 'Change Email Address' }).click();
      await fill(settings(page), {
        'New Email:': 'thomas@example.com',
        'Verification Code': await readImageCode(shop),
      });
    },
    button: (page) => settings(page).getByRole('button', { name: 'Save' }),
    expectedResult: (page) => page.locator('app-login'),
  },
  registering: {
    endpoint: 'customer/register',
    refusal: { responseInfo: { state: -1 } },
    prepare: async (page) => {
      await page.locator('app-login').getByRole('tab', { name: 'Register' }).click();
      await fill(page.locator('app-register-form'), {
        Email: 'nora@example.com',
        Password: 'garnet77',
        'Confirm Password': 'garnet77',
        'First Name': 'Nora',
        'Last Name': 'Berg',
      });
    },
    button: (page) => page.locator('app-register-form').getByRole('button', { name: 'Register' }),
    expectedResult: (page) => page.locator('body:not(:has(app-login))'),
  },
  'requesting an e-mail to reset the password': {
    endpoint: 'customer/resetPassword',
    path: `/reset-password?email=${MARA.email}`,
    refusal: { resetPwdErrorType: 'CodeError' },
    isRetriedByCustomer: true,
    prepare: async (page, shop) =>
      fill(page.locator('app-reset-password'), { 'Verification Code': await readImageCode(shop) }),
    button: (page) => page.locator('app-reset-password').getByRole('button', { name: 'Next' }),
    expectedResult: (page) => page.locator('app-reset-password-complete'),
  },
  'proving the ownership of an account by an order': {
    endpoint: 'customer/doResetPwdByOrderInfo',
    setUp: ({ state }) => (state.accounts.find(({ id }) => id === TOM.id)!.email = 'thomas@example.com'),
    path: '/reset-password/order?email=thomas@example.com',
    isRetriedByCustomer: true,
    prepare: (page) =>
      fill(page.locator('app-reset-password-order'), { 'Order Number:': '26041733', 'Phone Number:': '612 555 0119' }),
    button: (page) => button(page.locator('app-reset-password-order'), 'Submit'),
    expectedResult: (page) => page.locator('app-reset-password-order-submit'),
  },
  'setting a new password after that proof': {
    endpoint: 'customer/doResetPwd',
    isRetriedByCustomer: true,
    prepare: (page) =>
      fill(page.locator('app-reset-password-order-submit'), {
        'New Password': 'garnet77',
        'Repeat New Password': 'garnet77',
      }),
    button: (page) => button(page.locator('app-reset-password-order-submit'), 'Submit'),
    // the lost first try has already used up the proof
    expectedResult: 'Your new password may be set already. Please try to sign in with it.',
  },
};

const table = {
  'products and account': accountChanges,
  checkout: checkoutChanges,
  cart: cartChanges,
  'saved lists': listChanges,
  orders: orderChanges,
  replacements: replacementChanges,
  messages: messageChanges,
  'customer programmes': programmeMutations,
  projects: projectMutations,
  'sign-in data': identityChanges,
  rewards: rewardMutations,
  discovery: discoveryMutations,
};

for (const [group, mutations, title] of caseGroups<MutationCase>(table, ({ path }) => !!path)) {
  test(`tells the customer after each failure whether a change was made: ${title}`, async ({ page, phone, shop }) => {
    test.setTimeout(240_000);
    const { token } = ['saved lists', 'rewards'].includes(group) ? MARA : TOM;
    const vip = { rating: 0, purchasedUsd: 5100, hasOldDiscount: true } as const;
    Object.assign(shop.state.byToken(token)!, { isNew: group === 'products and account', vip });
    await recordToasts(page);
    await storeSignIn(page, phone, token);
    await page.goto('/');
    await waitForStoredSignIn(shop);
    for (const [name, mutation] of mutations) await testMutationErrors(name, mutation, page, shop);
  });
}
