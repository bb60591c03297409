import type { Page } from '@playwright/test';
import { tryAddToCart } from '../local-shop/cart';
import type { Shop } from '../local-shop/shop';
import { caseGroups } from './case-groups';
import { MARA, storeSignIn } from './customers';
import { discoveryLoads } from './discovery-cases';
import { type LoadCase, navigateTo, recordToasts, testFailedRefresh, testLoadErrors } from './network-errors';
import { expect, type Phone, test } from './phone';
import { programmeLoads } from './programme-cases';
import { projectLoads } from './project-cases';
import { rewardLoads } from './reward-cases';

test.use({ expectedErrors: ['status of', 'ERR_'], actionTimeout: 10_000 });

const SIMILAR = '/similar?isSearch=0&img=/server/pictures/glass-round-emerald.webp';

const toCheckout = (page: Page) => page.locator('app-cart-foot').getByRole('button', { name: 'Checkout' }).click();

const lists: Record<string, LoadCase> = {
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
  'what there is to say of a product': {
    endpoint: 'product/newDetailOther',
    path: '/product/detail?productId=10000',
    loadedContent: (page) => page.locator('app-specification dl'),
  },
  'how a product travels': {
    endpoint: 'product/newDetailOtherData',
    path: '/product/detail?productId=10000',
    loadedContent: (page) => page.locator('app-shipping .rule'),
  },
  'what goes with a product': {
    endpoint: 'product/newDetailData',
    path: '/product/detail?productId=10000',
    loadedContent: (page) => page.getByRole('heading', { name: 'Similar Items' }),
  },
  'company for few results': {
    endpoint: 'product/tooFewResults',
    mayBeEmpty: true,
    path: '/product-list?searchCond={"keyword":"garnet"}',
    loadedContent: (page) => page.locator('app-product-feed app-product-list-grid app-product-card'),
  },
  'what the customer saw last': {
    endpoint: 'product/getRecentlyVieweds',
    mayBeEmpty: true,
    path: '/product-list?searchCond={"keyword":"no such thing"}',
    loadedContent: (page) => page.locator('app-no-result').getByRole('heading', { name: 'Recently Viewed' }),
  },
  'similar things': {
    endpoint: 'product/productMasterImageSearch',
    path: SIMILAR,
    loadedContent: (page) => page.locator('app-similar app-product-card'),
  },
  'ideas for a search': {
    endpoint: 'index/init',
    path: '/search',
    loadedContent: (page) => page.getByRole('heading', { name: 'Popular Searches' }),
    mayBeEmpty: true,
  },
  'what looks like a photo': {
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
  departments: {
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
  'what was looked at': {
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

const pages: Record<string, LoadCase> = {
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
  'what the cart comes to': {
    endpoint: 'cart/getCartInfo',
    path: '/cart',
    loadedContent: (page) => page.locator('app-cart-foot'),
  },
  'whether the cart can be ordered': {
    endpoint: 'checkout/checkCart',
    path: '/cart',
    open: toCheckout,
    loadedContent: (page) => page.locator('app-address-block'),
  },
  'what is ordered': {
    endpoint: 'checkout/loadCheckoutItems',
    path: '/cart',
    open: toCheckout,
    loadedContent: (page) => page.locator('app-product-item img'),
  },
  'shipping methods': {
    endpoint: 'checkout/shippingMethodList149',
    path: '/cart',
    open: toCheckout,
    loadedContent: (page) => page.locator('app-shipping-method-list'),
  },
  'what shipping costs': {
    endpoint: 'deliveryFee/calShippingMethod',
    path: '/delivery-fee',
    open: async (page) => {
      await page.getByLabel('Weight (kg):').fill('2');
      await page.getByRole('button', { name: 'Check', exact: true }).click();
    },
    loadedContent: (page) => page.locator('app-delivery-fee td'),
  },
  'products for one customer': {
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
  'wish lists to choose from': {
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
  'the customer’s own tab': {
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
  'a conversation with the shop': {
    endpoint: 'ticket/ticketDetail',
    path: '/message-detail?ticketId=800001',
    loadedContent: (page) => page.locator('app-ticket-reply'),
  },
  'what Europeans stock up on': {
    endpoint: 'product/newEuThemeData',
    path: '/eu-theme',
    loadedContent: (page) => page.locator('app-eu-theme .cards .zv-card h4'),
  },
};

/** Of Mara: it has been sent in three parcels. */
const ORDER = 'orderId=26048899';

const orders: Record<string, LoadCase> = {
  orders: {
    endpoint: 'order/getAllOrder',
    mayBeEmpty: true,
    path: '/order-list?orderStatus=0',
    loadedContent: (page) => page.locator('app-order-list article'),
  },
  'an order': {
    endpoint: 'order/detail',
    path: `/order-detail?${ORDER}`,
    loadedContent: (page) => page.locator('app-order-detail app-money-lines'),
  },
  'where an order is': {
    endpoint: 'order/newTracking',
    path: `/order-detail?${ORDER}`,
    mayBeEmpty: true,
    loadedContent: (page) => page.locator('app-order-tracking table'),
  },
  'what is in its parcels': {
    endpoint: 'order/getAllItemProductInfo',
    path: `/order-detail?${ORDER}`,
    mayBeEmpty: true,
    loadedContent: (page) => page.locator('app-ordered-goods .zv-peek'),
  },
  'where an order goes': {
    endpoint: 'order/shippingInfo',
    path: `/order-detail?${ORDER}`,
    loadedContent: (page) => page.getByRole('button', { name: 'Shipping Address' }),
  },
  'items of an order': {
    endpoint: 'order/newItems',
    path: `/order-item-list?${ORDER}&status=6`,
    loadedContent: (page) => page.locator('app-order-item-row'),
  },
  'an item as it was ordered': {
    endpoint: 'order/item',
    path: `/order-item?${ORDER}&itemId=1`,
    loadedContent: (page) => page.locator('app-order-item h2'),
  },
  'all that was bought': {
    endpoint: 'myAccount/purchaseHistory',
    mayBeEmpty: true,
    path: '/purchase-history',
    loadedContent: (page) => page.locator('app-purchase-history app-product-row'),
  },
  'all that was cancelled': {
    endpoint: 'myAccount/canceledProducts',
    mayBeEmpty: true,
    path: '/cancel-item',
    loadedContent: (page) => page.locator('app-cancel-item app-product-row'),
  },
};

/** Of Mara: it ran short. */
const SHORT = 'orderId=26050249';

const replacement: Record<string, LoadCase> = {
  'what an order lacks': {
    endpoint: 'replacement/shortOfStock',
    path: `/order-detail?${SHORT}`,
    open: (page) => page.getByRole('button', { name: 'Select Replacements' }).click(),
    loadedContent: (page) => page.locator('app-replacement-product app-goods-row'),
  },
  'similar things instead': {
    endpoint: 'replacement/similarItems',
    mayBeEmpty: true,
    path: `/replacement-list?${SHORT}&productId=10000`,
    loadedContent: (page) => page.locator('app-replacement-list app-product-card'),
  },
  'things in stock instead': {
    endpoint: 'replacement/showStockProduct',
    mayBeEmpty: true,
    path: `/replacement-list?${SHORT}&isRestBatchType=true`,
    loadedContent: (page) => page.locator('app-replacement-list app-product-card'),
  },
  'replacement cart': {
    endpoint: 'replacement/showReplacement',
    path: `/replacement-cart?${SHORT}`,
    loadedContent: (page) => page.locator('app-replacement-cart app-parcel-costs'),
  },
  'ways to send a part': {
    endpoint: 'replacement/shippingMethodInReplacement',
    path: `/replacement-cart?${SHORT}`,
    open: (page) => page.getByRole('button', { name: 'Calculate Shipping' }).click(),
    loadedContent: (page) => page.locator('app-replacement-delivery').getByRole('radio'),
  },
  'an order in two parcels': {
    endpoint: 'replacement/showPartOrder',
    path: `/replacement-part-order?${SHORT}`,
    loadedContent: (page) => page.locator('app-replacement-part-order app-parcel-costs'),
  },
  'an order without the rest': {
    endpoint: 'replacement/showRefuseReplacement',
    path: `/replacement-refuse-details?${SHORT}`,
    loadedContent: (page) => page.locator('app-replacement-refuse-details app-parcel-costs'),
  },
};

for (const [, loads, title] of caseGroups({
  lists,
  pages,
  orders,
  replacement,
  loadsOfRewards: rewardLoads,
  loadsOfProgrammes: programmeLoads,
  loadsOfDiscovery: discoveryLoads,
  loadsOfProjects: projectLoads,
})) {
  /** As Mara, who has something in her cart. */
  const begin = async (page: Page, phone: Phone, shop: Shop) => {
    const mara = shop.state.byToken(MARA.token)!;
    // nothing lies over the tabs
    mara.hasSeenVipNews = true;
    tryAddToCart(shop, mara.id, 10010, 1);
    await recordToasts(page);
    await storeSignIn(page, phone, MARA.token);
    await page.goto('/');
    await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
  };

  test(`what could not be loaded says so, and comes at a tap: ${title}`, async ({ page, phone, shop }) => {
    test.setTimeout(240_000);
    await begin(page, phone, shop);
    for (const [name, load] of loads) await testLoadErrors(name, load, page, shop);
  });

  test(`what stands there stays when it is asked for again in vain: ${title}`, async ({ page, phone, shop }) => {
    test.setTimeout(240_000);
    await begin(page, phone, shop);
    const pages = loads.filter(([, { open }]) => !open);
    for (const path of new Set(pages.map(([, load]) => load.path))) {
      const parts = pages.filter(([, load]) => load.path === path);
      await testFailedRefresh(path, parts, page, phone, shop);
    }
  });
}

test('a line that comes late brings what has failed, and the page in sight up to date', async ({
  page,
  phone,
  shop,
}) => {
  const line = async (isThere: boolean) => {
    if (isThere) shop.control.reset();
    else shop.control.override('*', { drop: true });
    await page.evaluate((isThere) => {
      Object.defineProperty(navigator, 'onLine', { configurable: true, value: isThere });
      dispatchEvent(new Event(isThere ? 'online' : 'offline'));
    }, isThere);
  };
  await storeSignIn(page, phone, MARA.token);
  await page.goto('/');
  await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
  await line(false);
  await navigateTo(page, '/product/detail?productId=10000');
  await expect(page.getByRole('button', { name: 'Reload' })).toBeVisible();
  await line(true);
  await expect(page.locator('page-product-detail h1')).toBeVisible();

  await navigateTo(page, '/wish-list');
  await expect(page.locator('app-wish-list article').first()).toBeVisible();
  await line(false);
  await phone.tapPushMessage({ link: '/wish-list' });
  // the page has waited for a line, and then tried twice
  await page.waitForTimeout(5500);
  await line(true);
  await expect.poll(() => shop.control.count('wishlist/wishListDirHome')).toBe(1);
});
