import type { Page } from '@playwright/test';
import { tryAddToCart } from '../local-shop/cart';
import type { Shop } from '../local-shop/shop';
import { caseGroups } from './case-groups';
import { createOrder } from './create-order';
import { MARA, storeSignIn, waitForStoredSignIn } from './customers';
import { expectAccessible } from './expect-accessible';
import { navigateTo } from './network-errors';
import { expect, type Phone, test } from './phone';
import { PROJECT } from './project-cases';

const PRODUCT_LIST = '/product-list?searchCond={"keyword":"glass"}';
const PRODUCT = '/product/detail?productId=10000';
/** Orders of Mara's: one was sent in three parcels, one has products that are out of stock. */
const SENT_ORDER = 'orderId=26048899';
const SHORT_ORDER = 'orderId=26050249';
const EMAIL = 'email=tom.becker@example.com';

/** Starts the app for the customer Mara, with a product in the cart. Returns the id of an unpaid order. */
async function startAsMara(page: Page, phone: Phone, shop: Shop): Promise<string> {
  const mara = shop.state.byToken(MARA.token)!;
  mara.hasSeenVipNews = true;
  tryAddToCart({ state: shop.state, customer: mara }, mara.id, 10010, 2);
  await storeSignIn(page, phone, MARA.token);
  await page.goto('/');
  await waitForStoredSignIn(shop);
  await expect(page.locator('app-home app-product-card').first()).toBeVisible();
  return createOrder(shop, mara, 86.4).id;
}

/** The URL of each screen, and an element that must be visible before the check. */
const screens: Record<string, Record<string, [path: string, content: string]>> = {
  'the home tab, categories and suppliers': {
    home: ['/tabs/home', 'app-home app-product-card'],
    promotions: ['/promotion-index', 'app-promotion-index-content .zv-card'],
    'stock-up offers for the EU': ['/eu-theme', 'app-eu-theme .cards .zv-card h4'],
    categories: ['/tabs/categories', 'app-category-tile'],
    search: ['/search', 'app-search .zv-chip'],
    recommendations: ['/you-may-also-like', 'app-you-may-also-like app-product-card'],
    suppliers: ['/brand-list', 'app-brand-list app-supplier'],
    'favourite suppliers': ['/favorite-brands', 'app-favorite-brands app-supplier'],
    'browsing history': ['/history-browsing', 'app-history-browsing app-product-row'],
  },
  'searches, lists and products': {
    'a photo search': ['/img-search-list?key=cowrie.webp', 'app-img-search-list app-product-card'],
    'similar products': ['/similar?img=/server/pictures/glass-round-emerald.webp', 'app-similar app-product-card'],
    'product list': [PRODUCT_LIST, 'app-product-list app-product-card'],
    'no result': ['/product-list/1?searchCond={"keyword":"unicorn"}', 'app-product-list app-no-result'],
    'personal offers': ['/only-for-you', 'app-only-for-you app-product-row'],
    bargains: ['/spec-barg', 'app-spec-barg app-product-row'],
    'shipping discounts': ['/shipping-discount-only-for-you', 'app-shipping-discount-only-for-you .zv-btn'],
    product: [PRODUCT, 'page-product-detail app-specification dl'],
    'similar products without a product': ['/find-similar', 'app-find-similar-page app-no-result'],
    'a product list without conditions': ['/product-list-account', 'app-product-list-account-page app-no-result'],
    'a missing product': ['/product/detail/1?productId=x', 'app-no-result >> visible=true'],
    reviews: ['/featured-reviews-list?productId=10000', 'app-review'],
    questions: ['/customer-questions-list?productId=10000', 'app-customer-questions-list app-question'],
    'photos of customers': ['/customer-imgs-list?productId=10000', 'app-customer-imgs-list img'],
  },
  'cart, orders and replacements': {
    cart: ['/tabs/cart', 'app-cart-line'],
    'shipping fees': ['/delivery-fee', 'app-delivery-fee form'],
    addresses: ['/address-book', 'app-address-book article'],
    'order list': ['/order-list?orderStatus=0', 'app-order-list article'],
    order: [`/order-detail?${SENT_ORDER}`, 'app-order-detail app-money-lines'],
    'items of an order': [`/order-item-list?${SENT_ORDER}&status=6`, 'app-order-item-row'],
    'an item of an order': [`/order-item?${SENT_ORDER}&itemId=1`, 'app-order-item h2'],
    'cancelling an order': ['/order-cancel?orderId=26050819', 'app-order-cancel .zv-btn'],
    'rating an order': ['/order-review?orderId=26045449', 'app-order-review app-grade'],
    'purchase history': ['/purchase-history', 'app-purchase-history app-product-row'],
    'cancelled products': ['/cancel-item', 'app-cancel-item app-product-row'],
    'similar products as replacements': [
      `/replacement-list?${SHORT_ORDER}&productId=10000`,
      'app-replacement-list app-product-card',
    ],
    'replacement cart': [`/replacement-cart?${SHORT_ORDER}`, 'app-replacement-cart app-parcel-costs'],
    'an order in two parcels': [
      `/replacement-part-order?${SHORT_ORDER}`,
      'app-replacement-part-order app-parcel-costs',
    ],
    'an order without the missing products': [
      `/replacement-refuse-details?${SHORT_ORDER}`,
      'app-replacement-refuse-details app-parcel-costs',
    ],
  },
  'account, lists and messages': {
    'my account': ['/tabs/myaccount', 'app-account-links .zv-badge'],
    settings: ['/setting', 'app-setting .zv-go'],
    currency: ['/currency', 'app-currency [role=radio]'],
    language: ['/language', 'app-language [role=radio]'],
    'account settings': ['/acount-setting', 'app-acount-setting form'],
    'deleting the account': ['/delete-account', 'app-delete-account .zv-btn'],
    'password reset': ['/reset-password', 'app-reset-password form'],
    'e-mail to reset the password': [`/reset-password/complete?${EMAIL}`, 'app-reset-password-complete .zv-btn'],
    'password reset by an order': [`/reset-password/order?${EMAIL}`, 'app-reset-password-order form'],
    'a new password': [`/reset-password/order-submit?${EMAIL}`, 'app-reset-password-order-submit form'],
    'end of the password reset': ['/reset-password/order-suc', 'app-reset-password-order-suc .zv-btn'],
    'wish lists': ['/wish-list', 'app-wish-list article'],
    'a wish list': ['/wish-list-product?id=7001', 'app-wish-list-product app-product-row'],
    'a new wish list': ['/wish-list-dir', 'app-wish-list-dir article, app-wish-list-dir form'],
    'a choice of wish lists': ['/add-to-wishlist?productIds=10000', 'app-add-to-wishlist .zv-card'],
    'recycle bin': ['/recycle-bin', 'app-recycle-bin app-product-row'],
    'in-stock notices': ['/in-stock-notice', 'app-in-stock-notice app-product-row'],
    tickets: ['/message-list', 'app-message-list .ticket'],
    'a ticket': ['/message-detail?ticketId=800001', 'app-ticket-reply'],
    'a new ticket': ['/send-message-detail', 'app-send-message-detail form'],
    'contact form': ['/contact-us', 'app-contact-us form'],
    'linking an account': ['/bing-your-zorvani-account', 'app-bing-your-zorvani-account .zv-btn'],
    unsubscribing: ['/cancel-mail', 'app-cancel-mail .zv-btn'],
    maintenance: ['/system-upgrade-tabs/home', 'app-system-upgrade-home .zv-btn'],
  },
  'rewards and discovery': {
    coupons: ['/coupon', 'app-coupon article'],
    cash: ['/cash', 'app-cash article'],
    points: ['/point', 'app-point tbody tr'],
    'free coupons': ['/coupon-index', 'app-coupon-index article'],
    'a gift card': ['/gift-card', 'app-gift-card form'],
    'offers for new customers': ['/new-user', 'app-new-user .promises'],
    invitations: ['/invite-user', 'app-invite-user app-ticker li'],
    'VIP shipping discount': ['/vip-user-info', 'app-vip-user-info .way'],
    'shipping offers': ['/help-freight-activity', 'app-freight-card'],
    discovery: ['/tabs/discovery', 'app-discovery app-cover'],
    projects: ['/discovery-list', 'app-discovery-list app-cover'],
    'a project': [PROJECT, 'app-discovery-info app-product-row'],
    'saved inspirations': ['/saved-inspirations', 'app-saved-inspirations app-product-card'],
  },
};

for (const [, group, title] of caseGroups(screens)) {
  test(`has accessible screens: ${title}`, async ({ page, phone, shop }) => {
    test.setTimeout(240_000);
    await startAsMara(page, phone, shop);
    await page.keyboard.press('Tab');
    for (const [name, [path, content]] of group) {
      await navigateTo(page, path);
      await expect(page.locator(content).first(), name).toBeVisible();
      await expectAccessible(page, name);
      await expect.soft(page, name).toHaveTitle(/\S – Zorvani$/);
      await expect.soft(page.locator('.ion-page:not(.ion-page-hidden) :focus'), name).toBeAttached();
    }
  });
}

test('has an accessible filter, row selection, checkout, address form and payment', async ({ page, phone, shop }) => {
  test.setTimeout(240_000);
  const order = await startAsMara(page, phone, shop);
  await navigateTo(page, PRODUCT_LIST);
  await page.locator('app-product-list').getByRole('button', { name: 'Filter', exact: true }).click();
  await expect(page.locator('app-filter .zv-chip').first()).toBeVisible();
  await expectAccessible(page, 'filter');
  await navigateTo(page, '/favorite-brands');
  await page.locator('app-favorite-brands').getByRole('button', { name: 'Edit' }).click();
  await expect(page.locator('app-favorite-brands').getByRole('checkbox').first()).toBeVisible();
  await expectAccessible(page, 'suppliers to choose');
  await navigateTo(page, '/cart');
  await page.locator('app-cart-foot').getByRole('button', { name: 'Checkout' }).last().click();
  await expect(page.locator('app-shipping-method-list [role=radio]').first()).toBeVisible();
  await expectAccessible(page, 'checkout');
  await page.locator('app-check-out').getByRole('button', { name: 'CHANGE' }).first().click();
  await page.getByRole('button', { name: 'Add a New Shipping Address' }).click();
  const form = page.locator('app-shipping-address-edit');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByRole('alert').first()).toBeVisible();
  await expectAccessible(page, 'an address with mistakes');
  await form.getByRole('button', { name: 'Country/Region' }).click();
  await expect(page.locator('zv-place-picker [role=radio]').first()).toBeVisible();
  await expectAccessible(page, 'countries');
  await navigateTo(page, '/address-book');
  await page.locator('app-address-book').getByRole('button', { name: 'Edit' }).first().click();
  await expect(page.locator('app-address-book-edit zv-field').first()).toBeVisible();
  await expectAccessible(page, 'a saved address');
  await navigateTo(page, `/payment?orderId=${order}&payType=0&pageForm=checkout`);
  await expect(page.locator('app-payment .zv-due')).toBeVisible();
  await expectAccessible(page, 'payment');
});

/** The button that opens each dialog: URL of the page, selector of its container, and name. */
const dialogs: Record<string, Record<string, [path: string, container: string, button: string | RegExp]>> = {
  'products, cart and orders': {
    'side menu': ['/tabs/home', 'app-home', 'Menu'],
    help: ['/tabs/home', 'app-tabs', 'help'],
    'header menu of a list': [PRODUCT_LIST, 'app-product-list', 'More'],
    sorting: [PRODUCT_LIST, 'app-product-list', 'Best Match'],
    'quick view': [PRODUCT_LIST, 'app-product-list', 'Options'],
    'wish lists for a product': [PRODUCT_LIST, 'app-product-list', 'Add to Wish List'],
    'a picture': [PRODUCT, 'app-gallery .swiper-slide-active', /./],
    'size guide': [PRODUCT, 'app-size-guide', 'Size Guide'],
    'delivery times': [PRODUCT, 'app-shipping', /^Shipping Time/],
    'a question': [PRODUCT, 'app-questions', 'Ask a Question'],
    'uploading pictures': [PRODUCT, 'app-photos', 'Upload Your Pictures'],
    'categories of a list': ['/spec-barg', 'app-item-query', 'All Categories'],
    'rules of the ranking': ['/brand-list', 'app-brand-list', 'Rules >>'],
    'deleting from the cart': ['/cart', 'app-cart-line', 'Delete'],
    'categories in the cart': ['/cart', 'app-cart-tools', 'All Categories'],
    'a choice of gifts': ['/cart', 'app-gift-row', 'Choose another gift >>'],
    repacking: ['/cart', 'app-cart-line', 'Repacking Requirement'],
    'deleting an address': ['/address-book', 'app-address-book', 'Delete'],
    'missing products of an order': [`/order-detail?${SHORT_ORDER}`, 'app-order-detail', 'Select Replacements'],
    'shipping methods of a replacement': [
      `/replacement-cart?${SHORT_ORDER}`,
      'app-replacement-cart',
      'Calculate Shipping',
    ],
    'formats of an invoice': ['/order-list?orderStatus=8', 'app-order-list', /^Invoice/],
    'about test reports': [`/order-detail?${SENT_ORDER}`, 'app-order-downloads', 'Help'],
    'orders by status': ['/order-list?orderStatus=0', 'app-order-list', 'All'],
  },
  'account, rewards and discovery': {
    'signing out': ['/setting', 'app-setting', 'Sign Out'],
    'deleting the account': ['/delete-account', 'app-delete-account', 'Delete Account'],
    'choice of the recycle bin': ['/recycle-bin', 'app-recycle-bin', 'Shopping Cart'],
    'categories of tickets': ['/message-list', 'app-message-list', 'All Categories'],
    'rules for new customers': ['/new-user', 'app-new-user', 'Rules >'],
    'free shipping': ['/new-user', 'app-new-user', 'Details >>'],
    'send date of a gift card': ['/gift-card', 'app-gift-card', /^Schedule Send Date/],
    'point tasks': ['/tabs/discovery', 'app-discovery', 'Earn more points'],
    'a video': ['/tabs/discovery', '#inspirationVideos app-cover', /Daisy chain/],
    'removing a saved inspiration': ['/saved-inspirations', 'app-saved-inspirations', /^Remove/],
  },
};

for (const [, group, title] of caseGroups(dialogs)) {
  test(`gives dialogs a name and the focus, and returns the focus after Escape: ${title}`, async ({
    page,
    phone,
    shop,
  }) => {
    test.setTimeout(240_000);
    await startAsMara(page, phone, shop);
    for (const [name, [path, container, button]] of group) {
      await navigateTo(page, path);
      const opener = page.locator(container).getByRole('button', { name: button, exact: true }).first();
      await opener.press('Enter');
      const dialog = page.locator('[role=dialog], [role=alertdialog], ion-menu').filter({ visible: true }).last();
      await expect(dialog, name).toHaveAccessibleName(/\w/);
      await expectAccessible(page, name);
      await page.keyboard.press('Escape');
      await expect(dialog, name).toBeHidden();
      await expect.soft(opener, name).toBeFocused();
    }
  });
}

test('never covers a price or a button of a product list with the help button', async ({ page }) => {
  await page.goto('/');
  await navigateTo(page, PRODUCT_LIST);
  const list = page.locator('app-product-list');
  await expect(list.locator('app-product-card').first()).toBeVisible();
  for (const layout of ['cards', 'rows']) {
    for (let top = 90; top < 1000; top += 90) {
      await list.evaluate(async (page, y) => {
        const buttons = page.querySelector('app-floating-buttons')!;
        (await page.querySelector('ion-content')!.getScrollElement()).scrollTop = y;
        while (!buttons.classList.contains('moving')) await new Promise(requestAnimationFrame);
      }, top);
      await expect(list.locator('app-floating-buttons')).not.toHaveClass('moving');
      const findCovered = () =>
        list.locator('.zv-tap, zv-price').evaluateAll((buttons) =>
          buttons.filter((button) => {
            const { x, y, width, height } = button.getBoundingClientRect();
            return document.elementFromPoint(x + width / 2, y + height / 2)?.closest('app-floating-buttons');
          }),
        );
      // the button moves a moment after the page has changed
      await expect.poll(findCovered, `${layout}, ${top}`).toEqual([]);
    }
    await list
      .getByRole('button', { name: 'Two columns' })
      .or(list.getByRole('button', { name: 'One column' }))
      .click();
  }
});

test('has accessible forms to sign in and to register', async ({ page }) => {
  await page.goto('/');
  await expect(page.locator('app-home')).toBeVisible();
  await navigateTo(page, '/wish-list');
  await expect(page.locator('app-login')).toBeVisible();
  await expectAccessible(page, 'sign-in');
  await page.getByRole('tab', { name: 'Register' }).click();
  await page.locator('app-register-form').getByRole('button', { name: 'Register' }).click();
  await expect(page.getByRole('alert').first()).toBeVisible();
  await expectAccessible(page, 'a registration with mistakes');
});

test.describe('on a new phone', () => {
  test.use({ hasEarlierSignIn: false });

  test('has an accessible dialog for the welcome gift', async ({ page }) => {
    await page.goto('/');
    const gift = page.getByRole('dialog', { name: 'Welcome Gift!' });
    await expect(gift).toBeFocused();
    await expectAccessible(page, 'welcome gift');
    await page.keyboard.press('Escape');
    await expect(gift).toBeHidden();
  });
});
