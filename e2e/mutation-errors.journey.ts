import type { Locator, Page } from '@playwright/test';
import { chooseGift, tryAddToCart } from '../local-shop/cart';
import { productById, productByPicture, products } from '../local-shop/catalogue';
import type { Shop } from '../local-shop/shop';
import { setSubstitute } from '../local-shop/shortages';
import { ResponseState } from '../src/app/core/response-state';
import { AreaType } from '../src/app/core/search/area-type';
import { caseGroups } from './case-groups';
import { createOrder as placeOrder } from './create-order';
import { MARA, readImageCode, storeSignIn, TOM } from './customers';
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

const card = (page: Page, i: number) => page.locator('app-similar app-product-card').nth(i);
const sheet = (page: Page) => page.locator('app-add-wishlist-pop');
/** Of the product page on top. */
const foot = (page: Page) => page.locator('page-product-detail:not(.ion-page-hidden) app-product-foot');
const place = (page: Page) => page.locator('app-check-out').getByRole('button', { name: 'Place Order' });
const upgrade = (page: Page) => page.getByRole('button', { name: 'Upgrade Now' });
const settings = (page: Page) => page.locator('app-acount-setting');

async function openWishSheet(page: Page, i: number): Promise<void> {
  if (!(await sheet(page).isVisible())) await card(page, i).getByRole('button', { name: 'Add To Wish List' }).click();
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

const ofCustomers: Record<string, MutationCase> = {
  'claiming a coupon': {
    endpoint: 'coupon/bandFacebookCoupon',
    button: (page) => page.locator('app-coupon-ads').getByRole('button').first(),
    expectedResult: (page) => page.locator('app-coupon-ads button:disabled').first(),
  },
  'a product into the cart': {
    endpoint: 'cart/addToCart',
    path: SIMILAR,
    refusal: { res: { state: ResponseState.ProductOffShelf } },
    button: (page) => card(page, 0).getByRole('button', { name: 'Add To Cart' }),
    expectedResult: 'You have 1 of this product in your shopping cart.',
  },
  'one line less in the cart': {
    endpoint: 'cart/removeSingle',
    setUp: (shop) => shop.state.cart(TOM.id).length || tryAddToCart(shop, TOM.id, 10000, 1),
    path: '/cart',
    prepare: async (page) => {
      // the second of two clicks may have opened what lies below the question
      if (!page.url().endsWith('/cart')) await navigateTo(page, '/cart');
      await page.locator('app-cart-line').getByRole('button', { name: 'Delete' }).click();
    },
    button: (page) => page.getByRole('button', { name: 'Confirm' }),
    expectedResult: (page) => page.getByText('Your shopping cart is empty'),
  },
  'a product onto a wish list': {
    endpoint: 'wishlist/addToWishListApp',
    path: SIMILAR,
    prepare: (page) => openWishSheet(page, 0),
    button: (page) => sheet(page).getByRole('button', { name: 'Add Now' }),
    expectedResult: (page) => card(page, 0).getByRole('button', { name: 'Wish List', exact: true }),
  },
  'a new wish list': {
    endpoint: 'wishlist/addToWishListApp',
    prepare: async (page) => {
      await openWishSheet(page, 1);
      await sheet(page).getByPlaceholder('Create a new wish list').fill('For Anna');
    },
    button: (page) => sheet(page).getByRole('button', { name: 'Create a new wish list' }),
    expectedResult: (page) => sheet(page).getByRole('radio', { name: 'For Anna', checked: true }),
  },
  'a favourite supplier': {
    endpoint: 'product/addToBrandsFavorite',
    path: `/product-list?searchCond=${JSON.stringify(SUPPLIER)}`,
    mayBeEmpty: true,
    button: (page) => page.getByRole('button', { name: 'Add to Favorites' }),
    expectedResult: (page) => page.locator('app-feed-head zv-icon.on'),
  },
  'a substitute for an order': {
    endpoint: 'replacement/selectReplacement',
    path: '/product/detail/1?productId=10000&isReplaceProduct=1&replaceOrdeId=26050248',
    refusal: { message: 'ERROR_ORDER_CLOSED' },
    button: (page) => foot(page).getByRole('button', { name: 'Add To Cart' }),
    expectedResult: 'Added to your cart',
  },
  'a notice when a product is back': {
    endpoint: 'product/inStockNotice',
    path: '/product/detail/2?productId=10201',
    button: (page) => foot(page).getByRole('button', { name: 'In-stock Notice' }),
    expectedResult: (page) => foot(page).getByRole('button', { name: 'In-stock Notice', disabled: true }),
  },
  'a like for a photo': {
    endpoint: 'product/saveLikeImage',
    path: '/product/detail/3?productId=10000',
    button: (page) => page.locator('app-photo').first().getByRole('button', { name: 'Like' }),
    expectedResult: (page) => page.locator('app-photo').first().getByRole('button', { name: 'Like', pressed: true }),
  },
  'VIP before its time': {
    endpoint: 'customer/customerApplyOpenVip',
    path: '/myaccount',
    mayBeEmpty: true,
    prepare: async (page) => {
      if (!(await upgrade(page).isVisible())) {
        await page.getByRole('button', { name: 'Apply Now for Early Access' }).click();
      }
    },
    button: upgrade,
    expectedResult: (page) => page.getByText('Your VIP application has been submitted.'),
  },
  'a change in the address book': {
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
  'one address less': {
    endpoint: 'customer/delCustomerAddress',
    path: '/address-book',
    refusal: false,
    prepare: (page) => page.getByRole('button', { name: 'Delete' }).click(),
    button: (page) => page.getByRole('button', { name: 'Confirm' }),
    expectedResult: (page) => page.locator('app-address-book ion-content:not(:has(article))'),
  },
  'another name': {
    endpoint: 'customer/saveMyProfile',
    path: '/acount-setting',
    prepare: (page) => fill(settings(page), { 'First Name:': 'Thomas' }),
    button: (page) => settings(page).getByRole('button', { name: 'Save' }),
    expectedResult: 'Your changes have been saved.',
  },
  'another password': {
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
  'no account any more': {
    endpoint: 'customer/deactivateAccount',
    path: '/delete-account',
    prepare: (page) => page.locator('app-delete-account .zv-foot button').click(),
    button: (page) => page.getByRole('button', { name: 'Confirm' }),
    expectedResult: (page) => page.getByRole('tab', { name: 'Home', selected: true }),
  },
};

const wishes = (page: Page) => page.locator('app-wish-list-product');
const bin = (page: Page) => page.locator('app-recycle-bin');
const suppliers = (page: Page) => page.locator('app-favorite-brands');
const viewed = (page: Page) => page.locator('app-history-browsing');
const button = (of: Locator, name: string) => of.getByRole('button', { name, exact: true });

async function edit(list: Locator): Promise<void> {
  const button = list.locator('zv-header').getByRole('button', { name: /Edit|Confirm/ });
  if ((await button.getAttribute('aria-label')) === 'Edit') await button.click();
}

/** The first of these rows. */
async function tick(rows: Locator): Promise<void> {
  const box = rows.getByRole('checkbox').first();
  if ((await box.getAttribute('aria-checked')) === 'false') await box.click();
}

async function tickFirst(list: Locator, row = 'app-product-row'): Promise<void> {
  await edit(list);
  await tick(list.locator(row));
}

/** Opens the question whether the first product there shall go for good. */
async function askToEmptyBin(page: Page): Promise<void> {
  await tickFirst(bin(page));
  await button(bin(page), 'Delete').last().click();
}

/** Mara keeps a lot. */
const ofOwnLists: Record<string, MutationCase> = {
  'a wish less': {
    endpoint: 'wishlist/deleteProductFromWishList',
    path: '/wish-list-product?id=7002&dirName=Summer',
    prepare: async (page) => {
      await edit(wishes(page));
      await wishes(page).locator('app-product-row').first().getByRole('button', { name: 'Delete' }).click();
    },
    button: confirmButton,
    expectedResult: (page) => page.getByRole('heading', { name: 'Summer (6)' }),
  },
  'a wish into the recycle bin': {
    endpoint: 'product/addRecycleBinWish',
    mayBeEmpty: true,
    isRetriedByCustomer: true,
    prepare: async (page) => {
      await edit(wishes(page));
      await wishes(page).locator('app-product-row').first().getByRole('button', { name: 'Delete' }).click();
    },
    button: confirmButton,
    expectedResult: (page) => page.getByRole('heading', { name: 'Summer (5)' }),
  },
  'ticked wishes less': {
    endpoint: 'wishlist/deleteBatchWishList',
    prepare: async (page) => {
      await tickFirst(wishes(page));
      await wishes(page).locator('zv-selection-foot').getByRole('button', { name: 'Delete' }).click();
    },
    button: confirmButton,
    expectedResult: (page) => page.getByRole('heading', { name: 'Summer (4)' }),
  },
  'ticked wishes into the cart': {
    endpoint: 'cart/batchAddToCart',
    refusal: { total: 0, cartCount: 0 },
    prepare: (page) => tickFirst(wishes(page)),
    button: (page) => wishes(page).locator('zv-selection-foot').getByRole('button', { name: 'Add' }),
    expectedResult: 'Added to your cart',
  },
  'a wish list from its form': {
    endpoint: 'wishlist/createWishListDir',
    path: '/wish-list-dir?id=0',
    prepare: (page) => fill(page.locator('app-wish-list-dir'), { 'List Name': 'For Anna' }),
    button: (page) => page.locator('app-wish-list-dir').getByRole('button', { name: 'Confirm' }),
    expectedResult: (page) => page.locator('body:not(:has(app-wish-list-dir))'),
  },
  'another description': {
    endpoint: 'wishlist/editWishListDir',
    path: '/wish-list-dir?id=7002&dirName=Summer%20bracelets&isPublic=true',
    prepare: (page) => fill(page.locator('app-wish-list-dir'), { Description: 'Size 7' }),
    button: (page) => page.locator('app-wish-list-dir').getByRole('button', { name: 'Confirm' }),
    expectedResult: (page) => page.locator('body:not(:has(app-wish-list-dir))'),
  },
  'a wish list less': {
    endpoint: 'wishlist/delWishListDir',
    setUp: ({ state }) => state.savedItems.of(MARA.id).createList('For Anna'),
    path: '/wish-list',
    prepare: async (page) => {
      await edit(page.locator('app-wish-list'));
      await page.getByRole('button', { name: 'Delete: For Anna' }).click();
    },
    button: confirmButton,
    expectedResult: (page) => page.locator('app-wish-list ion-content:not(:has-text("For Anna"))'),
  },
  'a wish back from the bin': {
    endpoint: 'wishlist/batchAddToWishList',
    setUp: ({ state }) => (state.savedItems.of(MARA.id).wishListBin = products.slice(0, 5).map(({ id }) => id)),
    path: '/recycle-bin?type=2',
    mayBeEmpty: true,
    prepare: (page) => tickFirst(bin(page)),
    button: (page) => bin(page).getByRole('button', { name: 'Recover' }),
    expectedResult: (page) => bin(page).locator('ion-content:not(:has(app-product-row:nth-of-type(5)))'),
  },
  'a wish less in the bin': {
    endpoint: 'product/deleteWishRecycleBin',
    mayBeEmpty: true,
    prepare: askToEmptyBin,
    button: confirmButton,
    expectedResult: (page) => bin(page).locator('ion-content:not(:has(app-product-row:nth-of-type(4)))'),
  },
  'a notice less': {
    endpoint: 'myAccount/removeNotice',
    path: '/in-stock-notice',
    prepare: (page) => page.locator('app-in-stock-notice').getByRole('button', { name: 'Delete' }).first().click(),
    button: confirmButton,
    expectedResult: (page) => page.locator('app-in-stock-notice ion-content:not(:has-text("Open Jump Rings"))'),
  },
  'a favourite supplier less': {
    endpoint: 'product/deleteBrandsFavorite',
    path: '/favorite-brands',
    mayBeEmpty: true,
    prepare: async (page) => {
      await tickFirst(suppliers(page), 'app-supplier');
      await suppliers(page).getByRole('button', { name: 'Delete' }).click();
    },
    button: confirmButton,
    expectedResult: (page) => page.locator('app-favorite-brands ion-content:not(:has-text("Hollow Lane Beads"))'),
  },
  'a product less that was looked at': {
    endpoint: 'customer/delBrowsingHistoryByPid',
    path: '/history-browsing',
    mayBeEmpty: true,
    prepare: async (page) => {
      await expect(viewed(page).locator('app-product-row').first()).toBeVisible();
      const choose = button(viewed(page).locator('zv-header'), 'Delete');
      if (await choose.isVisible()) await choose.click();
      await tick(viewed(page).locator('app-product-row'));
    },
    button: (page) => button(viewed(page).locator('zv-selection-foot'), 'Delete'),
    expectedResult: (page) => page.locator('app-history-browsing ion-content:not(:has-text("Lapis Lazuli"))'),
  },
};

const cart = (page: Page) => page.locator('app-cart:not(.ion-page-hidden)');

async function askToEmptyCart(page: Page, shop: Shop): Promise<void> {
  const { id } = shop.state.byToken(TOM.token)!;
  if (!shop.state.cart(id).length) {
    for (const productId of [10000, 10010]) tryAddToCart(shop, id, productId, 1);
    await navigateTo(page, `/cart/${Date.now()}`);
  }
  await button(cart(page).locator('zv-header'), 'Delete').click();
}

const gift = (page: Page, name: string) =>
  page.locator('app-gift-modal').getByRole('listitem').filter({ hasText: name });

/** From the cart to a wish list, to the recycle bin and back. */
const ofCart: Record<string, MutationCase> = {
  'another gift': {
    endpoint: 'cart/addGiftToCart',
    path: '/cart',
    prepare: async (page, shop) => {
      const { id } = shop.state.byToken(TOM.token)!;
      if (!shop.state.cart(id).length) {
        tryAddToCart(shop, id, 10000, 200);
        chooseGift({ ...shop, owner: id }, productByPicture('enamel-cherry.webp').id, 70);
        await navigateTo(page, `/cart/${Date.now()}`);
      }
      if (!(await gift(page, 'Organza').isVisible())) await cart(page).getByText('Choose another gift').click();
    },
    button: (page) => gift(page, 'Organza').getByRole('radio'),
    expectedResult: (page) =>
      cart(page).locator('app-gift-row', { hasText: 'Organza' }).getByRole('checkbox', { checked: true }),
  },
  'lines of the cart onto a wish list': {
    endpoint: 'wishlist/addToWishListApp',
    prepare: async (page, shop) => {
      if (await sheet(page).isVisible()) return;
      await askToEmptyCart(page, shop);
      await page.getByRole('alertdialog').getByRole('checkbox', { name: 'Move to Wish List' }).click();
      await confirmButton(page).click();
    },
    button: (page) => button(sheet(page), 'Add Now'),
    expectedResult: (page) => cart(page).getByText('Your shopping cart is empty'),
  },
  'several lines less in the cart': {
    endpoint: 'cart/remove',
    prepare: askToEmptyCart,
    button: confirmButton,
    expectedResult: (page) => cart(page).getByText('Your shopping cart is empty'),
  },
  'a product back into the cart': {
    endpoint: 'cart/recoverProductInRecycleBin',
    setUp: ({ state }) => (state.savedItems.of(TOM.id).cartBin = [10000, 10010]),
    path: '/recycle-bin?type=1',
    mayBeEmpty: true,
    prepare: (page) => tickFirst(bin(page)),
    button: (page) => button(bin(page), 'Recover'),
    expectedResult: (page) => bin(page).locator('ion-content:not(:has(app-product-row:nth-of-type(2)))'),
  },
  'a product less in the bin': {
    endpoint: 'product/deleteCartRecycleBin',
    mayBeEmpty: true,
    prepare: askToEmptyBin,
    button: confirmButton,
    expectedResult: (page) => bin(page).locator('ion-content:not(:has(app-product-row))'),
  },
};

const order = (page: Page) => page.locator('app-order-detail:not(.ion-page-hidden)');

/** PayPal has refused an order for its postal code, and the shop suggests another. */
async function askForPostalCode(page: Page, shop: Shop): Promise<void> {
  const code = page.getByLabel('Suggested ZIP/Postal Code');
  if (await code.isVisible()) return;
  const { id, address } = placeOrder(shop, shop.state.byToken(TOM.token)!, 20);
  address.zip = '10001';
  await navigateTo(page, `/payment?orderId=${id}&payType=0&pageForm=checkout`);
  await paypalButton(page).click();
  await expect(code).toBeVisible();
}

/** Tom has an order in every state. */
const ofOrders: Record<string, MutationCase> = {
  'an order less': {
    endpoint: 'order/cancel',
    path: '/order-cancel?orderId=26050818',
    refusal: { state: 1 },
    prepare: (page) => page.getByRole('radio', { name: 'Payment failed' }).click(),
    button: (page) => button(page.locator('app-order-cancel'), 'Cancel Order'),
    expectedResult: (page) => page.getByText('Your order 26050818 has been cancelled.'),
  },
  'a postal code that fits': {
    endpoint: 'payment/updateOrderShippingAddress',
    mayBeEmpty: true,
    prepare: askForPostalCode,
    button: (page) => button(page.locator('app-global-modal'), 'Confirm and save'),
    expectedResult: (page) => page.locator('body:not(:has(app-global-modal))'),
  },
  'an order that has come': {
    endpoint: 'order/confirmReceive',
    path: '/order-detail;visit=71?orderId=26048148',
    refusal: { state: 1 },
    prepare: (page) => button(order(page), 'Confirm Order Received').click(),
    button: (page) => confirmButton(page),
    expectedResult: (page) => order(page).locator('.zv-status', { hasText: 'Finished' }),
  },
  'a review': {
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
  'waiting for what is short': {
    endpoint: 'order/keepWaiting',
    path: '/order-detail;visit=72?orderId=26050248',
    mayBeEmpty: true,
    prepare: (page) => order(page).getByRole('button', { name: 'Keep Waiting' }).click(),
    button: (page) => button(page.locator('app-global-modal'), 'Confirm'),
    expectedResult: (page) => order(page).getByRole('button', { name: 'Keep Waiting', pressed: true }),
  },
  'money back': {
    endpoint: 'customer/refundRequest',
    path: '/order-detail;visit=73?orderId=26049948',
    mayBeEmpty: true,
    button: (page) => button(order(page), 'Refund'),
    expectedResult: (page) => page.getByText('We have received your request'),
  },
  'the same goods once more': {
    endpoint: 'order/reOrder',
    path: '/order-detail;visit=74?orderId=26045448',
    refusal: { state: 1 },
    button: (page) => button(order(page), 'Order Again'),
    expectedResult: (page) => page.locator('app-cart-line').first(),
  },
  'a notice for what was cancelled': {
    endpoint: 'myAccount/sendNotice',
    path: '/cancel-item',
    button: (page) => button(page.locator('app-cancel-item'), 'In-stock Notice').first(),
    expectedResult: (page) => page.locator('app-cancel-item').getByText('Waiting for Stock'),
  },
  'a cancelled item less': {
    endpoint: 'myAccount/removeCanceledList',
    prepare: (page) => button(page.locator('app-cancel-item'), 'Delete').last().click(),
    button: confirmButton,
    expectedResult: (page) => page.locator('app-cancel-item ion-content:not(:has-text("Nylon Beading Thread"))'),
  },
};

/** Of Tom: it ran short. */
const SHORT = '26050248';

function withSubstitute({ state }: Shop): void {
  const order = state.orders.byNumber(SHORT)!;
  if (!order.shortageChoices?.substitutes.length) setSubstitute(order, productById(10000)!, 1, state);
}

const shortCart = (page: Page) => page.locator('app-replacement-cart:not(.ion-page-hidden)');
const methods = (page: Page) => page.locator('app-replacement-delivery');

/** An order like it for each way out, as none can be settled twice. */
async function askToSettle(page: Page, shop: Shop, path: string, orderId: string): Promise<void> {
  const { orders } = shop.state;
  if (!orders.byNumber(orderId)) {
    orders.add({ ...structuredClone(orders.byNumber(SHORT)!), id: orderId });
    await navigateTo(page, `/${path};visit=${orderId}?orderId=${orderId}`);
  }
  await page
    .locator('.ion-page:not(.ion-page-hidden) app-settle-foot')
    .getByRole('button', { name: /^Place Order/ })
    .click();
}

const settled = (orderId: string) => (page: Page) => order(page).filter({ hasText: `Order Details ${orderId}` });
const confirmed = (page: Page) => button(page.locator('app-global-modal'), 'Confirm');

const ofShortOrders: Record<string, MutationCase> = {
  'another product instead': {
    endpoint: 'replacement/selectReplacement',
    path: `/replacement-list?orderId=${SHORT}&isRestBatchType=true`,
    refusal: { message: 'ERROR_ORDER_CLOSED' },
    button: (page) => page.locator('app-replacement-list').getByRole('button', { name: 'Add To Cart' }).first(),
    expectedResult: 'Added to your cart',
  },
  'another way to send it': {
    endpoint: 'replacement/reSelectShippingMethod',
    setUp: withSubstitute,
    path: `/replacement-cart?orderId=${SHORT}`,
    mayBeEmpty: true,
    isRetriedByCustomer: true,
    prepare: async (page) => {
      if (!(await methods(page).isVisible())) await button(shortCart(page), 'Calculate Shipping').click();
      await methods(page).getByRole('radio', { name: 'DHL' }).click();
    },
    button: (page) => button(methods(page), 'Submit'),
    expectedResult: (page) => shortCart(page).getByText('Via DHL'),
  },
  'an order with other products': {
    endpoint: 'replacement/confirmReplacement',
    refusal: { message: 'ERROR' },
    prepare: (page, shop) => askToSettle(page, shop, 'replacement-cart', '26050001'),
    button: confirmed,
    expectedResult: settled('26050001'),
  },
  'an order in two parcels': {
    endpoint: 'replacement/partOrder',
    refusal: { status: false, message: 'ERROR_DATA_PARAM' },
    prepare: (page, shop) => askToSettle(page, shop, 'replacement-part-order', '26050002'),
    button: confirmed,
    expectedResult: settled('26050002'),
  },
  'an order without the rest': {
    endpoint: 'replacement/refuseReplacement',
    refusal: { status: false, message: 'NEED_RECALCULATE_SHIPPING' },
    prepare: (page, shop) => askToSettle(page, shop, 'replacement-refuse-details', '26050003'),
    button: confirmed,
    expectedResult: settled('26050003'),
  },
  'one substitute less': {
    endpoint: 'replacement/deleteReplacement',
    setUp: withSubstitute,
    path: `/replacement-cart;visit=9?orderId=${SHORT}`,
    mayBeEmpty: true,
    prepare: (page) => button(shortCart(page), 'Delete').click(),
    button: (page) => page.locator('ion-alert').getByRole('button', { name: 'Confirm' }),
    expectedResult: (page) => shortCart(page).getByText('You have not selected any replacement yet.'),
  },
};

async function toCheckout(page: Page, shop: Shop): Promise<void> {
  const { id } = shop.state.byToken(TOM.token)!;
  if (!shop.state.cart(id).length) tryAddToCart(shop, id, 10010, 1);
  if (!(await place(page).isVisible())) {
    // a cart that has not been looked at yet
    await navigateTo(page, `/cart/${Date.now()}`);
    await page.locator('app-cart-foot').last().getByRole('button', { name: 'Checkout' }).click();
  }
  await expect(place(page)).toBeEnabled();
  // nobody taps on an amount before it can be read
  await page.waitForTimeout(500);
}

const ofCheckout: Record<string, MutationCase> = {
  'another address for the order': {
    endpoint: 'checkout/selectAddress',
    mayBeEmpty: true,
    prepare: async (page, shop) => {
      const { addresses } = shop.state.byToken(TOM.token)!;
      if (addresses.length < 2) {
        addresses.push({ ...addresses[0], id: 601, street1: '14 Fade Street', addressType: 'NormalAddress' });
      }
      await toCheckout(page, shop);
      await page.locator('app-check-out').getByRole('button', { name: 'CHANGE' }).first().click();
    },
    button: (page) => page.locator('app-shipping-address-list').getByRole('button', { name: '14 Fade Street' }),
    expectedResult: (page) => page.locator('app-check-out app-address-block').first().getByText('14 Fade Street'),
  },
  'a change of that address': {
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
  'an order': {
    endpoint: 'checkout/createOrder',
    unknownOutcomeText: 'No order has arrived so far. You can place it again.',
    prepare: toCheckout,
    button: place,
    expectedResult: (page) => page.locator('body:not(:has(app-check-out)):not(:has(app-cart:not(.ion-page-hidden)))'),
  },
};

const onTop = (page: Page, name: string) => page.locator(`${name}:not(.ion-page-hidden)`);

/** What Tom writes to the shop. */
const ofLetters: Record<string, MutationCase> = {
  'a ticket': {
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
  'a message in a ticket': {
    endpoint: 'ticket/addTicketReply',
    prepare: (page) => fill(onTop(page, 'app-message-detail'), { Message: 'And green ones' }),
    button: (page) => button(onTop(page, 'app-message-detail'), 'Send'),
    expectedResult: (page) => onTop(page, 'app-message-detail').locator('.zv-talk', { hasText: 'And green ones' }),
  },
  'a letter': {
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
  'a newsletter less': {
    endpoint: 'index/cancelMail',
    path: '/cancel-mail?email=tom.becker@example.com',
    refusal: { state: 1 },
    isRetriedByCustomer: true,
    button: (page) => page.getByRole('button', { name: 'Unsubscribe' }),
    expectedResult: (page) => page.getByText('You Have Unsubscribed'),
  },
};

/** From one identity to another. */
const ofStrangers: Record<string, MutationCase> = {
  'another e-mail address': {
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
  'an account': {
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
  'a mail for a new password': {
    endpoint: 'customer/resetPassword',
    path: `/reset-password?email=${MARA.email}`,
    refusal: { resetPwdErrorType: 'CodeError' },
    isRetriedByCustomer: true,
    prepare: async (page, shop) =>
      fill(page.locator('app-reset-password'), { 'Verification Code': await readImageCode(shop) }),
    button: (page) => page.locator('app-reset-password').getByRole('button', { name: 'Next' }),
    expectedResult: (page) => page.locator('app-reset-password-complete'),
  },
  'the proof of an account by an order': {
    endpoint: 'customer/doResetPwdByOrderInfo',
    setUp: ({ state }) => (state.accounts.find(({ id }) => id === TOM.id)!.email = 'thomas@example.com'),
    path: '/reset-password/order?email=thomas@example.com',
    isRetriedByCustomer: true,
    prepare: (page) =>
      fill(page.locator('app-reset-password-order'), { 'Order Number:': '26041733', 'Phone Number:': '612 555 0119' }),
    button: (page) => button(page.locator('app-reset-password-order'), 'Submit'),
    expectedResult: (page) => page.locator('app-reset-password-order-submit'),
  },
  'a new password by that proof': {
    endpoint: 'customer/doResetPwd',
    isRetriedByCustomer: true,
    prepare: (page) =>
      fill(page.locator('app-reset-password-order-submit'), {
        'New Password': 'garnet77',
        'Repeat New Password': 'garnet77',
      }),
    button: (page) => button(page.locator('app-reset-password-order-submit'), 'Submit'),
    // the first try has used up the proof
    expectedResult: 'Your new password may be set already. Please try to sign in with it.',
  },
};

const table = {
  ofCustomers,
  ofCheckout,
  ofCart,
  ofOwnLists,
  ofOrders,
  ofShortOrders,
  ofLetters,
  changesOfProgrammes: programmeMutations,
  changesOfProjects: projectMutations,
  ofStrangers,
  changesOfRewards: rewardMutations,
  changesOfDiscovery: discoveryMutations,
};

for (const [who, changes, title] of caseGroups<MutationCase>(table, ({ path }) => !!path)) {
  test(`changes end in the truth: ${title}`, async ({ page, phone, shop }) => {
    test.setTimeout(240_000);
    const { token } = ['ofOwnLists', 'changesOfRewards'].includes(who) ? MARA : TOM;
    const vip = { rating: 0, purchasedUsd: 5100, hasOldDiscount: true } as const;
    Object.assign(shop.state.byToken(token)!, { isNew: who === 'ofCustomers', vip });
    await recordToasts(page);
    await storeSignIn(page, phone, token);
    await page.goto('/');
    // asked for whoever is known
    await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
    for (const [name, change] of changes) await testMutationErrors(name, change, page, shop);
  });
}
