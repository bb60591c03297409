import type { Page } from '@playwright/test';
import { tryAddToCart } from '../local-shop/cart';
import type { Shop } from '../local-shop/shop';
import { caseGroups } from './case-groups';
import { MARA, storeSignIn, waitForStoredSignIn } from './customers';
import { discoveryLoads } from './discovery-cases';
import { type LoadCase, navigateTo, recordToasts, testFailedRefresh, testLoadErrors } from './network-errors';
import { expect, type Phone, test } from './phone';
import { programmeLoads } from './programme-cases';
import { projectLoads } from './project-cases';
import { rewardLoads } from './reward-cases';

test.use({ expectedErrors: ['status of', 'ERR_'], actionTimeout: 10_000 });

const SIMILAR = '/similar?isSearch=0&img=/server/pictures/glass-round-emerald.webp';

const openCheckout = (page: Page) => page.locator('app-cart-foot').getByRole('button', { name: 'Checkout' }).click();

const productLists: Record<string, LoadCase> = {
  'product list': {
    endpoint: 'product/list',
    path: '/product-list?searchCond={"keyword":"glass"}',
    loadedContent: (page) => page.locator('app-product-list app-product-card'),
  },
  'a product': {
    endpoint: 'product/newDetail',
    path: '/product/detail?productId=10000',
    loadedContent: (page) => page.locator('page-product-detail h1'),
  },
  'product description': {
    endpoint: 'product/newDetailOther',
    path: '/product/detail?productId=10000',
    loadedContent: (page) => page.locator('app-specification dl'),
  },
  'shipping of a product': {
    endpoint: 'product/newDetailOtherData',
    path: '/product/detail?productId=10000',
    loadedContent: (page) => page.locator('app-shipping .rule'),
  },
  'recommendations for a product': {
    endpoint: 'product/newDetailData',
    path: '/product/detail?productId=10000',
    loadedContent: (page) => page.getByRole('heading', { name: 'Similar Items' }),
  },
  'more products below few search results': {
    endpoint: 'product/tooFewResults',
    mayBeEmpty: true,
    path: '/product-list?searchCond={"keyword":"garnet"}',
    loadedContent: (page) => page.locator('app-product-feed app-product-list-grid app-product-card'),
  },
  'recently viewed products': {
    endpoint: 'product/getRecentlyVieweds',
    mayBeEmpty: true,
    path: '/product-list?searchCond={"keyword":"no such thing"}',
    loadedContent: (page) => page.locator('app-no-result').getByRole('heading', { name: 'Recently Viewed' }),
  },
  'similar products': {
    endpoint: 'product/productMasterImageSearch',
    path: SIMILAR,
    loadedContent: (page) => page.locator('app-similar app-product-card'),
  },
  'popular searches': {
    endpoint: 'index/init',
    path: '/search',
    loadedContent: (page) => page.getByRole('heading', { name: 'Popular Searches' }),
    mayBeEmpty: true,
  },
  'results of a photo search': {
    endpoint: 'product/productImageSearch',
    path: '/img-search-list?key=glass-round-emerald.webp',
    loadedContent: (page) => page.locator('app-img-search-list app-product-card'),
  },
  'quick view': {
    endpoint: 'product/smallDetail',
    path: SIMILAR,
    open: (page) => page.getByRole('button', { name: 'Options' }).first().click(),
    loadedContent: (page) => page.locator('app-product-info-modal').getByRole('button', { name: 'Add To Cart' }),
  },
  'top categories': {
    endpoint: 'category/getRootCategories',
    path: '/new-category',
    loadedContent: (page) => page.locator('app-new-category .rail button'),
  },
  recommendations: {
    endpoint: 'product/loadHomeAlsolike',
    mayBeEmpty: true,
    path: '/you-may-also-like',
    loadedContent: (page) => page.locator('app-you-may-also-like app-product-card'),
  },
  'categories of recommendations': {
    endpoint: 'index/likeCategoryName',
    path: '/you-may-also-like',
    loadedContent: (page) => page.locator('app-category-bar button'),
  },
  bargains: {
    endpoint: 'myAccount/specialBargainsForYou',
    mayBeEmpty: true,
    path: '/spec-barg',
    loadedContent: (page) => page.locator('app-spec-barg app-product-row'),
  },
  suppliers: {
    endpoint: 'product/getBrandList',
    path: '/brand-list',
    loadedContent: (page) => page.locator('app-brand-list app-supplier'),
  },
  'favourite suppliers': {
    endpoint: 'product/getBrandsFavorite',
    mayBeEmpty: true,
    path: '/favorite-brands',
    loadedContent: (page) => page.locator('app-favorite-brands app-supplier'),
  },
  'browsing history': {
    endpoint: 'myAccount/newHistoryBrowsing',
    mayBeEmpty: true,
    path: '/history-browsing',
    loadedContent: (page) => page.locator('app-history-browsing app-product-row'),
  },
  promotions: {
    endpoint: 'index/promotionHome',
    path: '/promotion-index',
    loadedContent: (page) => page.locator('app-promotion-index-content .zv-card'),
  },
};

const otherPages: Record<string, LoadCase> = {
  'help centre': {
    endpoint: 'index/helpCenter',
    path: SIMILAR,
    open: (page) => page.locator('app-similar').getByRole('button', { name: 'help' }).click(),
    loadedContent: (page) => page.locator('app-help-article .article'),
  },
  'a product': {
    endpoint: 'product/newDetail',
    path: '/product/detail?productId=10010',
    loadedContent: (page) => page.locator('page-product-detail').getByRole('button', { name: 'Add To Cart' }),
  },
  cart: {
    endpoint: 'cart/getCartProduct',
    path: '/cart',
    loadedContent: (page) => page.locator('app-cart-line'),
  },
  'cart total': {
    endpoint: 'cart/getCartInfo',
    path: '/cart',
    loadedContent: (page) => page.locator('app-cart-foot'),
  },
  'cart check before the checkout': {
    endpoint: 'checkout/checkCart',
    path: '/cart',
    open: openCheckout,
    loadedContent: (page) => page.locator('app-address-block'),
  },
  'products at the checkout': {
    endpoint: 'checkout/loadCheckoutItems',
    path: '/cart',
    open: openCheckout,
    loadedContent: (page) => page.locator('app-product-item img'),
  },
  'shipping methods': {
    endpoint: 'checkout/shippingMethodList149',
    path: '/cart',
    open: openCheckout,
    loadedContent: (page) => page.locator('app-shipping-method-list'),
  },
  'shipping fees': {
    endpoint: 'deliveryFee/calShippingMethod',
    path: '/delivery-fee',
    open: async (page) => {
      await page.getByRole('textbox', { name: 'Weight (kg):' }).fill('2');
      await page.getByRole('button', { name: 'Check', exact: true }).click();
    },
    loadedContent: (page) => page.locator('app-delivery-fee td'),
  },
  'personal offers': {
    endpoint: 'myAccount/onlyForYouList',
    mayBeEmpty: true,
    path: '/only-for-you',
    loadedContent: (page) => page.locator('app-only-for-you app-product-row'),
  },
  'shipping discounts': {
    endpoint: 'myAccount/shippingDiscountOnlyForYou',
    path: '/shipping-discount-only-for-you',
    mayBeEmpty: true,
    loadedContent: (page) => page.getByRole('button', { name: 'Continue Shopping' }),
  },
  'choice of wish lists': {
    endpoint: 'wishlist/wishListDirs',
    mayBeEmpty: true,
    path: '/add-to-wishlist?productIds=101&isAddOrRemoveOther=true',
    loadedContent: (page) => page.locator('app-add-to-wishlist .dirs button'),
  },
  'wish lists': {
    endpoint: 'wishlist/wishListDirHome',
    mayBeEmpty: true,
    path: '/wish-list',
    loadedContent: (page) => page.locator('app-wish-list article'),
  },
  'products of a wish list': {
    endpoint: 'wishlist/myWishListDir',
    mayBeEmpty: true,
    path: '/wish-list-product?id=7001',
    loadedContent: (page) => page.locator('app-wish-list-product app-product-row'),
  },
  'recycle bin': {
    endpoint: 'product/getRecycleBinCartProducts',
    mayBeEmpty: true,
    path: '/recycle-bin',
    loadedContent: (page) => page.locator('app-recycle-bin app-product-row'),
  },
  'in-stock notices': {
    endpoint: 'myAccount/stockNoticeProducts',
    mayBeEmpty: true,
    path: '/in-stock-notice',
    loadedContent: (page) => page.locator('app-in-stock-notice app-product-row'),
  },
  'address book': {
    endpoint: 'customer/customerAddressBook',
    mayBeEmpty: true,
    path: '/address-book',
    loadedContent: (page) => page.locator('app-address-book article'),
  },
  'account tab': {
    endpoint: 'customer/accountHomeInfo',
    path: '/myaccount',
    startsAtTop: true,
    loadedContent: (page) => page.locator('app-myaccount').getByText('US $19,284.60'),
  },
  currencies: {
    endpoint: 'settings/getCurrencies',
    path: '/currency',
    loadedContent: (page) => page.getByRole('radio', { name: 'Euro' }),
  },
  'account settings': {
    endpoint: 'customer/customerInfo',
    path: '/acount-setting',
    loadedContent: (page) => page.locator('app-acount-setting form'),
  },
  tickets: {
    endpoint: 'ticket/ticketlist',
    path: '/message-list',
    mayBeEmpty: true,
    loadedContent: (page) => page.locator('app-message-list .ticket'),
  },
  'messages of a ticket': {
    endpoint: 'ticket/ticketDetail',
    path: '/message-detail?ticketId=800001',
    loadedContent: (page) => page.locator('app-ticket-reply'),
  },
  'stock-up offers for the EU': {
    endpoint: 'product/newEuThemeData',
    path: '/eu-theme',
    loadedContent: (page) => page.locator('app-eu-theme .cards .zv-card h4'),
  },
};

/** An order of Mara's that was sent in three parcels. */
const ORDER = 'orderId=26048899';

const orders: Record<string, LoadCase> = {
  orders: {
    endpoint: 'order/getAllOrder',
    mayBeEmpty: true,
    path: '/order-list?orderStatus=0',
    loadedContent: (page) => page.locator('app-order-list article'),
  },
  'order details': {
    endpoint: 'order/detail',
    path: `/order-detail?${ORDER}`,
    loadedContent: (page) => page.locator('app-order-detail app-money-lines'),
  },
  'order tracking': {
    endpoint: 'order/newTracking',
    path: `/order-detail?${ORDER}`,
    mayBeEmpty: true,
    loadedContent: (page) => page.locator('app-order-tracking table'),
  },
  'products in each parcel': {
    endpoint: 'order/getAllItemProductInfo',
    path: `/order-detail?${ORDER}`,
    mayBeEmpty: true,
    loadedContent: (page) => page.locator('app-ordered-goods .zv-peek'),
  },
  'shipping address of an order': {
    endpoint: 'order/shippingInfo',
    path: `/order-detail?${ORDER}`,
    loadedContent: (page) => page.getByRole('button', { name: 'Shipping Address' }),
  },
  'items of an order': {
    endpoint: 'order/newItems',
    path: `/order-item-list?${ORDER}&status=6`,
    loadedContent: (page) => page.locator('app-order-item-row'),
  },
  'details of an ordered item': {
    endpoint: 'order/item',
    path: `/order-item?${ORDER}&itemId=1`,
    loadedContent: (page) => page.locator('app-order-item h2'),
  },
  'purchase history': {
    endpoint: 'myAccount/purchaseHistory',
    mayBeEmpty: true,
    path: '/purchase-history',
    loadedContent: (page) => page.locator('app-purchase-history app-product-row'),
  },
  'cancelled products': {
    endpoint: 'myAccount/canceledProducts',
    mayBeEmpty: true,
    path: '/cancel-item',
    loadedContent: (page) => page.locator('app-cancel-item app-product-row'),
  },
};

/** An order of Mara's with products that are out of stock. */
const SHORT_ORDER = 'orderId=26050249';

const replacement: Record<string, LoadCase> = {
  'missing products of an order': {
    endpoint: 'replacement/shortOfStock',
    path: `/order-detail?${SHORT_ORDER}`,
    open: (page) => page.getByRole('button', { name: 'Select Replacements' }).click(),
    loadedContent: (page) => page.locator('app-replacement-product app-goods-row'),
  },
  'similar products as replacements': {
    endpoint: 'replacement/similarItems',
    mayBeEmpty: true,
    path: `/replacement-list?${SHORT_ORDER}&productId=10000`,
    loadedContent: (page) => page.locator('app-replacement-list app-product-card'),
  },
  'products in stock as replacements': {
    endpoint: 'replacement/showStockProduct',
    mayBeEmpty: true,
    path: `/replacement-list?${SHORT_ORDER}&isRestBatchType=true`,
    loadedContent: (page) => page.locator('app-replacement-list app-product-card'),
  },
  'replacement cart': {
    endpoint: 'replacement/showReplacement',
    path: `/replacement-cart?${SHORT_ORDER}`,
    loadedContent: (page) => page.locator('app-replacement-cart app-parcel-costs'),
  },
  'shipping methods of a replacement': {
    endpoint: 'replacement/shippingMethodInReplacement',
    path: `/replacement-cart?${SHORT_ORDER}`,
    open: (page) => page.getByRole('button', { name: 'Calculate Shipping' }).click(),
    loadedContent: (page) => page.locator('app-replacement-delivery').getByRole('radio'),
  },
  'an order in two parcels': {
    endpoint: 'replacement/showPartOrder',
    path: `/replacement-part-order?${SHORT_ORDER}`,
    loadedContent: (page) => page.locator('app-replacement-part-order app-parcel-costs'),
  },
  'an order without the rest': {
    endpoint: 'replacement/showRefuseReplacement',
    path: `/replacement-refuse-details?${SHORT_ORDER}`,
    loadedContent: (page) => page.locator('app-replacement-refuse-details app-parcel-costs'),
  },
};

for (const [, loads, group] of caseGroups({
  'product lists': productLists,
  'other pages': otherPages,
  orders,
  replacements: replacement,
  rewards: rewardLoads,
  'customer programmes': programmeLoads,
  discovery: discoveryLoads,
  projects: projectLoads,
})) {
  /** Starts the app for the customer Mara, with a product in the cart. */
  const startAsMara = async (page: Page, phone: Phone, shop: Shop) => {
    const mara = shop.state.byToken(MARA.token)!;
    // prevents the pop-up with VIP news
    mara.hasSeenVipNews = true;
    tryAddToCart(shop, mara.id, 10010, 1);
    await recordToasts(page);
    await storeSignIn(page, phone, MARA.token);
    await page.goto('/');
    await waitForStoredSignIn(shop);
  };

  test(`offers to reload what failed to load: ${group}`, async ({ page, phone, shop }) => {
    test.setTimeout(480_000);
    await startAsMara(page, phone, shop);
    for (const [name, load] of loads) await testLoadErrors(name, load, page, shop);
  });

  test(`keeps the loaded data when a refresh fails: ${group}`, async ({ page, phone, shop }) => {
    test.setTimeout(480_000);
    await startAsMara(page, phone, shop);
    const pages = loads.filter(([, { open }]) => !open);
    for (const path of new Set(pages.map(([, load]) => load.path))) {
      const loadsOfPage = pages.filter(([, load]) => load.path === path);
      await testFailedRefresh(path, loadsOfPage, page, phone, shop);
    }
  });
}

test('reloads a failed page and refreshes an outdated one as soon as the phone is online again', async ({
  page,
  phone,
  shop,
}) => {
  const setOnline = async (isOnline: boolean) => {
    if (isOnline) shop.control.reset();
    else shop.control.override('*', { drop: true });
    await page.evaluate((isOnline) => {
      Object.defineProperty(navigator, 'onLine', { configurable: true, value: isOnline });
      dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
    }, isOnline);
  };
  await storeSignIn(page, phone, MARA.token);
  await page.goto('/');
  await waitForStoredSignIn(shop);
  await setOnline(false);
  await navigateTo(page, '/product/detail?productId=10000');
  await expect(page.getByRole('button', { name: 'Reload' })).toBeVisible();
  await setOnline(true);
  await expect(page.locator('page-product-detail h1')).toBeVisible();

  await navigateTo(page, '/wish-list');
  await expect(page.locator('app-wish-list article').first()).toBeVisible();
  await setOnline(false);
  await phone.tapPushMessage({ link: '/wish-list' });
  // the page has waited for a connection and then sent its request twice
  await page.waitForTimeout(5500);
  await setOnline(true);
  await expect.poll(() => shop.control.count('wishlist/wishListDirHome')).toBe(1);
});
