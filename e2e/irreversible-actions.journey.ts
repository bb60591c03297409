import type { Locator, Page } from '@playwright/test';
import { tryAddToCart } from '../local-shop/cart';
import type { Shop } from '../local-shop/shop';
import { createOrder } from './create-order';
import { storeSignIn, TOM } from './customers';
import { navigateTo } from './network-errors';
import { expect, type Phone, test } from './phone';

/** A button that can't be taken back, and the tap that leads to it. */
interface Final {
  endpoint: string;
  path: string | ((shop: Shop) => string);
  way: (page: Page) => Locator;
  button: (page: Page) => Locator;
}

test.use({ actionTimeout: 10_000 });

const inPage = (selector: string, name: string | RegExp) => (page: Page) =>
  page.locator(`${selector}:not(.ion-page-hidden)`).getByRole('button', { name, exact: true }).first();
const yes = (page: Page) => page.getByRole('alertdialog').getByRole('button', { name: 'Confirm' });
const sure = (page: Page) => page.locator('app-global-modal').getByRole('button', { name: 'Confirm' });

async function begin(page: Page, phone: Phone, shop: Shop): Promise<void> {
  await storeSignIn(page, phone, TOM.token);
  await page.goto('/');
  await expect.poll(() => shop.control.count('customer/vipPopUp'), { timeout: 20_000 }).toBe(1);
}

function toCart(shop: Shop): string {
  tryAddToCart(shop, TOM.id, 10010, 1);
  return '/cart';
}

const FINAL: Record<string, Final> = {
  'cancelling an order from its page': {
    endpoint: 'order/cancel',
    path: '/order-detail?orderId=26050818',
    way: inPage('app-order-detail', 'Cancel Order'),
    button: inPage('app-order-cancel', 'Cancel Order'),
  },
  'cancelling an order from the list': {
    endpoint: 'order/cancel',
    path: '/order-list',
    way: inPage('app-order-list', 'Cancel'),
    button: inPage('app-order-cancel', 'Cancel Order'),
  },
  'placing an order': {
    endpoint: 'checkout/createOrder',
    path: toCart,
    way: inPage('app-cart', 'Checkout'),
    button: inPage('app-check-out', 'Place Order'),
  },
  'placing an order from the tab': {
    endpoint: 'checkout/createOrder',
    path: '/tabs/cart',
    way: inPage('app-cart', 'Checkout'),
    button: inPage('app-check-out', 'Place Order'),
  },
  'paying with cash': {
    endpoint: 'payment/doCashAndCoupon',
    path: (shop) => {
      const tom = shop.state.byToken(TOM.token)!;
      tom.credit = 20;
      return `/order-detail?orderId=${createOrder(shop, tom, 10).id}`;
    },
    way: inPage('app-order-detail', 'Make Payment'),
    button: inPage('app-payment', 'Pay Now'),
  },
  'all cash paid out': {
    endpoint: 'customer/refundRequest',
    path: '/tabs/myaccount',
    way: (page) => page.locator('app-myaccount').getByText('Cash Account'),
    button: inPage('app-cash', 'Refund'),
  },
  'money back for an order': {
    endpoint: 'customer/refundRequest',
    path: '/order-list?orderStatus=2',
    way: (page) =>
      page.getByRole('article').filter({ hasText: '26049948' }).getByRole('button', { name: 'View Order' }),
    button: inPage('app-order-detail', 'Refund'),
  },
  'a line less in the cart': {
    endpoint: 'cart/removeSingle',
    path: toCart,
    way: (page) => page.locator('app-cart:not(.ion-page-hidden) app-cart-line').getByRole('button', { name: 'Delete' }),
    button: yes,
  },
  'an address less': {
    endpoint: 'customer/delCustomerAddress',
    path: '/address-book',
    way: inPage('app-address-book', 'Delete'),
    button: yes,
  },
  'no account any more': {
    endpoint: 'customer/deactivateAccount',
    path: '/delete-account',
    way: inPage('app-delete-account', 'Delete Account'),
    button: yes,
  },
  'an order that has come': {
    endpoint: 'order/confirmReceive',
    path: '/order-detail?orderId=26048148',
    way: inPage('app-order-detail', 'Confirm Order Received'),
    button: yes,
  },
  'waiting for what is short': {
    endpoint: 'order/keepWaiting',
    path: '/order-detail?orderId=26050248',
    way: (page) => page.locator('app-order-detail:not(.ion-page-hidden)').getByRole('button', { name: 'Keep Waiting' }),
    button: sure,
  },
  'an order without the rest': {
    endpoint: 'replacement/refuseReplacement',
    path: '/replacement-refuse-details?orderId=26050248',
    way: (page) => page.locator('app-settle-foot').getByRole('button', { name: /^Place Order/ }),
    button: sure,
  },
};

let visits = 0;

/** A page of its own each time, except for a tab. */
async function open(page: Page, shop: Shop, path: Final['path']): Promise<void> {
  const address = typeof path === 'string' ? path : path(shop);
  await navigateTo(page, address.startsWith('/tabs') ? address : address.replace(/^[^?]+/, `$&;visit=${++visits}`));
}

/** Where a question would have its buttons if it did not make way. */
const belowMiddle = (page: Page) => page.viewportSize()!.height / 2 + 50;

/** Taps with a finger, and answers a function that taps there again. */
async function tapOn(page: Page, button: Locator): Promise<() => Promise<void>> {
  await button.click({ trial: true });
  // nobody taps sooner on what has just come up
  await page.waitForTimeout(700);
  const { x, y, width, height } = (await button.boundingBox())!;
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2);
  await tap();
  return tap;
}

for (const [width, height] of [
  [390, 844],
  [320, 568],
]) {
  test.describe(`on ${width} x ${height}`, () => {
    test.use({ viewport: { width, height } });

    test('a tap on the place of the last one changes nothing for good', async ({ page, phone, shop }) => {
      test.setTimeout(180_000);
      await begin(page, phone, shop);
      for (const [what, { endpoint, path, way, button }] of Object.entries(FINAL)) {
        await open(page, shop, path);
        await way(page).evaluate((element, wanted) => {
          const { top, height } = element.getBoundingClientRect();
          const room = Math.max(0, wanted - top - height / 2);
          element.closest('ion-content')?.style.setProperty('--padding-top', `${room}px`);
        }, belowMiddle(page));
        const tapAgain = await tapOn(page, way(page));
        await button(page).click({ trial: true });
        await page.waitForTimeout(1000);
        await tapAgain();
        await page.waitForTimeout(500);
        expect.soft(shop.control.count(endpoint), what).toBe(0);
        await page.evaluate(async () => {
          const open = document.querySelectorAll<HTMLIonAlertElement>('ion-alert, ion-modal');
          for (const overlay of open) await overlay.dismiss();
        });
      }
    });
  });
}

test('whoever means it says so once more, at another place', async ({ page, phone, shop }) => {
  await begin(page, phone, shop);
  const { endpoint, path, way, button } = FINAL['cancelling an order from its page'];
  await open(page, shop, path);
  const tapAgain = await tapOn(page, way(page));
  await button(page).click({ trial: true });
  await page.waitForTimeout(1000);
  await tapAgain();
  await tapOn(page, page.locator('app-global-modal').getByRole('button', { name: 'Yes' }));
  await expect(page.getByText('Your order 26050818 has been cancelled.')).toBeVisible();
  expect(shop.control.count(endpoint)).toBe(1);
});

test('the next product that moves up in the recycle bin does not go by a tap where the last one went', async ({
  page,
  phone,
  shop,
}) => {
  const shelf = shop.state.savedItems.of(TOM.id);
  shelf.cartBin = [10000, 10010, 13050];
  await begin(page, phone, shop);
  await open(page, shop, '/recycle-bin');
  await page.locator('app-recycle-bin').getByRole('button', { name: 'Edit' }).click();
  const tapAgain = await tapOn(page, page.locator('app-product-row').getByRole('button', { name: 'Delete' }).first());
  await expect.poll(() => shelf.cartBin).toEqual([10010, 13050]);
  await expect(page.locator('app-product-row')).toHaveCount(2);
  await page.waitForTimeout(1000);
  await tapAgain();
  await tapOn(page, page.locator('app-global-modal').getByRole('button', { name: 'Yes' }));
  await expect.poll(() => shelf.cartBin).toEqual([13050]);
});
